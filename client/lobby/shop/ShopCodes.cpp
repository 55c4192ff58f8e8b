/*
 * Handles redeem codes and the recovery of purchases that were paid but not delivered. A code goes
 * from the input dialog through a check by the store manager to Redeem, which asks the head
 * server. Recovery first tries the local queue, then a restore code from the settings, and last a
 * plain restore request. Whatever is delivered by code or restore ends in TellAndDeliver, which
 * shows a message and then applies the answer.
 */
#include "client/china/ShopSettings.h"
#include "client/core/text/CultureManager.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/lobby/AskPlayer.h"
#include "client/lobby/shop/PersistProductQueue.h"
#include "client/lobby/shop/ShopMenuUIController.h"

using Tr = CultureManager::Tr;

static constexpr const char* restored = "已成功找回购买内容";

// Codes for which one gets a product, and purchases that never arrived.

bool ShopMenuUIController::takesRedeemCodes() const
{
    // The phase is tested first, so the store manager is asked only once the shop has loaded.
    return currentPhase == Phase::initialized && ShopUtils::GetManager().supportRedeemCode();
}

void ShopMenuUIController::OnRedeemCodeInSettingsClicked()
{
    lobby->HidePanels();
    lobby->popUpController().Show({.text = Tr::ui("Enter Redeem Code"),
                                      .acceptText = Tr::ui("Claim"),
                                      .rejectText = Tr::ui("Cancel"),
                                      .inputPlaceHolderText = Tr::ui("Redeem Code"),
                                      .characterLimit = ShopUtils::GetManager().maxRedeemCodeLength(),
                                      .blockBackground = true},
        [this](auto result, const std::string& code)
        { result == PopUpController::Accepted ? OnEnterRedeemCode(code) : lobby->OnSettings(); });
}

// A code that fails the local check is not sent; after the message the input dialog opens again.
void ShopMenuUIController::OnEnterRedeemCode(const std::string& code)
{
    if (!ShopUtils::GetManager().ValidateRedeemCode(code))
        return TellInTurn(*lobby, Tr::ui("Invalid code"), [this] { OnRedeemCodeInSettingsClicked(); });
    lobby->Start(Redeem(code, Tr::ui("You have successfully redeemed the code!")));
}

engine::Routine ShopMenuUIController::Redeem(std::string code, std::string successMsg)
{
    constexpr int patience = 60; // seconds
    // The same limit goes to the request and to the wait around it. Without an answer the outcome
    // is unknown, so TellOfLostAnswer fetches the account's state again.
    const auto answer = co_await lobby->Wait(HeadService::RedeemProductViaCode(std::move(code), patience), patience);
    if (!answer)
        co_return TellOfLostAnswer(answer.reason());
    // An error message takes precedence over a product in the answer. With neither of them the
    // player gets the general failure text.
    if (auto message = ShopUtils::GetManager().ParseRedeemCodeError(answer->error))
        TellInTurn(*lobby, *message);
    else if (answer->redeemed)
        TellAndDeliver(successMsg, *answer->redeemed);
    else
        TellInTurn(*lobby, Tr::ui("Something went wrong. Please try again."));
}

// The account may have got it all the same.
void ShopMenuUIController::TellOfLostAnswer(const std::string& reason)
{
    lobby->Tell(reason);
    FetchLiteUserStats();
}

// --- What was paid and never arrived

void ShopMenuUIController::TryRestorePurchases()
{
    // Opening the shop runs BackOff, which finds the queue filled again and starts the claim after
    // a short wait. The head server is asked to restore only when the queue has nothing to offer.
    if (PersistProductQueue::Current().TakeUpAgain())
        return lobby->OnOpenStoreMenu(EProductType::private_server); // which claims them
    engine::Log::Information("try to restore undelivered products");
    const std::string code = ShopSettings::Read().restoreCode;
    lobby->Start(code.empty() ? Restore() : Redeem(code, restored));
}

engine::Routine ShopMenuUIController::Restore()
{
    using Error = PurchaseProductResultDTO::Error;
    constexpr int patience = 30; // seconds
    const auto answer = co_await lobby->Wait(HeadService::RestoreUndeliveredProduct(patience), patience);
    // The order matters: `unsupported` has its own text here and must be caught before the general
    // error branch. An empty product id without an error means that there was nothing to restore.
    if (!answer)
        TellOfLostAnswer(answer.reason());
    else if (answer->error == Error::unsupported)
        TellInTurn(*lobby, Tr::ui("A purchase was partially restored. Please contact support to fully settle it."));
    else if (answer->error != Error::none)
        ShowPopupAsResponseForFailedPurchase(answer->error);
    else if (answer->productId.empty())
        TellInTurn(*lobby, Tr::ui("No purchase to restore"));
    else
        TellAndDeliver(restored, *answer);
}

void ShopMenuUIController::TellAndDeliver(const std::string& text, const PurchaseProductResultDTO& delivered)
{
    // The answer is copied into the callback, which therefore doesn't depend on the routine that
    // received it.
    TellInTurn(*lobby, text,
        [this, delivered]
        {
            // No purchase is passed, so nothing is confirmed to the store and the general success
            // popup is left out; the player has just read `text`.
            if (!PurchaseResultProcessUtils::Process(delivered, *this, nullptr))
                FetchLiteUserStats(); // the account has it all the same
        });
}
