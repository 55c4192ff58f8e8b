#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"

// Where a flat scene's camera stands and how much it sees, depending on how the screen is held.
class ViewByOrientation : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(landscape, portrait)); }
    void OnCreate() override
    {
        Listen(engine::Screen::changed, &ViewByOrientation::Arrange);
        Arrange();
    }

private:
    void Arrange()
    {
        const engine::Vector3& view = engine::Screen::upright() ? portrait : landscape;
        object().position({view.x, view.y, object().position().z});
        Get<engine::Camera>()->orthographicSize = view.z;
    }

    engine::Vector3 landscape{0, 0, 5}, portrait{0, 0, 5}; // place, and half of the height
};
