#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// The bytes of a file; none, without a log line, when there is no such file or it cannot be read.
std::optional<std::string> ReadFile(const std::filesystem::path& path);

// Replaces a file as a whole: whatever happens meanwhile, the old or the new content is there afterwards, and
// after "true" it is the new one. Only the player may read it. A failure is logged. What killed programs have left half
// written in the folder goes.
[[nodiscard]] bool WriteFile(const std::filesystem::path& path, std::string_view content);

// A free name beside a damaged file, to keep it under: "preferences.damaged-1".
std::filesystem::path NameAside(const std::filesystem::path& path);

// Keeps a damaged file under another name, as somebody may still need what is in it.
void SetAside(const std::filesystem::path& path);

} // namespace engine
