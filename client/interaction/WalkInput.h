#pragma once

#include "client/interaction/BaseInputEventHandler.h"
#include "client/interaction/ShortWay.h"

class GameInputEventHandler;

// Walks the own character by pointer, finger and keys, and lets it run.
class WalkInput : public BaseInputEventHandler
{
public:
    void OnCreate() override;

    bool isWalking() const { return movementRoutine.running(); } // for as long as something is held
    enum class Was
    {
        Idle,
        Walking
    };
    Was StopMovement(); // also while something is still held: there is something else to do
    static void MoveTo(engine::Vector2 screenPosition);
    // Fingers run by pointing far away: into the outer quarter of the screen.
    static void CheckDashOnMobile(engine::Vector2 screenPosition);

private:
    void pointer_update(const Context& context);
    void move_to_destination(const Context& context);
    void continuous_move(const Context& context);
    void analog_move(const Context& context);
    void accelerate(const Context& context);

    engine::Routine PlayerFollowsPointer();
    engine::Routine FollowFingerAtRest(const GameInputEventHandler& hands);
    engine::Routine PlayerMovesInDirection();

    engine::Vector2 pointerPos{0, 0}; // where it last was on the world
    engine::RoutineHandle movementRoutine, slidingFinger;
    bool byKeys = false; // or after the pointer
    glm::ivec2 walkingDirection{0, 0};
    ShortWay way;
};
