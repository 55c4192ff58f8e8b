/*
 * Turns the head server's answer to a purchase into changes of the account and popups for the
 * player. Process looks up the product, and Take picks by its type the function that parses the
 * JSON text in the answer. That function updates the account at once and returns a follow-up,
 * which only shows what was gained. The follow-up is handed to the success popup, so the account
 * is already up to date when the player reads it. An empty follow-up means that the answer could
 * not be used.
 */
#include "client/lobby/shop/PurchaseResultProcessUtils.h"

#include "client/china/IShopManager.h"
#include "client/head/UserAccountManager.h"
#include "engine/base/Log.h"
#include "engine/store/Json.h"

using engine::Log;
using Handler = IPurchaseResultUIHandler;
using FollowUp = Handler::Callback; // what else there is to tell; none when the answer makes no sense

template <typename Record>
static std::optional<Record> Read(const PurchaseProductResultDTO& dto)
{
    std::string fault;
    // The text "null" is valid JSON without a record, so it is caught before parsing. It ends like
    // unreadable text: an error in the log and an empty result.
    auto record = dto.result.text == "null" ? std::nullopt : engine::FromJson<Record>(dto.result.text, &fault);
    if (!record)
        Log::Error("What the purchase of {} has brought can't be read: it {}", dto.productId, fault);
    return record;
}

static FollowUp TakeSoulPoints(const PurchaseProductResultDTO& dto, Handler& handler)
{
    auto acquired = Read<SoulPointsAcquiredDTO>(dto);
    if (!acquired)
        return {};
    UserAccountManager::Current().soulPoints(acquired->soulPoints);
    // The delta is copied, as the record is gone when this runs. The handler is held by reference
    // and must outlive the follow-up.
    return [&handler, delta = acquired->delta] { handler.ShowPopupAsResponseForSoulPointsAcquired(delta, {}); };
}

static FollowUp TakeSubscription(const PurchaseProductResultDTO& dto, Handler& handler)
{
    auto acquired = Read<SubscriptionAcquiredDTO>(dto);
    if (!acquired)
        return {};
    auto& account = UserAccountManager::Current();
    // The answer tells only of the subscription, but SetupContents sets the amulets too. They are
    // passed on as the account has them, or they would be reset.
    const auto& [survival, prosperity, culture] = account.amulets();
    handler.SetupContents({{}, acquired->subscription, survival, prosperity, culture});
    account.soulPoints(acquired->totalSoulPoints);
    return [&handler, delta = acquired->deltaSoulPoints]
    { handler.ShowPopupAsResponseForSoulPointsAcquired(delta, [&handler] { handler.FetchLiteUserStats(); }); };
}

static FollowUp TakeAmulets(const PurchaseProductResultDTO& dto, Handler& handler)
{
    auto acquired = Read<AmuletAcquiredDTO>(dto);
    if (!acquired)
        return {};
    auto& account = UserAccountManager::Current();
    handler.SetupContents({{}, account.subscription(), acquired->totalSurvivalAmulets, acquired->totalProsperityAmulets,
        acquired->totalCultureAmulets});
    account.soulPoints(acquired->soulPoints);
    return [&handler, now = *acquired]
    {
        handler.ShowPopupAsResponseForAmuletsAcquired(
            now.survivalAmuletDelta, now.prosperityAmuletDelta, now.cultureAmuletDelta);
    };
}

static FollowUp TakeTribe(const PurchaseProductResultDTO& dto, Handler& handler, bool created)
{
    auto acquired = Read<PrivateServerAcquiredDTO>(dto);
    // All checks come before the first change, so a refused or incomplete answer leaves account
    // and tribes as they were.
    if (!acquired || acquired->error != ChangeMembershipResultDTO::Error::none || !acquired->updatedTribe)
        return {};
    acquired->Process();
    TribeSlotManager::Current().AddOrUpdateOwnedTribe(acquired->updatedTribe);
    UserAccountManager::Current().soulPoints(acquired->soulPoints);
    return [&handler, tribe = acquired->updatedTribe, created]
    { handler.ShowOwnedTribeAndPopupAsResponseForServerAcquired(tribe, created); };
}

static FollowUp Take(const PurchaseProductResultDTO& dto, const ProductDef& def, Handler& handler)
{
    switch (def.type)
    {
        case EProductType::soul_points: return TakeSoulPoints(dto, handler);
        case EProductType::subscription: return TakeSubscription(dto, handler);
        case EProductType::amulets: return TakeAmulets(dto, handler);
        // Subtype 0 founds a tribe; any other extends one, and the handler is told so through
        // `created`.
        case EProductType::private_server: return TakeTribe(dto, handler, def.subType == 0);
    }
    return {};
}

bool PurchaseResultProcessUtils::Process(
    const PurchaseProductResultDTO& dto, Handler& handler, const CompletedPurchase* purchase)
{
    const LocalShopProductInfo* info = ShopUtils::GetManager().IsProductAvailable(dto.productId);
    if (!info)
    {
        Log::Error("Product definition for {} is not found", dto.productId);
        return false;
    }
    // Comes before the error check, so a purchase that the head server refuses is confirmed to the
    // store as well. An unknown product has returned above and is not confirmed.
    if (purchase)
        ShopUtils::GetManager().ConfirmPendingPurchase(purchase->payload, purchase->productId);
    if (dto.error != PurchaseProductResultDTO::Error::none)
    {
        handler.ShowPopupAsResponseForFailedPurchase(dto.error);
        return true;
    }
    FollowUp followUp = Take(dto, info->def, handler);
    // Without a purchase `show` is false, and the handler goes straight to the follow-up.
    if (followUp)
        handler.ShowPopupAsResponseForSuccessfulPurchase(purchase != nullptr, followUp);
    return bool(followUp);
}
