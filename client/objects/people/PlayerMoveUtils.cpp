/*
 * Shortens a path in place by cutting what lies between two visits to the same tile.
 */
#include "client/objects/people/PlayerMoveUtils.h"

void PlayerMoveUtils::RemoveDoubleBacks(std::vector<TilePosition>& path, engine::Vector2 position)
{
    size_t first = 0, length = 0;
    for (size_t i = 0; i + length < path.size(); i++)
        for (size_t j = path.size() - 1; j > i + length; j--)
            if (path[i] == path[j])
            {
                first = i;
                length = j - i;
            }
    if (length == 0)
        return;
    // The first visit stays and the second goes: in A B C B D first is 1 and length is 2, so C and
    // the second B are erased and A B D is left.
    auto begin = path.begin() + ptrdiff_t(first) + 1;
    path.erase(begin, begin + ptrdiff_t(length));
    if (path.size() > 1)
        return;

    engine::Vector2 way = position - engine::Vector2(path[0]);
    constexpr float squaredNear = 0.01f;
    TilePosition before = path[0] + TilePosition(1, 0);
    if (glm::dot(way, way) > squaredNear)
        before = ToTile(engine::Vector2(path[0]) + glm::normalize(way));
    path.insert(path.begin(), before);
}
