/*
 * Turns an action on a target into commands: a move if one is needed, then the action with its
 * duration. Without an own character nothing is sent.
 */
#include "client/objects/things/PerformAction.h"

#include "client/core/actions/IAction.h"
#include "client/map/TileQuery.h"
#include "client/map/WorldMap.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/IClientCmdHandler.h"

using Data::Actions::UserAction;

// In seconds. Who is exhausted is done sooner, as less gets done.
static float DurationOf(const Data::Actions::IAction& action, const HumanoidController& worker)
{
    if (action.action() == UserAction::Hunting)
        return 0;
    // Cost 15 with stamina 5: the stamina counts as 10, so the effort is 10 and the time 0.1 *
    // 10^0.67, about 0.47. Above 20 neither cost nor stamina adds anything, which caps the time at
    // about 0.74.
    const float effort = std::min(action.cost(), std::clamp(worker.stamina(), 10.f, 20.f));
    // The floor at 0 is for a negative cost, for which pow would give NaN.
    return 0.1f * std::pow(std::max(effort, 0.f), 0.67f);
}

void ComeClose(TilePosition tile, int distance, ENeighbourGrid neighbour, IClientCmdHandler& commands)
{
    using Dismount = IClientCmdHandler::Dismount;
    HumanoidController* self = Game::PlayerManager::Current().selfPlayer();
    if (!self)
        return;
    // The longer axis counts: from (5, 5) to (7, 6) it is 2 tiles. Who is moving is measured from
    // the position on the path, and within reach is sent just there, which ends the walk.
    const TilePosition next = self->positionOnPath(), way = glm::abs(next - tile);
    if (std::max(way.x, way.y) > distance)
        commands.PlayerMove(engine::Vector2(tile), neighbour, Dismount::No);
    else if (self->isMoving())
        commands.PlayerMove(engine::Vector2(next), ENeighbourGrid::None, Dismount::No);
}

void PerformAction(
    const Data::Actions::IAction& action, uint64_t targetId, TilePosition tile, IClientCmdHandler& commands)
{
    HumanoidController* self = Game::PlayerManager::Current().selfPlayer();
    if (!self || !self->worldMap() || !targetId)
        return;
    const bool inWater = Map::TileQuery(*self->worldMap()->mapSource(), tile).hasAnyWater();
    // A range of 0 is treated as 1, so a neighbouring tile is close enough.
    ComeClose(tile, std::max(action.range(), 1), inWater ? ENeighbourGrid::None : ENeighbourGrid::All, commands);
    commands.PlayerAction(action.actionId(), targetId, DurationOf(action, *self));
}
