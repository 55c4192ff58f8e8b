/*
 * Spreads one Statistics answer over the watched values, whose listeners hear of changes one by
 * one, and announces the whole answer last. Reset puts the unknown values back through Keep,
 * without telling listeners.
 */
#include "client/head/UserAccountManager.h"

void UserAccountManager::subscription(std::optional<SubscriptionInfo> value)
{
    currentSubscription = std::move(value);
    onSubscriptionChanged(currentSubscription);
}

void UserAccountManager::Reset()
{
    soulPoints.Keep(-1);
    karma.Keep(-1);
    medals.Keep(unknown);
    amulets.Keep(unknown);
    anyUpgradable.Keep(false);
    claimableSubscriptionSpReward.Keep(0);
    mortalLevel.Keep(-1);
    accountName.Keep("");
    currentSubscription.reset();
    id = lives = -1;
}

static bool AnyUpgradable(const Statistics& stats)
{
    // One possible upgrade, of the level or of any skill, is enough.
    return stats.mortalLevel.upgradable() ||
           std::any_of(stats.skills.begin(), stats.skills.end(), [](const Skill& skill) { return skill.upgradable(); });
}

void UserAccountManager::UpdateFrom(const Statistics& stats)
{
    id = stats.id;
    accountName(stats.name);
    soulPoints(stats.soulPoints);
    karma(stats.karma);
    medals({stats.survivalMedals, stats.prosperityMedals, stats.cultureMedals});
    anyUpgradable(AnyUpgradable(stats));
    subscription(stats.subscription);
    // An expired subscription offers nothing: a reward of 50 in the answer is then passed on as 0.
    bool subscribed = stats.subscription && !stats.subscription->expired();
    claimableSubscriptionSpReward(subscribed ? stats.claimableSpRewardFromSubscription : 0);
    amulets({stats.survivalAmulets, stats.prosperityAmulets, stats.cultureAmulets});
    lives = stats.lives; // whoever hears of the level asks for the lives
    mortalLevel(stats.mortalLevel.currLevel);
    auto& effects = stats.mortalLevel.currEffects;
    // An answer without this effect leaves the limit as it was, which is 2 at the start.
    if (auto most = effects.find(Data::EMortalLevelEffect::max_amulets); most != effects.end())
        maxAmulet(most->second);
    onStatisticsTaken(stats);
}
