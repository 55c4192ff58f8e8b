#pragma once

#include "engine/base/Standard.h"

namespace engine
{
class Fields;
}

// A text that a server sends in several languages at once. It is shown in the player's language, else in English,
// else in the first language that has it.
struct LanguageVariedText
{
    static constexpr std::array<std::string_view, 11> kCodes{
        "en", "es", "pt", "ru", "de", "fr", "zh", "zh-TW", "ja", "ko", "cs"};

    std::string en, es, pt, ru, de, fr, zh, zh_tw, ja, ko, cs;

    // From a JSON object with the fields above; none for anything else.
    static std::optional<LanguageVariedText> FromJson(std::string_view json);
    void Describe(engine::Fields& fields);

    const std::string& Get(std::string_view langCode) const; // each kind of Chinese stands in for the other
    bool Contains(std::string_view langCode) const { return !Get(langCode).empty(); }
    std::string_view language() const; // the code of what is shown; empty when there is no text at all
    const std::string& text() const { return Get(language()); }

private:
    const std::string& Field(std::string_view langCode) const;
};
