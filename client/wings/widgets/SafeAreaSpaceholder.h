#pragma once

#include "engine/draw/Screen.h"
#include "engine/scene/Component.h"

// Keeps room free, for a notch say, on a screen that stands one way; on the other it is gone.
class SafeAreaSpaceholder : public engine::Component
{
public:
    enum Orientation : int
    {
        landscape = 1,
        portrait = 2
    };

    void Describe(engine::Fields& fields) override { fields(NAMED(spacer, activeOrientation)); }
    void OnAfterFrame() override
    {
        const glm::ivec2 screen = engine::Screen::size();
        OnOrientationChanged(screen.y > screen.x ? portrait : landscape);
    }

private:
    void OnOrientationChanged(Orientation orientation) { spacer->active(orientation == activeOrientation); }

    engine::Ref<engine::SceneObject> spacer;
    Orientation activeOrientation = landscape;
};
