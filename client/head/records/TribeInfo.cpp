/*
 * Lists the fields of the tribe, clan and membership records and turns the textual tech age into a
 * TechLevel with a bonus level. Tribes and clans share one parser, but a tribe keeps its result
 * while a clan parses again at each call. The order of tribes rests on that kept result.
 */
#include "client/head/records/TribeInfo.h"

#include "client/core/text/CultureManager.h"
#include "engine/base/Log.h"

void PlayersOwnMembership::Describe(engine::Fields& fields)
{
    fields(NAMED(tribeId, role, state, stateTime, slotIndex, hasUnviewedApplication, guestCode, viewTime));
}

void ClanStats::Describe(engine::Fields& fields)
{
    fields(NAMED(id, tribeId, name, startTime, ended, duration, startTechAge, startAgeProgress, endTechAge,
        endAgeProgress, totalFamilies, maxGenerations, totalGenerations));
}

void TribeInfo::Describe(engine::Fields& fields)
{
    fields(NAMED(tribeId, islandId, gameMode, difficulty, status, localizedName, description, endpoint, players,
        maxPlayers, anyAdminPlaying, runningSecs, requireInvitation, latestClan, paidUntil, banned, bannedUntil));
    // The key differs from the member's name, so it is given by hand.
    fields("tribeName", tribeNameFromOwner);
    fields(NAMED(techAge, ageProgress));
}

TechLevel TribeInfo::ParseTechAgeString(std::string_view techAge, int& bonusLevel)
{
    constexpr std::string_view bonusAge = "bonus_age_";
    bonusLevel = 0;
    if (techAge.starts_with(bonusAge))
    {
        auto level = engine::ParseInt(techAge.substr(bonusAge.size()));
        if (!level)
            engine::Log::Error("fail to parse {}", techAge);
        // "bonus_age_3" gives level 3; a number that can't be read gives 0, and the age is still
        // bonus_age.
        bonusLevel = level.value_or(0);
        return TechLevel::bonus_age;
    }
    if (auto level = engine::EnumNames<TechLevel>::Find(techAge))
        return *level;
    engine::Log::Error("fail to parse {} as TechLevel enum", techAge);
    return TechLevel::stone_age_1;
}

const TribeTechProgress& TribeInfo::tech() const
{
    // Parsed once, so later changes to techAge or ageProgress don't show here.
    if (!knownTech)
    {
        knownTech.emplace();
        knownTech->techAge = ParseTechAgeString(techAge, knownTech->bonusLevel);
        knownTech->ageProgress = ageProgress;
    }
    return *knownTech;
}

TribeTechProgress ClanStats::Tech(const std::string& techAge, float ageProgress)
{
    TribeTechProgress tech;
    tech.techAge = TribeInfo::ParseTechAgeString(techAge, tech.bonusLevel);
    // TribeInfo::tech() differs here: it hands on the progress as it came.
    tech.ageProgress = tech.techAge == TechLevel::bonus_age ? 1 : ageProgress;
    return tech;
}

std::string TribeInfo::tribeDisplayName() const { return CultureManager::GetTribeName(tribeNameFromOwner, tribeId); }

int TribeInfoComparer::Compare(const TribeInfo* x, const TribeInfo* y)
{
    if (!x || !y)
        return 0;
    // Players count only between equal ages: with 2 against 5 the result is -1. Bonus levels
    // aren't compared.
    auto order = std::pair(x->eTechLevel(), x->players) <=> std::pair(y->eTechLevel(), y->players);
    return order < 0 ? -1 : order > 0 ? 1 : 0;
}
