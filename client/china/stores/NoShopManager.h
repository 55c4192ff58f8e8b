/*
 * Refuses each purchase at once and counts as initialized from the beginning, so nobody waits for
 * it.
 */
#pragma once

#include "client/china/stores/Store.h"

// Sells nothing.
class NoShopManager : public Store<NoShopManager>
{
public:
    std::string id() const override { return "none"; }
    bool isSystemOn() const override { return false; }
    void initialize(const std::vector<ProductDef>&) override {}
    bool isInitializationStarted() const override { return true; }
    bool isInitializationComplete() const override { return true; }
    // Not empty, which keeps IsStoreReady() false although the initialization is complete.
    std::string getInitializationFailure() const override { return "DISABLED"; }
    void OnPurchaseClicked(const std::string&, Success, Failure failed) override
    {
        failed(StoreFailureReason::PurchasingUnavailable);
    }
    // An empty text is still an error; std::nullopt would mean none.
    std::optional<std::string> ParseRedeemCodeError(const std::string&) const override { return ""; }
};
