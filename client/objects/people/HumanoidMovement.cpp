// How a person walks, turns and reacts.

#include "client/contracts/IContainer.h"
#include "client/contracts/IRidable.h"
#include "client/contracts/IdentifierUtils.h"
#include "client/core/actions/IActionProvider.h"
#include "client/map/WorldMap.h"
#include "client/objects/IEatable.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/InstanceManager.h"
#include "engine/base/Log.h"
#include "engine/motion/ParticleEmitter.h"

#include <random>

using engine::Vector3;

static IObject* Find(uint64_t id)
{
    auto* instances = Game::InstanceManager::CurrentOrNone();
    return instances ? instances->Find<IObject>(id) : nullptr;
}

// Following the path first lets Breathe judge isMoving() after this frame's step.
void HumanoidController::OnFrame()
{
    ownPath->FollowPath(clock().delta());
    Breathe();
}

// --- Walking

void HumanoidController::UpdatePath(const Protocol::Changes::HumanoidUpdate& update)
{
    faceDirOverride(update.faceDirOverride);
    ownPath->UpdatePath(update.parentId, isSelfPlayer(), update.pathClientId, update.path, update.pathServerStamp,
        update.pathInterrupted);
}

uint16_t HumanoidController::SetPathToDest(std::vector<TilePosition> path, bool interrupted)
{
    // The id goes up with each path and wraps from 65535 to 0. The caller gets it back to tell
    // this path from earlier ones.
    ownPath->currentPathId(uint16_t(ownPath->currentPathId() + 1));
    ownPath->SetPathToDest(std::move(path), interrupted);
    return ownPath->currentPathId();
}

void HumanoidController::speed(float value)
{
    // For someone carried or riding the value is dropped altogether: not even ownSpeed changes, so
    // the pose set by HeldByOther or SeatedAsRider survives.
    if (animation == EAnimType::held || animation == EAnimType::riding || animation == EAnimType::driving)
        return;
    ownSpeed = value;
    SetAnimation(value <= 0 ? EAnimType::ground : dashing ? EAnimType::running : EAnimType::moving);
}

const Map::IWeightedGraph* HumanoidController::navigationGrid() const
{
    return worldMap() ? worldMap()->landNavigationGrid() : nullptr;
}

TilePosition HumanoidController::GetGridPos(bool forceOnPath) const
{
    // With a traveller as parent, its position counts instead of the person's own.
    if (auto* mount = dynamic_cast<ITraveller*>(parent()))
        return forceOnPath ? mount->positionOnPath() : mount->gridPosition();
    TilePosition tile = ToTile(position());
    return forceOnPath && ownPath->isMoving() ? ownPath->findClosestWayPoint(tile) : tile;
}

TilePosition HumanoidController::pathDestPos() const
{
    if (auto* mount = dynamic_cast<ITraveller*>(parent()))
        return mount->pathDestPos();
    // Someone who stands still, or whose path names no destination, is taken to have arrived.
    auto destination = ownPath->isMoving() ? ownPath->GetPathDestPosition() : std::nullopt;
    return destination.value_or(GetGridPos(false));
}

Vector3 HumanoidController::trackPosition() const
{
    // Climbs from carrier to carrier, so a baby in a rider's arms is tracked at the mount, like
    // the rider.
    if (auto* carrier = dynamic_cast<HumanoidController*>(parent()))
        return carrier->trackPosition();
    if (auto* mount = dynamic_cast<Data::IRidable*>(parent()))
        return mount->trav().transform()->worldPosition() + Vector3(0, 0, 1);
    return position() + Vector3(0, 0, 0.5f);
}

bool HumanoidController::isCloseTo(TilePosition tile, int distance) const
{
    TilePosition way = glm::abs(GetGridPos(false) - tile);
    // Each axis is tested by itself, which makes the area a square: with distance 1 a tile (1, 1)
    // away is close, one (2, 0) away is not.
    return way.x <= distance && way.y <= distance;
}

// --- Facing

bool HumanoidController::visualFlipped() const
{
    // The sign is compared with that of visualScale and not with zero, so a picture whose usual x
    // scale is negative doesn't count as flipped.
    return visualRoot && (visualRoot->scale().x < 0) != (visualScale.x < 0);
}

void HumanoidController::visualFlipped(bool facesLeft)
{
    if (visualRoot)
        visualRoot->scale({facesLeft ? -visualScale.x : visualScale.x, visualRoot->scale().y, visualRoot->scale().z});
}

void HumanoidController::faceDirOverride(int8_t value)
{
    ownFaceDirOverride = value;
    // Zero lifts the override but leaves the person facing as before until something else turns
    // him or her.
    if (value != 0)
        visualFlipped(value < 0);
}

void HumanoidController::AdjustFacingDirection(uint64_t targetId)
{
    if (ownFaceDirOverride != 0)
        return;
    // The id may stand for a tile or for an instance. Decoding is tried first, and the lookup only
    // when that gives no tile.
    auto tile = IdentifierUtils::Decode(targetId);
    if (IObject* target = tile ? nullptr : Find(targetId))
        tile = target->gridPosition();
    // A target in the same column causes no turn. From x 5, a target at x 3 makes the person face
    // left.
    if (int own = GetGridPos(false).x; tile && tile->x != own)
        visualFlipped(tile->x < own);
}

// --- Reactions

void HumanoidController::PreActionReaction(const ReactionContext& context, const Game::IActionProvider& actions)
{
    if (context.type == ActionType::EAT && context.targetId == instanceId())
        ReactToEating(context);
    if (context.type == ActionType::ACTION)
        ReactToAction(context, actions);
    for (ActionType turning : {ActionType::PICKUP, ActionType::ACTION, ActionType::DEPOSIT, ActionType::WITHDRAW})
        if (context.type == turning)
            AdjustFacingDirection(context.targetId);
}

void HumanoidController::PostActionReaction(const ReactionContext& context)
{
    // A drop turns the person only here, after the action; the types listed in PreActionReaction
    // turn before it.
    if (context.type == ActionType::DROP)
        AdjustFacingDirection(context.targetId);
}

void HumanoidController::ReactToEating(const ReactionContext& context)
{
    IObject* item = Find(context.itemId);
    if (!item)
        return PlayOneShotOfEatingAnimation();
    auto* food = dynamic_cast<Data::IEatable*>(item);
    // When the item itself is no food, the first thing in it counts. If that isn't eatable either,
    // food stays null and no animation plays.
    if (auto* bowl = dynamic_cast<Data::IContainer*>(item); !food && bowl)
        food = dynamic_cast<Data::IEatable*>(bowl->FirstItem(false));
    if (food && (food->foodValue() > 0 || food->foodHeat() != 0))
        TriggerAnimationChanged(food->drinkable() ? EAnimType::drinking : EAnimType::eating);
}

void HumanoidController::ReactToAction(const ReactionContext& context, const Game::IActionProvider& actions)
{
    auto action = actions.GetAction(context.index);
    // An unknown action, a soundId of 0 or a failure keeps this silent, but other people still get
    // the animation below.
    if (action && action->soundId() != 0 && context.error == ActionFailureReason::NONE)
    {
        IObject* target = Find(context.targetId);
        if (!target)
            engine::Log::Information("Target missing, play sound on player instead");
        actionSoundEvent(target ? *target : *this, action->soundId(), 1);
    }
    if (!isSelfPlayer()) // the own character has been at work since the player clicked
        TriggerAnimationChanged(EAnimType::doing);
}

void HumanoidController::selfPerformedAction(bool lastInSequence)
{
    constexpr double seconds = 0.583; // one stroke
    // Calls during a stroke don't restart it: after one at 10.0, a call at 10.3 is ignored and one
    // at 10.7 plays.
    if (double now = clock().time(); now - selfActAnimLastTime > seconds)
    {
        TriggerAnimationChanged(EAnimType::doing);
        selfActAnimLastTime = now;
    }
    // Zero makes the last stroke look long past, so the next sequence needn't wait for its first
    // one.
    if (lastInSequence)
        selfActAnimLastTime = 0;
}

void HumanoidController::StartTeleportAnimation(TeleportPhase phase, bool animate)
{
    Selectable::StartTeleportAnimation(phase, animate);
    switch (phase)
    {
        case TeleportPhase::Attached: return startTeleportGlowingEvent(*this, animate);
        case TeleportPhase::FadeOut: return startTeleportFadeOutEvent(*this, animate);
        case TeleportPhase::FadeIn: return startTeleportFadeInEvent(*this, animate);
    }
}

// --- Clouds of breath in the cold

void HumanoidController::Breathe()
{
    constexpr int coldAir = -31;
    double interval = heatAnimState < 0 ? 0.5 : 2.5;
    if (ownEnvHeat > coldAir || !breathingParticles || !ownCurrentRig || !ownCurrentRig->mouthPos ||
        ownPath->isMoving() || clock().time() - lastBreathTime <= interval || isBaby())
        return;
    static std::minstd_rand random;
    // Sizes run from 0.3 to 0.5 for a grown-up and from 0.2 to 0.4 for others.
    float smallest = isGrownUp() ? 0.3f : 0.2f;
    float size = std::uniform_real_distribution(smallest, smallest + 0.2f)(random);
    breathingParticles->Emit(
        ownCurrentRig->mouthPos->worldPosition() + Vector3(0, 0, -0.1f), {visualFlipped() ? -0.3f : 0.3f, 0, 0}, size);
    // Only a breath that was really emitted restarts the interval, so one may come as soon as a
    // long walk ends.
    lastBreathTime = clock().time();
}
