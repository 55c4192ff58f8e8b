#pragma once

#include "engine/base/Standard.h"

// Small messages over whatever scene there is, in texts that are shown as they are.
struct NativeDialogs
{
    static void Toast(const std::string& text); // goes away by itself
    static void Ask(const std::string& text, const std::string& acceptText, const std::string& rejectText,
        std::function<void(bool accepted)> answered);
};
