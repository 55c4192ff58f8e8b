/*
 * Holds the technology state of the tribe and answers queries from it without asking the server.
 * Broker handlers fill the fields and raise the events of ITechnologyService. Two levels are in
 * play: the stored one, and the one shown to callers, which the bonus stage replaces. Since the
 * stored level and selections remain beneath, the end of the stage needs no new data to bring them
 * back.
 */
#pragma once

#include "client/protocol/broker/MessageBroker.h"
#include "client/protocol/changes/TechnologyUpdates.h"
#include "client/session/services/ITechnologyService.h"

namespace Game::GroupChat
{
class ChatOwner;
}

namespace Game::Services
{

struct IGroupChatService;

class TechnologyService : public virtual ITechnologyService
{
public:
    explicit TechnologyService(MessageBroker& broker);

    // The service is kept as a pointer, so it must outlive this one.
    void SetGroupService(IGroupChatService& groupService); // knows who takes part in the bonus stage

    // Null until the definitions have arrived.
    const Data::TechNodeDefBank* techNodeDefBank() const override { return defsBank.get(); }
    // What callers should compare with; currLevel goes on holding the real level during the bonus
    // stage.
    TechLevel currTechLevel() const override { return isOnBonusStage ? TechLevel::bonus_age : currLevel; }
    Data::GeneralCurrency unusedScores() const override { return ownUnusedScores; }
    float techNodeProgressScaler() const override { return nodeProgressScaler; }
    bool isTechNodeCompleted(const Data::TechNodeDef& def) const override;
    // Null when the player has selected nothing. In the bonus stage the player id makes no
    // difference.
    Node getTechNodeSelection(uint64_t playerId) const override;

private:
    using Bank = std::shared_ptr<Data::TechNodeDefBank>;

    void OnTechNodeDefinitions(const MessagePayload<Bank>& message);
    void OnTechLevelUpdated(const MessagePayload<Protocol::Changes::TechLevelUpdate>& message);
    void OnTechNodesCompleted(const MessagePayload<Protocol::Changes::TechNodesComplete>& message);
    void OnTechNodeUpdated(const MessagePayload<Protocol::Changes::TechNodeUpdate>& message);
    void OnTechNodeSelectionUpdated(const MessagePayload<Protocol::Changes::TechNodeSelection>& message);
    void OnBonusStageIsOnChanged(const MessagePayload<Protocol::Changes::BonusStageIsOnUpdate>& message);
    void OnBonusStageValueChanged(const MessagePayload<Protocol::Changes::BonusStageValueUpdate>& message);
    void OnUnusedScoreChanged(const MessagePayload<Protocol::Changes::UnusedScoreUpdate>& message);
    void OnTechNodeProgressScalerChanged(const MessagePayload<Protocol::Changes::TechNodeProgressScalerUpdate>&);
    void OnLiveMemberAdded(const std::shared_ptr<GroupChat::ChatOwner>& member);

    // Null for an unknown id, and also before there is a bank, in which case nothing is logged.
    std::shared_ptr<Data::TechNodeDef> Find(TechLevel level, const std::string& id) const; // logs a miss
    std::shared_ptr<Data::TechNodeDef> bonusDummyNode() const;

    Bank defsBank;
    TechLevel currLevel = TechLevel::stone_age_1;
    // Ordered by address, so walking through it gives no meaningful order.
    std::set<Node> currCompleted; // of the current level
    // Kept current during the bonus stage as well, though not shown then.
    std::unordered_map<uint64_t, Node> playerSelections;
    bool isOnBonusStage = false;
    Data::GeneralCurrency ownUnusedScores;
    float nodeProgressScaler = 1;
    // Null until SetGroupService; the bonus stage then starts without announcing members.
    IGroupChatService* ownGroupService = nullptr;
    engine::Connection newMembers;
    std::vector<engine::Connection> subscriptions;
};

} // namespace Game::Services
