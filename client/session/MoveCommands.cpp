/*
 * Turns a wish to move into a FollowPath message. Both forms of PlayerMove first drop what can't
 * be done, then cancel the pending command, and then either leave whoever holds the character or
 * hand a path to Follow. Follow settles the path id and sends.
 */
#include "client/map/MapUtils.h"
#include "client/session/CommandHandler.h"
#include "client/session/OwnCharacter.h"
#include "schema/BitPacker.h"
#include "schema/Build.h"

namespace Protocol::Command
{

using Path = std::vector<TilePosition>;

static bool StaysInPlace(const Path& path) { return path.size() == 2 && path[0] == path[1]; }

static schema::Bytes FollowPath(uint16_t pathId, Path path, CommandHandler::Dismount dismount)
{
    // Two equal tiles mean standing still and go out as one: (3,4),(3,4) becomes start (3,4) with
    // size 1. The path is a copy, so the caller's stays whole.
    if (StaysInPlace(path))
        path.pop_back();
    zell::clientmsg::FollowPathT message;
    message.path_id = pathId;
    message.path = std::make_unique<zell::PathT>();
    message.path->start = {path[0].x, path[0].y};
    message.path->size = uint16_t(path.size());
    message.path->deltas = schema::BitPacker::PackPathDeltas(path);
    message.dismount = dismount == CommandHandler::Dismount::Yes;
    return schema::ClientMessage(message);
}

void CommandHandler::LeaveCarrier(IOwnCharacter& character)
{
    // The tile is the character's own, and the path stays on it: only the dismount matters.
    TilePosition tile = static_cast<ITraveller&>(character).gridPosition();
    Send(FollowPath(0, {tile, tile}, Dismount::Yes));
}

void CommandHandler::Follow(ITraveller& traveller, const Path& path, Dismount dismount)
{
    if (StaysInPlace(path) && dismount == Dismount::No && !traveller.isMoving())
        return; // who walks stops there
    // Who dismounts is moved by the server first.
    uint16_t pathId =
        dismount == Dismount::Yes ? traveller.currentPathId() : traveller.SetPathToDest(path, /*interrupted*/ false);
    Send(FollowPath(pathId, path, dismount));
}

void CommandHandler::PlayerMove(engine::Vector2 destPosition, ENeighbourGrid neighbor, Dismount dismount)
{
    IOwnCharacter* character = OwnCharacter();
    // These checks come before the cancelling, so a move that is ignored leaves a pending command
    // alone.
    if (suspended || !character || character->isDead() ||
        (character->isMountedAsPassenger() && dismount == Dismount::No))
        return;
    CancelPendingCommand();
    // For a held character any move means getting free; the destination is not used.
    if (character->isHeldByOther())
    {
        LeaveCarrier(*character);
        return;
    }

    // Grid and starting point must belong to the one who will walk: the character when it
    // dismounts, else perhaps its mount. Without a grid or a path nothing is sent, though the
    // pending command is already cancelled.
    ITraveller& traveller = dismount == Dismount::Yes ? *character : TravellerOf(*character);
    const auto* grid = traveller.navigationGrid();
    if (!grid)
        return;
    Path path = MapUtils::CalculatePath(*grid, traveller.positionOnPath(), ToTile(destPosition), neighbor);
    if (!path.empty())
        Follow(traveller, path, dismount);
}

void CommandHandler::PlayerMove(Path path)
{
    // The size travels in 16 bits: 65535 tiles fit, 65536 would wrap to 0. A bad length throws
    // even while commands are suspended.
    constexpr size_t longest = std::numeric_limits<uint16_t>::max();
    if (path.size() < 2 || path.size() > longest)
        throw std::invalid_argument("Invalid path)");
    IOwnCharacter* character = OwnCharacter();
    if (suspended || !character || character->isDead())
        return;
    CancelPendingCommand();
    if (character->isHeldByOther())
    {
        LeaveCarrier(*character);
        return;
    }

    // Unlike the form with a destination, this one doesn't ignore a passenger but makes it
    // dismount.
    Dismount dismount = character->isMountedAsPassenger() ? Dismount::Yes : Dismount::No;
    Follow(dismount == Dismount::Yes ? *character : TravellerOf(*character), path, dismount);
}

} // namespace Protocol::Command
