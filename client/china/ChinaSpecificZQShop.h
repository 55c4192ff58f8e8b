#pragma once

#include "client/china/IShopManager.h"
#include "client/china/ZQSDK.h"
#include "engine/scene/Singleton.h"

// Sells for yuan through the publisher's SDK. Whether the money has arrived is for the head server to find out: a
// payment that has ended counts as done here.
class ChinaSpecificZQShop : public engine::Singleton<ChinaSpecificZQShop>, public virtual IShopManager
{
public:
    void OnCreate() override;

    std::string id() const override { return "zqstore"; }
    void initialize(const std::vector<ProductDef>& productDefs) override;
    bool isInitializationStarted() const override { return initialized; }
    bool isInitializationComplete() const override { return initialized; }
    std::string getInitializationFailure() const override { return {}; }
    const LocalShopProductInfo* IsProductAvailable(std::string_view productId) const override;
    void OnPurchaseClicked(const std::string& productId, Success success, Failure failure) override;

    bool supportRedeemCode() const override;
    int maxRedeemCodeLength() const override;
    bool ValidateRedeemCode(std::string_view code) const override;
    std::optional<std::string> ParseRedeemCodeError(const std::string& error) const override;

private:
    struct Payment
    {
        Success success;
        std::string payload;
        ZQParam product;
        bool endsWithFocus;
    };
    void Finish();

    bool initialized = false;
    std::vector<LocalShopProductInfo> products;
    std::optional<Payment> waiting; // in the hands of the SDK
};
