#pragma once

#include "engine/pool/Pool.h"
#include "engine/scene/SceneObject.h"

// Lets its object bob with the waves that the water shows.
class WaveSimulation : public engine::Component, public virtual engine::IResetable
{
public:
    float timeOffset = 0; // seconds
    float surfaceOffset = -0.25f;
    float amplitudeScaler = 1;

    void Describe(engine::Fields& fields) override;
    void OnAfterFrame() override;
    void OnDisable() override { ResetInstance(); }
    void ResetInstance() override; // back to where it is without waves

    // How far a point of the water is moved. visuals: steepness, length, speed; directions: 0 to 1 each, once round.
    static engine::Vector3 WaveAt(
        engine::Vector2 place, float time, engine::Vector3 visuals, engine::Vector4 directions);

private:
    void Move(engine::Vector3 offset);

    engine::Vector3 ownOffset{0};
};
