/*
 * Compares the touch places with the last frame and turns the differences into press, drag and
 * release events for one followed pointer. lastTouchPos holds every finger that is down, followed
 * or not, while pointer holds the one id whose drags and release get through. Calls from outside
 * with other ids pass through the same pointer, so a mouse button and a finger exclude each other.
 */
#include "client/wings/pointers/InputController.h"

#include "engine/ui/Ui.h"

void InputController::OnFrame()
{
    for (int finger = 0; finger < engine::Input::touchPlaces; finger++)
    {
        const engine::Touch& touch = engine::Ui::Current().input.touch(finger);
        auto known = lastTouchPos.find(finger);
        if (!touch.down() && known == lastTouchPos.end())
            continue;
        // True for the lowest finger in the map, and also for a first finger that is not stored
        // yet, as begin equals end in an empty map.
        if (known == lastTouchPos.begin())
            onPointerPosUpdateCB(touch.position);
        if (!touch.down())
        {
            lastTouchPos.erase(known);
            OnButtonUp(touch.position, finger);
        }
        else if (known == lastTouchPos.end())
        {
            lastTouchPos[finger] = touch.position;
            OnButtonDown(touch.position, finger);
        }
        else if (Vector2 last = std::exchange(known->second, touch.position); last != touch.position)
            OnButtonDrag(touch.position, last, clock().delta(), finger);
    }
}

void InputController::OnButtonDrag(Vector2 screenPos, Vector2 lastScrPos, float deltaTime, int id)
{
    if (ComparePointer(id))
        onButtonDragCB(screenPos, lastScrPos, deltaTime);
}

void InputController::Press(Vector2 place, int id, const engine::Event<Vector2>& tell)
{
    // A press dropped here leaves pointer as it was, so the drags and the release of that other id
    // are dropped as well.
    if (pointer || engine::Ui::Current().ElementAt(place))
        return;
    pointer = id;
    tell(place);
}

void InputController::Release(Vector2 place, int id, const engine::Event<Vector2>& tell)
{
    if (!ComparePointer(id))
        return;
    // Cleared before the listeners are told, so one of them can already begin a new press.
    pointer.reset();
    tell(place);
}

bool InputController::isMouseMoving()
{
    return engine::Ui::Current().input.FindControl("mouse/delta")->Value<Vector2>() != Vector2(0);
}
