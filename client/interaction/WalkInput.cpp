/*
 * Turns pointer, finger and key input into moves of the own character. Callbacks start one of two
 * walking routines in movementRoutine, and byKeys tells which kind it is, so that releasing one
 * input doesn't end a walk by the other. A finger that is still sliding first waits in
 * slidingFinger and starts walking only once it rests. StopMovement ends both and comes before
 * each new start. Moves by key go through ShortWay, those after the pointer straight to the
 * commands.
 */
#include "client/interaction/WalkInput.h"

#include "client/interaction/GameInputEventHandler.h"
#include "client/interaction/GameUi.h"
#include "client/interaction/IContextMenu.h"
#include "client/map/view/WorldViewer.h"
#include "client/services/GameSession.h"
#include "client/session/OwnCharacter.h"
#include "engine/draw/Screen.h"

using engine::Vector2;
using engine::Vector3;
using Dismount = IClientCmdHandler::Dismount;

void WalkInput::OnCreate()
{
    ConnectCallbacks("player actions");
    Callback("pointer_update", Performed, &WalkInput::pointer_update);
    Callback("move_to_destination", Performed, &WalkInput::move_to_destination);
    Callback("continuous_move", Performed | Canceled, &WalkInput::continuous_move);
    Callback("analog_move", Performed | Canceled, &WalkInput::analog_move);
    Callback("accelerate", Performed | Canceled, &WalkInput::accelerate);
    // Gives a walk a place to go to even before the first pointer_update.
    pointerPos = input().pointerPosition();
}

// --- After the pointer

void WalkInput::pointer_update(const Context& context)
{
    // Over the interface the old position stays, so a walk in progress keeps its direction.
    if (!isPointerOverUI())
        pointerPos = context.Value<Vector2>();
}

void WalkInput::MoveTo(Vector2 screenPosition)
{
    if (!WorldViewer::CurrentOrNone())
        return;
    Vector3 point = WorldViewer::Current().ScreenToWorld(screenPosition);
    GameSession::Current().commands->PlayerMove({point.x, point.z}, ENeighbourGrid::None, Dismount::No);
}

void WalkInput::move_to_destination(const Context&)
{
    if (!isPointerOverUI())
        MoveTo(pointerPos);
}

void WalkInput::continuous_move(const Context& context)
{
    if (context.phase == engine::InputPhase::Canceled)
    {
        // If keys have taken over meanwhile, the test of byKeys comes first and leaves their walk
        // running. A finger lifted while FollowFingerAtRest still waits yields Idle, so nobody
        // walks.
        if (!byKeys && StopMovement() == Was::Walking && !isPointerOverUI())
            MoveTo(pointerPos);
    }
    else if (OwnCharacter() && WorldViewer::CurrentOrNone() && !isPointerOverUI())
    {
        StopMovement();
        byKeys = false;
        auto* hands = Get<GameInputEventHandler>();
        // Hands that are taken get no walk, but whatever walk there was has already been stopped
        // above.
        if (hands && hands->isTaken())
            return;
        if (hands && hands->isDragging())
            slidingFinger = Start(FollowFingerAtRest(*hands));
        else
            movementRoutine = Start(PlayerFollowsPointer());
    }
}

// A finger on its way may be about to open the menu. Where it stays instead, it wants to go.
engine::Routine WalkInput::FollowFingerAtRest(const GameInputEventHandler& hands)
{
    Vector2 before;
    // Compares places a quarter of a second apart. As long as the finger has moved farther than
    // trembling in that time, it waits for another quarter, so the walk begins 0.25 seconds after
    // the touch at the earliest.
    do
    {
        before = input().primaryTouchPosition();
        co_await engine::Seconds(0.25);
        if (hands.isTaken())
            co_return;
    } while (glm::distance(input().primaryTouchPosition(), before) > GameInputEventHandler::trembling);
    movementRoutine = Start(PlayerFollowsPointer());
}

WalkInput::Was WalkInput::StopMovement()
{
    // Stopped before the test, as it may be waiting while no walk is running. It doesn't count as
    // walking.
    slidingFinger.Stop();
    if (!movementRoutine.running())
        return Was::Idle;
    movementRoutine.Stop();
    if (input().touchscreenPresent)
        GameSession::Current().commands->PlayerDash(false);
    return Was::Walking;
}

// Looks every half second but sends a move only if there is no target yet, the target is closer
// than about 1.4 tiles, or the pointer's direction has turned by more than about 18 degrees. It
// ends when there is no own character.
engine::Routine WalkInput::PlayerFollowsPointer()
{
    constexpr float ahead = 14; // tiles, so that the way doesn't end before the next look
    std::optional<Vector3> target;
    Vector3 direction{0, 0, 0};
    for (; IOwnCharacter* character = OwnCharacter(); co_await engine::Seconds(0.5))
    {
        Vector3 place = TravellerOf(*character).transform()->worldPosition();
        // Asked anew at each look, because the same point of the screen shows another place once
        // the view or the character has moved.
        Vector3 toTarget = WorldViewer::Current().ScreenToWorld(pointerPos) - place;
        toTarget.y = 0;
        Vector3 toPointer = glm::length(toTarget) > 1e-5f ? glm::normalize(toTarget) : Vector3(0);

        CheckDashOnMobile(pointerPos);
        bool arrives = !target || glm::dot(*target - place, *target - place) < 2;
        if (arrives || glm::dot(toPointer, direction) < 0.95f)
        {
            direction = toPointer;
            target = place + ahead * direction;
            GameSession::Current().commands->PlayerMove(ToTile(*target), ENeighbourGrid::None, Dismount::No);
        }
    }
}

// --- By keys

void WalkInput::analog_move(const Context& context)
{
    if (context.phase == engine::InputPhase::Canceled)
    {
        // Uses the direction stored when the key was pressed. If the routine has already ended for
        // want of a way, StopMovement says Idle and no last step follows.
        if (byKeys && StopMovement() == Was::Walking)
            way.LastStep(walkingDirection);
        return;
    }
    StopMovement();
    byKeys = true;
    if (auto* menu = GameUi<IContextMenu>())
        menu->ResetContextMenuRetryState();
    walkingDirection = glm::sign(context.Value<Vector2>());
    movementRoutine = Start(PlayerMovesInDirection());
}

engine::Routine WalkInput::PlayerMovesInDirection()
{
    constexpr int ahead = 3;
    way.Begin();
    // The first offset without a way ends the routine for good; only another key event starts it
    // again. For the direction (1, 0) the offset is (3, 0).
    while (way.Go(ahead * walkingDirection))
        co_await engine::Seconds(0.1);
}

// --- Running

void WalkInput::accelerate(const Context& context)
{
    // Performed starts running, and the release, which arrives as Canceled, ends it.
    GameSession::Current().commands->PlayerDash(context.phase == engine::InputPhase::Performed);
}

void WalkInput::CheckDashOnMobile(Vector2 position)
{
    if (!input().touchscreenPresent || !OwnCharacter())
        return;
    Vector2 size = engine::Screen::size(), rim = size / 4.f;
    // One axis is enough: with a width of 1600, x below 400 or above 1200 means running, whatever
    // y is.
    bool isCloseToEdge = glm::any(glm::lessThan(position, rim)) || glm::any(glm::greaterThan(position, size - rim));
    GameSession::Current().commands->PlayerDash(isCloseToEdge);
}
