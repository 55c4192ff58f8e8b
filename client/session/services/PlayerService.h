/*
 * Answers questions about the own player from state that broker messages and the own character
 * keep up to date. The private handlers write the fields, then raise the events of IPlayerService;
 * the public getters read the fields and ask no server. Knowledge and skill levels also draw on
 * the technology and blessing services, which are asked at the time of the call. The fields start
 * with marks for not known yet, and the handlers use these to tell a first value from a change.
 */
#pragma once

#include "client/core/player/PlayerProfileUpdate.h"
#include "client/protocol/broker/MessageBroker.h"
#include "client/protocol/changes/CommitUpdates.h"
#include "client/protocol/changes/PlayerUpdates.h"
#include "client/services/IPlayerService.h"

class HumanoidController;

namespace Game::Services
{

struct IBlessingService;
struct ITechnologyService;

class PlayerService : public virtual IPlayerService
{
public:
    PlayerService(MessageBroker& broker, const ITechnologyService& technology, const IBlessingService& blessing);

    EPlayerRole role() const override { return ownRole; }
    int soulPoints() const override { return ownSoulPoints; }
    int karma() const override { return ownKarma; }
    // A reference to the stored state, so its content changes with the next environment update.
    const PlayerEnvironment& currEnv() const override { return ownCurrEnv; }

    bool HasKnowledgeOf(const Data::DataObject* data) const override;
    // Takes the id of a product or of a category, where TribeHasKnowledgeOf looks up just the one
    // object.
    bool HasKnowledgeOf(uint32_t productId) const override;
    bool TribeHasKnowledgeOf(uint32_t productId) const override;
    bool forceAllKnowledge() const override { return knowsEverything; }
    // Raises no event, so whoever sets it has to refresh what depends on knowledge.
    void forceAllKnowledge(bool value) override { knowsEverything = value; }

    // Expects an id from StringManager, as the foods are stored under those.
    bool HasEatenFood(uint32_t nameId) const override { return foodsEaten.contains(nameId); }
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

    // Static, since the field to update and the event to raise are both passed in; soul points and
    // karma share it.
    static void UpdatePoints(int& points, int value, const engine::Event<int, int>& changed);
    void UpdateSkills(const std::vector<Profile::Skill>& skills);
    void UpdateMedals(const Data::GeneralCurrency& medals);

    // The own character, in OwnLife.cpp
    void OnSelfSpawned(HumanoidController* self);
    void OnSelfAgeChanged(HumanoidController&, int age);
    void OnSelfSpouseChanged(HumanoidController&, uint64_t spouseId);
    // Called on news of either the age or the rewards, and safe to repeat: a reward already on
    // offer is not announced twice.
    void CheckAgeRewards();

    // Both services are held by reference and must outlive this one.
    const ITechnologyService& ownTechnology;
    const IBlessingService& ownBlessing;
    bool knowsEverything = false;

    EPlayerRole ownRole = EPlayerRole::guest;
    int ownSoulPoints = unknown, ownKarma = unknown;
    // Empty until the first profile, which thereby sets the baseline without announcing a gain.
    std::optional<Data::GeneralCurrency> ownMedals;
    std::vector<Profile::Skill> ownSkills;
    std::unordered_set<uint32_t> foodsEaten;                              // ids of full names
    ActionFailureReason currentActionFailure = ActionFailureReason::NONE; // of the commit that is being applied
    PlayerEnvironment ownCurrEnv;

    static constexpr int none = -1;
    Protocol::Changes::AgeRewardsUpdate ageRewards;
    // No age yet, which holds back rewards until the own character has spawned.
    int selfAge = none;
    int currRewardAge = none; // of the reward that is offered now
    // 0 while there is no spouse.
    uint64_t selfSpouseId = 0;
    // As the server sent them, including that of the spouse, whom getRelationshipToSelf answers
    // from selfSpouseId instead.
    std::unordered_map<uint64_t, Relationship> relationships;

    // Declared after the data, so the connections are destroyed before the fields that their
    // handlers write.
    engine::Connection spawns, ages, marriages;
    std::vector<engine::Connection> subscriptions;
};

} // namespace Game::Services
