#pragma once

#include "client/puppet/DeprecatedObjectController.h"
#include "client/puppet/SpriteAnimData.h"

// Lets a sprite move as its view's clock goes on, in another way for each thing that the view does. Wheels keep the
// angle that they have reached.
class SpriteAnimController : public engine::Component, public virtual engine::IResetable
{
public:
    void Describe(engine::Fields& fields) override { fields("animation", animations); }
    void OnCreate() override;
    void OnFrame() override;

    void ResetInstance() override;

private:
    struct Pose
    {
        engine::Vector2 place{0, 0}, center{0, 0};
        float alpha = 1, rocking = 0, rotation = 0;
    };
    const SpriteAnimData* Find(EAnimType type) const; // the last one counts
    void OnAnimStateSet(EAnimType type);
    Pose PoseOf(const SpriteAnimData* animation, EAnimType type, double time) const;
    void Evaluate(double time, double previousTime, float blend);

    std::vector<SpriteAnimData> animations;
    engine::Ref<DeprecatedObjectController> view;
    engine::Vector2 ownPlace{0, 0};
    float ownAngle = 0;
    EAnimType active = EAnimType::endAnimType, previous = EAnimType::ground;
};
