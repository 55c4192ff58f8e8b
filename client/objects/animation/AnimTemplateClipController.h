#pragma once

#include "client/objects/IInitializable.h"
#include "client/objects/InstancedObject.h"
#include "client/objects/animation/AnimInputController.h"

class HumanoidController;

// Moves all figures below it as their view says: a walk looks like a walk in every body that the person has. Who rests
// stretches now and then.
class AnimTemplateClipController : public engine::Component,
                                   public virtual IInitializable,
                                   public virtual engine::IResetable
{
public:
    struct Interval
    {
        float min = 0, max = 0; // seconds
    };
    Interval idle2Time; // between two stretches; 0: never

    void Describe(engine::Fields& fields) override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override { idleRoutine.Stop(); }

    bool initialized() const override { return owningInstance != nullptr; }
    void Initialize(InstancedObject& instance) override;
    void AddInputController(AnimInputController& input) { animationInputs.emplace_back(&input); }
    void RemoveInputController(AnimInputController& input) { std::erase(animationInputs, &input); }

    void ResetInstance() override { runIdle2OnEnable = false; }

private:
    void OnAnimStateSet(IObject&, EAnimType type);
    void Follow(HumanoidController& person);
    void Rest();
    void Ride(AnimInputController& input, AnimInputController::AnimationType state) const;
    void OnHeatAnimStateChanged(InstancedObject&, int state);
    engine::Routine StretchNowAndThen();

    template <typename Call>
    void ForEachInput(Call call)
    {
        for (const auto& input : animationInputs)
            if (input)
                call(*input);
    }

    InstancedObject* owningInstance = nullptr; // the one around it
    std::vector<engine::Ref<AnimInputController>> animationInputs;
    engine::RoutineHandle idleRoutine;
    bool runIdle2OnEnable = false;
};
