/*
 * Reads the packaged data version once and compares versions, with -1, 0 or 1 as the result. A
 * server's lone number is held against the data version; other text goes through TryParse and is
 * held against the program's version.
 */
#include "client/core/settings/VersionManager.h"

#include "engine/base/Text.h"
#include "engine/content/Resources.h"

#include <compare>

using namespace engine;

static int ToInt(std::strong_ordering order) { return order < 0 ? -1 : order > 0 ? 1 : 0; }

const VersionManager& VersionManager::Current()
{
    // If this throws, the static stays unset and the next call tries again.
    static const VersionManager instance = []
    {
        std::optional<int> version = ParseInt(Trim(Resources::Current().Read("DataVersion").value_or("")));
        if (!version)
            throw std::runtime_error("the packaged text \"DataVersion\" is missing or is no number");
        return VersionManager(*version);
    }();
    return instance;
}

bool VersionManager::TryParse(std::string_view versionStr, int& major, int& minor, int& patch)
{
    major = minor = patch = 0;
    std::vector<std::string_view> parts = Split(versionStr, '.');
    // A missing patch stays -1 and sorts below 0, so program 1.15.2 is newer than "1.15".
    std::array<int, 4> numbers{0, 0, -1, 0};
    if (parts.size() < 2 || parts.size() > numbers.size())
        return false;
    for (size_t i = 0; i < parts.size(); i++)
    {
        std::optional<int> number = ParseInt(parts[i]);
        if (!number || *number < 0)
            return false;
        numbers[i] = *number;
    }
    // Assigned only after each part was read, so a failure leaves all three at 0.
    major = numbers[0];
    minor = numbers[1];
    patch = numbers[2];
    return true;
}

int VersionManager::CompareTo(int v1_major, int v1_minor, int v1_patch, int v2_major, int v2_minor, int v2_patch)
{
    // Compares the major number first: 1.15.2 against 1.9.30 gives 1.
    return ToInt(std::tie(v1_major, v1_minor, v1_patch) <=> std::tie(v2_major, v2_minor, v2_patch));
}

int VersionManager::CompareToServerVersion(std::string_view serverVersion) const
{
    if (std::optional<int> dataVersion = ParseInt(Trim(serverVersion)))
        return ToInt(version <=> *dataVersion);
    int major, minor, patch;
    // Unreadable text gives -1, as if this program were the older.
    return TryParse(serverVersion, major, minor, patch) ? CompareTo(major, minor, patch) : -1;
}
