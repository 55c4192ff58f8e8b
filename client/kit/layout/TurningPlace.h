#pragma once

#include "engine/draw/Screen.h"
#include "engine/ui/Element.h"

// Gives an element a place of its own on upright and on lying screens. Its corners are told from the lower left and the
// upper right anchor.
class TurningPlace : public engine::Component
{
public:
    struct Place
    {
        engine::Anchors anchor;
        engine::Vector2 low{0, 0}, high{0, 0};
        void Describe(engine::Fields& fields) { fields(NAMED(anchor, low, high)); }
    };

    void Describe(engine::Fields& fields) override { fields(NAMED(upright, lying)); }
    void OnEnable() override { screen = {0, 0}; }
    void OnAfterFrame() override
    {
        if (screen == engine::Screen::size())
            return;
        screen = engine::Screen::size();
        const Place& place = screen.y > screen.x ? upright : lying;
        auto& element = *Get<engine::Element>();
        element.anchors(place.anchor);
        element.offsets(place.low, place.high);
    }

private:
    Place upright, lying;
    glm::ivec2 screen{0, 0};
};
