/*
 * Answers within the call itself by raising events, and keeps orders in open until Confirm removes
 * them by number.
 */
#include "client/china/stores/StandInPlatformStore.h"

#include "engine/scene/Runtime.h"

void StandInPlatformStore::FetchProducts(const std::vector<std::string>& ids)
{
    std::vector<Product> products;
    for (const std::string& id : ids)
        products.push_back({id, "¥6"});
    productsFetched(products);
}

void StandInPlatformStore::FetchPurchases()
{
    // Goes through a copy, since a handler may call Confirm, which erases from open during the
    // loop.
    for (const Order& order : std::vector(open))
        purchasePending(order);
    purchasesFetched();
}

void StandInPlatformStore::Purchase(const std::string& productId)
{
    static int last = 0;
    const int64_t now = engine::Timeline::Current().clock.utcMilliseconds();
    open.push_back({++last, fmt::format(R"({{"Payload": "{}_{}_{}"}})", productId, now, last)});
    purchasePending(Order(open.back()));
}
