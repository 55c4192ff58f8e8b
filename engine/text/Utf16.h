#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// Input fields limit their text in UTF-16 units: most characters count one, emoji and rare ideographs two.
size_t Utf16Length(std::string_view utf8);

// The longest beginning of the text, in whole characters, that has at most so many units.
std::string_view CutToUtf16Length(std::string_view utf8, size_t units);

} // namespace engine
