#pragma once

#include "client/objects/things/GenericHolderController.h"

// When somebody puts down a thing that carries another one, that one falls to the ground instead of jumping there. It
// falls once; then it lies where its holder does.
class FallingAnimationHelper : public engine::Component, public virtual engine::IResetable
{
public:
    float fallingSeconds = 1;

    void Describe(engine::Fields& fields) override { fields("seconds", fallingSeconds); }
    void OnCreate() override;
    void OnAfterFrame() override;
    void ResetInstance() override;

private:
    void OnCarrierChanged(InstancedObject&, const ParentChangesParams& change);

    GenericHolderController* holder = nullptr; // the view around it
    engine::Lease<InstancedObject> thing;
    engine::Vector3 startPosition{0};   // in the world
    engine::Vector3 carriedPosition{0}; // in its holder
    std::optional<double> startTime;    // none: it hasn't fallen
};
