#pragma once

#include "engine/ui/Element.h"

namespace engine
{

enum class AspectMode
{
    HeightFromWidth,
    Fit, // as large as fits into the parent
    Fill // as small as covers the parent
};

// Keeps an element's width and height in proportion.
class AspectRatio : public Component, public virtual ILayoutContent
{
public:
    void Describe(Fields& fields) override { fields(NAMED(ratio, mode)); }

    float ratio = 1; // width by height
    AspectMode mode = AspectMode::HeightFromWidth;

    bool FollowsParent() const { return mode != AspectMode::HeightFromWidth; }
    Vector2 SizeIn(Vector2 parent) const;

    LayoutWish Measure(Axis axis) override;
    int layoutPriority() const override { return 1; }

    void OnCreate() override { Element::Of(*this); }
    void OnEnable() override { Element::Of(*this).MarkForLayout(); }
    void OnFieldsChanged() override { Element::Of(*this).MarkForLayout(); }
};

} // namespace engine
