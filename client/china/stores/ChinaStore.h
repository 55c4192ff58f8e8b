/*
 * Answers questions about redeem codes by passing them to ChinaSpecificRedeemUtils, so that the
 * stores derived from it share one set of rules. `Own` is the deriving store, which Store needs as
 * its parameter.
 */
#pragma once

#include "client/china/ChinaSpecificRedeemUtils.h"
#include "client/china/stores/Store.h"

// A store that takes the codes of this edition.
template <typename Own>
class ChinaStore : public Store<Own>
{
public:
    using Codes = ChinaSpecificRedeemUtils;
    bool supportRedeemCode() const override { return Codes::supportRedeemCode; }
    int maxRedeemCodeLength() const override { return Codes::maxRedeemCodeLength; }
    bool ValidateRedeemCode(std::string_view code) const override { return Codes::ValidateRedeemCode(code); }
    std::optional<std::string> ParseRedeemCodeError(const std::string& error) const override
    {
        return Codes::ParseRedeemCodeError(error);
    }
};
