/*
 * Creates the controls of keyboard, mouse, touchscreen and pad, and turns raw device events into
 * moves of these controls and calls to listeners. Controls are moved before the listeners are
 * told, so a listener reads the new state. The mouse and the primary finger both drive the
 * "pointer" controls, which lets a binding serve either. The mouse and touch handlers use the
 * pointers that AddPointers stores without a null test, so it has to run before them.
 */
#include "engine/input/Input.h"

#include "engine/base/Guarded.h"

namespace engine
{

// Places 4 to 101 in the order of the USB standard; the modifiers follow at 224.
static constexpr int firstKey = 4, firstModifier = 224;
// The place of a name is its index plus firstKey: "a" is 4 and "enter" is 40. A name put in or
// taken out shifts all that follow.
static constexpr std::array keyNames = {"a", "b", "c", "d", "e", "f", "g", "h", "i", "j", "k", "l", "m", "n", "o", "p",
    "q", "r", "s", "t", "u", "v", "w", "x", "y", "z", "1", "2", "3", "4", "5", "6", "7", "8", "9", "0", "enter",
    "escape", "backspace", "tab", "space", "minus", "equals", "leftBracket", "rightBracket", "backslash", "hash",
    "semicolon", "apostrophe", "grave", "comma", "period", "slash", "capsLock", "f1", "f2", "f3", "f4", "f5", "f6",
    "f7", "f8", "f9", "f10", "f11", "f12", "printScreen", "scrollLock", "pause", "insert", "home", "pageUp", "delete",
    "end", "pageDown", "right", "left", "down", "up", "numLock", "numpadDivide", "numpadMultiply", "numpadMinus",
    "numpadPlus", "numpadEnter", "numpad1", "numpad2", "numpad3", "numpad4", "numpad5", "numpad6", "numpad7", "numpad8",
    "numpad9", "numpad0", "numpadPeriod", "extraBackslash", "menu"};
// Four left keys, then the same four right keys. Key relies on this to find a key's twin four
// places away.
static constexpr std::array modifierNames = {
    "leftControl", "leftShift", "leftAlt", "leftSystem", "rightControl", "rightShift", "rightAlt", "rightSystem"};
// Catches a lost or added name, but not two that changed places.
static_assert(firstKey + keyNames.size() == 102);

void Input::AddKeyboard()
{
    // 224 + 8 gives 232 places. Those that no name fills stay null, such as 0 to 3 and 102 to 223.
    keys.resize(firstModifier + modifierNames.size());
    for (size_t i = 0; i < keyNames.size(); i++)
        keys[firstKey + i] = Add("keyboard", keyNames[i]);
    for (size_t i = 0; i < modifierNames.size(); i++)
        keys[firstModifier + i] = Add("keyboard", modifierNames[i]);
    // These have no place of their own in keys; Key moves them along with the left and right keys.
    for (const char* either : {"control", "shift", "alt"})
        Add("keyboard", either);
}

void Input::AddPointers()
{
    // MouseButton uses the PointerButton value as index, so the order here has to match that
    // enumeration.
    mouseButtons = {Add("mouse", "left"), Add("mouse", "right"), Add("mouse", "middle")};
    mouseAt = Add("mouse", "position", Vector2(0));
    mouseDelta = Add("mouse", "delta", Vector2(0));
    mouseScroll = Add("mouse", "scroll", Vector2(0));
    pointer = Add("pointer", "position", Vector2(0));
    pointerPress = Add("pointer", "press");
    primaryTouch = Add("touch", "position", Vector2(0));
    primaryPress = Add("touch", "press");
    for (int place = 0; place < touchPlaces; place++)
        touches[place] = Add("touch", std::to_string(place), Touch{});
}

void Input::AddPad()
{
    for (const char* button :
        {"south", "east", "west", "north", "back", "guide", "start", "leftStickPress", "rightStickPress",
            "leftShoulder", "rightShoulder", "up", "down", "left", "right", "leftTrigger", "rightTrigger"})
        Add("pad", button);
    Add("pad", "leftStick", Vector2(0));
    Add("pad", "rightStick", Vector2(0));
}

// Null for a place out of range and for a gap in the table, so the result has to be tested.
InputControl* Input::key(int place) const { return place >= 0 && place < int(keys.size()) ? keys[place] : nullptr; }

void Input::Key(int place, bool down, bool repeated)
{
    InputControl* control = key(place);
    if (!control || !focused)
        return;

    // Read before the moves below, since an action they trigger may change wantsText.
    const bool wasTyping = wantsText;
    // "shift" is held while either of the two is.
    if (place >= firstModifier && place % 4 != 3)
    {
        static constexpr std::array either = {"keyboard/control", "keyboard/shift", "keyboard/alt"};
        // The system keys, 227 and 231, were left out above because they have no common control.
        // For the right shift, 229, side is 5 % 4 = 1, "keyboard/shift".
        int side = (place - firstModifier) % 4;
        // The twin of 229 is 224 + (5 + 4) % 8 = 225, the left shift. While it is held, releasing
        // the right one leaves "keyboard/shift" pressed.
        bool other = keys[firstModifier + (place - firstModifier + 4) % 8]->pressed();
        Move(*FindControl(either[side]), down || other ? 1.0f : 0.0f);
    }
    // Moved after the common control, so that whatever reacts to this key finds "keyboard/shift"
    // and the like up to date.
    Move(*control, down ? 1.0f : 0.0f);

    if (down && wantsText == wasTyping) // else its work is done: it has opened the text field, or left it
    {
        auto held = [&](std::string_view path) { return FindControl(path)->pressed(); };
        // The modifiers are read after the moves, so the event of a shift key going down already
        // has shift set.
        KeyEvent event{*control, repeated, held("keyboard/shift"), held("keyboard/control"), held("keyboard/alt")};
        Guarded(control->path(), [&] { keyPressed(event); });
    }
}

void Input::MouseMoved(Vector2 position, Vector2 delta)
{
    Move(*mouseAt, position);
    Move(*pointer, position);
    // A report without movement still sets the position, but does not trigger what is bound to the
    // delta.
    if (delta != Vector2(0))
        Move(*mouseDelta, delta);
    Tell({PointerEvent::mouse, PointerAction::Moved, position});
}

void Input::MouseButton(PointerButton button, bool down)
{
    // A finger may have moved the pointer since the mouse last did. It is brought back first, so
    // that a reaction to the press reads the place of the mouse.
    Move(*pointer, mouseAt->value);
    if (button == PointerButton::Left)
        Move(*pointerPress, down ? 1.0f : 0.0f);
    Move(*mouseButtons[size_t(button)], down ? 1.0f : 0.0f);
    Tell({PointerEvent::mouse, down ? PointerAction::Pressed : PointerAction::Released, mousePosition(), button});
}

void Input::Scrolled(Vector2 notches)
{
    Move(*mouseScroll, notches * notch);
    // The button only fills the member before the scroll amount; none takes part in scrolling.
    Tell({PointerEvent::mouse, PointerAction::Scrolled, mousePosition(), PointerButton::Left, notches * notch});
}

// The lowest free place for a new finger; none for a finger that is not known, or one too many.
std::optional<int> Input::PlaceOf(int64_t finger, TouchPhase phase)
{
    // A known finger keeps its place until it leaves. With places 0 and 1 taken, lifting the
    // finger at 0 gives the next new one place 0, while the other stays at 1.
    auto held = std::find(fingers.begin(), fingers.end(), finger);
    if (held == fingers.end() && phase == TouchPhase::Began)
        held = std::find(fingers.begin(), fingers.end(), std::nullopt);
    if (held == fingers.end())
        return std::nullopt;
    *held = finger;
    return int(held - fingers.begin());
}

void Input::TouchChanged(int64_t finger, TouchPhase phase, Vector2 position)
{
    touchscreenPresent = true;
    std::optional<int> place = PlaceOf(finger, phase);
    if (!place)
        return;
    bool down = phase == TouchPhase::Began || phase == TouchPhase::Moved;
    // Freed before anything is told; the local place still leads the last moves to the right
    // control.
    if (!down)
        fingers[*place].reset();

    // The first finger on an empty screen is the pointer until it leaves.
    if (phase == TouchPhase::Began && std::count(fingers.begin(), fingers.end(), std::nullopt) == touchPlaces - 1)
        primary = place;
    // An empty primary equals no place. If the first of two fingers leaves, the second does not
    // inherit the pointer and moves only its own "touch" control; a new primary needs an empty
    // screen again.
    if (primary == place)
    {
        if (!down)
            primary.reset();
        // The positions go before the presses, so that a reaction to a press already reads where
        // the finger is.
        Move(*primaryTouch, position);
        Move(*pointer, position);
        Move(*primaryPress, down ? 1.0f : 0.0f);
        Move(*pointerPress, down ? 1.0f : 0.0f);
    }
    // Moved for every finger that has a place, the primary one included.
    Move(*touches[*place], Touch{phase, position});

    PointerAction action = phase == TouchPhase::Began   ? PointerAction::Pressed
                           : phase == TouchPhase::Moved ? PointerAction::Moved
                           : phase == TouchPhase::Ended ? PointerAction::Released
                                                        : PointerAction::Canceled;
    Tell({*place, action, position});
}

void Input::Typed(const std::string& text)
{
    // Text goes straight to its listeners and moves no control, so it triggers no binding.
    Guarded("typed text", [&] { textTyped(text); });
}

void Input::Composed(const Composition& composition)
{
    Guarded("composed text", [&] { composing(composition); });
}

void Input::Tell(const PointerEvent& event)
{
    Guarded("pointer", [&] { pointerEvent(event); });
}

} // namespace engine
