#pragma once

#include "client/contracts/IPlayerService.h"
#include "client/core/changes/PlayerProfileUpdate.h"
#include "client/protocol/changes/CommitUpdates.h"
#include "client/protocol/changes/PlayerUpdates.h"
#include "client/session/Subscriptions.h"

class HumanoidController;

namespace Game::Services
{

struct IBlessingService;
struct ITechnologyService;

class PlayerService : public virtual IPlayerService
{
public:
    PlayerService(MessageBroker& broker, const ITechnologyService& technology, const IBlessingService& blessing);

    EPlayerRole role() const override { return _role; }
    int soulPoints() const override { return _soulPoints; }
    int karma() const override { return _karma; }
    const PlayerEnvironment& currEnv() const override { return _currEnv; }

    bool HasKnowledgeOf(const Data::DataObject* data) const override;
    bool HasKnowledgeOf(uint32_t productId) const override;
    bool TribeHasKnowledgeOf(uint32_t productId) const override;
    bool forceAllKnowledge() const override { return knowsEverything; }
    void forceAllKnowledge(bool value) override { knowsEverything = value; }

    bool HasEatenFood(uint32_t nameId) const override { return _foodsEaten.contains(nameId); }
    Relationship getRelationshipToSelf(uint64_t otherPlayerId) const override;
    int GetActiveSkillLevel(Data::Actions::SkillType skillType) const override;

private:
    using Profile = Protocol::Changes::PlayerProfileUpdate;

    void OnInitializeCommit(const MessagePayload<Protocol::Changes::InitializeCommit>& message);
    void OnFinalizeCommit(const MessagePayload<Protocol::Changes::FinalizeCommit>& message);
    void OnPlayerProfileUpdated(const MessagePayload<Profile>& message);
    void OnFoodCollectionsUpdated(const MessagePayload<Protocol::Changes::FoodCollectionsUpdate>& message);
    void OnAgeRewardsUpdated(const MessagePayload<Protocol::Changes::AgeRewardsUpdate>& message);
    void OnPlayerRelationshipsUpdated(const MessagePayload<Protocol::Changes::PlayerRelationshipsUpdate>& message);
    void OnPlayerEnvironmentUpdate(const MessagePayload<Protocol::Changes::PlayerEnvironmentUpdate>& message);

    static void UpdatePoints(int& points, int value, const engine::Event<int, int>& changed);
    void UpdateSkills(const std::vector<Profile::Skill>& skills);
    void UpdateMedals(const Data::GeneralCurrency& medals);

    // The own character, in OwnLife.cpp
    void OnSelfSpawned(HumanoidController* self);
    void OnSelfAgeChanged(HumanoidController&, int age);
    void OnSelfSpouseChanged(HumanoidController&, uint64_t spouseId);
    void CheckAgeRewards();

    const ITechnologyService& _technology;
    const IBlessingService& _blessing;
    bool knowsEverything = false;

    EPlayerRole _role = EPlayerRole::guest;
    int _soulPoints = unknown, _karma = unknown;
    std::optional<Data::GeneralCurrency> _medals;
    std::vector<Profile::Skill> _skills;
    std::unordered_set<uint32_t> _foodsEaten;                              // ids of full names
    ActionFailureReason _currentActionFailure = ActionFailureReason::NONE; // of the commit that is being applied
    PlayerEnvironment _currEnv;

    static constexpr int none = -1;
    Protocol::Changes::AgeRewardsUpdate _ageRewards;
    int _selfAge = none;
    int _currRewardAge = none; // of the reward that is offered now
    uint64_t _selfSpouseId = 0;
    std::unordered_map<uint64_t, Relationship> _relationships;

    engine::Connection spawns, ages, marriages;
    Subscriptions subscriptions;
};

} // namespace Game::Services
