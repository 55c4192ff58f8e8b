/*
 * Turns an offset in tiles into a path and sends it as a move. Go is meant to be called repeatedly
 * and remembers the end of the last path in goal, so it sends only when that end changes. LastStep
 * sends at once, whatever the goal was. Callers use Begin before a new walk, or an equal end would
 * be taken for one already sent.
 */
#include "client/interaction/ShortWay.h"

#include "client/map/MapUtils.h"
#include "client/services/GameSession.h"
#include "client/session/OwnCharacter.h"

using Path = std::vector<TilePosition>;

// Only a little to the side, so that the character never runs around a house in search of the other end.
static Path FindWay(const IOwnCharacter& character, const ITraveller& traveller, TilePosition target)
{
    if (!traveller.navigationGrid())
        return {};
    TilePosition from = character.positionOnPath(), way = target - from;
    // With no distance on an axis, one tile to either side is allowed: (0, -3) gives x from -1 to
    // 1 and y from -3 to 0.
    auto low = [](int distance) { return distance == 0 ? -1 : std::min(distance, 0); };
    auto high = [](int distance) { return distance == 0 ? 1 : std::max(distance, 0); };
    return MapUtils::CalculateLimitedPath(*traveller.navigationGrid(), from, target, MapUtils::Unreachable::GoNear,
        {low(way.x), high(way.x), low(way.y), high(way.y)});
}

bool ShortWay::Go(TilePosition offset)
{
    IOwnCharacter* character = OwnCharacter();
    if (!character)
        return false;
    const ITraveller& traveller = TravellerOf(*character);
    Path path = FindWay(*character, traveller, traveller.gridPosition() + offset);
    if (path.empty())
        return false;
    // The goal is where the path really ends, which may be short of the target. The true below
    // also covers a way that was already sent.
    if (std::exchange(goal, path.back()) != path.back())
        GameSession::Current().commands->PlayerMove(std::move(path));
    return true;
}

void ShortWay::LastStep(TilePosition offset)
{
    IOwnCharacter* character = OwnCharacter();
    const ITraveller* traveller = character ? &TravellerOf(*character) : nullptr;
    if (!traveller || !traveller->navigationGrid())
        return;
    TilePosition from = traveller->positionOnPath();
    TilePosition low = glm::min(offset, 0), high = glm::max(offset, 0);
    // The box holds only the start, the next tile and, for a diagonal, the two corners between
    // them.
    Path path = MapUtils::CalculateLimitedPath(*traveller->navigationGrid(), from, from + offset,
        MapUtils::Unreachable::NoPath, {low.x, high.x, low.y, high.y});
    if (path.empty())
        return;
    goal = path.back();
    GameSession::Current().commands->PlayerMove(std::move(path));
}
