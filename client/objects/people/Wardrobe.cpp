/*
 * Keeps the worn pieces and makes the body show them. PutOn, TakeOff, LetGo and TakeOffAll all
 * store through Set, which also updates what depends on the place: the leaves, the hair, the
 * second shoe and those who listen for the bag. Hang fastens a piece to the bones of the current
 * rig, and MoveToCurrentRig does so again for everything worn after the rig has changed.
 */
#include "client/objects/people/Wardrobe.h"

#include "client/contracts/ToInt.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/people/PhantomObjectController.h"
#include "engine/base/Log.h"

using enum Data::WearMode;
using engine::Ref;
using engine::SceneObject;

void Wardrobe::PutOn(IObject& obj, WearMode place)
{
    if (!person.currentRig())
        return engine::Log::Error(
            "{}.{} does not have a rig and failed to wear {}", person.object().name, person.state(), obj.fullName());
    if (place < HEAD || place >= NONE)
        throw std::out_of_range("Try to put on clothes in unsupported slot");
    if (worn(place) == &obj)
        return;
    // Set has to come before Hang, as it makes the second shoe that Hang puts on the other foot.
    Set(place, &obj);
    Hang(obj, place);
    obj.parent(&person);
}

void Wardrobe::TakeOff(WearMode place)
{
    if (place < HEAD || place >= NONE)
        throw std::out_of_range("Try to remove clothes in unsupported slot");
    Set(place, nullptr);
}

bool Wardrobe::LetGo(const InstancedObject& obj)
{
    auto piece = std::ranges::find_if(pieces, [&](auto& piece) { return piece.get() == &obj; });
    if (piece == pieces.end())
        return false;
    // The position in pieces is the number of the place.
    Set(WearMode(piece - pieces.begin()), nullptr);
    return true;
}

void Wardrobe::TakeOffAll()
{
    for (size_t place = 0; place < pieces.size(); place++)
        Set(WearMode(place), nullptr);
}

void Wardrobe::Set(WearMode place, IObject* value)
{
    engine::Lease<IObject>& piece = pieces[size_t(place)];
    bool isSame = piece == value;
    piece = value;
    // This stands before the check for a change, so taking off a bag where there is none is told
    // too, with null.
    if (place == BAG)
        person.onEquippedBag(person, value);
    if (isSame)
        return;
    if (place == BODY || place == BOTTOM)
        ShowLeaves();
    if (place == HEAD)
        person.SetHair(person.hairCode()); // a bun would stand on top of the hat
    if (place == FEET)
    {
        // The old phantom goes first, which shows the hidden part of the old shoes again. Without
        // new shoes, or when they have no marked part, secondShoe stays empty.
        PhantomObjectController::DestroyPhantom(secondShoe);
        if (value)
            secondShoe = PhantomObjectController::CreatePhantom(*value);
    }
}

// --- On the body

static void HangOn(InstancedObject* view, const Ref<SceneObject>& bone, int sortingOffset)
{
    if (!view || !bone)
        return;
    ObjectRigController::Attach(*view, *bone, sortingOffset);
    view->visualisationMode(VisualisationMode::WORN);
}

void Wardrobe::Hang(IObject& obj, WearMode place)
{
    const ObjectRigController& rig = *person.currentRig();
    struct Mount
    {
        const Ref<SceneObject>& bone;
        int sortingOffset;
    };
    // The number of the place is the index, so the order here must follow WearMode. Two places
    // share clothing_top, and the sorting offset of 1 draws one of them apart from the other.
    const std::array<Mount, 6> mounts{Mount{rig.head, 0}, Mount{rig.clothing_top, 0}, Mount{rig.clothing_bottom, 0},
        Mount{rig.clothing_top, 1}, Mount{rig.frontFoot, 1}, Mount{rig.frontUpperArm, 0}};
    const Mount& mount = mounts[size_t(place)];
    HangOn(obj.As<InstancedObject>(), mount.bone, mount.sortingOffset);
    if (place == FEET && secondShoe)
    {
        HangOn(secondShoe.get(), rig.backFoot, mount.sortingOffset);
        secondShoe->parent(&person);
    }
    person.OnHoldingChange();
}

void Wardrobe::MoveToCurrentRig()
{
    // The leaves belong to the rig, so those of the new one must be set even when nothing is worn.
    ShowLeaves();
    for (WearMode place : {HEAD, BODY, BOTTOM, FEET, BAG, ARM})
        if (IObject* piece = worn(place))
            Hang(*piece, place);
}

void Wardrobe::ShowLeaves()
{
    const ObjectRigController* rig = person.currentRig();
    if (rig && rig->leaf_body)
        rig->leaf_body->active(!worn(BODY));
    if (rig && rig->leaf_bottom)
        rig->leaf_bottom->active(!worn(BOTTOM));
}

// --- What it is good for

int Wardrobe::Sum(std::initializer_list<WearMode> places, int (Data::IWearable::*value)() const) const
{
    // The sum is kept in 64 bits, so adding several large values can't overflow before ToInt. An
    // empty place, or a piece that is no IWearable, adds nothing.
    int64_t sum = 0;
    for (WearMode place : places)
        if (auto* piece = dynamic_cast<Data::IWearable*>(worn(place)))
            sum += (piece->*value)();
    return ToInt(sum);
}
int Wardrobe::warmth() const { return Sum({HEAD, BODY, BOTTOM, ARM, FEET, BAG}, &Data::IWearable::warmth); }
int Wardrobe::bodyProtection() const { return Sum({HEAD, BODY, BOTTOM, ARM, BAG}, &Data::IWearable::protection); }
int Wardrobe::feetProtection() const { return Sum({FEET}, &Data::IWearable::protection); }
