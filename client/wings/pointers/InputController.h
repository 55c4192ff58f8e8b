#pragma once

#include "engine/input/Input.h"
#include "engine/scene/Component.h"

// Follows one pointer at a time, from its press outside of the interface to its release: fingers by itself, the buttons
// of a mouse when somebody tells of them. Places are pixels of the screen.
class InputController : public engine::Component
{
public:
    using Vector2 = engine::Vector2;
    engine::Event<Vector2> onButtonDownCB, onButtonUpCB, onButton2DownCB, onButton2UpCB, onPointerPosUpdateCB;
    engine::Event<Vector2, Vector2, float> onButtonDragCB; // now, before, and the seconds between

    void OnFrame() override;

    void OnButtonDown(Vector2 screenPos, int id) { Press(screenPos, id, onButtonDownCB); }
    void OnButtonDrag(Vector2 screenPos, Vector2 lastScrPos, float deltaTime, int id);
    void OnButtonUp(Vector2 screenPos, int id) { Release(screenPos, id, onButtonUpCB); }
    void OnButton2Down(Vector2 screenPos, int id) { Press(screenPos, id, onButton2DownCB); }
    void OnButton2Up(Vector2 screenPos, int id) { Release(screenPos, id, onButton2UpCB); }

    bool ComparePointer(int id) const { return pointer == id; }
    static bool isMouseMoving();

private:
    void Press(Vector2 place, int id, const engine::Event<Vector2>& tell);
    void Release(Vector2 place, int id, const engine::Event<Vector2>& tell);

    std::optional<int> pointer; // the one that is followed
    std::map<int, Vector2> lastTouchPos;
};
