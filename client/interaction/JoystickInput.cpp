#include "client/interaction/GameInputEventHandler.h"

using engine::Vector2;

static bool IsZero(Vector2 vector) { return glm::length(vector) < 1e-6f; }

// The one of the eight neighbours that lies closest to a direction.
static TilePosition GetNeighborTileDelta(Vector2 direction)
{
    static constexpr TilePosition around[] = {{1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}, {0, -1}, {1, -1}};
    constexpr float eighth = float(M_PI) / 4;
    int place = int(std::floor(std::atan2(direction.y, direction.x) / eighth + 0.5f));
    return around[size_t(place + 8) % 8];
}

engine::Routine GameInputEventHandler::PollJoystickInput(engine::Ref<IJoystick> joystick)
{
    co_await engine::Until([] { return OwnCharacter() != nullptr; });
    for (; joystick; co_await engine::Seconds(0.1))
    {
        IOwnCharacter* character = OwnCharacter();
        if (!character || !commandHandler)
            continue;
        const ITraveller& traveller = TravellerOf(*character);
        Vector2 direction = joystick->Direction();
        if (!IsZero(direction))
            FollowStick(direction, *character, traveller);
        else
        {
            if (traveller.isMoving() && !IsZero(joystickDir))
                MakeLastStickStep(*character, traveller);
            joystickDir = direction;
        }
    }
}

void GameInputEventHandler::MakeLastStickStep(const IOwnCharacter& character, const ITraveller& traveller)
{
    TilePosition next = traveller.gridPosition() + GetNeighborTileDelta(joystickDir);
    Path path = CalculateLimitedPath(character, traveller, next);
    if (path.empty())
        return;
    wasdTargetGrid = path.back();
    commandHandler->PlayerMove(std::move(path));
}

void GameInputEventHandler::FollowStick(Vector2 direction, const IOwnCharacter& character, const ITraveller& traveller)
{
    constexpr float dashFrom = 0.95f;
    Vector2 snapped = glm::normalize(Vector2(GetNeighborTileDelta(direction)));
    float strength = glm::length(direction);

    bool dashes = traveller.isMoving() && strength > dashFrom;
    if (dashes != traveller.isDashing())
        commandHandler->PlayerDash(dashes);

    TilePosition target = traveller.gridPosition() + ToTile(3.f * snapped);
    MoveAlong(CalculateLimitedPath(character, traveller, target));
    joystickDir = snapped * strength;
}
