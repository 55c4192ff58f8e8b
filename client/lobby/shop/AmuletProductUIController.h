#pragma once

#include "client/lobby/shop/AProductUIController.h"
#include "client/lobby/shop/ProductSpriteConfig.h"
#include "engine/content/Templates.h"

// An amulet, or one of each kind. It can be bought until one has as many as one may.
class AmuletProductUIController : public AProductUIController
{
public:
    void Initialize(const ProductDef& def, const std::string& localPrice, Clicked clickCallback) override;
    using AProductUIController::Refresh;
    void Refresh(const Data::GeneralCurrency& amulets) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Image> centerIcon;
    engine::Ref<engine::Text> amuletNameText, descriptionText, availabilityText;
    engine::Asset<ProductSpriteConfig> config;
};
