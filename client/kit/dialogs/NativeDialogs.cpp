/*
 * Puts copies of the templates for a toast and a question over the running scene. Ask() leaves the
 * buttons and the answer to the PopUpController in its copy, and removes the copy once that has
 * answered.
 */
#include "client/kit/dialogs/NativeDialogs.h"

#include "client/kit/dialogs/PopUpController.h"
#include "engine/content/Templates.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Text.h"

// Stays when the scene changes below it.
static engine::SceneObject* ShowOver(const char* name)
{
    const engine::SceneObject* shown = engine::Templates::Current().Get(name);
    if (!shown)
        return nullptr;
    engine::SceneObject& copy = engine::Copy(*shown);
    engine::Runtime::Current().KeepAcrossScenes(copy);
    return &copy;
}

void NativeDialogs::Toast(const std::string& text)
{
    if (engine::SceneObject* toast = ShowOver("ui/Toast"))
        toast->GetInChildren<engine::Text>()->text(text);
}

void NativeDialogs::Ask(const std::string& text, const std::string& acceptText, const std::string& rejectText,
    std::function<void(bool accepted)> answered)
{
    engine::Ref<engine::SceneObject> question = ShowOver("ui/Question");
    // Without the template nothing is asked, and answered is never called.
    if (!question)
        return;
    question->GetInChildren<PopUpController>()->Show(
        text, acceptText, rejectText,
        [question, answered](PopUpController::Result result, const std::string&)
        {
            // PopUpController::Answer() has moved this function out of the controller before
            // calling it, so the captures outlast the controller.
            engine::Destroy(question.get());
            answered(result == PopUpController::Accepted);
        },
        true);
}
