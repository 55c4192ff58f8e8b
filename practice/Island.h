#pragma once

#include "client/contracts/TilePosition.h"
#include "schema/Messages.h"

namespace practice
{

// The ground: an island of 128 x 128 tiles around tile (0, 0) with a beach, a lake, a river to the sea, woods and
// rocks, in an endless ocean. Nothing is stored; every point is worked out anew.
class Island
{
public:
    static constexpr int radius = 64;

    static zell::terrain::SampleValue At(engine::Vector2 point);
    static zell::data::BiomeId BiomeAt(TilePosition tile) { return At(engine::Vector2(tile)).biome_id(); }
    static bool CanWalk(TilePosition tile); // not counting what stands there
    static bool CanSwim(TilePosition tile);

    // How well one of many plants does on a tile: about 1 on the whole, less in most places and much more in some, so
    // that there are groves and glades.
    static float Growth(TilePosition tile, size_t plant);
};

} // namespace practice
