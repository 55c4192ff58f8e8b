#include "client/core/text/CultureManager.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/lobby/shop/ShopMenuUIController.h"

using Tr = CultureManager::Tr;

// Codes for which one gets a product.

bool ShopMenuUIController::takesRedeemCodes() const
{
    return currentPhase == Phase::initialized && ShopUtils::GetManager().supportRedeemCode();
}

void ShopMenuUIController::OnRedeemCodeInSettingsClicked()
{
    lobby->HidePanels();
    lobby->popUpController().Show(
        Tr::ui("Enter Redeem Code"), Tr::ui("Claim"), Tr::ui("Cancel"), Tr::ui("Redeem Code"),
        ShopUtils::GetManager().maxRedeemCodeLength(),
        [this](auto result, const std::string& code)
        { result == PopUpController::Accepted ? OnEnterRedeemCode(code) : lobby->OnSettings(); },
        true);
}

void ShopMenuUIController::OnEnterRedeemCode(const std::string& code)
{
    constexpr int patience = 60; // seconds
    if (!ShopUtils::GetManager().ValidateRedeemCode(code))
        return Tell(Tr::ui("Invalid code"), [this] { OnRedeemCodeInSettingsClicked(); });
    lobby->TryStartBlockingAction(
        HeadService::RedeemProductViaCode(
            code, [this](bool ok, const auto& dto) { OnRecvRedeemCodeResult(ok, dto); }, patience),
        patience, {}, lobby->TimeoutPopup());
}

void ShopMenuUIController::OnRecvRedeemCodeResult(bool ok, const std::optional<RedeemProductResultDTO>& dto)
{
    if (ok)
        if (auto message = ShopUtils::GetManager().ParseRedeemCodeError(dto->error))
            return Tell(*message);
    if (!ok || !dto->redeemed)
        return Tell(Tr::ui("Something went wrong. Please try again."));
    Tell(Tr::ui("You have successfully redeemed the code!"),
        [this, redeemed = *dto->redeemed] { PurchaseResultProcessUtils::Process(redeemed, *this, nullptr); });
}
