#pragma once

#include "client/core/actions/IActionProvider.h"
#include "client/services/IPlayerService.h"

namespace HintBook
{

// Finds the way from what lies around to a thing, as long as it leaves no choice.
class WayToCreate
{
public:
    WayToCreate(const Game::IActionProvider& actions, const Game::Services::IPlayerService& player)
        : actions(actions), player(player)
    {
    }

    // All that has to be made, what is needed first before what is made of it, and the thing itself at the end. Empty
    // when there are several ways to make it.
    std::vector<uint32_t> Find(uint32_t id) const;

    // The ways to make one thing of which the player knows every part.
    std::vector<Game::IActionProvider::Action> KnownActions(uint32_t id) const;

private:
    bool HasNoAlternativeInCreationResource(uint32_t id) const;
    std::vector<uint32_t> PartsOf(uint32_t id) const;
    void FindWayToCreate(uint32_t id, OrderedSet<uint32_t>& needed) const;
    void MoveBranch(uint32_t id, const OrderedSet<uint32_t>& needed, std::vector<uint32_t>& sorted) const;

    const Game::IActionProvider& actions;
    const Game::Services::IPlayerService& player;
};

} // namespace HintBook
