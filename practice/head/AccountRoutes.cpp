#include "practice/head/Routes.h"

namespace practice
{

static constexpr const char* medals[] = {"survivalMedals", "prosperityMedals", "cultureMedals"};
static constexpr const char* currencies[] = {"survival", "prosperity", "culture"};

// --- Upgrades. The next level costs as many medals of each kind as it counts, and soul points for those missing.

static Json UpgradeOption(const Json& account, int level)
{
    constexpr int soulPointsAMedal = 5;
    Json cost, reduced;
    int missing = 0;
    for (int i = 0; i < 3; i++)
    {
        int has = account[medals[i]];
        cost[currencies[i]] = level + 1;
        reduced[currencies[i]] = std::min(has, level + 1);
        missing += std::max(0, level + 1 - has);
    }
    return {{"upgradeCost", cost}, {"extraSoulPoints", missing * soulPointsAMedal}, {"reducedCost", reduced}};
}

static void PayUpgrade(Json& account, int level)
{
    Json option = UpgradeOption(account, level);
    if (account["soulPoints"] < option["extraSoulPoints"])
        throw Refusal{403};
    Add(account, "soulPoints", -option["extraSoulPoints"].get<int>());
    for (int i = 0; i < 3; i++)
        Add(account, medals[i], -option["reducedCost"][currencies[i]].get<int>());
}

static constexpr int highestMortalLevel = 10;

static Json MortalLevel(const Json& account)
{
    constexpr int experienceALevel = 100;
    int level = account["mortalLevel"];
    bool last = level >= highestMortalLevel;
    return {
        {"currLevel", level},
        {"levelExpBegin", level * experienceALevel},
        {"levelExpEnd", last ? -1 : (level + 1) * experienceALevel},
        {"upgradeOption", last ? Json() : UpgradeOption(account, level)},
        {"currEffects", {{"max_health", level}, {"max_age", 2 * level}, {"max_amulets", 2 + level / 5}}},
        {"upgradeDeltas", last ? Json::object() : Json{{"max_health", 1}, {"max_age", 2}}},
    };
}

Json StatisticsOf(const Json& account)
{
    Json statistics = account;
    for (const char* ours : {"login", "secondLogin", "orders", "ban", "quests", "signin", "ads", "openLifeIn",
             "payloads", "invitedTo", "wandersWith", "tutorial"})
        statistics.erase(ours);
    statistics["mortalLevel"] = MortalLevel(account);
    for (Json& skill : statistics["skills"])
        skill["upgradeOption"] = UpgradeOption(account, skill["level"]);
    return statistics;
}

static Json GetStatistics(Call& call)
{
    Json statistics = StatisticsOf(call.account());
    if (call.question.Header("lite") == "true")
        statistics.erase("createdObjects");
    return statistics;
}

static Json UpgradeSkill(Call& call)
{
    for (Json& skill : call.account()["skills"])
        if (skill["type"] == call.body["type"])
        {
            PayUpgrade(call.account(), skill["level"]);
            Add(skill, "level", 1);
            return StatisticsOf(call.account());
        }
    throw Refusal{400};
}

static Json UpgradeMortalLevel(Call& call)
{
    if (call.account()["mortalLevel"] >= highestMortalLevel)
        throw Refusal{400};
    PayUpgrade(call.account(), call.account()["mortalLevel"]);
    Add(call.account(), "mortalLevel", 1);
    return StatisticsOf(call.account());
}

// --- The account itself

static Json RenewToken(Call& call)
{
    return {{"token", call.state.NewToken(call.account())}, {"ban", call.account()["ban"]}};
}

static Json SetName(Call& call)
{
    std::string name = call.body["name"], error = "none";
    for (const Json& other : call.state.document["accounts"])
        if (other["name"] == name)
            error = "name_not_unique";
    if (name.size() < 2 || name.size() > 60)
        error = "name_bad_length";
    if (!call.account()["name"].get<std::string>().empty())
        error = "already_named";
    if (error == "none")
        call.account()["name"] = name;
    return {{"error", error}, {"name", call.account()["name"]}};
}

static Json DeleteAccount(Call& call)
{
    int id = call.id();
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
        bool meant = quest["name"] == call.body["name"] && quest["goalValue"] == call.body["goalValue"];
        if (!meant || quest["currValue"] < quest["goalValue"])
            continue;
        if (call.body["adWatched"]) // once more what the end of the life has brought
            Add(call.account(), "soulPoints", quest["spRewards"]);
        return quest = call.state.NextQuest();
    }
    throw Refusal{400};
}

// Nothing is in the way of somebody's first life.
static Json GetSigninEvent(Call& call) { return call.account()["lives"] > 0 ? call.account()["signin"] : Json(); }
static Json GetAdAllowance(Call& call) { return call.account()["ads"]; }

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
        signin["signedToday"] = true;
        Add(signin, "daysSigned", 1);
        return signin["rewards"][signin["daysSigned"].get<size_t>() - 1];
    }
    if (source == "subscription_daily_reward")
        return std::exchange(account["claimableSpRewardFromSubscription"], 0);
    if (source == "steam_paid_user_privilege" && std::exchange(account["steamPaidUserPrivilegeClaimable"], false))
        return 100;
    return 0;
}

static Json AcquireSoulPoints(Call& call)
{
    int delta = Claim(call.account(), call.body["source"]);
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
