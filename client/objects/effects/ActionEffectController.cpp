/*
 * Listens to the session's reactions from its creation on and, when a hunting action has a target
 * on a tile with water, puts a copy of the splash there. A reaction whose action or target can't
 * be found shows nothing.
 */
#include "client/objects/effects/ActionEffectController.h"

#include "client/core/actions/IActionProvider.h"
#include "client/map/TileQuery.h"
#include "client/map/WorldMap.h"
#include "client/objects/InstancedObject.h"
#include "client/objects/registry/InstanceManager.h"
#include "client/services/GameSession.h"
#include "engine/scene/Runtime.h"

void ActionEffectController::OnCreate() { Listen(GameSession::Current().reacted, &ActionEffectController::Play); }

void ActionEffectController::Play(const ReactionContext& reaction)
{
    const auto& actions = GameSession::Current().actions; // none before the server has sent them
    if (reaction.type != ActionType::ACTION || !actions || !waterSplash)
        return;
    auto action = actions->GetAction(reaction.index);
    auto* instances = Game::InstanceManager::CurrentOrNone();
    auto* target = instances ? instances->Find<InstancedObject>(reaction.targetId) : nullptr;
    // What is carried or held splashes nowhere.
    if (!action || action->action() != Data::Actions::UserAction::Hunting || !target || target->parent() ||
        !target->worldMap())
        return;
    // The splash goes to the whole coordinates of the tile at height 0, not to the exact place of
    // the target; the y of the tile becomes the z of the world.
    if (TilePosition tile = target->gridPosition();
        Map::TileQuery(*target->worldMap()->mapSource(), tile).hasAnyWater())
        engine::Copy(*waterSplash).worldPosition({float(tile.x), 0, float(tile.y)});
}
