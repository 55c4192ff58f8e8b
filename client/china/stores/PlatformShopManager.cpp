/*
 * Sells through a platform store that answers by events. Readiness comes in steps: connected,
 * products fetched, purchases fetched; a failure on the way also completes the initialization, but
 * with a reason that keeps the shop closed. One purchase at a time holds its callbacks in
 * `waiting`. An order is confirmed to the store only when both the order and the head server's
 * claim have arrived, and ordersToConfirm lets them come in either order.
 */
#include "client/china/stores/PlatformShopManager.h"

#include "client/china/stores/StandInPlatformStore.h"
#include "engine/store/Json.h"

using engine::Log;

void PlatformShopManager::OnCreate()
{
    // A store set beforehand is kept; there must be one before the events below can be listened
    // to.
    if (!platform)
        platform = std::make_unique<StandInPlatformStore>();
    Listen(platform->connected, &PlatformShopManager::OnConnected);
    Listen(platform->disconnected, &PlatformShopManager::OnDisconnected);
    Listen(platform->productsFetched, &PlatformShopManager::OnProductsFetched);
    Listen(platform->productsFetchFailed,
        [this](const std::string& reason)
        {
            Log::Error("fail to fetch products: {}", reason);
            Fail(reason);
        });
    Listen(platform->purchasesFetched,
        [this]
        {
            Log::Information("purchases fetched successfully");
            complete = true;
        });
    Listen(platform->purchasesFetchFailed,
        [this](const std::string& reason)
        {
            Log::Error("fail to fetch purchases: {}", reason);
            Fail(reason);
        });
    Listen(platform->purchasePending, &PlatformShopManager::OnPurchasePending);
    Listen(platform->purchaseFailed, &PlatformShopManager::OnPurchaseFailed);
}

void PlatformShopManager::Fail(const std::string& reason)
{
    failure = reason;
    complete = true;
}

// --- What there is

void PlatformShopManager::OnConnected()
{
    Log::Information("connected to the store");
    std::vector<std::string> ids;
    for (const LocalShopProductInfo& product : products)
        if (!product.def.internalPrice)
            ids.push_back(product.productId);
    platform->FetchProducts(ids);
}

void PlatformShopManager::OnDisconnected(const std::string& message)
{
    // Once initialization is complete, a lost connection is only logged; before that it ends the
    // initialization as a failure.
    if (complete)
        return Log::Error("disconnected from the store: {}", message);
    Log::Error("cannot connect to the store: {}", message);
    Fail(message);
}

void PlatformShopManager::OnProductsFetched(const std::vector<PlatformStore::Product>& sold)
{
    Log::Information("products fetched from the store");
    // Keeps products with an internal price and those the store can sell now, which take the
    // store's price text. The rest are removed and can't be bought.
    std::erase_if(products,
        [&](LocalShopProductInfo& product)
        {
            if (product.def.internalPrice)
                return false;
            auto found = std::ranges::find(sold, product.productId, &PlatformStore::Product::id);
            if (found != sold.end() && found->availableToPurchase)
            {
                product.localizedPriceString = found->price;
                return false;
            }
            if (found == sold.end())
                Log::Warning("cannot find a store definition for {}, disable it", product.productId);
            else
                Log::Warning("product {} is not available to purchase from store, disable it", product.productId);
            return true;
        });
    platform->FetchPurchases();
}

const LocalShopProductInfo* PlatformShopManager::IsProductAvailable(std::string_view productId) const
{
    // Hides the products until the store is ready, since their prices and availability aren't
    // settled earlier.
    return IsStoreReady() ? Store::IsProductAvailable(productId) : nullptr;
}

// --- Paying

void PlatformShopManager::OnPurchaseClicked(const std::string& productId, Success success, Failure failed)
{
    if (waiting)
        return failed(StoreFailureReason::ExistingPurchasePending);
    if (!IsProductAvailable(productId))
        return failed(StoreFailureReason::ProductUnavailable);
    // Stored before the purchase starts, so that an answer finds the callbacks even if it comes
    // during the call.
    waiting = {std::move(success), std::move(failed)};
    platform->Purchase(productId);
}

struct Receipt
{
    std::string payload;
    void Describe(engine::Fields& fields) { fields("Payload", payload); }
};

// Takes a paid order, which may also arrive when no purchase is waiting; it is then only kept for
// its claim.
void PlatformShopManager::OnPurchasePending(const Order& order)
{
    std::string fault;
    const auto receipt = engine::FromJson<Receipt>(order.receipt, &fault);
    if (!receipt)
        return Log::Error("The receipt of an order can't be read: it {}", fault);
    if (receipt->payload.empty())
        return;
    // Three cases: a new payload is kept until it is claimed; a payload already with an order
    // takes the newer one; an empty entry means that the claim came first, so the order is
    // confirmed now.
    auto [place, isNew] = ordersToConfirm.try_emplace(receipt->payload, order);
    if (!isNew && place->second)
    {
        Log::Error("the placeholder pending order for payload {} is not null", receipt->payload);
        place->second = order;
    }
    else if (!isNew)
    {
        ordersToConfirm.erase(place);
        platform->Confirm(order);
    }
    // Emptied before the callback runs, so that the callback can start another purchase. The order
    // is already filed, so a claim made inside it finds the order.
    if (auto paid = std::exchange(waiting, std::nullopt))
        paid->success(receipt->payload);
}

void PlatformShopManager::OnPurchaseFailed(StoreFailureReason reason)
{
    if (auto unpaid = std::exchange(waiting, std::nullopt))
        unpaid->failure(reason);
}

void PlatformShopManager::ConfirmPendingPurchase(const std::string& payload, const std::string&)
{
    // If the order isn't here yet, this leaves an empty entry as a note of the claim, and
    // OnPurchasePending confirms the order when it comes.
    auto place = ordersToConfirm.try_emplace(payload).first;
    if (!place->second)
        return;
    // Copied, because erasing the entry destroys the original.
    const Order order = *place->second;
    ordersToConfirm.erase(place);
    platform->Confirm(order);
}
