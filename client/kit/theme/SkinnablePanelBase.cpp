/*
 * Gives a box its fill and its frame from the theme. Derived classes steer this through the three
 * virtuals: BorderType picks thick or thin pictures, the other two can replace the background's
 * colour and picture.
 */
#include "client/kit/theme/SkinnablePanelBase.h"

void SkinnablePanelBase::Describe(engine::Fields& fields)
{
    SkinnableComponent::Describe(fields);
    fields(NAMED(panelMode));
    fields.Optional(NAMED(border, background));
}

engine::Color SkinnablePanelBase::OnBackgroundColor(const ThemeData& theme) const
{
    return panelMode == Panel ? theme.colors.panelDefault : theme.colors.backgroundDefault;
}

engine::Sprite SkinnablePanelBase::OnBackgroundImage(const ThemeData& theme) const
{
    return BorderType() == Thick ? theme.thickFill : theme.thinFill;
}

void SkinnablePanelBase::OnSkinComponent(const ThemeData& theme)
{
    if (background)
    {
        background->color(OnBackgroundColor(theme));
        // Without a frame the thin fill is used and OnBackgroundImage isn't asked, so an override
        // has no effect then.
        ThemeData::SetSprite(*background, BorderType() == None ? theme.thinFill : OnBackgroundImage(theme));
    }
    if (!border)
        return;
    border->color(theme.colors.borderDefault);
    if (BorderType() != None)
        ThemeData::SetSprite(*border, BorderType() == Thick ? theme.thickFrame : theme.thinFrame);
    // Hidden for None, and also when the theme has no picture for this thickness.
    border->enabled(BorderType() != None && border->sprite());
}
