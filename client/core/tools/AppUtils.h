#pragma once

#include "engine/base/Standard.h"

struct AppUtils
{
    // How this edition ends: whoever speaks with the publisher sets it.
    static inline std::function<void(std::function<void()> cancelCb)> quit;

    // Ends the program. With a callback the player is asked first, and it is called when the player stays.
    static void Quit(std::function<void()> cancelCb = {})
    {
        if (quit)
            quit(std::move(cancelCb));
    }

    // Ends a tool that couldn't do its work, so that whoever called it notices. The log says why.
    static inline std::function<void()> fail = [] {};
};
