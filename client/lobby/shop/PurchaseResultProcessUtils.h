#pragma once

#include "client/head/TribeSlotManager.h"
#include "client/head/records/ShopRecords.h"
#include "client/lobby/shop/CompletedPurchase.h"

// Tells the player what a purchase has brought.
struct IPurchaseResultUIHandler
{
    using Callback = std::function<void()>;
    virtual ~IPurchaseResultUIHandler() = default;
    virtual void ShowPopupAsResponseForSoulPointsAcquired(int delta, Callback afterCb) = 0;
    virtual void ShowPopupAsResponseForAmuletsAcquired(int survivalDelta, int prosperityDelta, int cultureDelta) = 0;
    virtual void ShowOwnedTribeAndPopupAsResponseForServerAcquired(
        const TribeSlotManager::Tribe& tribe, bool created) = 0;
    // Comes before the others. Without `show` only the callback is called.
    virtual void ShowPopupAsResponseForSuccessfulPurchase(bool show, Callback afterCb) = 0;
    virtual void ShowPopupAsResponseForFailedPurchase(PurchaseProductResultDTO::Error error) = 0;
    virtual void FetchLiteUserStats() = 0;
    virtual void SetupContents(const FetchProductsResultDTO& dto) = 0; // what the account has now, without products
};

struct PurchaseResultProcessUtils
{
    // Gives the account what the head server has delivered. `purchase` is none for what was restored or redeemed.
    // False when the answer makes no sense.
    static bool Process(
        const PurchaseProductResultDTO& dto, IPurchaseResultUIHandler& handler, const CompletedPurchase* purchase);
};
