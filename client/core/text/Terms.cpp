/*
 * Reads translations from XML and finds them by language and term. A Terms object puts itself in
 * use when it is made and brings back the one before when it ends, so lifetimes must nest. Add
 * merges files by language code, and Find returns copies, deciphering an enciphered text when it
 * is first asked for.
 */
#include "client/core/text/Terms.h"

#include "client/core/cipher/StringCipher.h"
#include "engine/base/Log.h"
#include "engine/content/Resources.h"

#include <pugixml.hpp>

using namespace engine;

static Terms* inUse = nullptr;

Terms::Terms() : outer(std::exchange(inUse, this)) {}
Terms::~Terms() { inUse = outer; }

Terms& Terms::Current()
{
    // The constructor of this object sets inUse to it, so the pointer below is no longer null.
    if (!inUse)
        static Terms none; // tools and tests can do without texts
    return *inUse;
}

void Terms::AddPackaged()
{
    for (const std::string& key : Resources::Current().Keys("texts/"))
        if (key.ends_with(".xml"))
            if (auto xml = Resources::Current().Read(key); xml && !Add(*xml))
                Log::Error("The texts in '{}' are not used", key);
}

bool Terms::Add(const std::string& xml)
{
    pugi::xml_document document;
    pugi::xml_parse_result result = document.load_buffer(xml.data(), xml.size());
    pugi::xml_node root = document.child("terms");
    std::string code = root.attribute("language").value();
    // Tested before anything is stored, so a refused file changes nothing. pugixml gives empty
    // strings for missing nodes, so a file with another root ends here as well.
    if (!result || code.empty())
    {
        Log::Error("Texts can't be read at byte {}: {}", result.offset, result ? "no language" : result.description());
        return false;
    }

    auto language = std::find_if(languages.begin(), languages.end(), [&](Language& l) { return l.code == code; });
    // The code serves as the name until a file brings one.
    if (language == languages.end())
        language = languages.insert(languages.end(), {code, code, "", {}});
    if (pugi::xml_attribute name = root.attribute("name"))
        language->name = name.value();
    if (pugi::xml_attribute passPhrase = root.attribute("passPhrase"))
        language->passPhrase = passPhrase.value();
    for (pugi::xml_node family : root.children("family"))
        for (pugi::xml_node term : family.children("term"))
        {
            std::string name = fmt::format("{}/{}", family.attribute("name").value(), term.attribute("key").value());
            // A term that comes again replaces the earlier text. Enciphered ones are stored as
            // they are and left to Find.
            language->texts[name] = {term.child_value(), term.attribute("enciphered").as_bool()};
        }
    return true;
}

// The pointer leads into the vector and holds only until Add inserts another language.
const Terms::Language* Terms::FindLanguage(std::string_view codeOrName) const
{
    auto found = std::find_if(languages.begin(), languages.end(),
        [&](const Language& language) { return language.code == codeOrName || language.name == codeOrName; });
    return found == languages.end() ? nullptr : &*found;
}

std::string Terms::CodeOf(std::string_view language) const
{
    const Language* found = FindLanguage(language);
    return found ? found->code : "";
}

std::string Terms::NameOf(std::string_view languageCode) const
{
    const Language* found = FindLanguage(languageCode);
    return found ? found->name : "";
}

std::optional<std::string> Terms::Find(const std::string& term, std::string_view languageCode) const
{
    const Language* language = FindLanguage(languageCode.empty() ? current : languageCode);
    if (!language)
        return std::nullopt;
    auto found = language->texts.find(term);
    if (found == language->texts.end())
        return std::nullopt;

    Text& text = found->second;
    if (text.enciphered)
    {
        // The offset also depends on the language's place in the list, so the order in which
        // languages are first added matters for enciphered texts.
        uint32_t offset = Utils::StringCipher::SimpleHash(term, uint32_t(language - languages.data()));
        // The result is stored with the flag cleared, so the work is done once; texts is mutable
        // for this. A failure stays as an empty text, not as none.
        text = {Utils::StringCipher::DecryptLite(text.text, language->passPhrase, offset).value_or(""), false};
    }
    return text.text;
}
