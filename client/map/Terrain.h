#pragma once

#include "client/map/Grid.h"
#include "client/map/IMapSource.h"
#include "client/map/SparseDoubleValueChunk.h"

namespace Map
{

// The samples of the ground, in square blocks as the server sends them.
class Terrain : public IMapSource
{
public:
    // Replaces one block: two samples a tile, row by row from the south, or a palette with one index for each of
    // them. The first block decides how large all are; what does not fit is logged and refused. The size (0, 0)
    // withdraws the block at the position.
    bool UpdateSamples(TilePosition position, glm::ivec2 size, std::span<const TerrainSample> samples,
        std::span<const uint8_t> indices);
    // Calls for each known sample within the radius, with its place on the ground. Whoever changes it answers true.
    using UpdateSampleFunc = std::function<bool(engine::Vector2 place, TerrainSample& sample)>;
    void UpdateSamples(engine::Vector2 center, float radius, const UpdateSampleFunc& update);
    int chunkCount() const { return grid ? grid->ChunkCount() : 0; }

    TileSamples GetSamples(TilePosition tile) const override;
    TerrainSample GetCenterSample(TilePosition tile) const override { return Sample({tile, Point::Centre}); }
    BiomeId GetBiomeAt(engine::Vector3 position) const override;

    enum class Point
    {
        Centre,
        NorthEast
    };
    struct Location
    {
        TilePosition tile;
        Point point;
        bool operator==(const Location&) const = default;
    };
    static Location NearestSample(engine::Vector2 ground);

private:
    using Chunk = SparseDoubleValueChunk<TerrainSample>;

    bool MakeGrid(glm::ivec2 size);
    TerrainSample Sample(Location location) const;

    std::optional<Grid<Chunk>> grid;
};

} // namespace Map
