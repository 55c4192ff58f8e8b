/*
 * Builds the product list from the definitions once, then leaves it to Open to say when the shop
 * is complete. A derived store shapes this through ForMoney and Open, while lookups read the same
 * list.
 */
#pragma once

#include "client/china/IShopManager.h"
#include "engine/scene/Singleton.h"

// What the stores have in common. One that says nothing else sells the whole catalogue at once and knows no codes.
template <typename Own>
class Store : public engine::Singleton<Own>, public virtual IShopManager
{
public:
    void initialize(const std::vector<ProductDef>& productDefs) override
    {
        // A second call does nothing, even while Open still waits for its answer, so no product is
        // listed twice.
        if (std::exchange(started, true))
            return;
        for (const ProductDef& def : productDefs)
        {
            // ForMoney is asked only where there is no internalPrice. The id and def are set
            // afterwards, so an override needn't fill them.
            products.push_back(def.internalPrice ? LocalShopProductInfo() : ForMoney(def));
            products.back().productId = def.id;
            products.back().def = def;
        }
        Open();
    }
    bool isInitializationStarted() const override { return started; }
    bool isInitializationComplete() const override { return complete; }
    std::string getInitializationFailure() const override { return failure; }

    const LocalShopProductInfo* IsProductAvailable(std::string_view productId) const override
    {
        auto found = std::ranges::find(products, productId, &LocalShopProductInfo::productId);
        // Points into products, so it holds only until that vector changes.
        return found == products.end() ? nullptr : &*found;
    }

    bool supportRedeemCode() const override { return false; }
    int maxRedeemCodeLength() const override { return 16; }
    bool ValidateRedeemCode(std::string_view) const override { return false; }
    std::optional<std::string> ParseRedeemCodeError(const std::string& error) const override
    {
        return error.empty() ? std::nullopt : std::optional(error);
    }

protected:
    virtual LocalShopProductInfo ForMoney(const ProductDef&) const { return {}; } // texts and price
    // An override has to see to it that complete is set, at once or later.
    virtual void Open() { complete = true; }

    std::vector<LocalShopProductInfo> products;
    bool started = false, complete = false;
    std::string failure; // none when all is well
};
