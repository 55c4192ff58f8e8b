#pragma once

#include "client/objects/IInitializable.h"
#include "client/objects/animation/AnimInputController.h"

class HumanoidController;
struct IObject;
struct ParentChangesParams;
enum class EAnimType;

// Lets something that is worn or carried walk along with its wearer: a skirt that swings, a pet on the shoulder.
class WearablePassiveAnimationController : public engine::Component, public virtual IInitializable
{
public:
    engine::Ref<AnimInputController> input;

    void Describe(engine::Fields& fields) override { fields(NAMED(input)); }
    bool initialized() const override { return isInitialized; }
    void Initialize(InstancedObject& root) override;

private:
    void OnWearerChanged(InstancedObject&, const ParentChangesParams& change);
    void Follow(HumanoidController& wearer, EAnimType type);
    void Show(EAnimType type, float speed);

    engine::Connection wearerAnimation;
    bool isInitialized = false;
};
