#pragma once

#include "client/core/tools/Watched.h"
#include "client/head/records/AccountRecords.h"
#include "engine/scene/Singleton.h"

// What the player's account has, as the head server last said or as an action of the player's has changed it since.
// Amounts are -1 until they are known.
class UserAccountManager : public engine::Singleton<UserAccountManager>
{
public:
    using Currency = Data::GeneralCurrency;
    static constexpr Currency unknown{-1, -1, -1};

    engine::Event<int> onSoulPointsChanged, onKarmaChanged, onClaimableSubscriptionSpRewardChanged,
        onMortalLevelChanged, onMaxAmuletChanged;
    engine::Event<Currency> onMedalsChanged, onAmuletsChanged;
    engine::Event<bool> onAnyUpgradableChanged;
    engine::Event<std::string> onAccountNameChanged;
    engine::Event<const std::optional<SubscriptionInfo>&> onSubscriptionChanged; // after every message about it
    engine::Event<const Statistics&> onStatisticsTaken;                          // once all values are up to date

    Watched<int> soulPoints{onSoulPointsChanged, -1};
    Watched<int> karma{onKarmaChanged, -1};
    Watched<Currency> medals{onMedalsChanged, unknown};
    Watched<Currency> amulets{onAmuletsChanged, unknown};
    Watched<int> maxAmulet{onMaxAmuletChanged, 2}; // of each kind
    Watched<bool> anyUpgradable{onAnyUpgradableChanged, false};
    Watched<int> claimableSubscriptionSpReward{onClaimableSubscriptionSpRewardChanged, 0};
    Watched<int> mortalLevel{onMortalLevelChanged, -1};
    Watched<std::string> accountName{onAccountNameChanged, ""};

    const std::optional<SubscriptionInfo>& subscription() const { return currentSubscription; }
    void subscription(std::optional<SubscriptionInfo> value);
    int accountId() const { return id; }
    int numOfLives() const { return lives; }

    void Reset(); // before another account; tells nobody
    void UpdateFrom(const Statistics& userStats);

private:
    std::optional<SubscriptionInfo> currentSubscription;
    int id = -1, lives = -1;
};
