#pragma once

#include "client/session/services/IGroupChatService.h"
#include "client/session/services/ITechnologyService.h"

// How a node of the technology tree stands: whether the tribe works on it, has it, and who of the living chose it.
class TechNodeInstance
{
public:
    using Definition = std::shared_ptr<const Data::TechNodeDef>;
    using Member = std::shared_ptr<Game::GroupChat::ChatOwner>;

    explicit TechNodeInstance(Definition def) : def(std::move(def)) {}

    const Definition def;
    engine::Event<TechNodeInstance&> updated;

    bool isActive() const { return active; } // also once it is complete
    bool isCompleted() const { return completed; }
    const Data::GeneralCurrency& progress() const { return reached; }
    const std::vector<Member>& liveMembers() const { return members; } // in the order in which they chose it
    bool isBonusStage() const { return def->isBonusStage(); }
    bool selectable() const { return !isBonusStage(); }

    void Complete();
    void Update(const Game::TechNodeStatus& status);
    void SetActive(bool value);
    void Reset();
    void AddLiveMember(const Member& member);
    void RemoveLiveMember(const Member& member);
    void UpdateLiveMember(const Member& oldState, const Member& newState); // in its place

private:
    bool active = false, completed = false;
    Data::GeneralCurrency reached;
    std::vector<Member> members;
};
