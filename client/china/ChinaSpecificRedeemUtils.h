#pragma once

#include "engine/base/Standard.h"

// The codes of this edition, for which one gets a product.
struct ChinaSpecificRedeemUtils
{
    static constexpr bool supportRedeemCode = true;
    static constexpr int maxRedeemCodeLength = 12;
    static bool ValidateRedeemCode(std::string_view code); // only its form
    // The head server's word, with a detail after a colon, in words for the player. None when there is no error.
    static std::optional<std::string> ParseRedeemCodeError(std::string_view error);
};
