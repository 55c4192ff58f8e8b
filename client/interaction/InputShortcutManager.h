#pragma once

#include "client/interaction/InputAction.h"

// What is printed on the keys with which one walks and uses the radial menu. Without a key the answer is the input's
// own name.
class InputShortcutManager : public Interaction::IShortcuts
{
public:
    enum class moveInputs
    {
        W, // up
        A, // left
        S, // down
        D, // right
    };

    static const InputShortcutManager& Current();

    std::string GetDisplayName(moveInputs input) const;
    std::string GetDisplayName(Interaction::InputAction input) const override; // not for crafting alternatives
};
