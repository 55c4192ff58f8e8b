/*
 * Builds a height map by summing layers of Perlin noise and then scaling the sum by the chosen
 * mode. The offsets of all layers are drawn from the seed before any height is computed, so equal
 * settings and centres give the same map.
 */
#include "client/workshop/island/Noise.h"

#include "client/workshop/island/Random.h"

#include <glm/gtc/noise.hpp>

using engine::Vector2;

void Noise::Settings::Describe(engine::Fields& fields)
{
    fields(NAMED(normalizeMode, scale, octaves, persistance, lacunarity, seed, offset));
}

void Noise::Settings::ValidateValues()
{
    // Keeps the divisor above zero and leaves at least one layer, so that the sum of amplitudes
    // isn't zero either.
    scale = std::max(scale, 0.01f);
    octaves = std::max(octaves, 1);
    persistance = std::clamp(persistance, 0.f, 1.f);
    lacunarity = std::max(lacunarity, 1.f);
}

HeightMap Noise::GenerateNoiseMap(int mapWidth, int mapHeight, const Settings& settings, Vector2 sampleCentre)
{
    Random random{uint32_t(settings.seed)};
    auto anywhere = [&] { return float(random.Below(200'000) - 100'000); };
    // Taking off half the size puts the sample centre in the middle of the map. At width 100,
    // centres 100 apart in x continue each other: column 100 of one map is column 0 of the next.
    Vector2 shift = (settings.offset + sampleCentre) * Vector2(1, -1), middle = Vector2(mapWidth, mapHeight) / 2.f;
    std::vector<Vector2> offsets;
    float most = 0, amplitude = 1;
    for (int i = 0; i < settings.octaves; i++, amplitude *= settings.persistance)
    {
        // x is drawn before y, layer by layer, so a further octave leaves the offsets of the
        // earlier ones unchanged.
        float x = anywhere(), y = anywhere();
        offsets.push_back(Vector2(x, y) + shift - middle);
        most += amplitude;
    }

    HeightMap map(mapWidth, mapHeight);
    map.ForEach(
        [&](int x, int y, float& height)
        {
            float amplitude = 1, frequency = 1;
            for (Vector2 offset : offsets)
            {
                height += glm::perlin((Vector2(x, y) + offset) / settings.scale * frequency) * amplitude;
                amplitude *= settings.persistance;
                frequency *= settings.lacunarity;
            }
        });

    // Read before the second pass, which overwrites the heights.
    float low = map.minValue(), range = map.maxValue() - low;
    map.ForEach(
        [&](int, int, float& height)
        {
            if (settings.normalizeMode == NormalizeMode::Global)
                height = std::max((height + 1) / (most / 0.9f), 0.f);
            else
                height = range == 0 ? 0 : (height - low) / range;
        });
    return map;
}
