#pragma once

#include "engine/base/Standard.h"

// One zlib stream.
std::string Zip(std::string_view bytes);
std::optional<std::string> Unzip(std::string_view stream); // none when it is damaged
