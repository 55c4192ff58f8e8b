/*
 * Swaps a garment between two looks by switching the sprite renderers below two scene objects,
 * whose own active state it leaves alone.
 */
#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"

// Shows a piece of clothing in another way while it is worn.
class ObjectSwitchClothingController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields.Optional("default", defaultVisual);
        fields("worn", wornVisual);
    }
    void UpdateVisual(bool worn) const
    {
        // Without a worn look the default one stays, instead of vanishing when the piece is put
        // on.
        if (!wornVisual)
            return;
        Show(wornVisual, worn);
        Show(defaultVisual, !worn);
    }

private:
    static void Show(const engine::Ref<engine::SceneObject>& visual, bool shown)
    {
        // The default visual may be missing. Renderers on inactive children are switched too.
        if (visual)
            visual->ForEach<engine::SpriteRenderer>(
                engine::Inactive::Include, [shown](auto& sprite) { sprite.enabled(shown); });
    }

    engine::Ref<engine::SceneObject> defaultVisual, wornVisual;
};
