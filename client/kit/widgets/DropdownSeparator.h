#pragma once

#include "client/core/text/CultureManager.h"
#include "engine/scene/Component.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

// On the row of a Dropdown: an option whose text is "---" becomes a heading that can't be chosen.
class DropdownSeparator : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields(NAMED(label, toggle, separatorSymbol, separatorTerm, textAlphaScaler));
    }
    void OnStart() override
    {
        if (label->text() != separatorSymbol)
            return;
        toggle->disabledColor = engine::Color::white; // it isn't greyed out
        toggle->interactable(false);
        label->text(CultureManager::Tr::ui(separatorTerm));
        label->color(label->color().WithAlpha(label->color().a * textAlphaScaler));
    }

private:
    engine::Ref<engine::Text> label;
    engine::Ref<engine::Toggle> toggle;
    std::string separatorSymbol = "---", separatorTerm;
    float textAlphaScaler = 0.5f;
};
