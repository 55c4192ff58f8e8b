#pragma once

#include "engine/input/InputControl.h"

namespace engine
{

// A key going down, or repeating while it is held, for whoever edits text.
struct KeyEvent
{
    const InputControl& key;
    bool repeated = false;
    bool shift = false, control = false, alt = false;
};

// What an input method has composed but not committed yet, with the selected part in code points.
struct Composition
{
    std::string text;
    int selectionStart = 0, selectionLength = 0;
};

} // namespace engine
