/*
 * Extends the common product tile with a quantity and an icon; the base class handles the rest,
 * and both overrides call it first.
 */
#pragma once

#include "client/lobby/shop/AProductUIController.h"
#include "client/lobby/shop/ProductSpriteConfig.h"
#include "engine/content/Templates.h"

// Spirit fragments for money.
class SoulPointProductUIController : public AProductUIController
{
public:
    void Initialize(const ProductDef& def, const std::string& localPrice, Clicked clickCallback) override;
    void Describe(engine::Fields& fields) override;

private:
    engine::Ref<engine::Image> centerIcon;
    engine::Ref<engine::Text> quantityText;
    engine::Asset<ProductSpriteConfig> config;
};
