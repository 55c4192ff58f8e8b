#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// Where everything is kept that belongs to the player: "island" in $XDG_DATA_HOME or ~/.local/share.
// The folder exists after the call.
const std::filesystem::path& DataFolder();

// Keeps it in another folder from now on.
void UseDataFolder(const std::filesystem::path& folder);

// Puts an empty folder in place of the player's while it lives, and removes it with all that is in it.
// Tests and trial runs begin with it, so they never touch what belongs to the player.
class TemporaryDataFolder
{
public:
    TemporaryDataFolder();
    ~TemporaryDataFolder();
    TemporaryDataFolder(const TemporaryDataFolder&) = delete;

private:
    std::filesystem::path outer;
};

} // namespace engine
