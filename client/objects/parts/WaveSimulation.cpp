/*
 * Moves its object by the sum of four waves, read each frame from the values of the water
 * material. The last offset is kept, so that it can be taken off again before the next one is
 * added.
 */
#include "client/objects/parts/WaveSimulation.h"

#include "client/map/view/GroundMaterials.h"

using engine::Vector2;
using engine::Vector3;
using engine::Vector4;

void WaveSimulation::Describe(engine::Fields& fields)
{
    fields(NAMED(timeOffset, surfaceOffset));
    fields("amplitude", amplitudeScaler);
}

Vector3 WaveSimulation::WaveAt(Vector2 place, float time, Vector3 visuals, Vector4 directions)
{
    constexpr float round = 6.2831853f;
    // Without values from the material the steepness is 0, so the height is too, and the length of
    // 1 keeps this from dividing by zero.
    float k = round / visuals.y, height = visuals.x / k;
    Vector3 sum(0);
    for (int i = 0; i < 4; i++)
    {
        // 0.5 gives angle 0, along x; 0.75 gives a quarter turn.
        float angle = (2 * directions[i] - 1) * round / 2;
        Vector2 direction(std::cos(angle), std::sin(angle));
        float phase = k * (glm::dot(direction, place) - time * visuals.z);
        sum += height * Vector3(direction.x * std::cos(phase), std::sin(phase), direction.y * std::cos(phase));
    }
    return sum;
}

void WaveSimulation::OnAfterFrame()
{
    const engine::ShaderValues& water = GroundMaterials::Water()->values;
    Vector3 at = object().worldPosition() - ownOffset;
    Vector3 wave = WaveAt({at.x, at.z}, float(clock().sceneTime()) + timeOffset,
        water.Get("_WaveVisuals", Vector3(0, 1, 0)), water.Get("_WaveDirections", Vector4(0)));
    Move(wave * amplitudeScaler + Vector3(0, surfaceOffset, 0));
}

void WaveSimulation::ResetInstance() { Move(Vector3(0)); }

void WaveSimulation::Move(Vector3 offset)
{
    object().position(object().position() + offset - ownOffset);
    ownOffset = offset;
}
