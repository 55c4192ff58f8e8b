/*
 * Finds the room around a tile by a flood fill that stops at walls, and sums up its walls, floors,
 * fires and climate on the way. The fill gives up as soon as it is too wide or too high, which
 * also ends it outdoors. What it has covered becomes a bitmap and a type by size.
 */
#include "practice/Room.h"

#include "practice/Island.h"

namespace practice
{

static constexpr int side = 16; // of the square that a room has to fit into

std::unique_ptr<zell::RoomInstanceT> FindRoom(World& world, TilePosition tile)
{
    auto room = std::make_unique<zell::RoomInstanceT>();
    std::set<std::pair<int, int>> tiles;
    std::vector<TilePosition> next{tile};
    TilePosition least = tile, most = tile;
    auto step = [&](TilePosition to, TilePosition wallTile, const char* layer)
    {
        Thing* wall = world.At(wallTile, layer);
        // A side without a wall leads on to the next tile. A wall with room on both sides is met
        // from each of them and counts twice.
        if (!wall || !wall->type->isWall)
            return next.push_back(to);
        room->circumference++;
        room->total_wall_insulation += wall->type->insulation;
    };
    while (!next.empty())
    {
        TilePosition here = next.back();
        next.pop_back();
        // A tile can be pushed by several neighbours; only its first visit counts, or the sums
        // would be too high.
        if (!tiles.insert({here.x, here.y}).second)
            continue;
        least = glm::min(least, here);
        most = glm::max(most, here);
        if (most.x - least.x >= side || most.y - least.y >= side)
            return nullptr;
        // A wall belongs to the tile on its higher side: the left wall of x is stored at x, the
        // right one at x + 1.
        step(here - TilePosition(1, 0), here, "wall_v");
        step(here + TilePosition(1, 0), here + TilePosition(1, 0), "wall_v");
        step(here - TilePosition(0, 1), here, "wall_h");
        step(here + TilePosition(0, 1), here + TilePosition(0, 1), "wall_h");
        if (Thing* floor = world.At(here, "floor"))
            room->total_floor_insulation += floor->type->insulation;
        if (Thing* fire = world.At(here))
            room->total_indoors_heating += fire->type->radiation;
        if (auto climate = world.catalogue.nature.warmth.find(Island::BiomeAt(here));
            climate != world.catalogue.nature.warmth.end())
            room->avg_biome_heat += float(climate->second);
    }

    // Tiles in biomes without a warmth have added nothing but still count in the average.
    room->avg_biome_heat /= float(tiles.size());
    room->anchor = {least.x, least.y};
    room->shape_bits.resize(side * side / 8);
    for (auto [x, y] : tiles)
    {
        // Rows of 16 bits from the least corner: a tile 3 to the right and 2 down has bit 35,
        // which is bit 3 of byte 4.
        size_t bit = size_t((y - least.y) * side + x - least.x);
        room->shape_bits[bit / 8] |= uint8_t(1 << bit % 8);
    }
    static constexpr std::array largest = {1, 4, 9, 16, 36}; // tiles of each type but the last
    // The first size that is large enough: 5 tiles fit into 9, at index 2, and give type 3. More
    // than 36 give type 6.
    size_t type = size_t(std::lower_bound(largest.begin(), largest.end(), int(tiles.size())) - largest.begin());
    room->type = zell::ERoomType(type + 1);
    return room;
}

} // namespace practice
