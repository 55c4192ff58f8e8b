/*
 * Tracks the tech level, the completed nodes and the node that each player has selected, as broker
 * messages report them. Nodes are looked up in a definition bank that must arrive first, and
 * completions are looked up on the current level, so a level has to come before its nodes. The
 * bonus stage lies over this state without erasing it: while it is on, the level reads as
 * bonus_age and every selection as one shared dummy node. The group service supplies the members
 * to whom that dummy is announced.
 */
#include "client/session/services/TechnologyService.h"

#include "client/session/services/IGroupChatService.h"
#include "engine/base/Log.h"

namespace Game::Services
{

using namespace Protocol::Changes;
using Data::TechNodeDef;
using engine::Log;

TechnologyService::TechnologyService(MessageBroker& broker)
{
    subscriptions = broker.Subscribe(this, &TechnologyService::OnTechNodeDefinitions,
        &TechnologyService::OnTechLevelUpdated, &TechnologyService::OnTechNodesCompleted,
        &TechnologyService::OnTechNodeUpdated, &TechnologyService::OnTechNodeSelectionUpdated,
        &TechnologyService::OnBonusStageIsOnChanged, &TechnologyService::OnBonusStageValueChanged,
        &TechnologyService::OnUnusedScoreChanged, &TechnologyService::OnTechNodeProgressScalerChanged);
}

void TechnologyService::SetGroupService(IGroupChatService& groupService)
{
    // Needed before the bonus stage starts, or the members present then are not announced.
    ownGroupService = &groupService;
    newMembers = groupService.onLiveMemberAdded.Add(this, &TechnologyService::OnLiveMemberAdded);
}

bool TechnologyService::isTechNodeCompleted(const TechNodeDef& def) const
{
    // This compares with currLevel and not currTechLevel(), so the bonus stage has no say here.
    // The set is needed just for the current level: nodes below it count as completed and nodes
    // above it do not.
    if (def.level() != currLevel)
        return def.level() < currLevel;
    // Nodes are compared by address, so def must come from the same bank.
    return std::any_of(currCompleted.begin(), currCompleted.end(), [&](auto& node) { return node.get() == &def; });
}

ITechnologyService::Node TechnologyService::getTechNodeSelection(uint64_t playerId) const
{
    if (isOnBonusStage)
        return bonusDummyNode();
    auto found = playerSelections.find(playerId);
    // A null can also be a stored selection whose id was not found in the bank.
    return found == playerSelections.end() ? nullptr : found->second;
}

std::shared_ptr<TechNodeDef> TechnologyService::Find(TechLevel level, const std::string& id) const
{
    return defsBank ? defsBank->FindTechNodeDef(level, id, /*missingAsError*/ true) : nullptr;
}

std::shared_ptr<TechNodeDef> TechnologyService::bonusDummyNode() const
{
    // A miss is no error here, because OnTechNodeDefinitions uses this very call to find out
    // whether the dummy must be added.
    return defsBank ? defsBank->FindTechNodeDef(TechLevel::bonus_age, TechNodeDef::kBonusDummyNodeName, false)
                    : nullptr;
}

void TechnologyService::OnTechNodeDefinitions(const MessagePayload<Bank>& message)
{
    // The first bank stays for good. Nodes already handed out and kept in the sets belong to it,
    // and those of a second bank would not match them by address.
    if (defsBank)
        return Log::Error("there is already a tech node def bank in the TechnologyService");
    defsBank = message.What;
    // The bank is shared, so its other holders see the added dummy too.
    if (!bonusDummyNode())
        defsBank->AddTechNodeDef(TechNodeDef::CreateDummyForBonusStage(0, {}));
}

void TechnologyService::OnTechLevelUpdated(const MessagePayload<TechLevelUpdate>& message)
{
    currLevel = message.What.level;
    // Sends bonus_age during the bonus stage, whatever level has just been stored beneath it.
    onTechLevelChanged(currTechLevel());
    // The set covers a single level; after a step up, isTechNodeCompleted answers for the former
    // one by comparing levels.
    currCompleted.clear();
}

void TechnologyService::OnTechNodesCompleted(const MessagePayload<TechNodesComplete>& message)
{
    for (const std::string& id : message.What.ids)
        if (Node node = Find(currLevel, id))
        {
            // A repeated id is logged and not announced again.
            if (currCompleted.insert(node).second)
                onTechNodeCompleted(node);
            else
                Log::Error("{} in {} is already in the completed set", id, ToText(currLevel));
        }
}

void TechnologyService::OnTechNodeUpdated(const MessagePayload<TechNodeUpdate>& message)
{
    if (Node node = Find(currLevel, message.What.id))
        onTechNodeUpdated(node, {message.What.progress});
}

void TechnologyService::OnTechNodeSelectionUpdated(const MessagePayload<TechNodeSelection>& message)
{
    const auto& [level, id, playerId] = message.What;
    Node node;
    // An empty id means that the player has dropped the selection; node then stays null and is
    // announced as such.
    if (id.empty())
        playerSelections.erase(playerId);
    else
        playerSelections[playerId] = node = Find(level, id);
    // During the bonus stage a selection is stored but kept quiet, and getTechNodeSelection
    // returns it once the stage is over.
    if (!isOnBonusStage)
        onTechNodeSelected(playerId, node);
}

void TechnologyService::OnBonusStageIsOnChanged(const MessagePayload<BonusStageIsOnUpdate>& message)
{
    // Without this check a repeated message would announce the level and the members again.
    if (message.What.isOn == isOnBonusStage)
        return;
    isOnBonusStage = message.What.isOn;
    onTechLevelChanged(currTechLevel());
    // Loops over a copy, as a listener may cause the list of members to change meanwhile.
    if (isOnBonusStage && ownGroupService)
        for (const auto& member : std::vector(ownGroupService->liveMembers()))
            OnLiveMemberAdded(member);
}

void TechnologyService::OnBonusStageValueChanged(const MessagePayload<BonusStageValueUpdate>& message)
{
    auto dummy = bonusDummyNode();
    if (!dummy)
        return Log::Error("fail to find dummy tech node for the bonus stage");
    // Changes the shared node in place, so whoever holds it sees the new level and goals.
    dummy->UpdateBonusValues(message.What.level, message.What.goals);
    onTechNodeUpdated(dummy, {message.What.progress});
}

void TechnologyService::OnUnusedScoreChanged(const MessagePayload<UnusedScoreUpdate>& message)
{
    ownUnusedScores = message.What.unusedScores;
    onUnusedScoreChanged(ownUnusedScores);
}

void TechnologyService::OnTechNodeProgressScalerChanged(const MessagePayload<TechNodeProgressScalerUpdate>& message)
{
    nodeProgressScaler = message.What.scaler;
    onTechNodeProgressScalerChanged(nodeProgressScaler);
}

// In the bonus stage all work on the same.
void TechnologyService::OnLiveMemberAdded(const std::shared_ptr<GroupChat::ChatOwner>& member)
{
    // Serves both the loop at the start of the stage and members who join later. Outside the stage
    // a new member brings no news about selections.
    if (isOnBonusStage)
        onTechNodeSelected(member->playerId, bonusDummyNode());
}

} // namespace Game::Services
