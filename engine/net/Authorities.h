#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// A PEM file with authorities to trust besides the system's, such as that of a test server. New connections and
// requests take it over unless told otherwise; the program sets it once, at its start.
inline std::string extraAuthorities;

} // namespace engine
