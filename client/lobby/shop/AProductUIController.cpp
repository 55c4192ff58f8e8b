/*
 * Fills in what product cards have in common: the price, the colour that tells the two ways of
 * paying apart, and the click that hands the product to the callback.
 */
#include "client/lobby/shop/AProductUIController.h"

#include "client/kit/widgets/TextIcons.h"

void AProductUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(priceText, confirmButton, buttonImage, backgroundForMoneyPurchase, backgroundForSoulPointPurchase));
}

void AProductUIController::Initialize(const ProductDef& def, const std::string& localPrice, Clicked clickCallback)
{
    // Copied, because the click comes after this call and passes on the card's own product.
    product = def;
    const auto& price = def.internalPrice;
    priceText->text(price ? fmt::format("{} {}", price->soulPoints, TextIcons::PrintSoulPointSprite(5)) : localPrice);
    buttonImage->color(price ? backgroundForSoulPointPurchase : backgroundForMoneyPurchase);
    click = confirmButton->clicked.Add([this, clickCallback] { clickCallback(product); });
}
