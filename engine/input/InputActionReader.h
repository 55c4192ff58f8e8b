#pragma once

#include "engine/input/Input.h"

namespace pugi
{
class xml_node;
}

namespace engine
{

// Reads action maps from XML. Every fault is logged with its place, and only the faulty part is left out.
class InputActionReader
{
public:
    InputActionReader(Input& input, std::deque<InputActionMap>& maps) : input(input), maps(maps) {}
    bool Read(std::string_view xml); // false when there was a fault

private:
    void ReadAction(InputActionMap& map, const pugi::xml_node& node);
    void ReadBinding(InputAction& action, const pugi::xml_node& node);
    void Fault(std::string text);

    Input& input;
    std::deque<InputActionMap>& maps;
    bool sound = true;
};

} // namespace engine
