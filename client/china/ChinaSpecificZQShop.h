#pragma once

#include "client/china/ZQSDK.h"
#include "client/china/stores/ChinaStore.h"

// Sells for yuan through the publisher's SDK. Whether the money has arrived is for the head server to find out: a
// payment that has ended counts as done here.
class ChinaSpecificZQShop : public ChinaStore<ChinaSpecificZQShop>
{
public:
    void OnCreate() override;

    std::string id() const override { return "zqstore"; }
    bool isSystemOn() const override { return true; }
    void OnPurchaseClicked(const std::string& productId, Success success, Failure failure) override;

private:
    struct Payment
    {
        Success success;
        std::string payload;
        ZQParam product;
        bool endsWithFocus;
    };
    LocalShopProductInfo ForMoney(const ProductDef& def) const override;
    void Finish();

    std::optional<Payment> waiting; // in the hands of the SDK
};
