#pragma once

#include "client/contracts/IOwnCharacter.h"
#include "client/contracts/ITrackTarget.h"
#include "client/contracts/ReactionContext.h"
#include "client/core/definitions/Humanoid.h"
#include "client/core/definitions/WearMode.h"
#include "client/map/TravellingPath.h"
#include "client/objects/DataObjectView.h"
#include "client/objects/IWearable.h"
#include "client/objects/Selectable.h"
#include "client/objects/people/ObjectRigController.h"
#include "client/protocol/changes/HumanoidUpdate.h"
#include "client/protocol/events/PlayerEvents.h"

class PhantomObjectController;
namespace Game
{
struct IActionProvider;
}
namespace engine
{
class AudioSource;
class ParticleEmitter;
} // namespace engine

// The view of a person of any age, the own character included: how he or she is doing, moves, holds, wears, rides and
// is carried. HumanoidHolding.cpp has the hands and clothes, HumanoidMovement.cpp walks and reactions.
class HumanoidController : public Selectable<InstancedDataObject<Data::Humanoid>>,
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

    // Of the template
    engine::Ref<engine::ParticleEmitter> breathingParticleTemplate;
    engine::Ref<engine::AudioSource> birthSoundPlayer;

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
    std::string givenName, familyName;
    bool allowNameFamily = false;
    uint64_t spouseId = 0;
    void SetGivenName(const std::string& name); // these also tell who holds the person
    void SetFamilyName(const std::string& name, bool allowNaming);
    void SetSpouseId(uint64_t id);
    std::string displayName() const override;
    static int GetSpeechTextLengthLimit(float age); // in characters

    // --- Hands
    IObject* heldObject() const { return hands[0].object.get(); }
    IObject* heldObjectBackHand() const { return hands[1].object.get(); }
    void heldObject(IObject* value) { SetHand(0, value); } // none: lets go, and whoever takes the object moves it
    void heldObjectBackHand(IObject* value) { SetHand(1, value); }
    enum class Hand
    {
        Front,
        Back
    };
    void SetHeldObject(IObject& obj, Hand hand);

    // --- Clothes. Every WearMode but NONE is a place for one piece.
    enum class Wear
    {
        WhenNew,
        Again
    };
    IObject* clothing(WearMode place) const { return clothes.at(size_t(place)).get(); }
    void SetClothing(IObject& obj, WearMode place, Wear wear = Wear::WhenNew);
    void RemoveClothing(WearMode place);
    int clothingWarmth() const;
    int bodyProtection() const; // without the feet
    int feetProtection() const;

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
    engine::Vector2 position2d() const override { return {position().x, position().z}; }
    void position2d(engine::Vector2 value) override { SetPosition({value.x, 0, value.y}, Height::Keep); }
    TilePosition GetGridPos(bool forceOnPath) const;
    TilePosition gridPosition() const override { return GetGridPos(false); }
    using Selectable::gridPosition;
    TilePosition positionOnPath() const override { return GetGridPos(true); }
    TilePosition pathDestPos() const override;
    engine::Vector3 trackPosition() const override;
    bool isCloseTo(TilePosition tile, int distance) const;
    float speed() const override { return ownSpeed; }
    void speed(float value) override;
    WorldMap* worldMap() const override { return Selectable::worldMap(); }
    bool visualFlipped() const;
    void visualFlipped(bool facesLeft) override;
    int8_t faceDirOverride() const override { return ownFaceDirOverride; }
    void faceDirOverride(int8_t value) override;
    void AdjustFacingDirection(uint64_t targetId) override;
    bool moveInWater() const override { return false; }
    bool moveInLowAir() const override { return false; }
    const Map::IWeightedGraph* navigationGrid() const override;
    uint16_t SetPathToDest(std::vector<TilePosition> path, bool interrupted) override;
    uint16_t currentPathId() const override { return ownPath->currentPathId(); }
    bool isMoving() const override { return ownPath->isMoving(); }
    bool isDashing() const override { return dashing; }
    bool arrivedDestOnServer() const override { return ownPath->currPathDoneOnServer(); }
    engine::SceneObject* transform() const override { return &object(); }

    // --- What the person is seen doing
    void PreActionReaction(const ReactionContext& context, const Game::IActionProvider& actions); // before a commit
    void PostActionReaction(const ReactionContext& context);                                      // after it
    void selfPerformedAction(bool lastInSequence) override;
    void PlayOneShotOfEatingAnimation() { TriggerAnimationChanged(EAnimType::eating); }
    void StartTeleportAnimation(TeleportPhase phase, bool animate) override;

protected:
    bool fadesWithHolder() const override { return false; } // each has a life of their own
    void OnResetInstance() override;

private:
    struct HandSlot
    {
        engine::Lease<IObject> object;
        engine::Connection holdingChange;
    };

    std::vector<IObject*> belongings() const; // in the hands and on the body
    void ShowAppearance(float secondsAgo);
    void UpdateHeat(const HumanoidStatus& status);
    void SetHand(size_t hand, IObject* value);
    void SetWorn(WearMode place, IObject* value);
    void Hold(InstancedObject& view, engine::SceneObject& bone, HandSlot& hand);
    void Put(InstancedObject& view, engine::SceneObject& bone, int sortingOffset);
    static void SortWith(InstancedObject& view, const engine::SceneObject& bone, int offset);
    void ShowLeaves();
    void SyncArmsFrozen();
    void OnHoldingChange(IHoldable&);
    void OnOwnParentChanged(InstancedObject&, const ParentChangesParams& change);
    int SumOfClothes(std::initializer_list<WearMode> places, int (Data::IWearable::*value)() const) const;
    void ReactToEating(const ReactionContext& context);
    void ReactToAction(const ReactionContext& context, const Game::IActionProvider& actions);
    void Breathe();

    int currAge = 0, ownMaxAge = 0;
    int ownHairCode = -1;
    float ownFoodStore = 0, ownFoodCapacity = 0, ownHealth = 1, ownStamina = 1;
    int ownBodyHeat = 0, ownEnvHeat = 0;
    int heatAnimState = 0;
    DeathReason ownDeathReason = DeathReason::None;
    int ownWoundLevel = 0;
    ObjectRigController::Bandages ownBandages = 0;
    bool ownSuspended = false;

    std::array<HandSlot, 2> hands;
    std::array<engine::Lease<IObject>, 6> clothes; // by WearMode
    engine::Ref<PhantomObjectController> secondShoe;
    struct ArmPose
    {
        bool both = false, main = false, off = false, baby = false;
    } arms;

    engine::Ref<ObjectRigController> ownCurrentRig;
    engine::Ref<engine::SceneObject> visualRoot; // mirrored to face left
    engine::Vector3 visualScale{1};
    engine::Connection mountAnimation, carrierPosition;
    bool isDriver = false;

    std::unique_ptr<TravellingPath> ownPath = std::make_unique<TravellingPath>(*this);
    float ownSpeed = 0;
    bool dashing = false;
    int8_t ownFaceDirOverride = 0;
    double selfActAnimLastTime = 0, lastBreathTime = 0;
    engine::Ref<engine::ParticleEmitter> breathingParticles;
};
