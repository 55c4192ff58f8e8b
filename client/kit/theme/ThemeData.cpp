/*
 * Names the theme's fields for the templates and applies its text colour and pictures to widgets.
 */
#include "client/kit/theme/ThemeData.h"

#include "engine/ui/Image.h"

void ThemeColors::Describe(engine::Fields& fields)
{
    fields(NAMED(backgroundDefault, panelDefault, borderDefault, borderHighlighted, buttonDefault, buttonPressed,
        textDefault, tooltipBackground, tooltipTextAndBorder));
}

void ThemeData::Describe(engine::Fields& fields)
{
    fields(NAMED(colors, thickFrame, thickFill, thinFrame, thinFill, floatingButtonShape, floatingButtonShadow,
        actionMenuCenter));
}

void ThemeData::SkinText(engine::Graphic& text) const { text.color(colors.textDefault); }

void ThemeData::SetSprite(engine::Image& image, const engine::Sprite& sprite)
{
    image.sprite(sprite);
    // Sliced, a bordered picture keeps its corners undistorted at any size. A picture without a
    // border leaves the setting as it was.
    if (sprite && sprite.border() != engine::Sprite::Border{})
        image.slice = true;
}
