#include "client/kit/theme/ThemeData.h"

#include "engine/ui/Image.h"

void ThemeColors::Describe(engine::Fields& fields)
{
    fields("backgroundDefault", backgroundDefault);
    fields("panelDefault", panelDefault);
    fields("borderDefault", borderDefault);
    fields("borderHighlighted", borderHighlighted);
    fields("buttonDefault", buttonDefault);
    fields("buttonPressed", buttonPressed);
    fields("textDefault", textDefault);
    fields("tooltipBackground", tooltipBackground);
    fields("tooltipTextAndBorder", tooltipTextAndBorder);
}

void ThemeData::Describe(engine::Fields& fields)
{
    fields("colors", colors);
    fields("thickFrame", thickFrame);
    fields("thickFill", thickFill);
    fields("thinFrame", thinFrame);
    fields("thinFill", thinFill);
    fields("floatingButtonShape", floatingButtonShape);
    fields("floatingButtonShadow", floatingButtonShadow);
    fields("actionMenuCenter", actionMenuCenter);
}

void ThemeData::SkinText(engine::Graphic& text) const { text.color(colors.textDefault); }

void ThemeData::SetSprite(engine::Image& image, const engine::Sprite& sprite)
{
    image.sprite(sprite);
    if (sprite && sprite.border() != engine::Sprite::Border{})
        image.slice = true;
}
