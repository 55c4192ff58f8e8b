#pragma once

#include "engine/ui/LayoutGroup.h"

// Arranges the radial menu: a ring, up to five buttons around it, and the header above the topmost of them.
class CMLayout : public engine::LayoutGroup
{
public:
    void Describe(engine::Fields& fields) override;
    engine::LayoutWish Measure(engine::Axis axis) override;
    void Arrange(engine::Axis axis) override;

private:
    void PlaceAt(engine::Element& element, engine::Axis axis, float middle, float length) const;

    float radius = 130, actionButtonSize = 96, headerSpacing = 12;
    engine::Ref<engine::Element> centerRing, header;
    engine::Ref<engine::Element> top, upperRight, lowerRight, lowerLeft, upperLeft;
};
