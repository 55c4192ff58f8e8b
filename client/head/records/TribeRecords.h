/*
 * Holds the requests about tribes and their members, and the records that come back. A list of
 * tribes and the player's memberships arrive side by side, and so do a changed tribe and its
 * membership; the Process methods join them by tribe id. They have to run after the fields are
 * filled and before anyone asks a tribe for its membership or guest code. Most other records only
 * carry values, with an error whose first value means success.
 */
#pragma once

#include "client/head/records/TribeInfo.h"

// What the head server is asked and answers about tribes and their members.

// A part of the tutorial.
struct BeginnerPart
{
    std::string part;
    int reward = 0; // in soul points
    bool complete = false;
    void Describe(engine::Fields& fields) { fields(NAMED(part, reward, complete)); }
};

struct PlayerTechProgress
{
    // The level itself, not text as in TribeInfo, so there is no place for a bonus level.
    TechLevel techAge = TechLevel::stone_age_1;
    float ageProgress = 0;
    void Describe(engine::Fields& fields) { fields(NAMED(techAge, ageProgress)); }
};

// What the player may begin without a tribe of his own.
struct PublicGameOptions
{
    bool randomClanProgressing = false, randomClanStoneAge = false, randomClanBronzeAge = false,
         randomClanIronAge = false;
    std::vector<BeginnerPart> beginnerProgress;
    PlayerTechProgress techProgress;
    void Describe(engine::Fields& fields)
    {
        fields(NAMED(randomClanProgressing, randomClanStoneAge, randomClanBronzeAge, randomClanIronAge,
            beginnerProgress, techProgress));
    }
};

// The list of tribes, with all that depends on who asked for it.
struct PlayerAwareTribesDTO
{
    std::optional<PublicGameOptions> publicGameOptions;
    int pollTime = 0; // seconds until the lobby asks again
    // Process writes through these pointers, so whoever else holds one of the tribes sees the
    // membership too.
    std::vector<std::shared_ptr<TribeInfo>> tribes;
    std::vector<PlayersOwnMembership> ownMemberships;
    std::vector<int> ownerlessIds;
    std::string queryCode; // the guest code that was asked about,
    int queryTribeId = 0;  // and the tribe that it opens, or -1
    bool allowApplyMembership = false;
    void Describe(engine::Fields& fields)
    {
        fields(NAMED(publicGameOptions, pollTime, tribes, ownMemberships, ownerlessIds, queryCode, queryTribeId,
            allowApplyMembership));
    }

    // TribeInfo::Describe leaves ownMembership out, so a freshly read tribe has no guest code
    // until this has run. A membership whose tribe isn't in the list stays in ownMemberships
    // alone, and if two name the same tribe, the later one wins.
    void Process() // gives each tribe the player's membership
    {
        for (const PlayersOwnMembership& membership : ownMemberships)
            for (auto& tribe : tribes)
                if (tribe && tribe->tribeId == membership.tribeId)
                {
                    tribe->ownMembership = membership;
                    // Only the first tribe with the id gets the membership; empty entries before
                    // it are passed over.
                    break;
                }
    }
};

struct TribeWakeupParamsDTO
{
    int tribeId = 0;
    void Describe(engine::Fields& fields) { fields(NAMED(tribeId)); }
};

struct TribeSaveParamsDTO
{
    std::string code; // by which the tribe invites members
    int slotIndex = 0;
    void Describe(engine::Fields& fields) { fields(NAMED(code, slotIndex)); }
};

struct TribeChangeSettingsParamsDTO
{
    // These texts are what goes into action, so changing one changes what the server is sent.
    static constexpr const char *kGenMemberCode = "gen_member_code", *kGenGuestCode = "gen_guest_code",
                                *kEnableGuestAccess = "enable_guest_access",
                                *kEnablePublicAccess = "enable_public_access", *kNameTribe = "name";

    int tribeId = 0;
    std::string action;   // one of those above
    std::string argument; // "true", "false" or the name
    void Describe(engine::Fields& fields) { fields(NAMED(tribeId, action, argument)); }
};

struct RedeemParamsDTO
{
    std::string code;
    void Describe(engine::Fields& fields) { fields(NAMED(code)); }
};

struct TribeRedeemed
{
    // Text here, whereas the membership records hold an EPlayerRole.
    std::string role; // that the code gives
    std::shared_ptr<TribeInfo> tribe;
    void Describe(engine::Fields& fields) { fields(NAMED(role, tribe)); }
};

struct TribeMemberDetailsDTO
{
    std::string invitationCode;
    void Describe(engine::Fields& fields) { fields(NAMED(invitationCode)); }
};

struct RandomClanParamsDTO
{
    std::string option;
    void Describe(engine::Fields& fields) { fields(NAMED(option)); }
};

struct RandomClanResultDTO
{
    enum class Error
    {
        none,
        timeout,
        no_matching,
        unknown,
    };
    // The braces pick the first enumerator, so none has to stay first in this and the other Error
    // enums. A result that was never filled therefore reads as a success.
    Error error{};
    // Can be empty even when error is none, as in a newly made result, so check it before use.
    std::shared_ptr<TribeInfo> tribe; // to play in
    void Describe(engine::Fields& fields) { fields(NAMED(error, tribe)); }
};

struct ChangeMembershipParamsDTO
{
    int tribeId = 0;
    void Describe(engine::Fields& fields) { fields(NAMED(tribeId)); }
};

// A tribe as the player's own action has changed it.
struct UpdatedTribe
{
    std::shared_ptr<TribeInfo> updatedTribe;
    std::optional<PlayersOwnMembership> updatedOwnMembership;
    // Puts the membership on the tribe if both came and belong together: tribe 7 takes a
    // membership for 7, while one for 8 stays in updatedOwnMembership only.
    void Process()
    {
        const int id = updatedTribe ? updatedTribe->tribeId : 0;
        // A missing tribe gives the id 0, which is also the tribeId of an unfilled membership.
        // Without the test for id > 0 those two would match, and the next line would write through
        // an empty pointer.
        if (id > 0 && updatedOwnMembership && updatedOwnMembership->tribeId == id)
            updatedTribe->ownMembership = updatedOwnMembership;
    }
};

struct ChangeMembershipResultDTO : UpdatedTribe
{
    enum class Error
    {
        none,
        banned,
        too_many_applicants,
        conflict_accepted,
        conflict_rejected,
        conflict_applying,
        conflict_removed,
        slots_full,
    };
    Error error{};
    // UpdatedTribe has no Describe of its own, so each record built on it must name the two
    // inherited members itself, or they would not be read.
    void Describe(engine::Fields& fields) { fields(NAMED(error, updatedTribe, updatedOwnMembership)); }
};

struct TribeChangeSettingsResultDTO : UpdatedTribe
{
    enum class Error
    {
        none,
        already_named,
        name_not_unique,
        name_bad_length,
        forbidden,
    };
    Error error{};
    void Describe(engine::Fields& fields) { fields(NAMED(error, updatedTribe, updatedOwnMembership)); }
};

// A tribe that takes applications.
struct TribeBriefs
{
    int tribeId = 0;
    std::string name;
    // TribeInfo::ParseTechAgeString can read it, including the bonus ages.
    std::string techAge; // as that of TribeInfo
    float ageProgress = 0;
    engine::DateTime createTime, paidOn;
    int numMembers = 0;
    float avgMortalLevel = 0, avgPlayerHoursPerDay = 0;
    void Describe(engine::Fields& fields)
    {
        fields(NAMED(
            tribeId, name, techAge, ageProgress, createTime, paidOn, numMembers, avgMortalLevel, avgPlayerHoursPerDay));
    }
};

struct MemberTribeCandidates
{
    std::vector<TribeBriefs> tribes;
    void Describe(engine::Fields& fields) { fields(NAMED(tribes)); }
};

struct TribeMemberStats
{
    int playerId = 0;
    std::string name;
    EPlayerRole role{};
    // An unfilled record reads as accepted, the first value of EMembershipState.
    EMembershipState state{};
    engine::DateTime stateTime;
    int mortalLevel = 0, karma = 0;
    std::optional<engine::DateTime> latestStartTime; // of a life
    float totalPlayHours = 0;
    int totalBlessings = 0;
    void Describe(engine::Fields& fields)
    {
        fields(NAMED(playerId, name, role, state, stateTime, mortalLevel, karma, latestStartTime, totalPlayHours,
            totalBlessings));
    }
};

struct TribeBannedPlayer
{
    int playerId = 0;
    std::string name;
    engine::DateTime banishTime;
    void Describe(engine::Fields& fields) { fields(NAMED(playerId, name, banishTime)); }
};

// A page of a tribe's history.
struct ClanChunk
{
    std::vector<ClanStats> clans;
    // As wide as ClanStats::id. A chunk that was never filled has 0 and so doesn't pass for the
    // last page.
    int64_t idForNextChunk = 0; // negative on the last page
    void Describe(engine::Fields& fields) { fields(NAMED(clans, idForNextChunk)); }
};

struct TribeExpandedDetails
{
    engine::DateTime createTime;
    int numMembers = 0;
    std::vector<TribeMemberStats> members;
    std::vector<TribeBannedPlayer> bannedPlayers;
    // One page only; its idForNextChunk tells whether there is more history to ask for.
    ClanChunk topClanChunk;
    void Describe(engine::Fields& fields)
    {
        fields(NAMED(createTime, numMembers, members, bannedPlayers, topClanChunk));
    }
};

struct ManageMembershipParamsDTO
{
    enum class EAction
    {
        promote,
        demote,
        remove,
        accept,
        reject,
        banish,
        lift_ban,
        transfer,
    };
    // Starts out as promote, the first enumerator, so whoever fills the request must set it
    // explicitly.
    EAction action{};
    int tribeId = 0, playerId = 0;
    void Describe(engine::Fields& fields) { fields(NAMED(action, tribeId, playerId)); }
};

struct ManageMembershipResultDTO
{
    enum class Error
    {
        none,
        no_privilege,
        player_not_accepted,
        player_not_applying,
        already_accepted,
    };
    struct Refund
    {
        int refundSoulPoints = 0, totalSoulPoints = 0;
        std::optional<engine::DateTime> paidUntil;
        void Describe(engine::Fields& fields) { fields(NAMED(refundSoulPoints, totalSoulPoints, paidUntil)); }
    };
    Error error{};
    std::optional<TribeExpandedDetails> details; // after the action
    // There is no tribe in this result and no Process to attach the membership, unlike in those
    // built on UpdatedTribe. The receiver has to find the tribe by tribeId.
    std::optional<PlayersOwnMembership> updatedOwnMembership;
    std::optional<Refund> refund;
    void Describe(engine::Fields& fields) { fields(NAMED(error, details, updatedOwnMembership, refund)); }
};
