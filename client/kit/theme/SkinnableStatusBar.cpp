/*
 * Tints the three required pictures from the theme and leaves their sprites to the template. Frame
 * and disabled share the border colour.
 */
#include "client/kit/theme/SkinnableStatusBar.h"

void SkinnableStatusBar::Describe(engine::Fields& fields)
{
    SkinnableComponent::Describe(fields);
    fields("background", background);
    fields("frame", frame);
    fields("disabled", disabled);
}

void SkinnableStatusBar::OnSkinComponent(const ThemeData& theme)
{
    background->color(theme.colors.backgroundDefault);
    frame->color(theme.colors.borderDefault);
    disabled->color(theme.colors.borderDefault);
}
