#pragma once

#include "client/contracts/Age.h"
#include "client/contracts/EGameDifficulty.h"
#include "client/contracts/Relationship.h"
#include "client/contracts/TechLevel.h"
#include "client/core/definitions/TechNodeDef.h"
#include "client/core/text/CompositeFormat.h"

// Translates everything that the player reads. A text without a translation is empty.
//     CultureManager::Tr::ui("Cancel")
//     CultureManager::Format(CultureManager::Tr::ui("Warmth: {0}"), warmth)
class CultureManager
{
public:
    // Texts by what they are about. The key of a text of the user interface is the English text.
    struct Tr
    {
        static std::string ui(std::string_view desc, std::string_view languageOverride = "");
        static std::string lineage(std::string_view desc);
        static std::string lineage(Game::Relationship relationship, bool male);
        static std::string mission(std::string_view name);
        static std::string missionDescription(std::string_view name);
        static std::string blessing(std::string_view name);
        static std::string blessingDescription(std::string_view name);
        static std::string tech(const Data::TechNodeDef& def);
        static std::string tutorial(std::string_view text);

        // One line of several, filled, with its end: Line("Member count: {0}", 4)
        template <typename... Args>
        static std::string Line(std::string_view desc, const Args&... args)
        {
            return Format(ui(desc), args...) + "\n";
        }
    };

    // The pattern with its placeholders filled; empty for an empty or a broken pattern.
    template <typename... Args>
    static std::string Format(std::string_view format, const Args&... args)
    {
        std::array<FormatArgument, sizeof...(Args)> arguments{FormatArgument(args)...};
        return CompositeFormat(format, arguments).value_or("");
    }

    // By the full name. A state without a name of its own has that of the object.
    static std::string GetLocalizedObjectName(std::string_view rawDescText);
    static std::string GetLocalizedObjectDescription(std::string_view rawDescText);

    // --- Names of people and tribes
    // What somebody has typed, to stand among our own texts: none of it is read as markup, and it keeps to its line.
    // Doing so twice changes nothing. All names that are made here are literal.
    static std::string Literal(std::string_view typed);
    static std::string GetDisplayName(
        std::string_view givenName, std::string_view familyName, std::string_view languageCode);
    static void DecodeName(std::string_view encoded, std::string& name); // "-" leaves it as it is
    static std::string ConvertNameFromServer(
        std::string_view encodedName, std::string_view languageCode, std::string& familyName, std::string& givenName);
    static std::string GetTribeName(std::string_view name, int tribeId); // a tribe without a name has a number
    static std::string GetAccountName(std::string_view name, int id);

    // --- Ages and the like
    enum class Stage
    {
        Leave,
        Show,
    };
    static std::string Localize(TechLevel techAge, Stage stage = Stage::Leave); // "Stone Age, Stage IV"
    static std::string Localize(TechLevel techAge, int bonusLevel);
    static std::string Localize(float ageProgress, TechLevel techAge); // "Stone Age IV (12.5%)"
    static std::string Localize(Age age);
    static std::string Localize(EGameDifficulty difficulty);
    static std::string GetLocalizedRegionName(std::string_view regionSetting);

    static std::string GetFullLanguageName(std::string_view language);

    // Breaks a text without blanks into lines of nearly equal length.
    static std::string CJLangReformat(
        std::string_view input, int maxCharsPerLine, int maxNumLines, std::string_view seperator);
};
