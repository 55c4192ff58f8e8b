/*
 * Answers what guests ask about their own account. The table at the end leads from a request to
 * its handler, which reads or changes the account's Json in place and returns the answer, or
 * throws a Refusal. The offer of an upgrade is worked out by the same functions for showing and
 * for paying, so the price told is the price taken. After an upgrade the whole statistics are put
 * together again.
 */
#include "practice/head/Routes.h"

namespace practice
{

// The same index means the same kind in both lists.
static constexpr const char* medals[] = {"survivalMedals", "prosperityMedals", "cultureMedals"};
static constexpr const char* currencies[] = {"survival", "prosperity", "culture"};

// --- Upgrades, for whoever has all the experience of his level. The next one costs as many medals of each kind as it
// counts, and soul points for those missing.

static Json UpgradeOption(const Json& account, int level, int experience, int end)
{
    if (end < 0 || experience < end)
        return nullptr;
    constexpr int soulPointsAMedal = 5;
    Json cost, reduced;
    int missing = 0;
    for (int i = 0; i < 3; i++)
    {
        // At level 2 the upgrade costs 3 of each kind. Whoever has 5, 1 and 0 medals pays 3, 1 and
        // 0 of them, and for the 5 missing ones 25 soul points.
        int has = account[medals[i]];
        cost[currencies[i]] = level + 1;
        reduced[currencies[i]] = std::min(has, level + 1);
        missing += std::max(0, level + 1 - has);
    }
    return {{"upgradeCost", cost}, {"extraSoulPoints", missing * soulPointsAMedal}, {"reducedCost", reduced}};
}

static void PayUpgrade(Json& account, const Json& option)
{
    // Refused before anything is taken. The reduced cost is never more than he has, so no medals
    // fall below 0.
    if (option.is_null() || account["soulPoints"] < option["extraSoulPoints"])
        throw Refusal{403};
    Add(account, "soulPoints", -option["extraSoulPoints"].get<int>());
    for (int i = 0; i < 3; i++)
        Add(account, medals[i], -option["reducedCost"][currencies[i]].get<int>());
}

static Json SkillUpgrade(Call& call, const Json& skill)
{
    const Json& levels = call.state.document["settings"]["experienceLevels"];
    // The experience that ends a level stands at the index of the next one. Past the last entry,
    // -1 tells UpgradeOption that there is nothing more to offer.
    const size_t next = skill["level"].get<size_t>() + 1;
    return UpgradeOption(
        call.account(), skill["level"], skill["experience"], next < levels.size() ? levels[next].get<int>() : -1);
}

int MostAmulets(const Json& account) { return 2 + account["mortalLevel"].get<int>() / 5; }

static Json MortalLevel(const Json& account)
{
    constexpr int experienceALevel = 100, highest = 10;
    // Level 3 goes from 300 to 400. The experience is added up over the skills and isn't used up
    // by an upgrade. At level 10 the end is -1 and no offer is made.
    const int level = account["mortalLevel"], end = level < highest ? (level + 1) * experienceALevel : -1;
    int experience = 0;
    for (const Json& skill : account["skills"])
        experience += skill["experience"].get<int>();
    return {
        {"currLevel", level},
        {"levelExpBegin", level * experienceALevel},
        {"levelExpEnd", end},
        {"upgradeOption", UpgradeOption(account, level, experience, end)},
        {"currEffects", {{"max_health", level}, {"max_age", 2 * level}, {"max_amulets", MostAmulets(account)}}},
        {"upgradeDeltas", end < 0
                              ? Json::object()
                              : Json{{"max_health", 1}, {"max_age", 2}, {"max_amulets", (level + 1) / 5 - level / 5}}},
    };
}

static Json StatisticsOf(Call& call)
{
    const Json& account = call.account();
    Json statistics;
    // Only these fields of the account are told. It must have every one of them, as reading a
    // const Json doesn't create a missing key.
    for (const char* told : {"id", "name", "lives", "scalars", "createdObjects", "skills", "soulPoints", "karma",
             "survivalMedals", "prosperityMedals", "cultureMedals", "survivalAmulets", "prosperityAmulets",
             "cultureAmulets", "claimableSpRewardFromSubscription", "steamPaidUserPrivilegeClaimable"})
        statistics[told] = account[told];
    statistics["subscription"] = HeadState::MembershipOf(account);
    statistics["mortalLevel"] = MortalLevel(account);
    for (Json& skill : statistics["skills"])
        skill["upgradeOption"] = SkillUpgrade(call, skill);
    return statistics;
}

static Json GetStatistics(Call& call)
{
    Json statistics = StatisticsOf(call);
    if (call.question.Header("lite") == "true")
        statistics.erase("createdObjects");
    return statistics;
}

static Json UpgradeSkill(Call& call)
{
    for (Json& skill : call.account()["skills"])
        if (skill["type"] == call.Number("type"))
        {
            PayUpgrade(call.account(), SkillUpgrade(call, skill));
            Add(skill, "level", 1);
            return StatisticsOf(call);
        }
    throw Refusal{400};
}

static Json UpgradeMortalLevel(Call& call)
{
    // The price is worked out anew from the account and paid before the level rises, as a higher
    // level would cost more.
    PayUpgrade(call.account(), MortalLevel(call.account())["upgradeOption"]);
    Add(call.account(), "mortalLevel", 1);
    return StatisticsOf(call);
}

// --- The account itself

static Json RenewToken(Call& call)
{
    return {{"token", call.state.NewToken(call.account())}, {"ban", HeadState::BanOf(call.account())}};
}

// Gives the name of the error, or nullptr when there is none. The field says where each of the
// others has its name, and only an exact match counts as taken.
const char* FaultOfName(Json& others, const char* field, const std::string& name)
{
    if (CodeUnits(name) < 2 || CodeUnits(name) > 20)
        return "name_bad_length";
    for (const Json& other : others)
        if (other[field] == name)
            return "name_not_unique";
    return nullptr;
}

static Json SetName(Call& call)
{
    const std::string name = call.Text("name");
    // A reference into the account, so assigning it sets the name. The answer shows the name as it
    // then stands, which after a fault is the old one. Only an empty name can be replaced.
    Json& own = call.account()["name"];
    const char* fault = own != "" ? "already_named" : FaultOfName(call.state.document["accounts"], "name", name);
    if (!fault)
        own = name;
    return {{"error", fault ? fault : "none"}, {"name", own}};
}

static Json DeleteAccount(Call& call)
{
    int id = call.id();
    // He is taken out of the members of each tribe before his account is forgotten, so no list
    // keeps his id.
    for (Json& tribe : call.state.document["tribes"])
        std::erase_if(
            *tribe["members"].get_ptr<Json::array_t*>(), [&](const Json& member) { return member["playerId"] == id; });
    call.state.Forget(id);
    return nullptr;
}

// --- Quests and rewards

static Json GetQuests(Call& call) { return {{"quests", call.account()["quests"]}}; }

static Json ReplaceQuest(Call& call)
{
    for (Json& quest : call.account()["quests"])
    {
        bool meant = quest["name"] == call.Text("name") && quest["goalValue"] == call.Number("goalValue");
        if (!meant || quest["currValue"] < quest["goalValue"])
            continue;
        if (call.Flag("adWatched")) // once more what the end of the life has brought
            Add(call.account(), "soulPoints", quest["spRewards"]);
        return quest = call.state.NextQuest();
    }
    throw Refusal{400};
}

// Nothing is in the way of somebody's first life.
static Json GetSigninEvent(Call& call) { return call.account()["lives"] > 0 ? call.account()["signin"] : Json(); }
static Json GetAdAllowance(Call& call) { return call.account()["ads"]; }

// Gives the soul points of a source and notes in the account that they were claimed, so the same
// claim isn't paid twice.
static int Claim(Json& account, const std::string& source)
{
    Json &signin = account["signin"], &ads = account["ads"];
    if (source == "watch_ad" && ads["currCount"] < ads["maxCount"])
    {
        Add(ads, "currCount", 1);
        return ads["currSpReward"];
    }
    if (source == "signin_reward" && !signin["signedToday"].get<bool>() &&
        signin["daysSigned"] < signin["rewards"].size())
    {
        // The day is counted first, hence the - 1: on the first day daysSigned goes from 0 to 1
        // and rewards[0] is given.
        signin["signedToday"] = true;
        Add(signin, "daysSigned", 1);
        return signin["rewards"][signin["daysSigned"].get<size_t>() - 1];
    }
    if (source == "subscription_daily_reward")
        return std::exchange(account["claimableSpRewardFromSubscription"], 0);
    // The source is compared first, or a claim from another one would clear the privilege.
    if (source == "steam_paid_user_privilege" && std::exchange(account["steamPaidUserPrivilegeClaimable"], false))
        return 100;
    return 0; // it isn't there for him, or no longer
}

static Json AcquireSoulPoints(Call& call)
{
    // Claim changes the account, so it comes before the answer is put together. A delta of 0 is
    // answered like any other.
    const int delta = Claim(call.account(), call.Text("source"));
    Add(call.account(), "soulPoints", delta);
    return {{"delta", delta}, {"soulPoints", call.account()["soulPoints"]}, {"adAllowance", call.account()["ads"]}};
}

const Routes accountRoutes = {
    {"POST /user/renewtoken", &RenewToken},
    {"GET /user/stats", &GetStatistics},
    {"POST /user/upgradeskill", &UpgradeSkill},
    {"POST /user/upgrademortallevel", &UpgradeMortalLevel},
    {"POST /user/name", &SetName},
    {"DELETE /user/deleteaccount", &DeleteAccount},
    {"GET /user/quests", &GetQuests},
    {"POST /user/newquest", &ReplaceQuest},
    {"GET /user/signinevent", &GetSigninEvent},
    {"GET /user/adallowance", &GetAdAllowance},
    {"POST /user/acquiresp", &AcquireSoulPoints},
};

} // namespace practice
