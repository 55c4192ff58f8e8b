#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/LayoutWish.h"

// Makes a scroll view in a layout group as high as its contents, while the screen has room for them and for what is
// around them.
class FittingText : public engine::Component, public virtual engine::ILayoutContent
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(content, around)); }
    void OnCreate() override
    {
        Listen(content->sizeChanged, [this] { Get<engine::Element>()->MarkForLayout(); });
    }

    engine::LayoutWish Measure(engine::Axis axis) override
    {
        if (axis == engine::Axis::Horizontal)
            return {};
        const float screen =
            Get<engine::Element>()->object().GetInParents<engine::Canvas>()->root().Get<engine::Element>()->size().y;
        const float height = std::min(content->wish(axis).preferred, std::max(screen - around, 0.f));
        return {height, height, -1};
    }
    int layoutPriority() const override { return 1; }

private:
    engine::Ref<engine::Element> content;
    float around = 0; // how high the rest is
};
