#pragma once

#include "client/kit/theme/SkinnableComponent.h"
#include "engine/text/Utf16.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"

// The box with what a thing is for. A long text is broken at the width of `layoutElement`.
class Tooltip : public SkinnableComponent
{
public:
    void SetContent(const std::string& content)
    {
        contentField->text(content);
        layoutElement->enabled(engine::Utf16Length(content) > size_t(characterWrapLimit));
    }

    void Describe(engine::Fields& fields) override
    {
        SkinnableComponent::Describe(fields);
        fields(NAMED(contentField, layoutElement, background, border, characterWrapLimit));
    }
    void OnSkinComponent(const ThemeData& theme) override
    {
        background->color(theme.colors.tooltipBackground);
        border->color(theme.colors.tooltipTextAndBorder);
        contentField->color(theme.colors.tooltipTextAndBorder);
    }

private:
    engine::Ref<engine::Text> contentField;
    engine::Ref<engine::LayoutElement> layoutElement;
    engine::Ref<engine::Image> background, border;
    int characterWrapLimit = 20; // as UTF-16 counts
};
