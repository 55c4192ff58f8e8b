/*
 * Holds the records that travel between the game and the head server about the account, its quests
 * and its soul points. Each record lists its members in Describe, which hands them to
 * engine::Fields by name, so a new member has to be added there as well. Statistics is the largest
 * and nests several of the others; UserAccountManager::UpdateFrom spreads it over the values that
 * the game watches.
 */
#pragma once

#include "client/contracts/GeneralCurrency.h"
#include "client/head/records/ShopRecords.h"

// What the head server knows about the player.

namespace Data
{

// Keys of the effect maps in MortalLevelInfoDTO. UserAccountManager reads max_amulets from there
// to set its limit.
enum class EMortalLevelEffect
{
    max_health,
    max_food,
    max_stamina,
    max_age,
    exposure_protection,
    heat_resistance,
    stamina_regen,
    survival_medal_gain,
    prosperity_medal_gain,
    culture_medal_gain,
    max_amulets,
};

} // namespace Data

struct Scalars
{
    float staminaUsed = 0;
    int walkingDistance = 0, runningDistance = 0;
    void Describe(engine::Fields& fields) { fields(NAMED(staminaUsed, walkingDistance, runningDistance)); }
};

struct CreatedObject
{
    std::string name;
    int count = 0;
    void Describe(engine::Fields& fields) { fields(NAMED(name, count)); }
};

// Skill and MortalLevelInfoDTO hold this as an optional, and its mere presence means that an
// upgrade is on offer.
struct UpgradeWithMedalOptionDTO
{
    Data::GeneralCurrency upgradeCost;
    int extraSoulPoints = 0;
    Data::GeneralCurrency reducedCost;
    void Describe(engine::Fields& fields) { fields(NAMED(upgradeCost, extraSoulPoints, reducedCost)); }
};

struct Skill
{
    int type = 0, level = 0, experience = 0;
    std::optional<UpgradeWithMedalOptionDTO> upgradeOption;
    void Describe(engine::Fields& fields) { fields(NAMED(type, level, experience, upgradeOption)); }
    // Says only that there is an offer. The cost isn't compared with what the player has.
    bool upgradable() const { return upgradeOption.has_value(); }
};

struct MortalLevelInfoDTO
{
    using Effects = std::map<Data::EMortalLevelEffect, int>;

    int currLevel = 0;
    // Test the end before working out a span: from 100 to -1 the difference would be -101.
    int levelExpBegin = 0, levelExpEnd = 0; // no end when negative
    std::optional<UpgradeWithMedalOptionDTO> upgradeOption;
    // An effect may have no entry, so look it up with find and be ready for end().
    Effects currEffects, upgradeDeltas;
    void Describe(engine::Fields& fields)
    {
        fields(NAMED(currLevel, levelExpBegin, levelExpEnd, upgradeOption, currEffects, upgradeDeltas));
    }
    bool upgradable() const { return upgradeOption.has_value(); }
};

struct Statistics
{
    int id = -1; // none: the answer was no account's
    std::string name;
    int lives = 0;
    Scalars scalars;
    std::vector<CreatedObject> createdObjects;
    std::vector<Skill> skills;
    int soulPoints = 0, karma = 0;
    // Medals and amulets come as single numbers; UserAccountManager joins each three into one
    // currency in the order survival, prosperity, culture.
    int survivalMedals = 0, prosperityMedals = 0, cultureMedals = 0;
    int survivalAmulets = 0, prosperityAmulets = 0, cultureAmulets = 0;
    MortalLevelInfoDTO mortalLevel;
    std::optional<SubscriptionInfo> subscription;
    // Counts only beside a subscription that hasn't expired; UserAccountManager reports 0
    // otherwise.
    int claimableSpRewardFromSubscription = 0;
    bool earlyBuyerGiftClaimable = false;
    void Describe(engine::Fields& fields)
    {
        fields(NAMED(id, name, lives, scalars, createdObjects, skills, soulPoints, karma, survivalMedals,
            prosperityMedals, cultureMedals, survivalAmulets, prosperityAmulets, cultureAmulets, mortalLevel,
            subscription, claimableSpRewardFromSubscription));
        // Named by hand because the member is called something else than the field. The text has
        // to stay as the server knows it, even if the member is renamed.
        fields("steamPaidUserPrivilegeClaimable", earlyBuyerGiftClaimable);
    }
};

struct UpgradeSkillParamsDTO
{
    int type = 0;
    void Describe(engine::Fields& fields) { fields(NAMED(type)); }
};

struct SetAccountNameParamsDTO
{
    std::string name;
    void Describe(engine::Fields& fields) { fields(NAMED(name)); }
};

struct SetAccountNameResultDTO
{
    enum class Error
    {
        none,
        already_named,
        name_not_unique,
        name_bad_length,
    };
    // Starts as zero, which is none. Another enumerator put first would turn the default into an
    // error.
    Error error{};
    std::string name; // that the account has now
    void Describe(engine::Fields& fields) { fields(NAMED(error, name)); }
};

struct DailyQuestInfo
{
    std::string name;
    int goalValue = 0, currValue = 0;
    int spRewards = 0; // in soul points
    void Describe(engine::Fields& fields) { fields(NAMED(name, goalValue, currValue, spRewards)); }
};

struct PlayerDailyQuests
{
    std::vector<DailyQuestInfo> quests;
    void Describe(engine::Fields& fields) { fields(NAMED(quests)); }
};

// The quest that is to be replaced.
struct ReplaceCompletedDailyQuest
{
    // Name and goal repeat those of the DailyQuestInfo in question, as that record has no id to
    // send.
    std::string name;
    int goalValue = 0;
    bool adWatched = false;
    void Describe(engine::Fields& fields) { fields(NAMED(name, goalValue, adWatched)); }
};

// A reward for each day on which the player comes.
struct RewardedSigninEvent
{
    std::vector<int> rewards;
    int daysSigned = 0;
    bool signedToday = false;
    std::string titleText;
    void Describe(engine::Fields& fields) { fields(NAMED(rewards, daysSigned, signedToday, titleText)); }
};

struct AdAllowance
{
    int currCount = 0, currSpReward = 0, maxCount = 0;
    void Describe(engine::Fields& fields) { fields(NAMED(currCount, currSpReward, maxCount)); }
};

// AcquireSoulPointsParamsDTO carries its source as text, so a value of this type must be turned
// into a string before it's sent.
enum class EAcquireSPSource
{
    WatchAd,
    SigninReward,
    SubscriptionDailyReward,
    EarlyBuyerGift,
};

struct AcquireSoulPointsParamsDTO
{
    std::string source, payload;
    void Describe(engine::Fields& fields) { fields(NAMED(source, payload)); }
};

struct SoulPointsAcquiredDTO
{
    // Check the balance for -1 before using it, since 0 is a real balance. The same -1 stands for
    // unknown soul points in UserAccountManager.
    int delta = 0, soulPoints = -1; // the new balance; unknown when the answer lacks it
    // Absent when the answer says nothing about ads, which differs from an allowance whose counts
    // are all 0.
    std::optional<AdAllowance> adAllowance;
    void Describe(engine::Fields& fields) { fields(NAMED(delta, soulPoints, adAllowance)); }
};
