#pragma once

#include "engine/ui/Dropdown.h"
#include "engine/ui/Text.h"

// Chooses the language that the game speaks, or one more that the player understands.
class LanguageSettingsController : public engine::Component
{
public:
    struct LanguageOption
    {
        std::string_view language, code;
    };
    static constexpr std::array<LanguageOption, 8> kAllOptions{
        {{"English", "en"}, {"Español", "es"}, {"Português", "pt"}, {"Français", "fr"}, {"Deutsch", "de"},
            {"日本語", "ja"}, {"简体中文", "zh"}, {"한국어", "ko"}}};

    using Changed = std::function<void(bool firstLanguage, std::string code)>;
    void Show(bool firstLanguage, const std::string& code, Changed changed); // an extra one may be none: ""

    void Describe(engine::Fields& fields) override { fields(NAMED(titleText, options)); }

private:
    engine::Ref<engine::Text> titleText;
    engine::Ref<engine::Dropdown> options;
    engine::Connection listener;
};
