#pragma once

#include "engine/ui/Text.h"

// The bar over a dialog: room for the button that closes it, and for the title if there is one.
class DialogTitleBarController : public engine::Component, public virtual engine::ILayoutContent
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(kPadding, kCloseButtonSize));
        fields.Optional(NAMED(title));
    }
    int layoutPriority() const override { return 1; }
    engine::LayoutWish Measure(engine::Axis axis) override
    {
        const bool wide = axis == engine::Axis::Horizontal;
        float length = float(kCloseButtonSize + 2 * kPadding);
        if (title && !title->text().empty())
        {
            const engine::Vector2 room = title->PreferredSize();
            length = wide ? length + room.x + float(kPadding) : std::max(length, room.y + float(2 * kPadding));
        }
        return {length, length, wide ? 1.f : 0.f};
    }

private:
    engine::Ref<engine::Text> title;
    int kPadding = 0, kCloseButtonSize = 50;
};
