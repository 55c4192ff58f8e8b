#pragma once

#include "engine/base/Standard.h"

// A region of head servers can have a preview beside it, named like it with this at the end. A preview is chosen
// for one run only.
inline constexpr std::string_view previewRegionEnding = " - preview";

inline bool IsPreviewRegion(std::string_view name) { return name.ends_with(previewRegionEnding); }
inline std::string GetNonPreviewRegion(std::string_view name)
{
    return std::string(name.substr(0, name.rfind(previewRegionEnding)));
}
