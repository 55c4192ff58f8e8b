#pragma once

#include "engine/base/Standard.h"

// The versions of the program, of the data packaged with it and of the head-server interface that it speaks.
class VersionManager
{
public:
    static constexpr int major = 1, minor = 15, patch = 2; // of the program
    static constexpr int api_version = 48;

    static const VersionManager& Current(); // throws when the package has no data version

    explicit VersionManager(int dataVersion) : version(dataVersion) {}

    int data() const { return version; }
    int dataVersion() const { return version; }

    static int GetBundleVersionCode() { return 342; }
    static std::string binaryVersion() { return fmt::format("{}.{}.{}", major, minor, patch); }
    static std::string binaryVersionNoPatch() { return fmt::format("{}.{}", major, minor); }
    static std::string GetFullVersion(int dataVersion) { return fmt::format("{}.{}", binaryVersion(), dataVersion); }
    std::string fullVersion() const { return GetFullVersion(version); }

    // Takes two to four numbers with points between them; the fourth does not count.
    static bool TryParse(std::string_view versionStr, int& major, int& minor, int& patch);

    // -1 when the first version, or this one, is the older; 1 when it is the newer.
    static int CompareTo(int v1_major, int v1_minor, int v1_patch, int v2_major, int v2_minor, int v2_patch);
    static int CompareTo(int v_major, int v_minor, int v_patch)
    {
        return CompareTo(major, minor, patch, v_major, v_minor, v_patch);
    }
    // A single number is a data version, anything with points a version of the program.
    int CompareToServerVersion(std::string_view serverVersion) const;

private:
    int version;
};
