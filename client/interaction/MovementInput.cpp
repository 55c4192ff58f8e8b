/*
 * Walks the own character after the pointer or by keys, and switches dashing. Holding an input
 * starts a routine that looks again at intervals and sends a new move only when the old one no
 * longer fits. Pointer and keys share movementRoutine, so starting one way of walking ends the
 * other. Each handler therefore calls StopMovement before it starts a routine, and its answer
 * tells a release whether there was a walk to finish.
 */
#include "client/interaction/GameInputEventHandler.h"
#include "client/map/MapUtils.h"
#include "client/map/view/WorldViewer.h"
#include "engine/draw/Screen.h"

using engine::Vector2;
using engine::Vector3;
using Dismount = IClientCmdHandler::Dismount;

// --- After the pointer

void GameInputEventHandler::MoveToPointer()
{
    if (!commandHandler || !WorldViewer::CurrentOrNone())
        return;
    Vector3 point = WorldViewer::Current().ScreenToWorld(pointerPos);
    // The world's x and z are the two axes of the map; the height y is dropped.
    commandHandler->PlayerMove({point.x, point.z}, ENeighbourGrid::None, Dismount::No);
}

void GameInputEventHandler::move_to_destination(const Context&)
{
    if (!isPointerOverUI())
        MoveToPointer();
}

void GameInputEventHandler::continuous_move(const Context& context)
{
    if (context.phase == engine::InputPhase::Canceled)
    {
        Was before = StopMovement();
        // The routine aims up to 14 tiles ahead, so on release one more move replaces that target
        // with the spot under the pointer.
        if (before == Was::Running && !isPointerOverUI())
            MoveToPointer();
    }
    else if (OwnCharacter() && commandHandler && WorldViewer::CurrentOrNone() && !isPointerOverUI())
    {
        StopMovement();
        movementRoutine = Start(PlayerFollowsPointer());
    }
}

// Tells whether a routine was still running. One that ended by itself counts as Idle, and then no
// dash command is sent either.
GameInputEventHandler::Was GameInputEventHandler::StopMovement()
{
    if (!movementRoutine.running())
        return Was::Idle;
    movementRoutine.Stop();
    // On touchscreens the routine itself switches dashing by the finger's place, so it has to be
    // switched off with it.
    if (input().touchscreenPresent && commandHandler)
        commandHandler->PlayerDash(false);
    return Was::Running;
}

// Looks twice a second. A new move is sent at the first look, when the target is less than about
// 1.4 tiles away (squared distance below 2), or when the direction has turned by more than about
// 18 degrees (cosine below 0.95).
engine::Routine GameInputEventHandler::PlayerFollowsPointer()
{
    constexpr float ahead = 14; // tiles, so that the way doesn't end before the next look
    std::optional<Vector3> target;
    Vector3 direction{0, 0, 0};
    for (; IOwnCharacter* character = OwnCharacter(); co_await engine::Seconds(0.5))
    {
        Vector3 place = TravellerOf(*character).transform()->worldPosition();
        Vector3 way = WorldViewer::Current().ScreenToWorld(pointerPos) - place;
        way.y = 0;
        // A pointer right on the character has no direction. Zero avoids a division by zero, and
        // as its dot product is 0, the character is sent to its own place at each look.
        Vector3 toPointer = glm::length(way) > 1e-5f ? glm::normalize(way) : Vector3(0);

        CheckDashOnMobile(pointerPos);
        bool arrives = !target || glm::dot(*target - place, *target - place) < 2;
        if (arrives || glm::dot(toPointer, direction) < 0.95f)
        {
            direction = toPointer;
            target = place + ahead * direction;
            commandHandler->PlayerMove(ToTile(*target), ENeighbourGrid::None, Dismount::No);
        }
    }
}

// --- By keys

void GameInputEventHandler::analog_move(const Context& context)
{
    Was before = StopMovement();
    if (!commandHandler)
        return;
    if (context.phase == engine::InputPhase::Canceled)
    {
        if (before == Was::Running)
            MakeLastStep();
        return;
    }
    // Leaves -1, 0 or 1 on each axis, so (0.7, -0.7) becomes the diagonal step (1, -1).
    walkingDirection = glm::sign(context.Value<Vector2>());
    movementRoutine = Start(PlayerMovesInDirection());
}

engine::Routine GameInputEventHandler::PlayerMovesInDirection()
{
    constexpr int ahead = 3;
    // Forgets the goal of an earlier walk; otherwise MoveAlong would send nothing if the new one
    // ended on the same tile.
    wasdTargetGrid = noTile;
    for (; IOwnCharacter* character = OwnCharacter(); co_await engine::Seconds(0.1))
    {
        const ITraveller& traveller = TravellerOf(*character);
        Path path = CalculateLimitedPath(*character, traveller, traveller.gridPosition() + ahead * walkingDirection);
        if (path.empty())
            co_return;
        MoveAlong(std::move(path));
    }
}

// So that the character stops on the next tile, not up to three tiles on.
void GameInputEventHandler::MakeLastStep()
{
    IOwnCharacter* character = OwnCharacter();
    const ITraveller* traveller = character ? &TravellerOf(*character) : nullptr;
    if (!traveller || !traveller->navigationGrid())
        return;
    TilePosition from = traveller->positionOnPath(), step = walkingDirection;
    // The box spans just the two tiles' corners: step (1, -1) allows x from 0 to 1 and y from -1
    // to 0, counted from the start.
    TilePosition low = glm::min(step, 0), high = glm::max(step, 0);
    Path path = MapUtils::CalculateLimitedPath(
        *traveller->navigationGrid(), from, from + step, MapUtils::Unreachable::NoPath, {low.x, high.x, low.y, high.y});
    if (path.empty())
        return;
    wasdTargetGrid = path.back();
    commandHandler->PlayerMove(std::move(path));
}

// Only a little to the side, so that the character never runs around a house in search of the other end.
GameInputEventHandler::Path GameInputEventHandler::CalculateLimitedPath(
    const IOwnCharacter& character, const ITraveller& traveller, TilePosition target)
{
    if (!traveller.navigationGrid())
        return {};
    TilePosition from = character.positionOnPath(), way = target - from;
    // An axis without distance gets one tile of play to each side. For a way of (3, 0) that is x
    // from 0 to 3 and y from -1 to 1.
    auto low = [](int distance) { return distance == 0 ? -1 : std::min(distance, 0); };
    auto high = [](int distance) { return distance == 0 ? 1 : std::max(distance, 0); };
    return MapUtils::CalculateLimitedPath(*traveller.navigationGrid(), from, target, MapUtils::Unreachable::GoNear,
        {low(way.x), high(way.x), low(way.y), high(way.y)});
}

// Compares only the last tile, so a character held against an obstacle doesn't repeat the same
// move ten times a second.
void GameInputEventHandler::MoveAlong(Path path)
{
    if (path.empty() || path.back() == wasdTargetGrid)
        return;
    wasdTargetGrid = path.back();
    commandHandler->PlayerMove(std::move(path));
}

// --- Dashing

void GameInputEventHandler::accelerate(const Context& context)
{
    if (commandHandler)
        commandHandler->PlayerDash(context.phase == engine::InputPhase::Performed);
}

// Fingers dash by pointing far away: into the outer quarter of the screen.
void GameInputEventHandler::CheckDashOnMobile(Vector2 position)
{
    if (!input().touchscreenPresent || !OwnCharacter() || !commandHandler)
        return;
    // On a screen of 1600 by 800 the rim is 400 by 200: a finger at x 300 dashes, one at (800,
    // 400) walks.
    Vector2 size = engine::Screen::size(), rim = engine::Screen::size() / 4;
    bool isCloseToEdge = glm::any(glm::lessThan(position, rim)) || glm::any(glm::greaterThan(position, size - rim));
    commandHandler->PlayerDash(isCloseToEdge);
}
