/*
 * Builds the heights of an island from noise. The falloff, if wanted, is taken away first, and the
 * height curve and multiplier then shape what is left.
 */
#include "client/workshop/island/HeightMapGenerator.h"

using engine::Vector2;

float FalloffGenerator::Evaluate(float value)
{
    // For 0 to 1 the divisor is never 0. A value of 0.5 gives 0.125 / (0.125 + 1.331), about 0.09,
    // and 0.8 already about 0.86.
    float rising = value * value * value, rest = 2.2f - 2.2f * value;
    return rising / (rising + rest * rest * rest);
}

HeightMap FalloffGenerator::GenerateFalloffMap(int size, Type type, const engine::Curve& falloffCurve)
{
    HeightMap map(size, size);
    map.ForEach(
        [&](int x, int y, float& falloff)
        {
            // Runs from -1 to just under 1: with a size of 101, x = 100 gives 0.98. A circle's
            // corners lie beyond 1 and are capped.
            Vector2 fromMiddle = Vector2(x, y) / float(size) * 2.f - 1.f;
            if (type == Type::Circle)
                falloff = falloffCurve.Evaluate(std::min(glm::length(fromMiddle), 1.f));
            else
                falloff = Evaluate(std::max(std::abs(fromMiddle.x), std::abs(fromMiddle.y)));
        });
    return map;
}

HeightMap HeightMapGenerator::GenerateHeightMap(
    int width, int height, const HeightMapSettings& settings, Vector2 sampleCentre)
{
    HeightMap map = Noise::GenerateNoiseMap(width, height, settings.noiseSettings, sampleCentre);
    if (settings.useFalloff)
    {
        // The longer side makes the square cover every place of the map.
        HeightMap falloff =
            FalloffGenerator::GenerateFalloffMap(std::max(width, height), settings.falloffType, settings.falloffCurve);
        map.ForEach([&](int x, int y, float& value) { value -= falloff.At(x, y); });
    }
    map.ForEach(
        [&](int, int, float& value) { value *= settings.heightCurve.Evaluate(value) * settings.heightMultiplier; });
    return map;
}
