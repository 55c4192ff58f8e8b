#include "client/china/SDKManager.h"
#include "client/core/text/CultureManager.h"
#include "client/head/UserAccountManager.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/lobby/AskPlayer.h"
#include "client/lobby/shop/PersistProductQueue.h"
#include "client/lobby/shop/ShopMenuUIController.h"

using Error = PurchaseProductResultDTO::Error;
using Tr = CultureManager::Tr;

// How the head server comes to deliver what has been paid.

static constexpr double patience = 60; // seconds; the claim itself gives up before

void ShopMenuUIController::ProcessQueue()
{
    auto& queue = PersistProductQueue::Current();
    if (queue.hasUnconfirmed())
        TellOfUnconfirmed();
    if (currentPhase != Phase::initialized || pauseProcessQueue || lobby->hasBlockingAction())
        return;
    if (queue.empty())
        return CloseNotice(); // an earlier claim or another program has seen to it
    if (auto claim = queue.ClaimFirst())
        lobby->Start(TakeDelivery(std::move(claim)));
}

static engine::Routine UntilFinished(std::shared_ptr<const PurchaseClaim> claim) { co_await claim; }

engine::Routine ShopMenuUIController::TakeDelivery(std::shared_ptr<const PurchaseClaim> claim)
{
    co_await lobby->Wait(UntilFinished(claim), patience);
    if (claim->open)
        co_return KeepForLater();
    CloseNotice();
    Deliver(*claim);
}

void ShopMenuUIController::Deliver(const PurchaseClaim& claim)
{
    const auto& [purchase, answer, open] = claim;
    const bool makesSense = *answer && PurchaseResultProcessUtils::Process(**answer, *this, &purchase);
    if (!makesSense)
        ShowPopupAsResponseForFailedPurchase(Error::unsupported);
    if (!makesSense || (*answer)->error == Error::already_claimed || (*answer)->error == Error::insufficient_soulPoints)
        FetchLiteUserStats(); // the account isn't what it seemed
    if (const auto* info = ShopUtils::GetManager().IsProductAvailable(purchase.productId); *answer && info)
        SDKManager::Current().OnPurchaseClaimed(
            purchase.storeId, info->def.zq_product_id, (*answer)->error == Error::none);
}

void ShopMenuUIController::KeepForLater()
{
    engine::Log::Warning("The purchase is claimed again when the shop is opened");
    CloseNotice();
    pauseProcessQueue = true;
    object().active(false);
    FetchLiteUserStats(); // it may have been delivered, and only the answer is lost
    TellInTurn(*lobby,
        Tr::ui("The purchase process finished unexpectedly. Please wait a while and open the shop menu to try again."));
}

// --- What goes out once

engine::Routine ShopMenuUIController::BuyOnce(CompletedPurchase purchase)
{
    co_await engine::Until([this] { return !lobby->hasBlockingAction(); });
    auto claim = PersistProductQueue::BuyOnce(std::move(purchase));
    co_await lobby->Wait(UntilFinished(claim), patience);
    if (!claim->open)
        Deliver(*claim);
}

static engine::Routine FetchTribes() { co_await HeadService::GetServerList(false); }

// The lobby may have changed since, as the player had to sign in again.
void ShopMenuUIController::TellOfUnconfirmed()
{
    if (UserAccountManager::Current().accountId() < 0 || lobby->popUpController().isShowing())
        return;
    FetchLiteUserStats();
    lobby->Start(FetchTribes());
    TellInTurn(*lobby,
        Tr::ui("The purchase was not confirmed. Look at your spirit fragments and your tribes before you buy again: "
               "it may have arrived."),
        [] { PersistProductQueue::Current().ForgetUnconfirmed(); });
}

// --- What was left when the last claim failed, or the program ended

// Waits for the player to open the shop, once it is known whose purchases count.
void ShopMenuUIController::LookForInterrupted()
{
    if (UserAccountManager::Current().accountId() < 0 || std::exchange(knowsAccount, true))
        return;
    pauseProcessQueue = !PersistProductQueue::Current().empty();
    if (object().activeInTree())
        BackOff();
}

static engine::Routine BackOffWait(double seconds) { co_await engine::Seconds(seconds); }

void ShopMenuUIController::BackOff()
{
    if (currentPhase != Phase::initialized || !knowsAccount)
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
    lobby->Start(ClaimAfterAWhile());
}

engine::Routine ShopMenuUIController::ClaimAfterAWhile()
{
    co_await lobby->Wait(BackOffWait(5), patience);
    pauseProcessQueue = false;
    ProcessQueue();
}

void ShopMenuUIController::CloseNotice()
{
    auto& popUp = lobby->popUpController();
    if (notice && popUp.window() == notice.get())
        popUp.ClosePopUp();
}
