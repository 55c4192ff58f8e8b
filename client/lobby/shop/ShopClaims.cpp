#include "client/china/SDKManager.h"
#include "client/core/text/CultureManager.h"
#include "client/head/HeadRequests.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/lobby/AskPlayer.h"
#include "client/lobby/shop/PersistProductQueue.h"
#include "client/lobby/shop/ShopMenuUIController.h"
#include "engine/base/Guarded.h"

using engine::Log;
using Tr = CultureManager::Tr;

// How the head server comes to deliver what has been paid.

static constexpr int patience = 30; // seconds

void ShopMenuUIController::ProcessQueue()
{
    auto& queue = PersistProductQueue::Current();
    if (currentPhase != Phase::initialized || pauseProcessQueue || queue.empty() || lobby->hasBlockingAction() ||
        !queue.BeginClaim())
        return;
    const CompletedPurchase& next = queue.Peek();
    Log::Information("claiming purchased product: {}", next.productId);
    lobby->TryStartBlockingAction(HeadService::PurchaseProduct(
                                      next.productId, next.storeId, next.payload, next.extraData,
                                      [this, next](bool ok, const engine::HttpAnswer* answer)
                                      { OnClaimPurchaseToHeadReturned(next, ok, answer); },
                                      patience),
        patience, {}, [this] { KeepForLater(); });
}

void ShopMenuUIController::OnClaimPurchaseToHeadReturned(
    const CompletedPurchase& claimed, bool ok, const engine::HttpAnswer* answer)
{
    const bool refused = answer && answer->status == 409;
    if (!ok && !refused)
    {
        const bool answered = answer && answer->status != 0;
        if (!answered || !PersistProductQueue::Current().SetAsideWhenRefusedAgain())
            return KeepForLater();
        CloseNotice();
        return ShowPopupAsResponseForFailedPurchase(PurchaseProductResultDTO::Error::unsupported);
    }
    CloseNotice();
    if (refused)
    {
        Log::Error("server failed the subscription downgrade attempt");
        ShowPopupAsResponseForFailedPurchase(PurchaseProductResultDTO::Error::unsupported);
    }
    else
        engine::Guarded("the delivery of a purchase", [&] { TakeDelivery(claimed, *answer); });
    PersistProductQueue::Current().Dequeue(); // it has answered, whatever came of it
}

void ShopMenuUIController::TakeDelivery(const CompletedPurchase& claimed, const engine::HttpAnswer& answer)
{
    auto dto = HeadRequests::Read<PurchaseProductResultDTO>(answer);
    const bool makesSense = dto && PurchaseResultProcessUtils::Process(*dto, *this, &claimed);
    if (!makesSense)
        ShowPopupAsResponseForFailedPurchase(PurchaseProductResultDTO::Error::unsupported);
    if (!makesSense || dto->error == PurchaseProductResultDTO::Error::already_claimed)
        FetchLiteUserStats(); // the goods may have come without a word
    if (const auto* info = ShopUtils::GetManager().IsProductAvailable(claimed.productId); dto && info)
        SDKManager::Current().OnPurchaseClaimed(
            claimed.storeId, info->def.zq_product_id, dto->error == PurchaseProductResultDTO::Error::none);
}

void ShopMenuUIController::KeepForLater()
{
    PersistProductQueue::Current().EndClaim();
    Log::Warning("The purchase is claimed again when the shop is opened");
    CloseNotice();
    pauseProcessQueue = true;
    object().active(false);
    TellInTurn(*lobby,
        Tr::ui("The purchase process finished unexpectedly. Please wait a while and open the shop menu to try again."));
}

// --- What was left when the last claim failed, or the program ended

static engine::Routine BackOffWait(double seconds) { co_await engine::Seconds(seconds); }

void ShopMenuUIController::BackOff()
{
    if (currentPhase != Phase::initialized)
        return;
    pauseProcessQueue = !PersistProductQueue::Current().empty();
    if (!pauseProcessQueue)
        return;
    auto& popUp = lobby->popUpController();
    if (!popUp.isShowing())
    {
        popUp.Show(
            Tr::ui("Found an interrupted purchase, contacting the server to restore it. Please wait."), "", "", {});
        notice = popUp.window();
    }
    auto goOn = [this]
    {
        pauseProcessQueue = false;
        ProcessQueue();
    };
    if (!lobby->TryStartBlockingAction(BackOffWait(5), patience, goOn))
        goOn();
}

void ShopMenuUIController::CloseNotice()
{
    auto& popUp = lobby->popUpController();
    if (notice && popUp.window() == notice.get())
        popUp.ClosePopUp();
}
