#pragma once

#include "client/contracts/TilePosition.h"

namespace zell
{
struct Path;
}

namespace Protocol::Serialization
{

// Expands the walks of characters and animals from the steps that travel.
struct PathSerializer
{
    struct StampedPath
    {
        std::vector<TilePosition> path; // none: it stands still
        uint32_t stamp = 0;
    };

    static StampedPath Deserialize(const zell::Path* dto); // throws when steps are missing
};

} // namespace Protocol::Serialization
