/*
 * Themes a message in two steps: the panel base paints frame and fill, then the content gets the
 * theme's text colour. Content is required, unlike the base's border and background.
 */
#pragma once

#include "client/kit/theme/SkinnablePanelBase.h"

// A thickly framed message.
class SkinnableMessageBox : public SkinnablePanelBase
{
public:
    void Describe(engine::Fields& fields) override
    {
        SkinnablePanelBase::Describe(fields);
        fields(NAMED(content));
    }
    PanelBorder BorderType() const override { return Thick; }
    void OnSkinComponent(const ThemeData& theme) override
    {
        SkinnablePanelBase::OnSkinComponent(theme);
        theme.SkinText(*content);
    }

private:
    engine::Ref<engine::Graphic> content;
};
