#pragma once

#include "client/contracts/IObject.h"
#include "engine/base/Living.h"

class HumanoidController;
class InstancedObject;

// What a person holds, and how still the arms are kept with it.
class Hands
{
public:
    enum Hand
    {
        Front,
        Back
    };

    explicit Hands(HumanoidController& person) : person(person) {}

    IObject* held(Hand hand) const { return slots[hand].object.get(); }
    void Hold(IObject& obj, Hand hand);     // takes it up
    void Set(Hand hand, IObject* value);    // only notes it: whoever takes the old object moves it
    bool LetGo(const InstancedObject& obj); // false when it isn't held
    void KeepArms();

    // What is eaten is gone in the same commit, before the hand has moved: its picture stays until it is at the mouth.
    void LiftFood(const IObject& food);
    void SwallowFood();                        // after the commit
    Hand eatingHand() const { return eating; } // which had the last food in it
    void OnHoldingChange(IHoldable&);

private:
    void Attach(InstancedObject& view, engine::SceneObject& bone, Hand hand);

    struct Slot
    {
        engine::Lease<IObject> object;
        engine::Connection holdingChange;
    };
    struct ArmPose
    {
        bool both = false, main = false, off = false, baby = false;
    };

    HumanoidController& person;
    std::array<Slot, 2> slots;
    ArmPose arms;
    engine::Ref<engine::SceneObject> food; // the picture
    Hand eating = Front;
};
