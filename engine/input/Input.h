#pragma once

#include "engine/input/InputActionMap.h"
#include "engine/input/KeyEvent.h"
#include "engine/input/PointerEvent.h"

namespace engine
{

// Everything a player does with keyboard, mouse, touch screen and pad: the state of each control, the action
// maps it drives, and events for pointers and text. A source reports what happened (SdlInput, or a test), and
// every callback runs inside that report, on the main thread.
class Input
{
public:
    static constexpr int touchPlaces = 10;
    static constexpr float notch = 120; // one step of a mouse wheel

    Input();
    Input(const Input&) = delete;

    // -- controls and actions

    InputControl* FindControl(std::string_view path); // none for a path that no device has
    // Adds the action maps of an XML text; see content/input/actions.xml. What is wrong in it is logged and left
    // out, and the answer is then false.
    bool LoadActions(std::string_view xml);
    InputActionMap* FindMap(std::string_view name);
    // Whoever acts on the actions of a map takes a copy of his own, which lives as long as he holds it: what he
    // switches on and off is nobody else's. None for an unknown name.
    std::shared_ptr<InputActionMap> CopyMap(std::string_view name);

    // -- what is held and where

    bool touchscreenPresent = false;
    bool mousePresent = true;
    Vector2 pointerPosition() const
    {
        return pointer->Value<Vector2>();
    } // of mouse or first finger, whichever moved last
    Vector2 mousePosition() const { return mouseAt->Value<Vector2>(); }
    const Touch& touch(int place) const { return touches[place]->Value<Touch>(); }
    Vector2 primaryTouchPosition() const { return primaryTouch->Value<Vector2>(); }
    bool hasFocus() const { return focused; }

    // -- news

    Event<const PointerEvent&> pointerEvent;
    Event<const KeyEvent&> keyPressed;
    Event<const std::string&> textTyped; // whole characters, UTF-8
    Event<const Composition&> composing; // an empty text ends it
    Event<bool> focusChanged;

    // -- text entry

    // Typed characters arrive only between these two, and keys then act on the text alone, except for those bound
    // with whileTyping. The rectangle is where the text stands, in pixels from the
    // lower left: candidates of the input method and the on-screen keyboard leave it free.
    void BeginText(Rectangle where);
    void EndText();
    bool textWanted() const { return wantsText; }
    Event<> textWantedChanged;
    Rectangle textPlace() const { return textRectangle; }
    // How much of the screen's lower edge a keyboard on it covers, in pixels. 0 when there is none, or when the window
    // makes room for it by itself, as on this platform; scripts can put one there to try a page with it.
    int screenKeyboardHeight = 0;

    // -- reports of the source

    void BeginFrame(double unscaledTime); // "this frame" begins anew, holds and taps run out
    // Keys are numbered by place, as the USB standard numbers them, whatever is printed on them.
    void Key(int place, bool down, bool repeated = false);
    void MouseMoved(Vector2 position, Vector2 delta);
    void MouseButton(PointerButton button, bool down);
    void Scrolled(Vector2 notches);
    void TouchChanged(int64_t finger, TouchPhase phase, Vector2 position); // the source's own number of the finger
    void Move(InputControl& control, InputValue value);                    // pads, and any control by hand
    void Typed(const std::string& text);
    void Composed(const Composition& composition);
    // Losing the focus cancels all that is in progress, and every control is at rest.
    void FocusChanged(bool hasFocus);

    InputControl* key(int place) const; // none for a place without a name

private:
    InputControl* Add(std::string device, std::string name, InputValue rest = 0.0f);
    void AddKeyboard();
    void AddPointers();
    void AddPad();
    void Tell(const PointerEvent& event);
    template <typename Call>
    void ForEachMap(Call call);
    std::optional<int> PlaceOf(int64_t finger, TouchPhase phase);

    std::deque<InputControl> controls;
    std::map<std::string, InputControl*, std::less<>> byPath;
    std::deque<InputActionMap> maps;
    std::vector<std::weak_ptr<InputActionMap>> copies;
    double now = 0;
    bool focused = true;

    std::vector<InputControl*> keys; // by place
    InputControl *mouseAt, *mouseDelta, *mouseScroll, *pointer, *pointerPress, *primaryTouch, *primaryPress;
    std::array<InputControl*, 3> mouseButtons;
    std::array<InputControl*, touchPlaces> touches;
    std::array<std::optional<int64_t>, touchPlaces> fingers; // which finger holds a place
    std::optional<int> primary;                              // place of the finger that acts as the pointer

    bool wantsText = false;
    Rectangle textRectangle;
};

} // namespace engine
