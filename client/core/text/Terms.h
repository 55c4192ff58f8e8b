#pragma once

#include "engine/base/Standard.h"

// Every text that the player reads, by term and language. The files are those in content/texts:
//     <terms language="zh" name="Chinese (Simplified)">
//       <family name="ui"><term key="Cancel">取消</term></family>
//     </terms>
// This is the term "ui/Cancel". CultureManager knows which terms there are; ask it.
class Terms
{
public:
    Terms();
    ~Terms();
    Terms(const Terms&) = delete;
    static Terms& Current();

    void AddPackaged();               // all files of the package
    bool Add(const std::string& xml); // false, with a logged line, when it can't be read

    const std::string& language() const { return current; } // its code: "zh"
    void language(std::string code) { current = std::move(code); }

    // The text in the given or else the current language; none when it isn't translated.
    std::optional<std::string> Find(const std::string& term, std::string_view languageCode = "") const;

    // "zh" for "zh" and for "Chinese (Simplified)"; empty for a language that there isn't.
    std::string CodeOf(std::string_view language) const;
    std::string NameOf(std::string_view languageCode) const;

private:
    struct Text
    {
        std::string text;
        bool enciphered;
    };
    struct Language
    {
        std::string code, name;
        std::string passPhrase; // of the enciphered texts
        mutable std::unordered_map<std::string, Text> texts;
    };
    const Language* FindLanguage(std::string_view codeOrName) const;

    std::vector<Language> languages;
    std::string current = "zh";
    Terms* outer;
};
