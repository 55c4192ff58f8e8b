#pragma once

#include "engine/scene/Fields.h"

// Something that has been paid and that the head server has still to deliver.
struct CompletedPurchase
{
    std::string productId, storeId;
    int64_t timestamp = 0;          // UTC, in 100 ns since the year 1
    std::string extraData, payload; // the number of a tribe that gets more days; the store's receipt
    int accountId = -1;             // who began to pay; -1 in old records, which are for whoever claims them
    void Describe(engine::Fields& fields)
    {
        fields(NAMED(productId, storeId, timestamp, extraData, payload, accountId));
    }
    bool operator==(const CompletedPurchase&) const = default;
};
