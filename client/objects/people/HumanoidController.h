#pragma once

#include "client/contracts/ITrackTarget.h"
#include "client/contracts/ReactionContext.h"
#include "client/core/definitions/Humanoid.h"
#include "client/core/definitions/WearMode.h"
#include "client/objects/DataObjectView.h"
#include "client/objects/PlayerEvents.h"
#include "client/objects/Selectable.h"
#include "client/objects/Travelling.h"
#include "client/objects/people/Breath.h"
#include "client/objects/people/Hands.h"
#include "client/objects/people/ObjectRigController.h"
#include "client/objects/people/Wardrobe.h"
#include "client/protocol/changes/HumanoidUpdate.h"
#include "client/services/IOwnCharacter.h"

namespace Game
{
struct IActionProvider;
}
namespace engine
{
class AudioSource;
} // namespace engine

// The view of a person of any age, the own character included: how he or she is doing, is carried, rides, and is seen
// acting. What is held and worn is with Hands and Wardrobe.
class HumanoidController : public Travelling<Selectable<InstancedDataObject<Data::Humanoid>>>,
                           public virtual IOwnCharacter,
                           public virtual ITrackTarget
{
public:
    using HumanoidStatus = Protocol::Changes::HumanoidStatus;
    using DeathReason = HumanoidStatus::DeathReason;
    using WearMode = Data::WearMode;
    enum class DyingReason
    {
        None,
        Wound,
        Sickness,
        Snowball
    };

    // The death of the own character, which ends its session.
    static inline PlayerEvents::SetDeathReasonEvent selfDeathEvent;

    ObjectEvents::ArmsFrozenEvent bothArmFrozenEvent, mainArmFrozenEvent, offArmFrozenEvent, holdBabyEvent;
    ObjectEvents::IntStateChanged heatAnimStateChanged; // -1 cold, 0, 1 hot
    engine::Event<HumanoidController&, bool, DyingReason> dyingEvent;
    PlayerEvents::PlayerHeldObjectChangeEvent heldObjectChangeEvent;                        // in either hand
    PlayerEvents::PlayerHeldObjectChangeEvent onPrimaryHeldChanged, onSecondaryHeldChanged; // also its way of holding
    PlayerEvents::PlayerActionSoundEvent actionSoundEvent;
    PlayerEvents::PlayerAgeChangeEvent onAgeChanged;
    PlayerEvents::PlayerSpouseChangeEvent onSpouseChanged;
    PlayerEvents::PlayerTeleportingEvent startTeleportGlowingEvent, startTeleportFadeOutEvent, startTeleportFadeInEvent;
    engine::Event<HumanoidController&, IObject*> onEquippedBag;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

    // --- How the person is doing
    void UpdateStatus(const HumanoidStatus& status);
    void UpdateSimpleStats(const Protocol::Changes::HumanoidSimpleStats& update);
    void SetCurrentAge(int age);
    void SetHair(int code);

    int age() const { return currAge; }
    int maxAge() const { return ownMaxAge; }
    int hairCode() const { return ownHairCode; }
    float foodStore() const { return ownFoodStore; }
    float foodCapacity() const { return ownFoodCapacity; }
    float health() const { return ownHealth; }
    float stamina() const { return ownStamina; }
    int currBodyHeat() const { return ownBodyHeat; }
    DeathReason deathReason() const { return ownDeathReason; }
    bool suspended() const { return ownSuspended; }
    bool isDead() const override { return ownDeathReason != DeathReason::None; }
    bool isWounded() const { return ownWoundLevel != 0; }
    bool IsHungry() const { return ownFoodStore < ownFoodCapacity; }
    bool isMale() const { return dataObject().isMale(); }
    bool isBaby() const { return state() == "baby"; }
    bool isGrownUp() const { return state() == "adult" || state() == "elderly"; }
    bool isEve() const { return currAge > 13; } // came into the world without parents
    bool isNPCOnlyCharacter() const { return HasNameOrCategory("npc_only"); }
    bool isSelfPlayer() const;

    // --- Names
    const std::string& givenName() const { return ownGivenName; }
    const std::string& familyName() const { return ownFamilyName; }
    bool allowNameFamily() const { return ownAllowNameFamily; }
    uint64_t spouseId() const { return ownSpouseId; }
    void SetGivenName(const std::string& name); // these also tell who holds the person
    void SetFamilyName(const std::string& name, bool allowNaming);
    void SetSpouseId(uint64_t id);
    std::string displayName() const override;
    static int GetSpeechTextLengthLimit(float age); // in characters

    // --- What the person holds. To set one only notes it: whoever takes the old object moves that.
    using Hand = Hands::Hand;
    IObject* heldObject() const { return hands.held(Hand::Front); }
    void heldObject(IObject* value) { hands.Set(Hand::Front, value); }
    IObject* heldObjectBackHand() const { return hands.held(Hand::Back); }
    void heldObjectBackHand(IObject* value) { hands.Set(Hand::Back, value); }
    bool eatsFromBackHand() const { return hands.eatingHand() == Hand::Back; }
    void SetHeldObject(IObject& obj, Hand hand) { hands.Hold(obj, hand); }

    // --- What the person wears
    IObject* clothing(WearMode place) const { return wardrobe.worn(place); }
    void SetClothing(IObject& obj, WearMode place) { wardrobe.PutOn(obj, place); }
    void RemoveClothing(WearMode place) { wardrobe.TakeOff(place); }
    int clothingWarmth() const { return wardrobe.warmth(); }
    int bodyProtection() const { return wardrobe.bodyProtection(); }
    int feetProtection() const { return wardrobe.feetProtection(); }
    void OnHoldingChange() { hands.OnHoldingChange(*this); } // what is held or worn is another now, or has changed

    // --- Carried and riding
    void HeldByOther();
    void SeatedAsRider(bool isDriving);
    void DropOnGround(uint64_t parentId); // only a tile means a place
    void OnRemoveChild(InstancedObject& child) override;
    bool isHeldByOther() const override { return dynamic_cast<HumanoidController*>(parent()) != nullptr; }
    bool isMounted() const { return parent() && !isHeldByOther(); }
    bool isMountedAsDriver() const override { return isDriver; }
    bool isMountedAsPassenger() const override { return isMounted() && !isDriver; }
    bool holdLevel() const override { return true; }

    // --- The body that shows the person at this age
    void SetCurrentRig(ObjectRigController& rig);
    ObjectRigController* currentRig() const { return ownCurrentRig.get(); }
    engine::Vector3 GetHeadPosition() const { return ownCurrentRig->head->worldPosition(); } // only with a rig

    // --- Walking
    void UpdatePath(const Protocol::Changes::HumanoidUpdate& update);
    TilePosition gridPosition() const override; // riders have that of their mount
    using Travelling::gridPosition;
    TilePosition positionOnPath() const override;
    engine::Vector3 trackPosition() const override;
    engine::Vector3 feetPosition() const override;
    bool isCloseTo(TilePosition tile, int distance) const;
    using Travelling::speed;
    void speed(float value) override;
    void AdjustFacingDirection(uint64_t targetId) override;
    bool moveInWater() const override { return false; }
    bool moveInLowAir() const override { return false; }
    const Map::IWeightedGraph* navigationGrid() const override;
    bool isDashing() const override { return dashing; }

    // --- What the person is seen doing
    void PreActionReaction(const ReactionContext& context, const Game::IActionProvider& actions); // before a commit
    void PostActionReaction(const ReactionContext& context);                                      // after it
    void selfPerformedAction(bool lastInSequence) override;
    double secondsUntilBlow() const; // of the stroke that is under way; 0 when it has landed
    void PlayOneShotOfEatingAnimation() { TriggerAnimationChanged(EAnimType::eating); }
    void StartTeleportAnimation(TeleportPhase phase, bool animate) override;

protected:
    bool fadesWithHolder() const override { return false; } // each has a life of their own
    void OnResetInstance() override;

private:
    void ShowAppearance(float secondsAgo);
    void UpdateHeat(const HumanoidStatus& status);
    void OnOwnParentChanged(InstancedObject&, const ParentChangesParams& change);
    void BeginStroke();
    void ReactToEating(const ReactionContext& context);
    void ReactToAction(const ReactionContext& context, const Game::IActionProvider& actions);

    // Of the template
    engine::Ref<engine::ParticleEmitter> breathingParticleTemplate;
    engine::Ref<engine::AudioSource> birthSoundPlayer;

    std::string ownGivenName, ownFamilyName;
    bool ownAllowNameFamily = false;
    uint64_t ownSpouseId = 0;

    int currAge = 0, ownMaxAge = 0;
    int ownHairCode = -1;
    float ownFoodStore = 0, ownFoodCapacity = 0, ownHealth = 1, ownStamina = 1;
    int ownBodyHeat = 0, ownEnvHeat = 0;
    int heatAnimState = 0;
    DeathReason ownDeathReason = DeathReason::None;
    int ownWoundLevel = 0;
    ObjectRigController::Bandages ownBandages = 0;
    bool ownSuspended = false;

    Hands hands{*this};
    Wardrobe wardrobe{*this};
    Breath breath;
    engine::Ref<ObjectRigController> ownCurrentRig;

    engine::Connection mountAnimation, carrierPosition;
    bool isDriver = false;
    bool dashing = false;
    double selfActAnimLastTime = 0;
    double strokeTime = -1; // when the last one began
};
