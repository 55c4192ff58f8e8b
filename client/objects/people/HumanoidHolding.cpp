// What a person holds and wears, and how he or she is carried or rides.

#include "client/contracts/IRidable.h"
#include "client/contracts/IdentifierUtils.h"
#include "client/map/WorldMap.h"
#include "client/objects/Placing.h"
#include "client/objects/animals/AnimalController.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/people/PhantomObjectController.h"
#include "client/objects/registry/PlayerManager.h"
#include "engine/base/Log.h"
#include "engine/draw/SpriteRenderer.h"

using engine::SceneObject;

// Null, or an object that is no InstancedObject, gives null, so callers test the result before
// they hang anything.
static InstancedObject* ViewOf(IObject* obj) { return dynamic_cast<InstancedObject*>(obj); }

// --- Hands

void HumanoidController::SetHand(size_t hand, IObject* value)
{
    HandSlot& slot = hands[hand];
    if (slot.object == value)
        return;
    // The old object's subscription goes first, or its later changes would still reach
    // OnHoldingChange. Hold makes the one for the new object.
    slot.holdingChange.Disconnect();
    slot.object = value;
    heldObjectChangeEvent(*this, value);
    (hand == 0 ? onPrimaryHeldChanged : onSecondaryHeldChanged)(*this, value);
}

void HumanoidController::SetHeldObject(IObject& obj, Hand hand)
{
    HandSlot& slot = hands[size_t(hand)];
    if (!ownCurrentRig || slot.object == &obj)
        return;
    // Has to come before Hold, because SyncArmsFrozen works from what the hands have at that
    // moment.
    SetHand(size_t(hand), &obj);
    if (worldMap())
        worldMap()->RemoveObject(obj);

    // The back hand is tested first, so a person put there hangs on backHand. In the other hand a
    // person goes on the body bone and anything else on frontHand.
    auto& bone = hand == Hand::Back                        ? ownCurrentRig->backHand
                 : dynamic_cast<HumanoidController*>(&obj) ? ownCurrentRig->body
                                                           : ownCurrentRig->frontHand;
    // If the rig lacks the bone, the object still counts as held and still gets this person as its
    // parent, but it isn't hung up and its holding changes aren't followed.
    if (InstancedObject* view = ViewOf(&obj); view && bone)
        Hold(*view, *bone, slot);
    obj.parent(this);
}

void HumanoidController::Hold(InstancedObject& view, SceneObject& bone, HandSlot& hand)
{
    AttachTo(view.object(), bone);
    SortWith(view, bone, 1);
    view.visualisationMode(view.GetHeldVisualisationMode());
    SyncArmsFrozen();
    hand.holdingChange = view.holdingChangeEvent.Add(this, &HumanoidController::OnHoldingChange);
    if (auto* person = dynamic_cast<HumanoidController*>(&view))
        person->HeldByOther();
    else if (auto* animal = dynamic_cast<AnimalController*>(&view))
        animal->HeldByOther();
}

void HumanoidController::SortWith(InstancedObject& view, const SceneObject& bone, int offset)
{
    auto* reference = bone.Get<engine::SpriteRenderer>();
    // A bone without a sprite of its own falls back on the view's parent, so the view must be
    // attached before it is sorted. With order 12 and offset 1 the view gets 13; with no sprite in
    // either place its sorting stays as it was.
    if (!reference && view.object().parent())
        reference = view.object().parent()->Get<engine::SpriteRenderer>();
    if (reference)
        view.SetSortingOverride(
            reference->sortingOrder() + offset, reference->object().GetInParents<SortingOrderController>());
}

// The hands keep their objects here. Both events are raised again with the same ones, so that
// listeners look anew at how they are held.
void HumanoidController::OnHoldingChange(IHoldable&)
{
    SyncArmsFrozen();
    onPrimaryHeldChanged(*this, heldObject());
    onSecondaryHeldChanged(*this, heldObjectBackHand());
}

void HumanoidController::SyncArmsFrozen()
{
    IObject* front = heldObject();
    bool mainStill = front && front->holdLevel();
    bool offStill = heldObjectBackHand() && heldObjectBackHand()->holdLevel();
    ArmPose pose;
    // A person in front outranks whatever the back hand has. Next, a two-handed grip in front or
    // level things in both hands freeze both arms, and then main and off stay false. A level thing
    // in front with nothing level behind gives main alone.
    if (dynamic_cast<HumanoidController*>(front))
        pose.baby = true;
    else if (front && ((mainStill && offStill) || front->grip() == Grip::TwoHanded))
        pose.both = true;
    else
    {
        pose.main = mainStill;
        pose.off = offStill;
    }

    // std::exchange stores the new flag and returns the old one, so an event is raised only on a
    // change. Going from main to both raises bothArmFrozenEvent with true before
    // mainArmFrozenEvent with false.
    auto set = [](bool& now, bool value, ObjectEvents::ArmsFrozenEvent& event)
    {
        if (std::exchange(now, value) != value)
            event(value);
    };
    set(arms.baby, pose.baby, holdBabyEvent);
    set(arms.both, pose.both, bothArmFrozenEvent);
    set(arms.main, pose.main, mainArmFrozenEvent);
    set(arms.off, pose.off, offArmFrozenEvent);
}

// --- Clothes

void HumanoidController::SetWorn(WearMode place, IObject* value)
{
    engine::Lease<IObject>& worn = clothes.at(size_t(place));
    bool isSame = worn == value;
    worn = value;
    // Stands before the test for a change, so emptying a bag place that is already empty still
    // raises the event.
    if (place == WearMode::BAG)
        onEquippedBag(*this, value);
    if (isSame)
        return;
    if (place == WearMode::BODY || place == WearMode::BOTTOM)
        ShowLeaves();
    // Shoes are one object for two feet, and a phantom made from it serves as the second. The old
    // phantom goes even when nothing new is put on.
    if (place == WearMode::FEET)
    {
        PhantomObjectController::DestroyPhantom(secondShoe);
        if (value)
            secondShoe = PhantomObjectController::CreatePhantom(*value);
    }
}

void HumanoidController::ShowLeaves()
{
    if (ownCurrentRig && ownCurrentRig->leaf_body)
        ownCurrentRig->leaf_body->active(!clothing(WearMode::BODY));
    if (ownCurrentRig && ownCurrentRig->leaf_bottom)
        ownCurrentRig->leaf_bottom->active(!clothing(WearMode::BOTTOM));
}

void HumanoidController::SetClothing(IObject& obj, WearMode place, Wear wear)
{
    if (!ownCurrentRig)
    {
        engine::Log::Error("{}.{} does not have a rig and failed to wear {}", object().name, state(), obj.fullName());
        return;
    }
    if (place < WearMode::HEAD || place >= WearMode::NONE)
        throw std::out_of_range("Try to put on clothes in unsupported slot");
    // Wear::Again gets past this and hangs up a piece that is already worn, as SetCurrentRig
    // needs.
    if (wear == Wear::WhenNew && clothing(place) == &obj)
        return;
    if (clothing(place) != &obj)
        SetWorn(place, &obj);

    const ObjectRigController& rig = *ownCurrentRig;
    struct Mount
    {
        engine::Ref<SceneObject> bone;
        int sortingOffset;
    };
    // Indexed by the numeric value of the place, so the order has to match WearMode. The fourth
    // entry shares clothing_top with the second but sorts one step higher.
    const std::array<Mount, 6> mounts{Mount{rig.head, 0}, Mount{rig.clothing_top, 0}, Mount{rig.clothing_bottom, 0},
        Mount{rig.clothing_top, 1}, Mount{rig.frontFoot, 1}, Mount{rig.frontUpperArm, 0}};
    // SetWorn has made secondShoe by now, so this can't move above it.
    if (place == WearMode::FEET && secondShoe && rig.backFoot)
    {
        Put(*secondShoe, *rig.backFoot, 1);
        secondShoe->parent(this);
    }
    const Mount& mount = mounts[size_t(place)];
    if (InstancedObject* view = ViewOf(&obj); view && mount.bone)
        Put(*view, *mount.bone, mount.sortingOffset);
    obj.parent(this);
}

void HumanoidController::Put(InstancedObject& view, SceneObject& bone, int sortingOffset)
{
    AttachTo(view.object(), bone);
    SortWith(view, bone, sortingOffset);
    view.visualisationMode(VisualisationMode::WORN);
    OnHoldingChange(view);
}

void HumanoidController::RemoveClothing(WearMode place)
{
    if (place < WearMode::HEAD || place >= WearMode::NONE)
        throw std::out_of_range("Try to remove clothes in unsupported slot");
    SetWorn(place, nullptr);
}

int HumanoidController::SumOfClothes(
    std::initializer_list<WearMode> places, int (Data::IWearable::*value)() const) const
{
    int sum = 0;
    // An empty place, or a piece that is no IWearable, casts to null and adds nothing. Values of 2
    // and 5 in two places give 7.
    for (WearMode place : places)
        if (auto* piece = dynamic_cast<Data::IWearable*>(clothing(place)))
            sum += (piece->*value)();
    return sum;
}
int HumanoidController::clothingWarmth() const
{
    using enum Data::WearMode;
    return SumOfClothes({HEAD, BODY, BOTTOM, ARM, FEET, BAG}, &Data::IWearable::warmth);
}
int HumanoidController::bodyProtection() const
{
    using enum Data::WearMode;
    return SumOfClothes({HEAD, BODY, BOTTOM, ARM, BAG}, &Data::IWearable::protection);
}
int HumanoidController::feetProtection() const { return SumOfClothes({WearMode::FEET}, &Data::IWearable::protection); }

std::vector<IObject*> HumanoidController::belongings() const
{
    // Front hand, back hand, then clothes by place, with the empty ones dropped at the end. The
    // phantom shoe isn't among them.
    std::vector<IObject*> things{heldObject(), heldObjectBackHand()};
    for (auto& piece : clothes)
        things.push_back(piece.get());
    std::erase(things, nullptr);
    return things;
}

// --- When something is taken away

void HumanoidController::OnRemoveChild(InstancedObject& child)
{
    auto isChild = [&](IObject* held) { return held == &child; };
    if (isChild(heldObject()))
        heldObject(nullptr);
    else if (isChild(heldObjectBackHand()))
        heldObjectBackHand(nullptr);
    else
        for (size_t place = 0; place < clothes.size(); place++)
            if (isChild(clothes[place].get()))
            {
                // Goes through SetWorn, so that leaves, second shoe and bag event follow the loss.
                SetWorn(WearMode(place), nullptr);
                break;
            }
    SyncArmsFrozen();
}

// --- Another body

static void MoveViews(const engine::Ref<SceneObject>& from, const engine::Ref<SceneObject>& to)
{
    if (!from || !to || from == to)
        return;
    // Collected first, since SetParent changes the list of children being walked. Children without
    // an InstancedObject belong to the bone itself and stay.
    std::vector<SceneObject*> views;
    for (auto& child : from->children())
        if (child->Get<InstancedObject>())
            views.push_back(child.get());
    for (SceneObject* view : views)
        view->SetParent(to.get(), engine::Placement::KeepLocal);
}

void HumanoidController::SetCurrentRig(ObjectRigController& rig)
{
    if (ObjectRigController* old = ownCurrentRig.get(); old && old != &rig)
        for (auto bone : {&ObjectRigController::frontHand, &ObjectRigController::backHand, &ObjectRigController::body,
                 &ObjectRigController::clothing_top, &ObjectRigController::clothing_bottom, &ObjectRigController::head,
                 &ObjectRigController::frontFoot, &ObjectRigController::backFoot, &ObjectRigController::frontUpperArm})
            MoveViews(old->*bone, rig.*bone);
    // ShowLeaves and SetClothing work on the current rig, so the change has to come before them.
    ownCurrentRig = &rig;
    ShowLeaves();
    rig.Show(ownWoundLevel, ownBandages, ownBodyHeat);
    TriggerAnimationChanged(animation);
    // These pieces are worn already; putting them on again ties their sorting to the sprites of
    // the new body.
    for (WearMode place :
        {WearMode::HEAD, WearMode::BODY, WearMode::BOTTOM, WearMode::FEET, WearMode::BAG, WearMode::ARM})
        if (IObject* piece = clothing(place))
            SetClothing(*piece, place, Wear::Again);
}

// --- Carried and riding

void HumanoidController::HeldByOther()
{
    ownPath->ClearPath();
    visualFlipped(false);
    isDriver = false;
    // As long as this animation lasts, speed() ignores new values. DropOnGround ends it by setting
    // ground.
    animation = EAnimType::held;
    TriggerAnimationChanged(animation);
}

void HumanoidController::SeatedAsRider(bool isDriving)
{
    ownPath->ClearPath();
    visualFlipped(false);
    isDriver = isDriving;
    SetAnimation(isDriving ? EAnimType::driving : EAnimType::riding);
}

void HumanoidController::OnOwnParentChanged(InstancedObject&, const ParentChangesParams& change)
{
    // Both are cut on each change of parent, or a former carrier would go on reporting its moves
    // as this person's.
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
    // The carrier's position is passed on as the person's own, so listeners to this person follow
    // along.
    carrierPosition = change.newParent->onPositionChanged.Add(
        [this](IObject&, engine::Vector3 position) { onPositionChanged(*this, position); });
}

void HumanoidController::DropOnGround(uint64_t parentId)
{
    auto tile = IdentifierUtils::Decode(parentId);
    if (!parent() || !tile)
        return;
    parent(nullptr);
    auto* players = Game::PlayerManager::CurrentOrNone();
    object().SetParent(players ? &players->object() : nullptr, engine::Placement::KeepLocal);
    ResetPlacement(object());
    // The tile's y becomes the scene's z: tile (12, 7) gives (12, 0, 7).
    SetPosition({float(tile->x), 0, float(tile->y)});
    isDriver = false;
    animation = EAnimType::ground;
    TriggerAnimationChanged(animation);
    visualisationMode(VisualisationMode::GROUND);
}
