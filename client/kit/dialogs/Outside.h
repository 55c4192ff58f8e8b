#pragma once

#include "engine/base/Standard.h"

// What opens in other programs. When it doesn't, the player is told so.
struct Outside
{
    static void OpenPage(const std::string& address);
    static void WriteMail(const std::string& address);
};
