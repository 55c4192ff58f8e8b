/*
 * Plays a shop without payment: opening and buying both succeed through a delayed tween, so
 * neither answer comes within the call.
 */
#pragma once

#include "client/china/stores/Store.h"

// For developers: whatever one buys is paid.
class TestShopManager : public Store<TestShopManager>
{
public:
    std::string id() const override { return "dev"; }
    bool isSystemOn() const override { return true; }
    void OnPurchaseClicked(const std::string&, Success success, Failure) override
    {
        // The callback is moved into the closure because it has to outlive this call.
        tweens().After(*this, 0.1, [success = std::move(success)] { success(""); });
    }
    bool supportRedeemCode() const override { return true; }
    bool ValidateRedeemCode(std::string_view) const override { return true; }

private:
    LocalShopProductInfo ForMoney(const ProductDef& def) const override
    {
        return {.localizedTitle = PlainTitle(def), .localizedPriceString = "$100", .localizedDescription = "test_desc"};
    }
    void Open() override
    {
        // Until this runs, the shop counts as started but not complete.
        tweens().After(*this, 0.5, [this] { complete = true; });
    }
};
