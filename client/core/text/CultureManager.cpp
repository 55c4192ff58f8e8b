/*
 * Turns keys, enum values and names from the server into text for the player. The Tr functions
 * build a term such as "ui/Cancel" and look it up in Terms::Current(), while the Localize
 * overloads choose their keys from enum values. A missing translation comes back as an empty
 * string, not as an error. Names that people have typed take another path: they are decoded where
 * needed and pass through Literal before they stand among translated texts.
 */
#include "client/core/text/CultureManager.h"

#include "client/contracts/RegionName.h"
#include "client/core/cipher/Base64.h"
#include "client/core/text/Terms.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"

using namespace engine;

static std::string Term(const std::string& term) { return Terms::Current().Find(term).value_or(""); }

// A text "&name" is not shown: it says that the text of another name serves here too.
static std::string FollowAliases(std::string text, const std::function<std::string(std::string_view)>& find)
{
    // Holds the names already visited, so that aliases in a circle come to an end: "&a" leading to
    // "&b" and back to "&a" is logged and gives an empty text.
    std::vector<std::string> followed;
    while (text.starts_with('&'))
    {
        std::string name = text.substr(1);
        if (std::find(followed.begin(), followed.end(), name) != followed.end())
        {
            Log::Error("the term '{}' has already appeared in the recursion stack!", name);
            return "";
        }
        followed.push_back(name);
        text = find(name);
    }
    return text;
}

// --- Terms by family

std::string CultureManager::Tr::ui(std::string_view desc, std::string_view languageOverride)
{
    // The override may be a code or a name. An unknown one gives an empty code, for which Find
    // takes the current language.
    const Terms& terms = Terms::Current();
    return terms.Find(fmt::format("ui/{}", desc), terms.CodeOf(languageOverride)).value_or("");
}

std::string CultureManager::Tr::lineage(std::string_view desc) { return Term(fmt::format("lineage/{}", desc)); }

std::string CultureManager::Tr::lineage(Game::Relationship relationship, bool male)
{
    if (relationship == Game::Relationship::Spouse)
        return lineage(male ? "Spouse_Male" : "Spouse_Female");
    return lineage(Game::relationshipNames.at(size_t(relationship)));
}

std::string CultureManager::Tr::mission(std::string_view name) { return Term(fmt::format("mission/{}", name)); }

std::string CultureManager::Tr::missionDescription(std::string_view name)
{
    // The text is a pattern in which "{0}" stands for a line break.
    return Format(Term(fmt::format("mission/{}#description", name)), "\n");
}

std::string CultureManager::Tr::blessing(std::string_view name)
{
    auto find = [](std::string_view blessing) { return Term(fmt::format("blessing/{}", blessing)); };
    return FollowAliases(find(name), find);
}

std::string CultureManager::Tr::blessingDescription(std::string_view name)
{
    // Aliases are followed among the descriptions here, so "&name" borrows the description of the
    // other blessing and not its name.
    auto find = [](std::string_view blessing) { return Term(fmt::format("blessing/{}#description", blessing)); };
    return FollowAliases(find(name), find);
}

std::string CultureManager::Tr::tech(const Data::TechNodeDef& def) { return Term(fmt::format("tech/{}", def.id())); }
std::string CultureManager::Tr::tutorial(std::string_view text) { return Term(fmt::format("tutorial/{}", text)); }

std::string CultureManager::GetLocalizedObjectName(std::string_view rawDescText)
{
    auto find = [](std::string_view name)
    {
        std::string text = Term(fmt::format("objects/{}", name));
        // Without a text for the full name, the part before the first point is tried. This holds
        // at each step of an alias chain.
        return text.empty() ? Term(fmt::format("objects/{}", name.substr(0, name.find('.')))) : text;
    };
    return FollowAliases(find(rawDescText), find);
}

std::string CultureManager::GetLocalizedObjectDescription(std::string_view rawDescText)
{
    auto find = [](std::string_view name)
    {
        std::string text = Term(fmt::format("objects/{}#description", name));
        // Two dashes, a single blank or the name itself count as no description.
        return text == "--" || text == " " || text == name ? std::string() : text;
    };
    return FollowAliases(find(rawDescText), find);
}

// --- Names

std::string CultureManager::Literal(std::string_view typed)
{
    static constexpr std::string_view invisible = "\u2060"; // after it "<" begins no tag
    std::string text;
    for (size_t i = 0; i < typed.size(); i++)
    {
        // Control characters, line breaks included, become blanks. The test for >= 0 spares the
        // bytes of other UTF-8 letters, which are negative where char is signed.
        text += typed[i] >= 0 && typed[i] < ' ' ? ' ' : typed[i];
        // A "<" that already has the joiner behind it gets no second one, so names can pass
        // through here again unchanged.
        if (typed[i] == '<' && !typed.substr(i + 1).starts_with(invisible))
            text += invisible;
    }
    return text;
}

std::string CultureManager::GetDisplayName(
    std::string_view givenName, std::string_view familyName, std::string_view languageCode)
{
    constexpr std::array familyFirst{"zh", "zh-TW", "ja", "ko"};
    bool swap = std::find(familyFirst.begin(), familyFirst.end(), languageCode) != familyFirst.end();
    return Literal(swap ? fmt::format("{} {}", familyName, givenName) : fmt::format("{} {}", givenName, familyName));
}

// "*" stands for an empty name, and what can't be decoded as Base64 is taken as it stands.
void CultureManager::DecodeName(std::string_view encoded, std::string& name)
{
    if (encoded == "-")
        return;
    std::optional<std::string> decoded = Base64::Decode(encoded);
    name = encoded == "*" ? "" : decoded ? ValidUtf8(*decoded) : std::string(encoded);
}

// Both references are read as well as written: "* -" empties the given name and keeps the family
// name that the caller passed in. A single part clears the family name, and an empty input leaves
// both untouched.
std::string CultureManager::ConvertNameFromServer(
    std::string_view encodedName, std::string_view languageCode, std::string& familyName, std::string& givenName)
{
    if (encodedName.empty())
        return Tr::lineage("Nameless");
    std::vector<std::string_view> parts = Split(encodedName, ' ');
    DecodeName(parts[0], givenName);
    if (parts.size() > 1)
        DecodeName(parts[1], familyName);
    else
        familyName.clear();
    return GetDisplayName(givenName, familyName, languageCode);
}

std::string CultureManager::GetTribeName(std::string_view name, int tribeId)
{
    return name.empty() ? Format(Tr::ui("Unnamed tribe ({0})"), tribeId) : Literal(name);
}

std::string CultureManager::GetAccountName(std::string_view name, int id)
{
    return name.empty() ? Format(Tr::ui("Unnamed player ({0})"), id) : Literal(name);
}

// --- Ages and the like

std::string CultureManager::Localize(TechLevel techAge, Stage stage)
{
    constexpr std::array ages{"Stone Age", "Bronze Age", "Iron Age"};
    constexpr std::array numerals{"I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX", "X"};
    if (techAge == TechLevel::bonus_age)
        return Tr::ui("Bonus Age");
    // Ten levels make an age: the value 14 gives level 13, so age 1 and numeral 3, and the key
    // "Bronze Age{0:stage} IV".
    int level = int(techAge) - 1;
    if (level < 0 || level >= 30)
        throw std::out_of_range("Localize TechLevel invalid tech level");
    // The placeholder with its note is a part of the key.
    std::string key = fmt::format("{}{{0:stage}} {}", ages[size_t(level / 10)], numerals[size_t(level % 10)]);
    // Stage::Leave fills the placeholder with nothing, so the age and numeral stand alone.
    return Format(Tr::ui(key), stage == Stage::Show ? Tr::ui(", Stage") : "");
}

std::string CultureManager::Localize(TechLevel techAge, int bonusLevel)
{
    return techAge == TechLevel::bonus_age && bonusLevel != 0 ? fmt::format("{} {}", Tr::ui("Bonus Age"), bonusLevel)
                                                              : Localize(techAge);
}

std::string CultureManager::Localize(float ageProgress, TechLevel techAge)
{
    // The progress is already in percent. "P1" would multiply it by a hundred.
    return Format("{0} ({1:F1}%)", Localize(techAge), ageProgress);
}

std::string CultureManager::Localize(Age age)
{
    switch (age)
    {
        case Age::StoneAge: return Tr::ui("StoneAge");
        case Age::BronzeAge: return Tr::ui("BronzeAge");
        case Age::IronAge: return Tr::ui("IronAge");
        case Age::BonusAge: return Tr::ui("Bonus Age");
        case Age::None: break;
    }
    throw std::out_of_range(fmt::format("age: {}", int(age)));
}

std::string CultureManager::Localize(EGameDifficulty difficulty)
{
    // The numeric value of the difficulty is the index, so the order here must follow the enum.
    constexpr std::array labels{"Beginner", "Normal", "Hard", "Master"};
    if (int(difficulty) < 0 || size_t(difficulty) >= labels.size())
        throw std::out_of_range(fmt::format("difficulty: {}", int(difficulty)));
    return Tr::ui(labels[size_t(difficulty)]);
}

std::string CultureManager::GetLocalizedRegionName(std::string_view regionSetting)
{
    std::string region = GetNonPreviewRegion(regionSetting), name = Tr::ui(region);
    // A region without a translation shows its own code.
    name = name.empty() ? region : name;
    return IsPreviewRegion(regionSetting) ? fmt::format("{} ({})", name, Tr::ui("preview")) : name;
}

std::string CultureManager::GetFullLanguageName(std::string_view language)
{
    // Only a text of two bytes is looked up as a code, and an unknown one gives an empty name.
    // Others are just put in lower case.
    return ToLower(language.size() == 2 ? Terms::Current().NameOf(language) : std::string(language));
}

std::string CultureManager::CJLangReformat(
    std::string_view input, int maxCharsPerLine, int maxNumLines, std::string_view seperator)
{
    std::u32string text = ToCodePoints(input);
    if (text.size() <= 6)
        return std::string(input);

    std::string lines;
    // The number of lines to aim for: 20 characters with 10 to a line and 5 lines give sqrt(5 * 20
    // / 10) = 3.16, so 3.
    auto count = std::nearbyint(std::sqrt(float(maxNumLines) * float(text.size()) / float(maxCharsPerLine)));
    for (size_t start = 0; start < text.size(); count--)
    {
        size_t rest = text.size() - start;
        // Dividing what is left by the lines left keeps the lengths even: 20 characters in 3 lines
        // make 7, 7 and 6. Below 2 the line takes the whole rest, which ends the loop and avoids a
        // division by zero.
        size_t length = count < 2 ? rest : size_t(std::ceil(float(rest) / count));
        lines += ToUtf8(std::u32string_view(text).substr(start, length));
        start += length;
        if (start < text.size())
            lines += seperator;
    }
    return lines;
}
