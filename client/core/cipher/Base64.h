#pragma once

#include "engine/base/Standard.h"

// The standard alphabet, with padding.
struct Base64
{
    static std::string Encode(std::string_view bytes);
    static std::optional<std::string> Decode(std::string_view text); // none unless the whole text is valid
};
