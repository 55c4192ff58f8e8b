#include "client/map/PassGrid.h"

namespace Map
{

static uint64_t ToBits(std::span<const uint8_t> bytes)
{
    uint64_t bits = 0;
    for (size_t i = 0; i < std::min<size_t>(bytes.size(), 8); i++)
        bits |= uint64_t(bytes[i]) << 8 * i;
    return bits;
}

void PassGrid::UpdateBlock(TilePosition position, std::span<const uint8_t> land, std::span<const uint8_t> left,
    std::span<const uint8_t> down, std::span<const uint8_t> water)
{
    Bits& block = blocks.FindOrCreate(position);
    block.land = ToBits(land);
    block.left = ToBits(left);
    block.down = ToBits(down);
    block.water = ToBits(water);
}

ENeighbourGrid PassGrid::Direction(TilePosition from, TilePosition to)
{
    using enum ENeighbourGrid;
    static constexpr ENeighbourGrid directions[3][3]{
        {SouthWest, West, NorthWest}, {South, North, North}, {SouthEast, East, NorthEast}};
    auto sign = [](int from, int to) { return (to > from) - (to < from); };
    return directions[sign(from.x, to.x) + 1][sign(from.y, to.y) + 1];
}

bool PassGrid::IsPassableThroughEdges(TilePosition from, TilePosition to) const
{
    TilePosition north = from.y < to.y ? to : from, east = from.x < to.x ? to : from;
    switch (Direction(from, to))
    {
        case ENeighbourGrid::North:
        case ENeighbourGrid::South: return IsDownSidePassable(north);
        case ENeighbourGrid::West:
        case ENeighbourGrid::East: return IsLeftSidePassable(east);
        default: break;
    }

    // A diagonal step is possible when one of the two ways round the corner is open: first along the row of the
    // start and then up or down, or the other way round.
    bool rowFirst = IsLeftSidePassable({east.x, from.y}) && IsDownSidePassable({to.x, north.y});
    return rowFirst || (IsDownSidePassable({from.x, north.y}) && IsLeftSidePassable({east.x, to.y}));
}

} // namespace Map
