#include "client/core/text/CultureManager.h"
#include "client/core/tools/Utilities.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/kit/widgets/TextIcons.h"
#include "client/lobby/shop/ShopMenuUIController.h"

using Tr = CultureManager::Tr;

// What the player is told about purchases.

void ShopMenuUIController::Tell(const std::string& text, Callback closed)
{
    PopUpController& popUp = lobby->popUpController();
    if (!popUp.isShowing())
        return popUp.Show(
            text, Tr::ui("OK"), "",
            [closed](auto, auto&)
            {
                if (closed)
                    closed();
            },
            true);
    Utilities::Wait::Until([popUp = engine::Ref(&popUp)] { return !popUp || !popUp->isShowing(); },
        [self = engine::Ref(this), text, closed]
        {
            if (self)
                self->Tell(text, closed);
        });
}

void ShopMenuUIController::ShowPopupAsResponseForSuccessfulPurchase(bool show, Callback afterCb)
{
    if (show)
        Tell(Tr::ui("Purchase Successful!") + "（若购买的商品未到账请点击设置菜单中的“找回未到账的购买”按钮自助补单）",
            afterCb);
    else
        afterCb();
}

void ShopMenuUIController::ShowPopupAsResponseForSoulPointsAcquired(int delta, Callback afterCb)
{
    if (delta > 0)
        Tell(CultureManager::Format(
                 Tr::ui("You acquired {0:amount} x {1:sf_icon}"), delta, TextIcons::PrintSoulPointSprite(12)),
            afterCb);
    else if (afterCb)
        afterCb();
}

void ShopMenuUIController::ShowPopupAsResponseForAmuletsAcquired(
    int survivalDelta, int prosperityDelta, int cultureDelta)
{
    std::vector<std::string> acquired;
    auto add = [&](int delta, const std::string& text)
    {
        if (delta > 0)
            acquired.push_back(CultureManager::Format(text, delta));
    };
    add(survivalDelta, Tr::ui("{0:amount} x Survival Amulet"));
    add(prosperityDelta, Tr::ui("{0:amount} x Prosperity Amulet"));
    add(cultureDelta, Tr::ui("{0:amount} x Culture Amulet"));
    Tell(fmt::format("{}\n{}", Tr::ui("Acquired:"), fmt::join(acquired, ", ")));
}

void ShopMenuUIController::ShowOwnedTribeAndPopupAsResponseForServerAcquired(const ILobby::Tribe& tribe, bool created)
{
    if (created)
        lobby->ShowTribe(tribe);
    else
        lobby->ViewTribesDetailsAndControl(tribe, false);
    Tell(CultureManager::Format(created ? Tr::ui("You have created a new tribe named {0}")
                                        : Tr::ui("You have extended the active time for tribe {0}"),
        tribe->tribeDisplayName()));
}

void ShopMenuUIController::ShowPopupAsResponseForFailedPurchase(PurchaseProductResultDTO::Error error)
{
    using Error = PurchaseProductResultDTO::Error;
    static constexpr const char* restore = "（若已扣款请点击设置菜单中的“找回未到账的购买”按钮自助补单）";
    switch (error)
    {
        case Error::insufficient_soulPoints:
            return Tell(CultureManager::Format(
                Tr::ui("Purchase failed: insufficient {0:icon}"), TextIcons::PrintSoulPointSprite(12)));
        case Error::invalid_payload: return Tell(Tr::ui("Payment was unsuccessful") + restore);
        case Error::already_claimed: return Tell(Tr::ui("The payment was already handled"));
        case Error::product_mismatch: return Tell(Tr::ui("The product purchased does not match the claim"));
        default: return Tell(Tr::ui("Unknown error") + restore);
    }
}
