/*
 * Drives one store at a time from operations and writes what happens into a text, newest line on
 * top. Open has to come first, since it picks the store that the other operations use; without one
 * they do nothing. Buy leaves its receipt in payload, from where Confirm takes it.
 */
#include "client/wings/lobby/StoreCounter.h"

#include "engine/scene/EnumNames.h"

void StoreCounter::Describe(engine::Fields& fields)
{
    fields("product", catalogue);
    fields(NAMED(log));
    fields.Operation("Open", &StoreCounter::Open);
    fields.Operation("Buy", &StoreCounter::Buy);
    fields.Operation("Confirm", &StoreCounter::Confirm);
    fields.Operation("Restore", &StoreCounter::Restore);
}

void StoreCounter::Open(const std::string& id)
{
    store = &ShopUtils::Open(id);
    store->initialize(catalogue);
    log->text("");
    Start(ShowOffers());
}

engine::Routine StoreCounter::ShowOffers()
{
    co_await engine::Until([this] { return store->isInitializationComplete(); });
    // Complete doesn't mean usable: an initialization that failed also ends the wait, and then its
    // reason is shown in place of offers.
    if (!store->IsStoreReady())
        co_return Write(store->getInitializationFailure());
    // Products that the store doesn't know yield null and are left out.
    for (const ProductDef& def : catalogue)
        if (const auto* info = store->IsProductAvailable(def.id))
            Write(fmt::format("{}  {}  {}  {}", info->productId, info->localizedTitle, info->localizedPriceString,
                info->localizedDescription));
}

void StoreCounter::Buy()
{
    if (!store)
        return;
    // With an empty catalogue, at(0) throws std::out_of_range.
    store->OnPurchaseClicked(
        catalogue.at(0).id,
        [self = engine::Ref(this)](const std::string& receipt)
        {
            // The store may answer after this component is gone, so the callback holds a Ref and
            // tests it.
            if (!self)
                return;
            self->payload = receipt;
            self->Write("paid: " + receipt);
        },
        [self = engine::Ref(this)](StoreFailureReason reason)
        {
            if (self)
                self->Write(std::string(engine::EnumNames<StoreFailureReason>::Of(reason)));
        });
}

void StoreCounter::Confirm()
{
    if (!store)
        return;
    store->ConfirmPendingPurchase(payload, catalogue.at(0).id);
    Write("delivered: " + payload);
}

void StoreCounter::Restore()
{
    if (store && !store->RestoreTransactions([](bool) {}))
        Write("this store brings nothing back by itself");
}
