#pragma once

#include "client/objects/IInitializable.h"
#include "engine/pool/Pool.h"
#include "engine/scene/SceneObject.h"

struct IObject;
class HumanoidController;
class PlayerRigSpecializer;

// One body of a person, for some stages of life. It shows itself while the person is in one of them, and then carries
// what the person holds and wears.
class ObjectRigController : public engine::Component, public virtual IInitializable, public virtual engine::IResetable
{
public:
    using Bandages = int; // flags
    enum : Bandages
    {
        None = 0,
        Arm = 1,
        Leg = 16,
        Torso = 256
    };

    std::string state; // "baby;child", or "*" for every one

    engine::Ref<engine::SceneObject> backHand, frontHand, body, backFoot, frontFoot, head, frontUpperArm, frontLowerArm,
        backLowerArm, flippedBackLowerArm, clothing_top, clothing_bottom;
    engine::Ref<engine::SceneObject> leaf_body, leaf_bottom; // instead of clothes
    std::vector<engine::Ref<engine::SceneObject>> wounds;    // in the order in which they come
    std::vector<engine::Ref<engine::SceneObject>> bandages;  // of arm, leg and torso
    engine::Ref<engine::SceneObject> mouthPos;               // breath comes from there

    void Describe(engine::Fields& fields) override;

    bool initialized() const override { return isInitialized; }
    void Initialize(InstancedObject& root) override; // only against a person

    void Show(int woundLevel, Bandages visibleBandages, int bodyHeat);
    void SetWounds(int level);
    void SetBandages(Bandages visibility);
    void SetBodyHeat(int heat); // the cold are blue, the hot red

    void TakeOver(ObjectRigController& old); // what hangs on its bones
    // Hangs a view on a bone, drawn so many steps before the bone's picture.
    static void Attach(InstancedObject& view, engine::SceneObject& bone, int sortingOffset);

    void OnAfterFrame() override;

    void ResetInstance() override;

private:
    void FindBones();
    void OnStateChanged(IObject&, const std::string& newState);

    HumanoidController* person = nullptr; // whose template this belongs to
    std::vector<std::string> states;
    engine::Connection stateChange;
    bool isInitialized = false;
};
