#pragma once

#include "client/contracts/IClientCmdHandler.h"
#include "client/interaction/BaseInputEventHandler.h"
#include "client/interaction/IJoystick.h"
#include "client/session/OwnCharacter.h"

// Turns what the player does with pointer, fingers and keys in the game world into commands to the server: walking in
// MovementInput.cpp, the stick on the screen in JoystickInput.cpp, the zoom in ZoomInput.cpp.
class GameInputEventHandler : public BaseInputEventHandler
{
public:
    void OnCreate() override;

    // While something in the interface wants all input for itself, the world gets none.
    void OverrideFocus(bool focus);
    bool isPointerOverUI() const;

    // Walks where the stick leans, for as long as whoever shows it runs this routine.
    engine::Routine PollJoystickInput(engine::Ref<IJoystick> joystick);

private:
    using Path = std::vector<TilePosition>;
    static constexpr TilePosition noTile{1 << 30, 1 << 30};

    void ApplyFocus();
    void pointer_update(const Context& context);
    void default_action(const Context& context);

    // --- Walking
    void move_to_destination(const Context& context);
    void continuous_move(const Context& context);
    void analog_move(const Context& context);
    void accelerate(const Context& context);

    engine::Routine PlayerFollowsPointer();
    engine::Routine PlayerMovesInDirection();
    enum class Was
    {
        Idle,
        Running
    };
    Was StopMovement();
    void MoveToPointer();
    void MakeLastStep();
    void MoveAlong(Path path); // unless it leads where the character goes already
    void CheckDashOnMobile(engine::Vector2 screenPosition);

    static Path CalculateLimitedPath(const IOwnCharacter& character, const ITraveller& traveller, TilePosition target);

    // --- The stick
    void MakeLastStickStep(const IOwnCharacter& character, const ITraveller& traveller);
    void FollowStick(engine::Vector2 direction, const IOwnCharacter& character, const ITraveller& traveller);

    // --- Zoom
    void adjust_zoom(const Context& context);
    void zoom_in(const Context& context);
    void zoom_out(const Context& context);
    void raw_touch_0(const Context& context);
    void raw_touch_1(const Context& context);
    void Pinch(size_t finger, const engine::Touch& touch);
    static void Zoom(float delta); // closer when positive; 120 for a notch of the wheel
    static float GetCurrDualTouchDist();

    engine::Ref<IClientCmdHandler> commandHandler;
    bool overrideFocus = false;
    engine::Vector2 pointerPos{0, 0};

    engine::RoutineHandle movementRoutine; // follows the pointer or the keys
    glm::ivec2 walkingDirection{0, 0};
    TilePosition wasdTargetGrid = noTile;
    engine::Vector2 joystickDir{0, 0};

    std::array<bool, 2> pinchTouch{};
    float pinchDist = 0;
};
