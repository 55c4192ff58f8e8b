#pragma once

#include "engine/input/Input.h"
#include "engine/ui/Pointer.h"

namespace engine
{

class Canvas;
class Control;

// Brings the user interface to life: each frame it lays out and draws all canvases, and it hands what the pointer
// and the keys do to the elements. The program makes one, after whoever draws the cameras.
class Ui
{
public:
    explicit Ui(Input& input);
    ~Ui();
    Ui(const Ui&) = delete;
    static Ui& Current();
    static bool exists();

    Input& input;

    // The topmost element at a point of the screen that catches the pointer; none where the world is free.
    SceneObject* ElementAt(Vector2 pixels) const;

    // --- The element that gets the keys
    SceneObject* selected() const { return selection.get(); }
    void Select(SceneObject* object); // none: nobody
    // Whether arrow keys, tab and the pad move the selection. A game that walks by them switches it off; in an open
    // window they do it all the same.
    bool keysMoveSelection = true;
    bool selectedByKeys() const { return byKeys; } // then it should be seen who is selected

private:
    struct Press
    {
        Pointer pointer;
        Ref<SceneObject> hit; // when it went down
        Ref<SceneObject> clickTarget;
        bool down = false;
    };
    struct Tracked // the mouse or one finger
    {
        std::vector<Ref<SceneObject>> hovered; // the element under it and its parents
        std::array<Press, 3> presses;
        Vector2 position{0, 0};
    };
    struct Click // the last press, of whatever pointer
    {
        double time = -1;
        Vector2 position{0, 0};
        Ref<SceneObject> target;
        bool hadTarget = false; // which may be gone
        int count = 0;
    };

    void OnLayout();
    void OnDraw();
    void OnPointer(const PointerEvent& event);
    void OnKey(const KeyEvent& event);
    void PollPad();

    void Hover(Tracked& tracked, const Pointer& pointer, SceneObject* hit);
    void PressDown(Press& press);
    void CountClicks(Press& press);
    void Move(Press& press, Vector2 position, SceneObject* hit);
    void Release(Tracked& tracked, Press& press, SceneObject* hit, bool canceled);
    bool KeysMoveSelection() const;
    void MoveSelection(MoveDirection direction);
    void SelectNext(int step);
    void Submit();

    std::map<int, Tracked> pointers;
    Click lastClick;
    Ref<SceneObject> selection;
    bool byKeys = false;
    std::vector<Connection> connections;
};

} // namespace engine
