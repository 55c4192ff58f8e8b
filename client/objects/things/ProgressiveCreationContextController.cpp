/*
 * Binds a panel to a host, keeps it in step with the player and turns a press of its button into
 * an action. SetContextOnHostObject makes the binding; Unbind undoes it when the host is recycled
 * or this view is reset. While bound, the host is either a tile or an object, and the other
 * methods branch on that. Which action fits is looked up afresh from what the hands hold, both for
 * showing the panel and for the press.
 */
#include "client/objects/things/ProgressiveCreationContextController.h"

#include "client/contracts/IdentifierUtils.h"
#include "client/core/text/StringManager.h"
#include "client/map/TileQuery.h"
#include "client/map/WorldMap.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/InstanceManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/objects/things/PerformAction.h"
#include "client/services/IPlayerService.h"
#include "client/services/ServiceLocator.h"
#include "engine/base/Log.h"

using Data::Actions::UserAction;
using Game::ServiceLocator;

// --- The host

void ProgressiveCreationContextController::SetContextOnHostObject(
    uint64_t id, const std::string& result, float totalCost)
{
    // A repeated call with the same id changes nothing; another id is logged and ignored as long
    // as the binding lasts.
    if (isBound())
    {
        if (id != hostId)
            engine::Log::Error("a different host object is passed in");
        return;
    }
    // An id that decodes to a tile needs no object. Any other must be found among the instances;
    // if it is not, nothing is bound and a later call can try again.
    tile = IdentifierUtils::Decode(id);
    host = tile ? nullptr : Game::InstanceManager::Current().Find<IObject>(id);
    auto* service = ServiceLocator::Get<Service>();
    if (!tile && !host)
        return engine::Log::Error("host object passed in is NULL");

    hostId = id;
    resultId = Data::StringManager::StringId(result);
    if (host)
        hostGone = host->onPreRecycled.Add([this](IObject&) { Unbind(); });
    // Without a panel the view stays bound all the same; SetProgress and the syncing then do
    // nothing.
    panel = service ? service->create(result) : nullptr;
    if (!panel)
        return;
    createPressed = panel->onCreateButtonClicked.Add([this] { OnCreateResult(); });
    panel->SetupSize(host.get(), totalCost);
    SyncVisualPosToHostObject();
}

void ProgressiveCreationContextController::Unbind()
{
    if (panel)
        panel->Close();
    panel = nullptr;
    hostGone.Disconnect();
    createPressed.Disconnect();
    host = nullptr;
    tile.reset();
    hostId = 0;
    resultId = 0;
    // Lets the panel of the next host be placed however far away the player is.
    placed = false;
}

void ProgressiveCreationContextController::OnResetInstance()
{
    InstancedDataObject::OnResetInstance();
    Unbind();
}

// Needs a bound host, as without a tile the object is asked unchecked.
TilePosition ProgressiveCreationContextController::hostTile() const { return tile ? *tile : host->gridPosition(); }

// --- The panel

void ProgressiveCreationContextController::SetProgress(float progress)
{
    if (panel)
        panel->UpdateProgress(progress);
}

void ProgressiveCreationContextController::SyncVisualPosToHostObject()
{
    constexpr int farAway = 16, closeBy = 3; // tiles
    HumanoidController* self = Game::PlayerManager::Current().selfPlayer();
    if (!panel || !self)
        return;
    const TilePosition way = glm::abs(self->gridPosition() - hostTile());
    // The first placing is done at any distance; later ones are skipped while the player is more
    // than 16 tiles away along both axes.
    if (placed && way.x > farAway && way.y > farAway)
        return;
    placed = true;
    panel->UpdateWorldPosition(host ? host->position() : engine::Vector3(tile->x, 0, tile->y));

    // A player who is attached to something counts as near only as its passenger, and a host that
    // is itself attached to something never does.
    const bool isPassenger = self->isMountedAsPassenger();
    const bool isNear =
        std::max(way.x, way.y) <= closeBy && (!self->parent() || isPassenger) && !(host && host->parent());
    const Action action = isNear ? TryFindMatchAction(*self) : nullptr;
    // For a passenger the panel opens only when the fitting action is hunting. Others see it open
    // without a fitting action too, but then it can't be used.
    const bool expanded = isNear && (!isPassenger || (action && action->action() == UserAction::Hunting));
    panel->SetExpanded(expanded);
    if (!expanded)
        return;
    panel->SetInteractable(action != nullptr);
    if (action)
        panel->SetEfficiencyPercent(EfficiencyOf(*action));
}

int ProgressiveCreationContextController::EfficiencyOf(const Data::Actions::IAction& action)
{
    auto* player = ServiceLocator::Get<Game::Services::IPlayerService>();
    // Skill 7 for an action of level 5 gives 20, an equal level 0, one level short -20, two or
    // more short -35. Without the player service the skill counts as 0.
    const int ahead = (player ? player->GetActiveSkillLevel(action.skill()) : 0) - action.skillLevel();
    return ahead >= 0 ? ahead * 10 : ahead == -1 ? -20 : -35;
}

// --- Going on with the work

ProgressiveCreationContextController::Action ProgressiveCreationContextController::TryFindMatchAction(
    const HumanoidController& worker) const
{
    auto* service = ServiceLocator::Get<Service>();
    const Game::IActionProvider* actions = service ? service->actions() : nullptr;
    if (!actions || !worker.worldMap())
        return nullptr;
    auto makesResult = [&](const Action& action) { return action && action->productId() == resultId; };
    const IObject* main = worker.heldObject();
    const IObject* off = worker.heldObjectBackHand();
    if (tile)
    {
        Map::TileQuery ground(*worker.worldMap()->mapSource(), *tile);
        for (const auto& action : actions->GetActions(main, off, ground.biomes()))
            if (makesResult(action))
                return action;
        return nullptr;
    }
    // Actions that create go first; the pick action is asked for only when none of them makes the
    // result.
    for (const Action& action : actions->GetCreateActions(main, off, host.get()))
        if (makesResult(action))
            return action;
    const Action pick = actions->GetPickAction(main, off, host.get());
    return makesResult(pick) ? pick : nullptr;
}

void ProgressiveCreationContextController::OnCreateResult()
{
    HumanoidController* self = Game::PlayerManager::Current().selfPlayer();
    // Looked up again at the press, as the hands may hold something else by now. An action that is
    // found also proves that the service is there, which the call below relies on.
    const Action action = self && isBound() ? TryFindMatchAction(*self) : nullptr;
    if (action)
        PerformAction(*action, hostId, hostTile(), ServiceLocator::Get<Service>()->cmdHandler());
}
