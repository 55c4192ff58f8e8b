#pragma once

#include "client/interaction/IJoystick.h"
#include "client/interaction/ShortWay.h"
#include "engine/scene/Component.h"

// Walks the own character where the stick on its object leans, and runs when it leans all the way.
class JoystickInput : public engine::Component
{
public:
    void OnStart() override { Start(PollJoystickInput()); }

private:
    engine::Routine PollJoystickInput();
    void Follow(engine::Vector2 direction);

    ShortWay way;
    TilePosition joystickDir{0, 0}; // the last one, a neighbouring tile; none while the stick is released
};
