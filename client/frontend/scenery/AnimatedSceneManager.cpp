/*
 * Copies the scenery at the first Show, keeps it across scene changes and afterwards only switches
 * it on and off.
 */
#include "client/frontend/scenery/AnimatedSceneManager.h"

#include "engine/content/Templates.h"
#include "engine/scene/Runtime.h"

static engine::Ref<engine::SceneObject> scenery;

void AnimatedSceneManager::Show()
{
    if (!scenery)
    {
        // Made anew only while the reference is empty.
        scenery = &engine::Copy(*engine::Templates::Current().Get("lobby/Scenery"));
        engine::Runtime::Current().KeepAcrossScenes(*scenery);
    }
    scenery->active(true);
}

void AnimatedSceneManager::Hide()
{
    if (scenery)
        scenery->active(false);
}
