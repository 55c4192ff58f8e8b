/*
 * Keeps the state of all controls and passes each change on to the action maps, both the loaded
 * ones and the copies that others hold. BeginFrame clears what counts as "this frame", and reports
 * then reach Move, which stores the value, notes presses and releases and lets every map process
 * it. Losing the focus cancels actions, fingers and mouse buttons before the controls go back to
 * rest.
 */
#include "engine/input/Input.h"

#include "engine/base/Guarded.h"

namespace engine
{

Input::Input()
{
    AddKeyboard();
    AddPointers();
    AddPad();
}

InputControl* Input::Add(std::string device, std::string name, InputValue rest)
{
    // A deque does not move its elements when it grows at the end, so the pointers handed out here
    // stay valid.
    InputControl& control = controls.emplace_back(std::move(device), std::move(name), rest);
    byPath[control.path()] = &control;
    return &control;
}

InputControl* Input::FindControl(std::string_view path)
{
    auto found = byPath.find(path);
    return found == byPath.end() ? nullptr : found->second;
}

InputActionMap* Input::FindMap(std::string_view name)
{
    auto found = std::find_if(maps.begin(), maps.end(), [&](auto& map) { return map.name() == name; });
    return found == maps.end() ? nullptr : &*found;
}

std::shared_ptr<InputActionMap> Input::CopyMap(std::string_view name)
{
    const InputActionMap* map = FindMap(name);
    if (!map)
        return nullptr;
    auto copy = std::make_shared<InputActionMap>(*map);
    copies.push_back(copy);
    return copy;
}

// A callback may make new copies or let its own go.
template <typename Call>
void Input::ForEachMap(Call call)
{
    for (InputActionMap& map : maps)
        call(map);
    // Goes by index and asks for the size each time, because a callback that copies a map may move
    // the vector's storage. The lock keeps a map alive during its own call.
    for (size_t i = 0; i < copies.size(); i++)
        if (auto map = copies[i].lock())
            call(*map);
}

void Input::BeginFrame(double unscaledTime)
{
    now = unscaledTime;
    std::erase_if(copies, [](auto& copy) { return copy.expired(); });
    for (InputControl& control : controls)
        control.wentDown = control.wentUp = false;
    // Movements last one frame. Without the test, Move would report a zero movement every frame,
    // as it lets equal values of these two through.
    for (InputControl* movement : {mouseDelta, mouseScroll})
        if (movement->Value<Vector2>() != Vector2(0))
            Move(*movement, Vector2(0));
    ForEachMap([&](InputActionMap& map) { map.ProcessTimeouts(now); });
}

void Input::Move(InputControl& control, InputValue value)
{
    // Two equal turns of the wheel are two turns; other controls only count when they change.
    bool relative = &control == mouseDelta || &control == mouseScroll;
    if (control.value == value && !relative)
        return;
    bool before = control.pressed();
    control.value = value;
    // Marks add up within a frame: a key pressed and let go between two BeginFrame calls has both
    // set, though it is up.
    control.wentDown |= !before && control.pressed();
    control.wentUp |= before && !control.pressed();
    // `typing` is copied once, so a callback that begins or ends text does not change what the
    // remaining maps see.
    ForEachMap([&, typing = wantsText](InputActionMap& map) { map.Process(control, now, typing); });
}

void Input::FocusChanged(bool hasFocus)
{
    if (focused == hasFocus)
        return;
    focused = hasFocus;
    if (!focused)
    {
        ForEachMap([](InputActionMap& map) { map.CancelAll(); });
        for (size_t place = 0; place < fingers.size(); place++)
            if (fingers[place])
                TouchChanged(*fingers[place], TouchPhase::Canceled, touch(int(place)).position);
        for (size_t button = 0; button < mouseButtons.size(); button++)
            if (mouseButtons[button]->pressed())
                Tell({PointerEvent::mouse, PointerAction::Canceled, mousePosition(), PointerButton(button)});
        // Positions stay: they say where, not what is held.
        for (InputControl& control : controls)
            if (std::holds_alternative<float>(control.value) || control.device() == "pad")
                control.value = control.rest;
    }
    Guarded("focus", [&] { focusChanged(hasFocus); });
}

void Input::BeginText(Rectangle where)
{
    if (wantsText && textRectangle == where)
        return;
    // Only the start of typing takes the keys from the maps; a rectangle that merely moves just
    // raises the event.
    if (!std::exchange(wantsText, true))
        ForEachMap([](InputActionMap& map) { map.LeaveKeysToTyping(); });
    textRectangle = where;
    textWantedChanged();
}

void Input::EndText()
{
    if (!std::exchange(wantsText, false))
        return;
    textWantedChanged();
}

} // namespace engine
