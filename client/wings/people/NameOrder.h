#pragma once

#include "engine/base/Standard.h"

// Sorts names as the player's language does; whoever has none comes last.
struct NameOrder
{
    bool operator()(const std::string& a, const std::string& b) const;
};
