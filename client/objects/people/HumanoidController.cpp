#include "client/objects/people/HumanoidController.h"

#include "client/objects/ObjectUtils.h"
#include "client/objects/people/PlayerHairSpecializer.h"
#include "client/objects/registry/ObjectManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "engine/base/Log.h"
#include "engine/motion/ParticleEmitter.h"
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
    visualRoot = object().child("Parts");
    if (visualRoot)
        visualScale = visualRoot->scale();
    Listen(onParentChanged, &HumanoidController::OnOwnParentChanged);
    if (breathingParticleTemplate)
    {
        breathingParticles = &engine::Copy(*breathingParticleTemplate, &object());
        breathingParticles->emission = false; // the clouds come one by one
    }
}

void HumanoidController::OnStart()
{
    if (isSelfPlayer())
        object().Add<engine::AudioListener>();
    object().ForEach<SubObjectVisController>(
        engine::Inactive::Include, [&](SubObjectVisController& part) { part.ListenToDyingEvent(*this); });
}

bool HumanoidController::isSelfPlayer() const
{
    auto* players = Game::PlayerManager::CurrentOrNone();
    return players && players->selfPlayer() == this;
}

// --- How the person is doing

static ObjectRigController::Bandages BandagesOf(const HumanoidController::HumanoidStatus& status)
{
    using Rig = ObjectRigController;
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
    ownPath->SetSpeed(status.speed);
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
    if (ownCurrentRig)
        ownCurrentRig->Show(ownWoundLevel, ownBandages, ownBodyHeat);
    UpdateHeat(status);

    if (std::exchange(ownDeathReason, status.deathReason) != status.deathReason && isSelfPlayer())
        selfDeathEvent(float(currAge), ownDeathReason);
    ShowAppearance(status.deathTime);
}

void HumanoidController::UpdateHeat(const HumanoidStatus& status)
{
    using enum HumanoidStatus::DebuffType;
    auto hasAny = [&](HumanoidStatus::DebuffType a, HumanoidStatus::DebuffType b)
    { return std::ranges::any_of(status.debuffs, [&](auto& debuff) { return debuff.Type == a || debuff.Type == b; }); };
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
    object().ForEach<PlayerHairSpecializer>(
        engine::Inactive::Include, [&](PlayerHairSpecializer& hair) { hair.SetHair(code); });
    ownHairCode = code;
}

// --- Names

void HumanoidController::SetGivenName(const std::string& name)
{
    givenName = name;
    holdingChangeEvent(*this);
}

void HumanoidController::SetFamilyName(const std::string& name, bool allowNaming)
{
    familyName = name;
    allowNameFamily = allowNaming;
    holdingChangeEvent(*this);
}

void HumanoidController::SetSpouseId(uint64_t id)
{
    if (std::exchange(spouseId, id) != id)
        onSpouseChanged(*this, id);
}

std::string HumanoidController::displayName() const
{
    if (givenName.empty() && isNPCOnlyCharacter())
        return Selectable::displayName();
    return ObjectUtils::GetDisplayForPlayer(givenName, familyName, currAge);
}

int HumanoidController::GetSpeechTextLengthLimit(float age)
{
    return int(std::clamp(std::floor(age) * 2 + 1, 1.f, 60.f));
}

// --- The way back to the pool

void HumanoidController::OnResetInstance()
{
    Selectable::OnResetInstance();
    holdingChangeEvent.RemoveAll();
    onEquippedBag.RemoveAll();

    std::vector<IObject*> things = belongings();
    SetHand(0, nullptr);
    SetHand(1, nullptr);
    for (size_t place = 0; place < clothes.size(); place++)
        SetWorn(WearMode(place), nullptr);
    for (IObject* thing : things)
        if (auto* view = dynamic_cast<InstancedObject*>(thing))
            ObjectManager::Recycle(*view);

    ownPath = std::make_unique<TravellingPath>(*this);
    ownSpeed = 0;
    animation = EAnimType::ground;
    dashing = false;
    ownDeathReason = DeathReason::None;
    ownWoundLevel = 0;
    ownBandages = ObjectRigController::None;
    currAge = ownMaxAge = 0;
    ownFoodStore = ownFoodCapacity = 0;
    ownHealth = ownStamina = 1;
    arms = {};
}
