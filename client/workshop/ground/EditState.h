#pragma once

#include "client/contracts/BiomeId.h"
#include "engine/scene/Fields.h"

// What the ground previewer saves.
struct EditState
{
    struct SerializableSample
    {
        Map::BiomeId biomeId{};
        void Describe(engine::Fields& fields);
    };
    float brushSize = 1;                     // its radius in tiles
    Map::BiomeId brushBiome{};               // unknown: no brush
    std::vector<SerializableSample> samples; // two a tile, row by row from the south
    void Describe(engine::Fields& fields);
};
