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
    void OnCreate() override
    {
        Listen(engine::Screen::changed, &TurningPlace::Arrange);
        Arrange();
    }

private:
    void Arrange()
    {
        const Place& place = engine::Screen::upright() ? upright : lying;
        auto& element = engine::Element::Of(*this);
        element.anchors(place.anchor);
        element.offsets(place.low, place.high);
    }

    Place upright, lying;
};
