/*
 * Reads the stick ten times a second and turns its lean into short walks. While there is an own
 * character, each reading goes to Follow, which settles running, snaps the lean to one of eight
 * neighbours and hands ShortWay a point three tiles off. A released stick ends the walk on the
 * next tile.
 */
#include "client/interaction/JoystickInput.h"

#include "client/services/GameSession.h"
#include "client/session/OwnCharacter.h"

using engine::Vector2;

// The one of the eight neighbours that lies closest to a direction.
static TilePosition GetNeighborTileDelta(Vector2 direction)
{
    static constexpr TilePosition around[] = {{1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}, {0, -1}, {1, -1}};
    constexpr float eighth = float(M_PI) / 4;
    // Rounds to the nearest eighth of a turn. The direction (0, -1) gives -2; adding 8 makes it 6,
    // which is {0, -1}.
    int place = int(std::floor(std::atan2(direction.y, direction.x) / eighth + 0.5f));
    return around[size_t(place + 8) % 8];
}

engine::Routine JoystickInput::PollJoystickInput()
{
    for (;; co_await engine::Seconds(0.1))
        if (auto* joystick = Get<IJoystick>(); joystick && OwnCharacter())
            Follow(joystick->Direction());
}

void JoystickInput::Follow(Vector2 direction)
{
    const ITraveller& traveller = TravellerOf(*OwnCharacter());
    constexpr float atRest = 1e-6f, dashFrom = 0.95f;
    float strength = glm::length(direction);
    if (strength < atRest)
    {
        TilePosition last = std::exchange(joystickDir, {0, 0});
        if (traveller.isMoving() && last != TilePosition(0))
            way.LastStep(last);
        // Has to follow LastStep, which sets a goal of its own.
        way.Begin();
        return;
    }

    bool dashes = traveller.isMoving() && strength > dashFrom;
    if (dashes != traveller.isDashing())
        GameSession::Current().commands->PlayerDash(dashes);
    joystickDir = GetNeighborTileDelta(direction);
    way.Go(ToTile(3.f * glm::normalize(Vector2(joystickDir))));
}
