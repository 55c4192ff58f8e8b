#include "client/core/text/CultureManager.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/lobby/AskPlayer.h"
#include "client/lobby/shop/PersistProductQueue.h"
#include "client/lobby/shop/ShopMenuUIController.h"

using Tr = CultureManager::Tr;

// Codes for which one gets a product, and purchases that never arrived.

bool ShopMenuUIController::takesRedeemCodes() const
{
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

void ShopMenuUIController::OnEnterRedeemCode(const std::string& code)
{
    constexpr int patience = 60; // seconds
    if (!ShopUtils::GetManager().ValidateRedeemCode(code))
        return TellInTurn(*lobby, Tr::ui("Invalid code"), [this] { OnRedeemCodeInSettingsClicked(); });
    lobby->TryStartBlockingAction(
        HeadService::RedeemProductViaCode(
            code, [this](bool ok, const auto& dto) { OnRecvRedeemCodeResult(ok, dto); }, patience),
        patience, {}, lobby->TimeoutPopup());
}

void ShopMenuUIController::OnRecvRedeemCodeResult(bool ok, const std::optional<RedeemProductResultDTO>& dto)
{
    if (ok)
        if (auto message = ShopUtils::GetManager().ParseRedeemCodeError(dto->error))
            return TellInTurn(*lobby, *message);
    if (!ok || !dto->redeemed)
        return TellInTurn(*lobby, Tr::ui("Something went wrong. Please try again."));
    TellAndDeliver(Tr::ui("You have successfully redeemed the code!"), *dto->redeemed);
}

void ShopMenuUIController::TryRestorePurchases()
{
    constexpr int patience = 30; // seconds
    if (!PersistProductQueue::Current().empty())
        return lobby->OnOpenStoreMenu(EProductType::private_server); // which claims them
    engine::Log::Information("try to restore undelivered products");
    lobby->TryStartBlockingAction(
        HeadService::RestoreUndeliveredProduct([this](bool ok, const auto& dto) { OnRestored(ok, dto); }, patience),
        patience, {}, lobby->TimeoutPopup());
}

void ShopMenuUIController::OnRestored(bool ok, const std::optional<PurchaseProductResultDTO>& dto)
{
    using Error = PurchaseProductResultDTO::Error;
    if (!ok)
        TellInTurn(*lobby, Tr::ui("Something went wrong. Please try again."));
    else if (dto->error == Error::unsupported)
        TellInTurn(*lobby, Tr::ui("A purchase was partially restored. Please contact support to fully settle it."));
    else if (dto->error != Error::none)
        ShowPopupAsResponseForFailedPurchase(dto->error);
    else if (dto->productId.empty())
        TellInTurn(*lobby, Tr::ui("No purchase to restore"));
    else
        TellAndDeliver("已成功找回购买内容", *dto);
}

void ShopMenuUIController::TellAndDeliver(const std::string& text, const PurchaseProductResultDTO& delivered)
{
    TellInTurn(*lobby, text,
        [this, delivered]
        {
            if (!PurchaseResultProcessUtils::Process(delivered, *this, nullptr))
                FetchLiteUserStats(); // the account has it all the same
        });
}
