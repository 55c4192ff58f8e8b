#pragma once

#include "client/objects/IInitializable.h"
#include "engine/pool/Pool.h"
#include "engine/scene/SceneObject.h"

// Shows its object only while the thing is in one of these states.
class ObjectStateController : public engine::Component, public virtual IInitializable, public virtual engine::IResetable
{
public:
    std::string state; // short names: "burning;ash"

    void Describe(engine::Fields& fields) override { fields(NAMED(state)); }
    bool initialized() const override { return isInitialized; }
    void Initialize(InstancedObject& root) override;
    void ResetInstance() override;

private:
    void Show(const std::string& current);

    engine::Connection stateChange;
    bool isInitialized = false;
};
