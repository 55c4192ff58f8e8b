/*
 * Keeps the state of a person as the server reports it and turns changes into events, animations
 * and the look of the current rig. UpdateStatus stores the values first and then passes them on,
 * and SetCurrentRig shows the stored ones again on another body. A parent decides much: what
 * carries the person provides the position, and the animations for being held or riding block
 * those of walking. Reactions come in two halves, around the commit that changes the objects.
 */
#include "client/objects/people/HumanoidController.h"

#include "client/contracts/IRidable.h"
#include "client/contracts/IdentifierUtils.h"
#include "client/core/actions/IActionProvider.h"
#include "client/core/definitions/IContainer.h"
#include "client/map/WorldMap.h"
#include "client/objects/IEatable.h"
#include "client/objects/ObjectUtils.h"
#include "client/objects/Placing.h"
#include "client/objects/people/PlayerHairSpecializer.h"
#include "client/objects/registry/ObjectManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Runtime.h"
#include "engine/sound/AudioListener.h"
#include "engine/sound/AudioSource.h"

void HumanoidController::Describe(engine::Fields& fields)
{
    fields("breath", breathingParticleTemplate);
    fields("birthSound", birthSoundPlayer);
}

void HumanoidController::OnCreate()
{
    Travelling::OnCreate();
    Listen(onParentChanged, &HumanoidController::OnOwnParentChanged);
    if (breathingParticleTemplate)
        breath.Begin(*breathingParticleTemplate, object());
}

void HumanoidController::OnStart()
{
    if (isSelfPlayer())
        object().Add<engine::AudioListener>();
    // Inactive parts are included, so those shown only later listen as well.
    object().ForEach<SubObjectVisController>(
        engine::Inactive::Include, [&](SubObjectVisController& part) { part.ListenToDyingEvent(*this); });
}

void HumanoidController::OnFrame()
{
    Travelling::OnFrame();
    // A person who is freezing breathes every 0.5 seconds instead of every 2.5.
    breath.Update(*this, ownEnvHeat, heatAnimState < 0);
}

static IObject* Find(uint64_t id)
{
    auto* instances = Game::InstanceManager::CurrentOrNone();
    return instances ? instances->Find<IObject>(id) : nullptr;
}

bool HumanoidController::isSelfPlayer() const { return Game::PlayerManager::Self() == this; }

// --- How the person is doing

static ObjectRigController::Bandages BandagesOf(const HumanoidController::HumanoidStatus& status)
{
    using Rig = ObjectRigController;
    // The rank of a buff is the index here, and several buffs add up: ranks 1 and 3 give Arm and
    // Torso together. Rank 0 adds nothing.
    constexpr std::array byRank{Rig::None, Rig::Arm, Rig::Leg, Rig::Torso};
    Rig::Bandages bandages = Rig::None;
    for (auto& buff : status.buffs)
        if (buff.Type != Data::BuffType::RecentlyBandaged)
            continue;
        else if (buff.Rank >= 0 && buff.Rank < int(byRank.size()))
            bandages |= byRank[size_t(buff.Rank)];
        else
            engine::Log::Error("Rank {} exceeds the amount of bandages that can be visualized.", buff.Rank);
    return bandages;
}

void HumanoidController::UpdateStatus(const HumanoidStatus& status)
{
    dashing = status.dashing; // before the speed, which chooses how the legs move
    path->SetSpeed(status.speed);
    SetCurrentAge(status.age);
    ownMaxAge = status.maxAge;
    ownFoodStore = status.food;
    ownFoodCapacity = status.maxFood;
    ownWoundLevel = status.woundLevel;
    ownBandages = BandagesOf(status);
    ownSuspended = status.suspended;
    ownBodyHeat = status.bodyHeat;
    ownEnvHeat = status.envHeat;
    ownHealth = status.health;
    ownStamina = status.stamina;
    // Without a rig the values just wait in the fields until SetCurrentRig shows them.
    if (ownCurrentRig)
        ownCurrentRig->Show(ownWoundLevel, ownBandages, ownBodyHeat);
    UpdateHeat(status);

    // Compares with the stored reason, so a status that repeats the same death doesn't report it
    // again. The age was already set above.
    if (std::exchange(ownDeathReason, status.deathReason) != status.deathReason && isSelfPlayer())
        selfDeathEvent(float(currAge), ownDeathReason);
    // Has to follow the new death reason, since isDead() reads it to choose between fading in and
    // out.
    ShowAppearance(status.deathTime);
}

void HumanoidController::UpdateHeat(const HumanoidStatus& status)
{
    using enum HumanoidStatus::DebuffType;
    auto hasAny = [&](HumanoidStatus::DebuffType a, HumanoidStatus::DebuffType b)
    { return std::ranges::any_of(status.debuffs, [&](auto& debuff) { return debuff.Type == a || debuff.Type == b; }); };
    // Cold wins when debuffs of both kinds are present.
    int heat = hasAny(Freeze, Frostbite) ? -1 : hasAny(Overheat, HeatStroke) ? 1 : 0;
    if (std::exchange(heatAnimState, heat) != heat)
        heatAnimStateChanged(*this, heat);
}

// The living fade in and the dead fade out. What began on the server some time ago ends at the same moment here.
void HumanoidController::ShowAppearance(float secondsAgo)
{
    bool appears = !isDead();
    if (materialized == appears)
        return;
    materialized = appears;
    // With a duration of 2 seconds and a start 0.5 seconds ago, the fade ends in 1.5 seconds. One
    // that began 2 or more seconds ago is skipped, and the birth sound with it.
    bool animated = secondsAgo < materializeDuration();
    if (animated)
        materializeEnd = clock().time() + materializeDuration() - secondsAgo;
    TriggerMaterializeChanged(appears, animated);
    LetBelongingsFade();
    if (animated && appears && birthSoundPlayer)
        birthSoundPlayer->PlayOnce(birthSoundPlayer->clip);
}

void HumanoidController::UpdateSimpleStats(const Protocol::Changes::HumanoidSimpleStats& update)
{
    // Only stores the numbers: the rig gets the body heat with the next full status or change of
    // rig.
    ownFoodStore = update.food;
    ownBodyHeat = update.bodyHeat;
    ownHealth = update.health;
    ownStamina = update.stamina;
}

void HumanoidController::SetCurrentAge(int age)
{
    if (std::exchange(currAge, age) != age)
        onAgeChanged(*this, age);
}

void HumanoidController::SetHair(int code)
{
    // Every body gets the hair, the inactive ones too, along with what is on the head.
    object().ForEach<PlayerHairSpecializer>(
        engine::Inactive::Include, [&](PlayerHairSpecializer& hair) { hair.SetHair(code, clothing(WearMode::HEAD)); });
    ownHairCode = code;
}

// --- Names

void HumanoidController::SetGivenName(const std::string& name)
{
    ownGivenName = name;
    // If another person holds this one, their Hands listen here and raise their own held events
    // again.
    holdingChangeEvent(*this);
}

void HumanoidController::SetFamilyName(const std::string& name, bool allowNaming)
{
    ownFamilyName = name;
    ownAllowNameFamily = allowNaming;
    holdingChangeEvent(*this);
}

void HumanoidController::SetSpouseId(uint64_t id)
{
    if (std::exchange(ownSpouseId, id) != id)
        onSpouseChanged(*this, id);
}

std::string HumanoidController::displayName() const
{
    // Only an unnamed NPC goes by the name of its kind; others without a name still get one that
    // depends on the age.
    if (ownGivenName.empty() && isNPCOnlyCharacter())
        return Selectable::displayName();
    return ObjectUtils::GetDisplayForPlayer(ownGivenName, ownFamilyName, currAge);
}

int HumanoidController::GetSpeechTextLengthLimit(float age)
{
    // Age 3.7 gives 3 * 2 + 1 = 7 characters, age 0 gives 1, and from age 30 on the limit stays at
    // 60.
    return int(std::clamp(std::floor(age) * 2 + 1, 1.f, 60.f));
}

// --- The body

void HumanoidController::SetCurrentRig(ObjectRigController& rig)
{
    // The first rig has no predecessor, and setting the same one again must not make it take over
    // from itself.
    if (ownCurrentRig && ownCurrentRig != &rig)
        rig.TakeOver(*ownCurrentRig);
    ownCurrentRig = &rig;
    rig.Show(ownWoundLevel, ownBandages, ownBodyHeat);
    // The new rig hasn't heard of the animation under way, so it is announced again although it
    // hasn't changed.
    TriggerAnimationChanged(animation);
    wardrobe.MoveToCurrentRig();
}

void HumanoidController::OnRemoveChild(InstancedObject& child)
{
    // The child is either in a hand or worn, so the wardrobe is asked only when no hand had it.
    if (!hands.LetGo(child))
        wardrobe.LetGo(child);
    hands.KeepArms();
}

// --- Carried and riding

void HumanoidController::HeldByOther()
{
    path->ClearPath();
    visualFlipped(false);
    isDriver = false;
    // From here on speed() changes nothing, until DropOnGround sets another animation.
    animation = EAnimType::held;
    TriggerAnimationChanged(animation);
}

void HumanoidController::SeatedAsRider(bool isDriving)
{
    path->ClearPath();
    visualFlipped(false);
    isDriver = isDriving;
    SetAnimation(isDriving ? EAnimType::driving : EAnimType::riding);
}

void HumanoidController::OnOwnParentChanged(InstancedObject&, const ParentChangesParams& change)
{
    // Both connections belong to the former parent. If they stayed, the person would go on
    // following it after getting off.
    mountAnimation.Disconnect();
    carrierPosition.Disconnect();
    if (!change.newParent)
        return;
    if (dynamic_cast<Data::IRidable*>(change.newParent))
    {
        // What the rider looks like follows from how fast the mount is.
        mountAnimation = change.newParent->onAnimationChanged.Add(
            [this](IObject&, EAnimType) { TriggerAnimationChanged(animation); });
        TriggerAnimationChanged(animation);
    }
    // A carried person doesn't move by itself, so the carrier's position is passed on to those who
    // listen to this one.
    carrierPosition = change.newParent->onPositionChanged.Add(
        [this](IObject&, engine::Vector3 position) { onPositionChanged(*this, position); });
}

void HumanoidController::DropOnGround(uint64_t parentId)
{
    auto tile = IdentifierUtils::Decode(parentId);
    auto* players = Game::PlayerManager::CurrentOrNone();
    engine::SceneObject* among = players ? &players->object() : nullptr;
    bool isThere = !parent() && (!among || object().parent() == among); // who was let go may still hang in a hand
    // Nothing to do when the person is already among the players or the id doesn't stand for a
    // tile.
    if (isThere || !tile)
        return;
    parent(nullptr);
    object().SetParent(among, engine::Placement::KeepLocal);
    // Clears what is left of the placement on the carrier before the tile's position is set.
    ResetPlacement(object());
    SetPosition({float(tile->x), 0, float(tile->y)});
    isDriver = false;
    // Set directly, which also lets speed() choose the animation again.
    animation = EAnimType::ground;
    TriggerAnimationChanged(animation);
    visualisationMode(VisualisationMode::GROUND);
}

// --- Walking

void HumanoidController::UpdatePath(const Protocol::Changes::HumanoidUpdate& update)
{
    faceDirOverride(update.faceDirOverride);
    path->UpdatePath(update.parentId, isSelfPlayer(), update.pathClientId, update.path, update.pathServerStamp,
        update.pathInterrupted);
}

void HumanoidController::speed(float value)
{
    // Returns before the value is stored, so a carried or riding person keeps the former speed.
    if (animation == EAnimType::held || animation == EAnimType::riding || animation == EAnimType::driving)
        return;
    ownSpeed = value;
    SetAnimation(value <= 0 ? EAnimType::ground : dashing ? EAnimType::running : EAnimType::moving);
}

const Map::IWeightedGraph* HumanoidController::navigationGrid() const
{
    return worldMap() ? worldMap()->landNavigationGrid() : nullptr;
}

TilePosition HumanoidController::gridPosition() const
{
    // The cast gives null without a parent too, so a person on foot falls through to their own
    // tile.
    auto* mount = dynamic_cast<ITraveller*>(parent());
    return mount ? mount->gridPosition() : Travelling::gridPosition();
}

TilePosition HumanoidController::positionOnPath() const
{
    auto* mount = dynamic_cast<ITraveller*>(parent());
    return mount ? mount->positionOnPath() : Travelling::positionOnPath();
}

engine::Vector3 HumanoidController::trackPosition() const
{
    // A carried person is tracked through the carrier, who may be riding and then adds the larger
    // offset.
    if (auto* carrier = dynamic_cast<HumanoidController*>(parent()))
        return carrier->trackPosition();
    const bool rides = dynamic_cast<Data::IRidable*>(parent());
    return feetPosition() + engine::Vector3(0, 0, rides ? 1 : 0.5f);
}

engine::Vector3 HumanoidController::feetPosition() const
{
    if (auto* carrier = dynamic_cast<HumanoidController*>(parent()))
        return carrier->feetPosition();
    auto* mount = dynamic_cast<Data::IRidable*>(parent());
    return mount ? mount->trav().transform()->worldPosition() : position();
}

bool HumanoidController::isCloseTo(TilePosition tile, int distance) const
{
    TilePosition way = glm::abs(gridPosition() - tile);
    // Counts diagonals as one step: distance 1 covers the tile itself and the eight around it.
    return way.x <= distance && way.y <= distance;
}

void HumanoidController::AdjustFacingDirection(uint64_t targetId)
{
    if (faceDirOverride() != 0)
        return;
    // The id stands for a tile or for an object, and an object is looked up only if it can't be
    // read as a tile.
    auto tile = IdentifierUtils::Decode(targetId);
    if (IObject* target = tile ? nullptr : Find(targetId))
        tile = target->gridPosition();
    // From x = 5, a target at x = 3 turns the person round and one at x = 7 turns them back. In
    // the same column they keep the way they face.
    if (int own = gridPosition().x; tile && tile->x != own)
        visualFlipped(tile->x < own);
}

// --- Reactions

void HumanoidController::PreActionReaction(const ReactionContext& context, const Game::IActionProvider& actions)
{
    if (context.type == ActionType::EAT && context.targetId == instanceId())
        ReactToEating(context);
    if (context.type == ActionType::ACTION)
        ReactToAction(context, actions);
    // These turn before the commit, while the target can still be looked up; DROP turns after it.
    for (ActionType turning : {ActionType::PICKUP, ActionType::ACTION, ActionType::DEPOSIT, ActionType::WITHDRAW})
        if (context.type == turning)
            AdjustFacingDirection(context.targetId);
}

void HumanoidController::PostActionReaction(const ReactionContext& context)
{
    if (context.type == ActionType::DROP)
        AdjustFacingDirection(context.targetId);
    if (context.type == ActionType::EAT)
        hands.SwallowFood();
}

void HumanoidController::ReactToEating(const ReactionContext& context)
{
    IObject* item = Find(context.itemId);
    if (!item)
        return PlayOneShotOfEatingAnimation();
    auto* food = dynamic_cast<Data::IEatable*>(item);
    // A container that isn't food itself is judged by its first item.
    if (auto* bowl = dynamic_cast<Data::IContainer*>(item); !food && bowl)
        food = dynamic_cast<Data::IEatable*>(bowl->FirstItem(false));
    // Food without food value still counts if it carries heat, hot or cold.
    if (!food || (food->foodValue() <= 0 && food->foodHeat() == 0))
        return;
    // Lifts the item from the hand, which for a filled bowl is the bowl and not its content.
    hands.LiftFood(*item);
    TriggerAnimationChanged(food->drinkable() ? EAnimType::drinking : EAnimType::eating);
}

void HumanoidController::ReactToAction(const ReactionContext& context, const Game::IActionProvider& actions)
{
    if (!isSelfPlayer()) // the own character has been at work since the player clicked
        BeginStroke();
    auto action = actions.GetAction(context.index);
    // A sound id of 0 means none, and a failed action stays silent.
    if (action && action->soundId() != 0 && context.error == ActionFailureReason::NONE)
    {
        IObject* target = Find(context.targetId);
        if (!target)
            engine::Log::Information("Target missing, play sound on player instead");
        actionSoundEvent(target ? *target : *this, action->soundId(), 1);
    }
}

void HumanoidController::BeginStroke()
{
    strokeTime = clock().time();
    TriggerAnimationChanged(EAnimType::doing);
}

double HumanoidController::secondsUntilBlow() const
{
    constexpr double fromBeginning = 0.32; // the clip "use" of content/animations/person.xml
    // For a stroke begun at 10.0, this gives 0.22 at 10.1 and 0 from 10.32 on. Before the first
    // stroke strokeTime is -1, which gives 0 as well.
    return std::max(0.0, strokeTime + fromBeginning - clock().time());
}

void HumanoidController::selfPerformedAction(bool lastInSequence)
{
    constexpr double seconds = 0.583; // one stroke
    // Calls that come during a stroke don't start it again.
    if (double now = clock().time(); now - selfActAnimLastTime > seconds)
    {
        BeginStroke();
        selfActAnimLastTime = now;
    }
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

// --- The end of the view, which no other person gets

void HumanoidController::OnResetInstance()
{
    Travelling::OnResetInstance();
    holdingChangeEvent.RemoveAll();
    onEquippedBag.RemoveAll();

    // Collected before the slots are emptied, as afterwards nothing would lead to these objects
    // any more.
    std::vector<engine::Lease<IObject>> things{heldObject(), heldObjectBackHand()};
    for (size_t place = 0; place < size_t(WearMode::NONE); place++)
        things.emplace_back(clothing(WearMode(place)));
    // The slots let go first, so that nothing is still noted as held or worn when it is recycled.
    heldObject(nullptr);
    heldObjectBackHand(nullptr);
    wardrobe.TakeOffAll();
    for (auto& thing : things)
        if (thing)
            ObjectManager::Recycle(*thing->As<InstancedObject>());
}
