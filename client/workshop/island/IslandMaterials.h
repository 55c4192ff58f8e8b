#pragma once

#include "engine/draw/Material.h"

// How the workshop shows an island.
struct IslandMaterials
{
    // Ground and water with the pictures of the game. In uv2: the layer of the picture, 1 for water, and
    // the layer of the beach.
    static std::shared_ptr<engine::Material> Land();
    static std::shared_ptr<engine::Material> Line(); // in the colours of its vertices
};
