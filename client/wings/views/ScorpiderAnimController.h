#pragma once

#include "client/objects/IInitializable.h"
#include "engine/motion/Animator.h"
#include "engine/pool/Pool.h"

struct IObject;

// Shows by the animator beside it what a scorpider does: it climbs on its thread, spins, or sits there, where it stirs
// now and then. In its net it isn't seen.
class ScorpiderAnimController : public engine::Component,
                                public virtual IInitializable,
                                public virtual engine::IResetable
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(idle2Time)); }
    void OnFrame() override;

    bool initialized() const override { return animator != nullptr; }
    void Initialize(InstancedObject& root) override;
    void ResetInstance() override;

private:
    struct Interval
    {
        float min = 0, max = 0; // seconds; never while max is 0
        void Describe(engine::Fields& fields) { fields(NAMED(min, max)); }
    };
    void OnStateChanged(IObject&, const std::string& state);
    void Sit();

    Interval idle2Time;
    engine::Ref<engine::Animator> animator;
    std::optional<float> untilIdle2; // while it sits
};
