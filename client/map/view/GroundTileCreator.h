#pragma once

#include "client/map/GroundDepth.h"
#include "client/map/TileQuery.h"
#include "client/map/view/MeshUtils.h"
#include "client/map/view/WaterTile.h"

class WorldMap;

// Builds the drawn ground of single tiles: mesh, and the values by which the shaders blend its biomes and sink it.
// Tiles that are given back are used again.
class GroundTileCreator
{
public:
    GroundTileCreator(engine::SceneObject* ground, engine::SceneObject* ocean,
        engine::SceneObject* simple); // the last one may be none

    GroundTile& Create(engine::SceneObject& parent, const Map::IMapSource& map, TilePosition tile);
    void Recycle(GroundTile& tile);

    bool simpleMode = false; // flat tiles in one colour
    bool simpleWater() const { return plainWater; }
    void simpleWater(bool plain);

    // The place of the tile in the biome's picture, and the picture's layer: -1 for a biome without one.
    static engine::Vector4 CalculateTextureRange(TilePosition tile, Map::BiomeId biome);
    static engine::Color GetColorForBiome(Map::BiomeId biome);
    static float GetBiomeDepth(Map::BiomeId biome); // of water that the server gives no depth; -1 for the ocean

private:
    enum Kind
    {
        Land,
        Water,
        Simple
    };
    using Mesh = std::shared_ptr<engine::Mesh>;

    GroundTile& Take(Kind kind, engine::SceneObject& parent, TilePosition tile);
    GroundTile& CreateSimpleTile(engine::SceneObject& parent, const Map::IMapSource& map, TilePosition tile);
    size_t IndexOf(Map::BiomeId biome);
    engine::ShaderValues GroundValues(const Map::GroundDepth& depth, TilePosition tile);
    engine::ShaderValues WaterValues(const Map::GroundDepth& depth) const;
    Mesh MeshFor(const Map::TileQuery& query, const Map::GroundDepth& depth);
    static const Mesh& DefaultQuad();
    static const Mesh& WaterSurfaceMesh();
    static int Quality();

    std::array<engine::SceneObject*, 3> templates;
    std::array<std::vector<engine::Ref<GroundTile>>, 3> free;
    Map::TileQuery query;
    std::vector<Map::BiomeId> biomes; // of the tile being built, four at most
    std::map<int, Mesh> slopeMeshes;  // by their divisions
    Mesh seaFloorMesh;
    bool plainWater = false;
};
