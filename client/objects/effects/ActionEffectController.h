#pragma once

#include "engine/scene/Component.h"

struct ReactionContext;

// Shows what an action looks like besides what it changes: water splashes when something is hunted in it.
class ActionEffectController : public engine::Component
{
public:
    engine::Ref<engine::SceneObject> waterSplash; // is copied; ends by itself

    void Describe(engine::Fields& fields) override { fields(NAMED(waterSplash)); }
    void OnCreate() override;

private:
    void Play(const ReactionContext& reaction);
};
