#pragma once

#include "client/china/stores/PlatformStore.h"

// Stands in for the platform's store where there is none: everything costs the same, and nobody has to pay it.
class StandInPlatformStore : public PlatformStore
{
public:
    void Connect() override { connected(); }
    void FetchProducts(const std::vector<std::string>& ids) override;
    void FetchPurchases() override;
    void Purchase(const std::string& productId) override;
    void Confirm(const Order& order) override
    {
        std::erase_if(open, [&](auto& one) { return one.number == order.number; });
    }

    std::vector<Order> open; // not confirmed
};
