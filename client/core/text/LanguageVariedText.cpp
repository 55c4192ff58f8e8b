/*
 * Picks one of a text's translations by language code. Field finds the code's place in kCodes and
 * reads the member at the same place in fields, so both lists must keep the same order and length.
 * Get adds the fallback between the two kinds of Chinese, and language chooses the code that
 * text() shows.
 */
#include "client/core/text/LanguageVariedText.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "engine/store/Json.h"

using Text = LanguageVariedText;

// In the order of the codes.
static constexpr std::string Text::*fields[] = {&Text::en, &Text::es, &Text::pt, &Text::ru, &Text::de, &Text::fr,
    &Text::zh, &Text::zh_tw, &Text::ja, &Text::ko, &Text::cs};

void Text::Describe(engine::Fields& text) { text(NAMED(en, es, pt, ru, de, fr, zh, zh_tw, ja, ko, cs)); }

std::optional<Text> Text::FromJson(std::string_view json) { return engine::FromJson<Text>(json); }

const std::string& Text::Field(std::string_view langCode) const
{
    static const std::string none;
    auto code = std::find(kCodes.begin(), kCodes.end(), langCode);
    return code == kCodes.end() ? none : this->*fields[code - kCodes.begin()];
}

const std::string& Text::Get(std::string_view langCode) const
{
    const std::string& text = Field(langCode);
    if (text.empty() && langCode == "zh")
        return zh_tw;
    if (text.empty() && langCode == "zh-TW")
        return zh;
    return text;
}

std::string_view Text::language() const
{
    std::string first = GlobalSettingsManager::Current().firstLanguage();
    // Contains includes the fallback, so "zh" is returned even when only zh_tw has a text.
    for (std::string_view code : kCodes)
        if (code == first && Contains(code))
            return code;
    // Field leaves the fallback out: with only zh_tw filled this gives "zh-TW", not the earlier
    // "zh".
    for (std::string_view code : kCodes) // English comes first
        if (!Field(code).empty())
            return code;
    return {};
}
