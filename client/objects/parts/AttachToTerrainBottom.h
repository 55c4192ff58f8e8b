#pragma once

#include "engine/scene/Component.h"

class InstancedObject;

// Lets a part of a view stand on the ground below shallow water, not on the water.
class AttachToTerrainBottom : public engine::Component
{
public:
    bool regularUpdate = true; // of what moves; others look once

    void Describe(engine::Fields& fields) override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override { adjusting.Stop(); }

private:
    enum class Ground
    {
        Unknown,
        Level,
        Changed
    };
    engine::Routine regularlyAdjustHeight();
    Ground Apply();

    InstancedObject* instance = nullptr; // the view around it, from its start on
    engine::RoutineHandle adjusting;
};
