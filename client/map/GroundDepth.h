#pragma once

#include "client/map/IMapSource.h"

namespace Map
{

// How deep the ground lies within one tile, for whoever draws it and whoever stands on it. The samples are half a tile
// apart, and joining them by straight lines would make every shore a zigzag; so they are the controls of a smooth
// surface that also knows the neighbouring tiles.
//
// Its measure is the share of water: 0 is the shore, more is deeper, and dry land is clearly below it, so that the
// shore runs halfway between a wet and a dry sample, whether the water there is a puddle or the sea.
class GroundDepth
{
public:
    GroundDepth(const IMapSource& map, TilePosition tile);

    static constexpr float waterLevel = 0.12f; // how far the water's surface lies below dry land

    float At(engine::Vector2 place) const; // from the centre of the tile: -0.5 to 0.5 each. 0 on dry land
    bool isLevel() const;
    bool mayShowWater() const; // at least near its edge
    bool hasShore() const;

    // For shaders: a row each from the south, of four controls half a tile apart from the west. The middle is the
    // centre.
    const std::array<engine::Vector4, 4>& rows() const { return controls; }

private:
    std::array<engine::Vector4, 4> controls;
};

} // namespace Map
