/*
 * Keeps the ground samples in square chunks of one size, two samples a tile. Incoming blocks are
 * checked against the grid and then replace a whole chunk, while readers turn a tile or a ground
 * point into a chunk and a place in it. The grid is made by the first block and outlives the
 * removal of its chunks, so the chunk size stays fixed from then on.
 */
#include "client/map/Terrain.h"

namespace Map
{

using engine::Log;

bool Terrain::UpdateSamples(
    TilePosition position, glm::ivec2 size, std::span<const TerrainSample> samples, std::span<const uint8_t> indices)
{
    if (size == glm::ivec2(0, 0))
    {
        // Only a chunk whose origin equals the position is withdrawn; a tile inside a chunk does
        // not name it.
        int removed =
            !grid ? 0 : grid->RemoveOldChunks([&](const Chunk& chunk) { return chunk.position() == position; });
        Log::Information("removed {0} chunks and there are {1} now", removed, chunkCount());
        return removed > 0;
    }
    if (!grid && !MakeGrid(size))
        return false;

    TilePosition start = grid->ChunkRelative(position);
    // With chunks of 16 and a start 4 tiles in, at most 12 fit on that side.
    if (size.x <= 0 || size.y <= 0 || size.x > grid->ChunkSize() - start.x || size.y > grid->ChunkSize() - start.y)
    {
        Log::Error("writing grid chunk values from position {0}, {1} across sizes {2}, {3} does not end in one chunk.",
            position.x, position.y, size.x, size.y);
        return false;
    }
    return grid->FindOrCreate(position).WriteAll(samples, indices);
}

void Terrain::UpdateSamples(engine::Vector2 center, float radius, const UpdateSampleFunc& update)
{
    // A corner lies half a tile beyond its tile's coordinate, so the range begins half a tile
    // lower. The distance test below drops what is too far.
    TilePosition first(glm::floor(center - radius - 0.5f)), last(glm::ceil(center + radius));
    for (int y = first.y; y <= last.y; y++)
        for (int x = first.x; x <= last.x; x++)
            for (Point point : {Point::Centre, Point::NorthEast})
            {
                engine::Vector2 place = engine::Vector2(x, y) + (point == Point::NorthEast ? 0.5f : 0.f);
                Chunk* chunk = grid && glm::distance(place, center) <= radius ? grid->Find({x, y}) : nullptr;
                TilePosition relative = chunk ? grid->ChunkRelative({x, y}) : TilePosition(0, 0);
                const TerrainSample* known = chunk ? chunk->Read(relative, int(point)) : nullptr;
                if (!known)
                    continue;
                // The callback works on a copy: in a chunk with a palette, many places can share
                // the stored value.
                TerrainSample sample = *known;
                if (update(place, sample))
                    chunk->Write(relative, int(point), sample);
            }
}

bool Terrain::MakeGrid(glm::ivec2 size)
{
    constexpr int largestSide = 1024;
    // A power of two shares no bit with the number before it: 16 & 15 is 0, but 24 & 23 is 16.
    if (size.x != size.y || size.x <= 0 || size.x > largestSide || (size.x & (size.x - 1)) != 0)
    {
        Log::Error("Terrain chunks must have equal sides with a length that is a power of two");
        return false;
    }
    grid.emplace(size.x);
    return true;
}

// Falls back to a default sample where the chunk is missing or was never filled.
TerrainSample Terrain::Sample(Location location) const
{
    const Chunk* chunk = grid ? grid->Find(location.tile) : nullptr;
    const TerrainSample* sample =
        chunk ? chunk->Read(grid->ChunkRelative(location.tile), int(location.point)) : nullptr;
    return sample ? *sample : TerrainSample{};
}

IMapSource::TileSamples Terrain::GetSamples(TilePosition tile) const
{
    // Each corner belongs to the tile to its south-west.
    return {Sample({tile, Point::Centre}), Sample({tile + TilePosition(-1, 0), Point::NorthEast}),
        Sample({tile, Point::NorthEast}), Sample({tile + TilePosition(0, -1), Point::NorthEast}),
        Sample({tile + TilePosition(-1, -1), Point::NorthEast})};
}

BiomeId Terrain::GetBiomeAt(engine::Vector3 position) const
{
    return Sample(NearestSample({position.x, position.z})).biomeId;
}

// Nearest by the sum of both distances; on a border the corner point wins.
Terrain::Location Terrain::NearestSample(engine::Vector2 ground)
{
    // Tile centres lie on whole coordinates, so the floor gives the centre to the south-west. The
    // point (3.2, 5.9) has the parts 0.2 and 0.9, a sum of 1.1 and a difference of -0.7, and so
    // belongs to the centre of tile (3, 6).
    engine::Vector2 corner = glm::floor(ground);
    TilePosition tile(ToTileCoordinate(corner.x), ToTileCoordinate(corner.y));
    engine::Vector2 part = ground - corner;
    float sum = part.x + part.y, difference = part.x - part.y;
    if (sum < 0.5f)
        return {tile, Point::Centre};
    if (difference < -0.5f)
        return {tile + TilePosition(0, 1), Point::Centre};
    if (sum > 1.5f)
        return {tile + TilePosition(1, 1), Point::Centre};
    if (difference > 0.5f)
        return {tile + TilePosition(1, 0), Point::Centre};
    return {tile, Point::NorthEast};
}

} // namespace Map
