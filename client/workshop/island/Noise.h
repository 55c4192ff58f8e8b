#pragma once

#include "client/workshop/island/HeightMap.h"
#include "engine/scene/Fields.h"

// Hills of chance: layers of noise, each finer and lower than the one before.
class Noise
{
public:
    enum class NormalizeMode
    {
        Local, // the lowest place becomes 0 and the highest 1
        Global // by what the settings allow at most, so that maps of neighbouring areas fit
    };
    struct Settings
    {
        NormalizeMode normalizeMode = NormalizeMode::Local;
        float scale = 50; // size of a hill
        int octaves = 6;
        float persistance = 0.6f; // how much lower the next layer is
        float lacunarity = 2;     // how much finer
        int seed = 0;
        engine::Vector2 offset{0, 0};
        void Describe(engine::Fields& fields);
        void ValidateValues(); // brings them into range
    };

    static HeightMap GenerateNoiseMap(
        int mapWidth, int mapHeight, const Settings& settings, engine::Vector2 sampleCentre);
};
