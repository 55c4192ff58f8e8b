/*
 * Writes the story of a clan as a few translated lines: name and start date, lifetime in game
 * years, tech progress at both ends, then families and generations. Whether the clan has ended
 * selects the wording of most lines, while the values are computed in the same way for both.
 */
#include "client/lobby/tribes/ClanStatsViewController.h"

#include "client/core/text/CultureManager.h"
#include "client/lobby/tribes/EnterTribe.h"
#include "engine/base/Text.h"

using Tr = CultureManager::Tr;

std::string ClanStatsViewController::PrintTechProgress(const TribeTechProgress& tech)
{
    // The bonus age has no percentage, its level is given instead. In other ages ageProgress is a
    // fraction: 0.256 is printed as 25.6.
    if (tech.techAge == TechLevel::bonus_age)
        return CultureManager::Localize(tech.techAge, tech.bonusLevel);
    return CultureManager::Format(Tr::ui("{0:percent}% in {1:age}"), fmt::format("{:.1f}", tech.ageProgress * 100),
        CultureManager::Localize(tech.techAge));
}

void ClanStatsViewController::Show(const ClanStats& data)
{
    // Seconds of play for one game year, so a duration of 4200 gives "100.0".
    constexpr double secondsAYear = 42;
    const std::string years = fmt::format("{:.1f}", double(data.duration) / secondsAYear);
    std::string name = data.name.empty()
                           ? Tr::ui("The clan didn't achieve a clan name")
                           : CultureManager::Format(Tr::ui("Clan name: {0}"), CultureManager::Literal(data.name));
    std::string text = fmt::format("{} ({})\n", name, DateText(data.startTime));
    text += Tr::Line(
        data.ended ? "The clan stayed alive for {0} game years." : "The clan is still alive after {0} game years.",
        years);
    text += Tr::Line("Tech progress at start: {0}", PrintTechProgress(data.startTech()));
    text += Tr::Line(
        data.ended ? "Tech progress at end: {0}" : "Current tech progress: {0}", PrintTechProgress(data.endTech()));
    text += Tr::Line(data.ended ? "The clan included {0} families and a total of {1} generations."
                                : "There has been {0} families and a total of {1} generations so far.",
        data.totalFamilies, data.totalGenerations);
    description->text(std::string(engine::Trim(text)));
}
