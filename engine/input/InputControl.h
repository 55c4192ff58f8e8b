#pragma once

#include "engine/input/Touch.h"

namespace engine
{

// Buttons and half axes give a number (0 at rest, 1 fully pressed), sticks and positions a vector.
using InputValue = std::variant<float, Vector2, Touch>;

// How far from rest a value is; 1 is fully pressed.
float Actuation(const InputValue& value);

// One key, button, stick or finger of a device. Its path is "device/control": "keyboard/w", "mouse/left",
// "pointer/position", "touch/0", "pad/south". Controls live as long as their Input, so plain pointers to them do.
class InputControl
{
public:
    static constexpr float defaultPressPoint = 0.5f;

    InputControl(std::string device, std::string name, InputValue rest);

    const std::string& path() const { return fullPath; }
    std::string_view device() const { return std::string_view(fullPath).substr(0, deviceLength); }
    // What a player reads on the key: "W", "Left Shift".
    const std::string& displayName() const { return shownName; }
    void displayName(std::string name) { shownName = std::move(name); }

    template <typename T>
    const T& Value() const
    {
        return std::get<T>(value);
    }
    bool pressed() const { return Actuation(value) >= defaultPressPoint; }
    bool pressedThisFrame() const { return wentDown; }
    bool releasedThisFrame() const { return wentUp; }

private:
    friend class Input;
    friend class InputBinding;

    std::string fullPath, shownName;
    size_t deviceLength;
    InputValue value;
    const InputValue rest;
    bool wentDown = false, wentUp = false;
};

} // namespace engine
