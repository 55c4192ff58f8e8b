#pragma once

#include "client/contracts/GeneralCurrency.h"
#include "client/head/records/ShopRecords.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// The card of a product: template "lobby/Product", with a kind of its own for each kind of product.
class AProductUIController : public engine::Component
{
public:
    using Clicked = std::function<void(const ProductDef&)>;
    // `localPrice` is what the store asks for; unused when the price is in spirit fragments.
    virtual void Initialize(const ProductDef& def, const std::string& localPrice, Clicked clickCallback);
    virtual void Refresh(const std::optional<SubscriptionInfo>&) {}
    virtual void Refresh(const Data::GeneralCurrency&) {} // the amulets that one has

    const ProductDef& def() const { return product; }

    void Describe(engine::Fields& fields) override;

protected:
    engine::Ref<engine::Button> confirmButton;

private:
    ProductDef product;
    engine::Ref<engine::Text> priceText;
    engine::Ref<engine::Image> buttonImage;
    engine::Color backgroundForMoneyPurchase, backgroundForSoulPointPurchase;
    engine::Connection click;
};
