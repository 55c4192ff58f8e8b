#pragma once

#include "client/contracts/IStackableData.h"
#include "client/core/definitions/DataObject.h"
#include "client/core/definitions/IContainer.h"
#include "client/objects/InstancedObject.h"
#include "client/objects/people/ObjectRigController.h"
#include "client/objects/sounds/SoundUsageData.h"
#include "engine/draw/SpriteRenderer.h"

class HumanoidController;
class ObjectPartController;

// What holds for a whole view while it does something.
struct RootAnimData
{
    EAnimType type = EAnimType::ground;
    bool randomStartPhase = false; // so that two of a kind don't move as one

    void Describe(engine::Fields& fields) { fields(NAMED(type, randomStartPhase)); }
};

// A view that is put together from sprites and stands outside of the server's world: the body that is posed and
// performs animations, and what it wears. It has an animation clock, an age, and a drawn place that slides to the one
// on the map. Others turn its bones; it has no animator that would turn them back.
class DeprecatedObjectController : public InstancedObject,
                                   public virtual ISelectableObject,
                                   public virtual Data::IContainable,
                                   public virtual IStackableData
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnAfterFrame() override;

    // --- The body. Above a hand or foot come the lower and the upper joint of its limb.
    ObjectRigController* currentRig() const { return rig.get(); }
    void SetCurrentRig(ObjectRigController& value); // which takes over what hangs on the old one
    engine::SceneObject& currentHead() const { return Bone(&ObjectRigController::head); }
    engine::SceneObject& currentBody() const { return Bone(&ObjectRigController::body); }
    engine::SceneObject& currentFrontHand() const { return Bone(&ObjectRigController::frontHand); }
    engine::SceneObject& currentBackHand() const { return Bone(&ObjectRigController::backHand); }
    engine::SceneObject& currentFrontFoot() const { return Bone(&ObjectRigController::frontFoot); }
    engine::SceneObject& currentBackFoot() const { return Bone(&ObjectRigController::backFoot); }
    engine::SceneObject& visualRoot() const { return *parts; }
    float lowestWdPosY() const; // the lower edge of the lowest sprite, in the world

    bool visualFlipped() const { return parts->scale().x < 0; }
    void SetVisualFlipped(bool flip);
    void ReconcileFlipState(); // a mirroring by a former parent becomes its own

    // --- Age, in years
    engine::Event<float, float> agingEvent; // before and now, also when they are the same
    float currentAge() const { return age; }
    void SetCurrentAge(float value);
    bool hideLegs() const { return legsHidden; }
    void hideLegs(bool value);
    void SetPartTreeEnabled(engine::SceneObject* part, bool enable); // with the branch that it belongs to

    // --- Animation
    engine::Event<EAnimType> animEvent;
    EAnimType currentAnimType() const { return animation; }
    double currAnimTime() const { return animTime; }
    double prevAnimTime() const { return previousAnimTime; }
    double rotAnimTime() const { return rotationTime; }
    void rotAnimTime(double value) { rotationTime = value; }
    float animBlend() const { return blend; }     // the share of the animation before
    bool armsFrozen() const { return stillArms; } // they keep their pose
    void armsFrozen(bool value) { stillArms = value; }
    float animationSpeed() const { return IsPerson() && age < 3 ? 3 : 1; }
    bool animPaused = false;
    float animScaler = 1;
    void DoSetAnimationType(EAnimType type) { animEvent(type); }
    void SetAnimationType(EAnimType type);               // ends those that have a time
    void StackAnimation(EAnimType type, float duration); // the latest one comes first
    void SyncStateFrom(const DeprecatedObjectController& other);
    const RootAnimData* GetRootAnimationDataForType(EAnimType type) const; // none where the template says nothing

    // --- Place
    engine::Vector2 gridWdPos() const { return mapPlace; }
    void SetGridPosition(engine::Vector2 place);
    void SetGridPosition(engine::Vector2 old, engine::Vector2 place); // slides there
    void SnapToGridPosition(engine::Vector2 place);                   // slides there from where it is drawn
    void SetMapPosition(engine::Vector2 place);
    float moveSpeed() const { return slideSpeed; }
    void SetMoveSpeed(float speed);
    bool ownedByWorld() const; // lies on the map, not in a hand or on a body

    // --- Look
    const std::vector<engine::Ref<SubObjectVisController>>& subVisuals() const { return pictures; }
    void ChangeSubObjectVisualisationMode(VisualisationMode mode);
    // Stands in for the part's own renderer, farther back: who is on the same tile comes between.
    engine::SpriteRenderer& GetBehindPlayerRenderer(ObjectPartController& part);
    bool heldInHand() const { return inHand; }
    void heldInHand(bool value);
    void WearMode(bool wear);
    void Materialize(bool value, bool force);

    engine::Event<bool> collidableEvent;
    void SetCollidable(bool flag);
    bool IsCollidable() const { return collidable; }

    // --- What happens to it, and on which tile. It only tells; the sounds are for whoever listens.
    using Happened = engine::Event<DeprecatedObjectController&, TilePosition>;
    Happened justCreatedEvent, justUsedEvent, justAteEvent, aboutToDecayEvent;
    engine::Ref<SoundUsageData> creationSound, usingSound, eatingSound, decaySound;
    void JustCreated(TilePosition tile) { justCreatedEvent(*this, tile); }
    void JustUsed(TilePosition tile) { justUsedEvent(*this, tile); }
    void JustUsed() { JustUsed(ToTile(position())); }
    void JustAte(TilePosition tile) { justAteEvent(*this, tile); }
    void AboutToDecay(TilePosition tile) { aboutToDecayEvent(*this, tile); }
    void AboutToDecay() { AboutToDecay(ToTile(position())); }
    bool activated() const { return isActivated; }
    void activated(bool value);

    // --- What it is. Without data it is nothing in particular.
    int overridenId = -1; // its number among the old definitions, for who looks for one of them
    Data::DataObject* dataObject() const { return data.get(); }
    void dataObject(std::unique_ptr<Data::DataObject> value) { OnData(std::move(value)); }
    bool IsPerson() const;
    bool IsContainer() const;
    bool IsPermanent() const; // can't be held
    bool IsContained() const { return !IsPerson() && !ownedByWorld(); }
    bool IsPartOfSelf() const;             // worn or held by the own character
    HumanoidController* GetPlayer() const; // who wears or holds it

    const std::string& name() const override { return Known().name(); }
    const std::string& layer() const override;
    const std::string& fullName() const override { return Known().fullname(); }
    const std::string& showStateName() const override { return Known().showStateName(); }
    std::string displayName() const override;
    TechLevel techLevel() const override { return TechLevel::None; }
    bool HasNameOrCategory(std::string_view value) const override { return data && data->HasNameOrCategory(value); }
    uint32_t colorSequence() const override { return data ? data->colorSequence() : 0; }
    float materializeETA() const override { return float(materializeEnd); }
    float materializeDuration() const override { return 1; }

    bool holdable() const override { return false; }
    bool holdableBySelfPlayer() const override { return false; }
    Grip grip() const override { return Grip::OneHanded; }
    bool holdLevel() const override { return false; }

    int64_t selectableId() const override { return object().instanceNumber(); }
    bool selected() const override { return isSelected(); }
    void selected(bool value) override { isSelected(value); }
    TilePosition gridPosition() const override; // of who wears or holds it, if it is
    void gridPosition(TilePosition tile) override { SetGridPosition(engine::Vector2(tile)); }
    engine::Vector3 position() const override { return InstancedObject::position(); }
    IObject* obj() override { return nullptr; }
    ITile* tile() override { return nullptr; }
    ISelectableObject* root() override { return nullptr; }
    void SelectionStarts(ISelectionDevice& device) override { StartSelection(*this, device); }
    void SelectionStops(int id, ISelectionResult& selection) override { StopSelection(*this, id, selection); }

    bool containable() const override { return data && data->containable(); }
    int weight() const override { return data ? data->weight() : 0; }
    int volume() const override { return data ? data->volume() : 0; }
    Data::IContainer* container() const override { return object().GetInParents<Data::IContainer>(); }
    Data::ContentType contentType() const override { return Data::ContentType::Item; }
    const std::vector<std::string>& allowedContainers() const override;
    engine::SceneObject* gameObject() const override { return &object(); }

    int GetCurrStackCount() const override;
    int GetCurrSourceCount() const override;
    int GetMaxStackCount() const override;
    int GetMaxSourceCount() const override;
    void SetCurrCount(int resourceCount, int stackCount) override;
    bool IsStackable() const override;

    void ResetInstance() override;

protected:
    std::string OnState() const override { return data ? data->GetState() : std::string(Data::DataObject::kDefault); }
    bool OnState(const std::string& newState) override;
    void OnData(std::unique_ptr<Data::DataObject> value) override;

private:
    struct TimedAnim
    {
        EAnimType type;
        float duration;
        double startTime = -1; // until its turn has come
    };

    engine::SceneObject& Bone(engine::Ref<engine::SceneObject> ObjectRigController::*bone) const
    {
        return *((*rig).*bone);
    }
    void LookAtParts();
    void PlayStack();
    bool SlideOn();
    void PlaceProxies();
    Data::DataObject& Known() const;
    const IStackableData* counts() const { return dynamic_cast<const IStackableData*>(data.get()); }

    std::unique_ptr<Data::DataObject> data;
    engine::Ref<ObjectRigController> rig;
    engine::Ref<engine::SceneObject> parts, lowestPart;
    float lowestOffset = 0;
    engine::Vector3 ownScale{1};
    std::vector<engine::Ref<SubObjectVisController>> pictures;
    std::vector<engine::Ref<engine::SceneObject>> legs; // what goes when they are hidden
    std::vector<engine::Ref<ObjectPartController>> stationaryParts;
    bool anySpriteBehindPlayer = false;
    struct Proxy
    {
        engine::Ref<engine::SceneObject> object;
        engine::Ref<ObjectPartController> original;
    };
    engine::Ref<engine::SceneObject> behindPlayerProxies; // their parent
    std::vector<Proxy> proxies;

    float age = 0;
    bool legsHidden = false;
    double animTime = 0, previousAnimTime = 0, rotationTime = 0;
    float blend = 0;
    bool stillArms = false;
    std::vector<TimedAnim> timed; // the last one plays
    std::vector<RootAnimData> rootAnimations;

    engine::Vector2 mapPlace{0, 0};
    engine::Vector3 slide{0}; // how far from there it is still drawn
    float slideSpeed = 0;
    bool slidesAnywhere = false; // also where no map owns it

    bool inHand = false, collidable = true, materialized = true, isActivated = false;
    double materializeEnd = 0;
};
