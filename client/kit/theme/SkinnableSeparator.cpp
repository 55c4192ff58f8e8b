/*
 * Colours the line and sizes it so that it is thin one way and fills the other.
 */
#include "client/kit/theme/SkinnableSeparator.h"

void SkinnableSeparator::Describe(engine::Fields& fields)
{
    SkinnableComponent::Describe(fields);
    fields(NAMED(image, layout, direction, thickness, alpha));
}

void SkinnableSeparator::OnSkinComponent(const ThemeData& theme)
{
    const engine::Color& color = theme.colors.buttonPressed;
    // The two alphas multiply: 0.8 in the theme and 0.5 here give 0.4.
    image->color(color.WithAlpha(color.a * alpha));

    float width = ThemeData::GetSeparatorThickness(thickness);
    bool upright = direction == Vertical;
    // A thin upright line prefers a width of 2 without stretching, and a height of 0 that
    // stretches.
    layout->preferredWidth(upright ? width : 0);
    layout->flexibleWidth(upright ? 0 : 1);
    layout->preferredHeight(upright ? 0 : width);
    layout->flexibleHeight(upright ? 1 : 0);
}
