#pragma once

#include "client/china/IShopManager.h"
#include "engine/event/Event.h"

// The store of the platform that the game runs on. It takes the money, and remembers each order until the game says
// that it has been delivered.
class PlatformStore
{
public:
    struct Product
    {
        std::string id, price; // as the player reads it
        bool availableToPurchase = true;
    };
    struct Order
    {
        int number = 0;
        std::string receipt; // JSON with a text "Payload", by which the head server knows the payment
    };
    virtual ~PlatformStore() = default;

    // Each has its answers below, at once or later.
    virtual void Connect() = 0;
    virtual void FetchProducts(const std::vector<std::string>& ids) = 0;
    virtual void FetchPurchases() = 0; // those that aren't confirmed come as pending ones
    virtual void Purchase(const std::string& productId) = 0;
    virtual void Confirm(const Order& order) = 0;

    engine::Event<> connected;
    engine::Event<const std::string&> disconnected; // why
    engine::Event<const std::vector<Product>&> productsFetched;
    engine::Event<const std::string&> productsFetchFailed;
    engine::Event<> purchasesFetched;
    engine::Event<const std::string&> purchasesFetchFailed;
    engine::Event<const Order&> purchasePending; // paid
    engine::Event<StoreFailureReason> purchaseFailed;
};
