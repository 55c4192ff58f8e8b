#pragma once

#include "client/contracts/EPlayerRole.h"
#include "client/contracts/TechLevel.h"
#include "client/core/text/LanguageVariedText.h"
#include "engine/store/DateTime.h"
#include "engine/store/Json.h"

enum class EMembershipState
{
    accepted,
    rejected,
    applying,
    removed,
};

struct GuestInvitationCode
{
    std::string code;
    bool enabled = false;
    void Describe(engine::Fields& fields) { fields(NAMED(code, enabled)); }
};

// How the player stands to a tribe.
struct PlayersOwnMembership
{
    int tribeId = 0;
    EPlayerRole role{};
    EMembershipState state{};
    engine::DateTime stateTime;
    int slotIndex = 0; // of the member tribes
    bool hasUnviewedApplication = false;
    std::optional<GuestInvitationCode> guestCode;
    std::optional<engine::DateTime> viewTime; // of the applications
    void Describe(engine::Fields& fields);
};

// How far a tribe has come.
struct TribeTechProgress
{
    TechLevel techAge = TechLevel::stone_age_1;
    int bonusLevel = 0;
    float ageProgress = 0;
};

// One run of a tribe's world, with its families and generations.
struct ClanStats
{
    int64_t id = 0;
    int tribeId = 0;
    std::string name;
    engine::DateTime startTime;
    bool ended = false;
    int duration = 0; // in seconds
    std::string startTechAge, endTechAge;
    float startAgeProgress = 0, endAgeProgress = 0;
    int totalFamilies = 0, maxGenerations = 0, totalGenerations = 0;
    void Describe(engine::Fields& fields);

    TribeTechProgress startTech() const { return Tech(startTechAge, startAgeProgress); }
    TribeTechProgress endTech() const { return Tech(endTechAge, endAgeProgress); }

private:
    static TribeTechProgress Tech(const std::string& techAge, float ageProgress); // the bonus age counts as reached
};

// A tribe with its island, as the lobby lists it.
struct TribeInfo
{
    int tribeId = 0, islandId = 0;
    std::string gameMode;   // "beginner", "normal", "development"
    std::string difficulty; // a name of EGameDifficulty
    std::string status;     // "offline", "starting", "online", "open_session" with a life of the player's
    LanguageVariedText localizedName;
    std::string description;
    std::string endpoint; // of the game server, without a scheme
    int players = 0, maxPlayers = 0;
    bool anyAdminPlaying = false;
    int runningSecs = 0;
    bool requireInvitation = false;
    std::optional<ClanStats> latestClan;
    std::optional<engine::DateTime> paidUntil;
    bool banned = false;
    std::optional<engine::DateTime> bannedUntil;
    std::string tribeNameFromOwner; // empty as long as it has none
    std::string techAge;            // a name of TechLevel, or "bonus_age_" and a number
    float ageProgress = 0;
    std::optional<PlayersOwnMembership> ownMembership; // arrives beside the tribes
    void Describe(engine::Fields& fields);

    static TechLevel ParseTechAgeString(std::string_view techAge, int& bonusLevel);

    const TribeTechProgress& tech() const; // read when first asked for
    TechLevel eTechLevel() const { return tech().techAge; }
    int bonusLevel() const { return tech().bonusLevel; }
    float progressInCurrAge() const { return tech().ageProgress; }
    std::optional<GuestInvitationCode> guestCode() const
    {
        return ownMembership ? ownMembership->guestCode : std::nullopt;
    }
    std::string tribeDisplayName() const;

private:
    mutable std::optional<TribeTechProgress> knownTech;
};

// Least advanced tribes first, then those with the fewest players.
struct TribeInfoComparer
{
    static int Compare(const TribeInfo* x, const TribeInfo* y);
};
