#pragma once

#include "client/china/stores/PlatformStore.h"
#include "client/china/stores/Store.h"

// Sells through the platform's own store. An order stays open there until the head server has claimed the purchase.
class PlatformShopManager : public Store<PlatformShopManager>
{
public:
    static inline std::unique_ptr<PlatformStore> platform; // of where the game runs; else one stands in for it

    void OnCreate() override;
    std::string id() const override { return "google"; }
    bool isSystemOn() const override { return true; }
    const LocalShopProductInfo* IsProductAvailable(std::string_view productId) const override;
    void OnPurchaseClicked(const std::string& productId, Success success, Failure failed) override;
    void ConfirmPendingPurchase(const std::string& payload, const std::string& productId) override;

private:
    using Order = PlatformStore::Order;
    struct Waiting
    {
        Success success;
        Failure failure;
    };
    void Open() override { platform->Connect(); }
    void OnConnected();
    void OnProductsFetched(const std::vector<PlatformStore::Product>& sold);
    void OnPurchasePending(const Order& order);
    void OnPurchaseFailed(StoreFailureReason reason);
    void OnDisconnected(const std::string& message);
    void Fail(const std::string& reason);

    std::optional<Waiting> waiting; // the purchase that the player makes
    // By payload. None instead of an order: it is claimed already, and the order still has to come.
    std::map<std::string, std::optional<Order>> ordersToConfirm;
};
