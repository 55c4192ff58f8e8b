#pragma once

#include "engine/draw/MeshRenderer.h"

// Where a tile lies on a sheet of tiles that join at their corners. Lengths are in tiles.
struct TiledUv
{
    // The sheet coordinates for a mesh of one tile, whose vertices stand in `subdivisions` columns and rows.
    static std::vector<engine::Vector2> GenerateTiledUVMapping(
        const engine::Mesh& mesh, glm::ivec2 tile, glm::ivec2 subdivisions, engine::Vector2 tileSize);
    // By the corners that are bare: 1 south-west, 2 south-east, 4 north-east, 8 north-west. There is none for two
    // opposite ones.
    static engine::Vector2 CalculateUVOffset(int tileIndex);
};

// Paints a piece of land from such a sheet, which a shader draws.
class CornerTiles : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields("row", corners); }
    void OnCreate() override;

private:
    int IndexOf(size_t column, size_t row) const;

    std::vector<std::string> corners; // the northern row first; "#" is land
};
