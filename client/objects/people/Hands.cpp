/*
 * Keeps a slot for each hand and tells the person's listeners when one changes. Hold takes a thing
 * off the map, hangs it on a bone of the current rig and makes the person its parent, while Set
 * only changes the slot. KeepArms works out the arm pose from both slots together. Eating takes
 * two steps: LiftFood prepares a hidden picture while the food is still held, and SwallowFood
 * shows or drops it once the slot tells what is left.
 */
#include "client/objects/people/Hands.h"

#include "client/map/WorldMap.h"
#include "client/objects/animals/AnimalController.h"
#include "client/objects/people/HumanoidController.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Runtime.h"
#include "engine/time/Tweens.h"

void Hands::Set(Hand hand, IObject* value)
{
    Slot& slot = slots[hand];
    if (slot.object == value)
        return;
    // The old object must not report to this hand any longer. Attach connects the new one.
    slot.holdingChange.Disconnect();
    slot.object = value;
    person.heldObjectChangeEvent(person, value);
    (hand == Front ? person.onPrimaryHeldChanged : person.onSecondaryHeldChanged)(person, value);
}

void Hands::Hold(IObject& obj, Hand hand)
{
    ObjectRigController* rig = person.currentRig();
    if (!rig || held(hand) == &obj)
        return;
    Set(hand, &obj);
    if (person.worldMap())
        person.worldMap()->RemoveObject(obj);

    // A person in the front slot hangs on the body instead of the hand.
    auto& bone = hand == Back ? rig->backHand : obj.As<HumanoidController>() ? rig->body : rig->frontHand;
    if (auto* view = obj.As<InstancedObject>(); view && bone)
        Attach(*view, *bone, hand);
    obj.parent(&person);
}

void Hands::Attach(InstancedObject& view, engine::SceneObject& bone, Hand hand)
{
    ObjectRigController::Attach(view, bone, 1);
    view.visualisationMode(view.GetHeldVisualisationMode());
    KeepArms();
    slots[hand].holdingChange = view.holdingChangeEvent.Add(this, &Hands::OnHoldingChange);
    if (auto* child = view.As<HumanoidController>())
        child->HeldByOther();
    else if (auto* animal = view.As<AnimalController>())
        animal->HeldByOther();
}

bool Hands::LetGo(const InstancedObject& obj)
{
    // Stops at the first hand that matches. The arms aren't set anew here, so the caller runs
    // KeepArms afterwards.
    for (Hand hand : {Front, Back})
        if (held(hand) == &obj)
        {
            Set(hand, nullptr);
            return true;
        }
    return false;
}

void Hands::OnHoldingChange(IHoldable&)
{
    KeepArms();
    person.onPrimaryHeldChanged(person, held(Front));
    person.onSecondaryHeldChanged(person, held(Back));
}

void Hands::KeepArms()
{
    IObject *front = held(Front), *back = held(Back);
    bool mainStill = front && front->holdLevel(), offStill = back && back->holdLevel();
    ArmPose pose;
    // The first match wins: a carried person, then both arms, then each arm by itself. Two level
    // things give "both"; a level one in front and an empty back hand give only "main".
    if (front && front->As<HumanoidController>())
        pose.baby = true;
    else if (front && ((mainStill && offStill) || front->grip() == Grip::TwoHanded))
        pose.both = true;
    else
    {
        pose.main = mainStill;
        pose.off = offStill;
    }

    auto set = [](bool& now, bool value, ObjectEvents::ArmsFrozenEvent& event)
    {
        // Only a pose that differs from the last one raises its event, so KeepArms may be called
        // at any time.
        if (std::exchange(now, value) != value)
            event(value);
    };
    set(arms.baby, pose.baby, person.holdBabyEvent);
    set(arms.both, pose.both, person.bothArmFrozenEvent);
    set(arms.main, pose.main, person.mainArmFrozenEvent);
    set(arms.off, pose.off, person.offArmFrozenEvent);
}

// --- Eating

// The same place below the hand as the original has below the thing in it.
static engine::SceneObject& CopyPlace(
    const engine::SceneObject& original, const engine::SceneObject& hand, engine::SceneObject& copyOfHand)
{
    // Climbs from the original to the hand, then builds the copies from the top down, so each
    // level keeps its own offset. The original has to hang somewhere below the hand.
    engine::SceneObject* parent = original.parent();
    engine::SceneObject& copy =
        engine::NewObject("food", parent == &hand ? &copyOfHand : &CopyPlace(*parent, hand, copyOfHand));
    copy.position(original.position());
    copy.rotation(original.rotation());
    copy.scale(original.scale());
    copy.layer = original.layer;
    return copy;
}

void Hands::LiftFood(const IObject& eaten)
{
    const auto* picture = eaten.gameObject()->GetInChildren<engine::SpriteRenderer>();
    engine::SceneObject* hand = eaten.gameObject()->parent();
    const auto* skin = hand ? hand->Get<engine::SpriteRenderer>() : nullptr;
    eating = held(Back) == &eaten ? Back : Front;
    if (held(eating) != &eaten || !picture || !skin)
        return;
    if (food)
        engine::Destroy(food.get());
    food = &engine::NewObject("food", hand);
    food->active(false);
    auto& copy = CopyPlace(picture->object(), *hand, *food).Add<engine::SpriteRenderer>();
    copy.sprite(picture->sprite());
    copy.material(picture->material());
    copy.values(picture->values());
    copy.sortingOrder(int16_t(skin->sortingOrder() + 1));
}

void Hands::SwallowFood()
{
    constexpr double untilFirstBite = 0.45;
    if (!food)
        return;
    // The slot still being filled means that only a part was eaten, so the real thing stays
    // visible and the copy isn't needed.
    if (held(eating)) // there is more of it
        return engine::Destroy(food.get());
    food->active(true);
    engine::Timeline::Current().tweens.After(*food, untilFirstBite, [eaten = food.get()] { engine::Destroy(eaten); });
}
