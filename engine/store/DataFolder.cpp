/*
 * Holds one current folder for the whole process, taken from the environment at first use and
 * exchangeable afterwards. DataFolder() makes sure that it exists and returns a reference to the
 * one static path, so a reference that is kept follows later changes.
 */
#include "engine/store/DataFolder.h"

#include "engine/base/Log.h"

#include <cstdlib>
#include <unistd.h>

namespace engine
{

static std::filesystem::path PlayersFolder()
{
    // An unset variable reads as an empty path, which isn't absolute and so leads to the next
    // choice.
    auto variable = [](const char* name) { return std::filesystem::path(std::getenv(name) ? std::getenv(name) : ""); };
    std::filesystem::path base = variable("XDG_DATA_HOME");
    if (!base.is_absolute()) // relative ones are to be ignored, says the XDG standard
        base = variable("HOME") / ".local/share";
    return base / "island";
}

static std::filesystem::path& CurrentFolder()
{
    static std::filesystem::path folder = PlayersFolder();
    return folder;
}

const std::filesystem::path& DataFolder()
{
    const std::filesystem::path& folder = CurrentFolder();
    std::error_code error;
    // True only when the folder was made just now; one that existed keeps its permissions.
    if (std::filesystem::create_directories(folder, error))
        std::filesystem::permissions(folder, std::filesystem::perms::owner_all, error);
    if (error)
        Log::Error("Cannot make the data folder '{}': {}", folder.string(), error.message());
    return folder;
}

// Made absolute at once, so a later change of the working directory doesn't move it.
void UseDataFolder(const std::filesystem::path& folder) { CurrentFolder() = std::filesystem::absolute(folder); }

TemporaryDataFolder::TemporaryDataFolder()
{
    std::string path = std::filesystem::temp_directory_path() / "island-XXXXXX";
    // mkdtemp writes the real name over the X's in place, so path is usable only after it.
    if (!mkdtemp(path.data()))
        throw std::runtime_error("Cannot make a temporary folder: " + path);
    outer = std::exchange(CurrentFolder(), path);
}

TemporaryDataFolder::~TemporaryDataFolder()
{
    std::error_code ignored;
    std::filesystem::remove_all(std::exchange(CurrentFolder(), outer), ignored);
}

} // namespace engine
