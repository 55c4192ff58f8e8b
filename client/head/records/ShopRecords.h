#pragma once

#include "client/head/records/TribeRecords.h"

// What the shop sells, and what a purchase brings.

enum class EProductType
{
    soul_points,    // quantity: how many
    subscription,   // quantity: days; subType: the tier
    amulets,        // meta: "survival", "prosperity", "culture" or "set"
    private_server, // quantity: days; subType: 0 for a new island, else more days for a tribe
};

struct InternalPrice
{
    int soulPoints = 0;
    void Describe(engine::Fields& fields) { fields(NAMED(soulPoints)); }
};

struct BasicProductDef
{
    std::string id;
    EProductType type{};
    int subType = 0, quantity = 0;
    std::string meta;
    std::optional<InternalPrice> internalPrice; // none: paid with money
    void Describe(engine::Fields& fields) { fields(NAMED(id, type, subType, quantity, meta, internalPrice)); }
};

struct ProductDef : BasicProductDef
{
    float zq_price_yuan = 0;
    std::string zq_product_id, zq_product_name, zq_product_desc;
    void Describe(engine::Fields& fields)
    {
        BasicProductDef::Describe(fields);
        fields(NAMED(zq_price_yuan, zq_product_id, zq_product_name, zq_product_desc));
    }
};

struct SubscriptionInfo
{
    int type = 0; // the tier
    engine::DateTime start_date, end_date;
    int remained_days = 0; // with today
    void Describe(engine::Fields& fields) { fields(NAMED(type, start_date, end_date, remained_days)); }
    bool expired() const { return remained_days <= 0; }
};

struct FetchProductsResultDTO
{
    std::vector<ProductDef> products;
    std::optional<SubscriptionInfo> subscription;
    int survivalAmulets = 0, prosperityAmulets = 0, cultureAmulets = 0;
    std::vector<engine::JsonText> offered = {}; // the products as they came
    void Process()                              // passes over those that this version doesn't know
    {
        for (const engine::JsonText& each : offered)
            if (auto product = engine::FromJson<ProductDef>(each.text); product && !product->id.empty())
                products.push_back(std::move(*product));
    }
    void Describe(engine::Fields& fields)
    {
        fields("products", offered);
        fields(NAMED(subscription, survivalAmulets, prosperityAmulets, cultureAmulets));
    }
};

struct PurchaseProductParamsDTO
{
    std::string productId, storeId;
    std::string payload; // the store's receipt
    std::string extraData;
    void Describe(engine::Fields& fields) { fields(NAMED(productId, storeId, payload, extraData)); }
};

struct RestorePurchaseParamsDTO
{
    void Describe(engine::Fields&) {}
};

struct PurchaseProductResultDTO
{
    enum class Error
    {
        none,
        insufficient_soulPoints,
        invalid_payload,
        already_claimed,
        product_mismatch,
        unsupported,
    };
    Error error{};
    std::string productId;
    engine::JsonText result; // by the kind of product, one of the "acquired" records
    void Describe(engine::Fields& fields) { fields(NAMED(error, productId, result)); }
};

struct RedeemProductResultDTO
{
    std::string error; // a word, or nothing
    std::optional<PurchaseProductResultDTO> redeemed;
    void Describe(engine::Fields& fields) { fields(NAMED(error, redeemed)); }
};

struct SubscriptionAcquiredDTO
{
    SubscriptionInfo subscription;
    int deltaSoulPoints = 0, totalSoulPoints = 0;
    void Describe(engine::Fields& fields) { fields(NAMED(subscription, deltaSoulPoints, totalSoulPoints)); }
};

struct AmuletAcquiredDTO
{
    int survivalAmuletDelta = 0, prosperityAmuletDelta = 0, cultureAmuletDelta = 0;
    int totalSurvivalAmulets = 0, totalProsperityAmulets = 0, totalCultureAmulets = 0;
    int soulPoints = 0;
    void Describe(engine::Fields& fields)
    {
        fields(NAMED(survivalAmuletDelta, prosperityAmuletDelta, cultureAmuletDelta, totalSurvivalAmulets,
            totalProsperityAmulets, totalCultureAmulets, soulPoints));
    }
};

struct PrivateServerAcquiredDTO : ChangeMembershipResultDTO
{
    int soulPoints = 0; // after the purchase
    void Describe(engine::Fields& fields)
    {
        ChangeMembershipResultDTO::Describe(fields);
        fields(NAMED(soulPoints));
    }
};
