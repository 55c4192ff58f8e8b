/*
 * Holds the state of one technology node and raises updated with itself after a change; handlers
 * therefore see the new values.
 */
#include "client/hud/models/TechNodeInstance.h"

#include "engine/base/Log.h"

void TechNodeInstance::Complete()
{
    if (completed)
        return;
    // A completed node also counts as active, and its progress is set to the full cost whatever
    // was reported before.
    active = completed = true;
    reached = def->cost();
    updated(*this);
}

void TechNodeInstance::Update(const Game::TechNodeStatus& status)
{
    active = true;
    reached = status.progress;
    updated(*this);
}

void TechNodeInstance::SetActive(bool value)
{
    active = value;
    updated(*this);
}

void TechNodeInstance::Reset()
{
    if (!active)
        return;
    active = completed = false;
    reached.Reset();
    updated(*this);
}

void TechNodeInstance::AddLiveMember(const Member& member)
{
    members.push_back(member);
    updated(*this);
}

void TechNodeInstance::RemoveLiveMember(const Member& member)
{
    // std::erase returns how many entries it removed, so an unknown member is logged and raises no
    // event.
    if (std::erase(members, member))
        updated(*this);
    else
        engine::Log::Error("fail to remove member {}", member->playerId);
}

void TechNodeInstance::UpdateLiveMember(const Member& oldState, const Member& newState)
{
    auto place = std::find(members.begin(), members.end(), oldState);
    if (place == members.end())
        return engine::Log::Error("fail to update member {}", oldState->playerId);
    *place = newState;
    updated(*this);
}
