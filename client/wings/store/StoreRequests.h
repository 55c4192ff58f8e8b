#pragma once

#include "client/head/HeadService.h"

// Buying through a store that the head server speaks with: it knows the prices there, begins an order, and is told
// whether the player has paid.

struct DesktopProductsPricingInfoDTO
{
    struct LocalizedPrice
    {
        std::string currency;
        float amount = 0;
        std::string symbol;
        void Describe(engine::Fields& fields) { fields(NAMED(currency, amount, symbol)); }
    };
    std::string errorcode;
    std::map<std::string, LocalizedPrice> price_tiers; // by product
    void Describe(engine::Fields& fields) { fields(NAMED(errorcode, price_tiers)); }
};

struct InitDesktopPurchaseParamDTO
{
    std::string userId, lang, productId;
    std::vector<int> desc; // the bytes of a text
    void Describe(engine::Fields& fields) { fields(NAMED(userId, lang, productId, desc)); }
};

struct InitDesktopPurchaseResultDTO
{
    std::string errorcode;
    std::optional<int64_t> orderid;
    void Describe(engine::Fields& fields) { fields(NAMED(errorcode, orderid)); }
};

struct FinishDesktopPurchaseParamDTO
{
    int64_t orderId = 0;
    bool approved = false;
    void Describe(engine::Fields& fields) { fields(NAMED(orderId, approved)); }
};

struct StoreRequests
{
    static Asking<DesktopProductsPricingInfoDTO> GetDesktopProductsPricing(std::string storeUserId);
    static Asking<InitDesktopPurchaseResultDTO> InitDesktopPurchase(
        std::string productId, std::string storeUserId, std::string description, int timeoutSeconds);
    static Asking<> FinishDesktopPurchase(int64_t orderId, bool approved, int timeoutSeconds);
};
