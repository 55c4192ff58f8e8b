/*
 * Follows the own character once it has spawned and turns its age and spouse into events for the
 * listeners of the player service. Age and reward news both end in CheckAgeRewards, whichever
 * comes first, and that method needs both before it can offer anything. The spouse id and the
 * relationships sent by the server are stored apart, and getRelationshipToSelf joins them with the
 * spouse going first.
 */
#include "client/contracts/ToInt.h"
#include "client/objects/people/HumanoidController.h"
#include "client/session/services/PlayerService.h"

// What the player service takes from the own character: its age, for the rewards, and its family.
namespace Game::Services
{

using namespace Protocol::Changes;

void PlayerService::OnSelfSpawned(HumanoidController* self)
{
    if (!self)
        return;
    ages = self->onAgeChanged.Add(this, &PlayerService::OnSelfAgeChanged);
    marriages = self->onSpouseChanged.Add(this, &PlayerService::OnSelfSpouseChanged);
    // The events tell of later changes, so the values that the character already has are passed on
    // by hand.
    OnSelfAgeChanged(*self, self->age());
    OnSelfSpouseChanged(*self, self->spouseId());
}

void PlayerService::OnSelfAgeChanged(HumanoidController&, int age)
{
    selfAge = age;
    CheckAgeRewards();
}

void PlayerService::OnAgeRewardsUpdated(const MessagePayload<AgeRewardsUpdate>& message)
{
    ageRewards = message.What;
    CheckAgeRewards();
}

// One reward is offered at a time, until the server says that it is claimed.
void PlayerService::CheckAgeRewards()
{
    // It relies on rewards sorted by rising age, as the first one above selfAge ends the loop.
    // With age 20, offered reward 10 now claimed and 15 unclaimed, one pass clears 10 and then
    // offers 15. Until the own age is known selfAge is -1, which stops at any reward for age 0 or
    // more.
    auto rewards = ageRewards.baseRewards; // a listener may bring news
    for (const BaseAgeReward& reward : rewards)
        if (reward.age == currRewardAge && reward.claimed)
        {
            currRewardAge = none;
            onAgeRewardClaimed(reward.age);
        }
        else if (reward.age > selfAge)
            return;
        else if (currRewardAge == none && !reward.claimed)
        {
            currRewardAge = reward.age;
            // A negative index becomes a huge size_t, fails the range check and gives no extra.
            // Base 5 with extra 2 is announced as 5 and 7.
            size_t booster = size_t(ageRewards.boosterIndex);
            int extra = booster < ageRewards.boosters.size() ? ageRewards.boosters[booster].extraSpReward : 0;
            return onAgeRewardClaimable(reward.age, reward.baseSpReward, ToInt(int64_t(reward.baseSpReward) + extra));
        }
}

Relationship PlayerService::getRelationshipToSelf(uint64_t otherPlayerId) const
{
    // Id 0 stands for no spouse, so it must not match an unmarried player's selfSpouseId of 0.
    if (otherPlayerId && otherPlayerId == selfSpouseId)
        return Relationship::Spouse;
    auto found = relationships.find(otherPlayerId);
    return found == relationships.end() ? Relationship::Unknown : found->second;
}

void PlayerService::OnPlayerRelationshipsUpdated(const MessagePayload<PlayerRelationshipsUpdate>& message)
{
    for (const auto& [id, relationship] : message.What.players)
    {
        // The spouse's entry is stored too but not announced, since the answer for the spouse
        // stays Spouse. It comes to light when the marriage ends.
        relationships[id] = relationship;
        if (id != selfSpouseId)
            onRelationshipToSelfUpdated(id, relationship);
    }
}

void PlayerService::OnSelfSpouseChanged(HumanoidController&, uint64_t spouseId)
{
    // The new id is stored first, so that getRelationshipToSelf(former) no longer answers Spouse.
    // Going from 7 to 9 announces 7 with its stored relationship, or Unknown, and then 9 as
    // Spouse.
    uint64_t former = std::exchange(selfSpouseId, spouseId);
    if (former == spouseId)
        return;
    if (former)
        onRelationshipToSelfUpdated(former, getRelationshipToSelf(former));
    if (spouseId)
        onRelationshipToSelfUpdated(spouseId, Relationship::Spouse);
}

} // namespace Game::Services
