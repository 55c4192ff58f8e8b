/*
 * Measures how far a value is from rest and builds a control with its path and readable name.
 */
#include "engine/input/InputControl.h"

namespace engine
{

float Actuation(const InputValue& value)
{
    if (auto* number = std::get_if<float>(&value))
        return std::abs(*number);
    if (auto* vector = std::get_if<Vector2>(&value))
        return glm::length(*vector);
    // A finger has no degrees, so it counts as fully pressed or not at all.
    return std::get<Touch>(value).down() ? 1.0f : 0.0f;
}

// "leftShift" reads "Left Shift".
static std::string Readable(std::string_view name)
{
    std::string text;
    for (char letter : name)
    {
        bool capital = letter >= 'A' && letter <= 'Z';
        if (capital && !text.empty())
            text += ' ';
        bool first = text.empty() && letter >= 'a' && letter <= 'z';
        text += first ? char(letter - 'a' + 'A') : letter;
    }
    return text;
}

// The device's length is kept so that device() can cut it from the path: 8 for "keyboard/w".
InputControl::InputControl(std::string device, std::string name, InputValue rest)
    : fullPath(device + "/" + name), shownName(Readable(name)), deviceLength(device.size()), value(rest), rest(rest)
{
}

} // namespace engine
