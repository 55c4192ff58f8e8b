/*
 * Declares the tile for a membership, which adds a status to the common product tile and takes its
 * line icons from a config asset.
 */
#pragma once

#include "client/lobby/shop/AProductUIController.h"
#include "client/lobby/shop/SubscriptionProductConfig.h"
#include "engine/content/Templates.h"

// A membership for some days, with what it brings.
class SubscriptionProductUIController : public AProductUIController
{
public:
    void Initialize(const ProductDef& def, const std::string& localPrice, Clicked clickCallback) override;
    using AProductUIController::Refresh;
    // This override alone would hide the other Refresh overloads of the base class, hence the
    // using declaration before it.
    void Refresh(const std::optional<SubscriptionInfo>& info) override;
    void Describe(engine::Fields& fields) override;

private:
    std::string ParseDescription(const std::string& meta) const;

    engine::Ref<engine::Text> nameLabel, statusDesc, quantityDesc, descriptionText;
    engine::Asset<SubscriptionProductConfig> config;
};
