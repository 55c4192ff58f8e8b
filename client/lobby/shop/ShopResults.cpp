/*
 * Turns the outcome of a purchase into messages for the player. The texts are translated first and
 * then go through TellInTurn on the lobby, mostly as a single call per outcome. Where a callback
 * is taken, it is passed on with the message or called directly, so that the caller's next step
 * can follow.
 */
#include "client/core/text/CultureManager.h"
#include "client/kit/widgets/TextIcons.h"
#include "client/lobby/AskPlayer.h"
#include "client/lobby/shop/ShopMenuUIController.h"

using Tr = CultureManager::Tr;

// What the player is told about purchases.

void ShopMenuUIController::ShowPopupAsResponseForSuccessfulPurchase(bool show, Callback afterCb)
{
    // Without a pop-up the callback is called at once, so a caller can rely on it in both cases.
    if (show)
        TellInTurn(*lobby,
            Tr::ui("Purchase Successful!") + "（若购买的商品未到账请点击设置菜单中的“找回未到账的购买”按钮自助补单）",
            afterCb);
    else
        afterCb();
}

void ShopMenuUIController::ShowPopupAsResponseForSoulPointsAcquired(int delta, Callback afterCb)
{
    TellSoulPointsAcquired(*lobby, delta, afterCb);
}

void ShopMenuUIController::ShowPopupAsResponseForAmuletsAcquired(
    int survivalDelta, int prosperityDelta, int cultureDelta)
{
    std::vector<std::string> acquired;
    // Leaves out what did not grow. Deltas of 2, 0 and 1 give "2 x Survival Amulet, 1 x Culture
    // Amulet".
    auto add = [&](int delta, const std::string& text)
    {
        if (delta > 0)
            acquired.push_back(CultureManager::Format(text, delta));
    };
    add(survivalDelta, Tr::ui("{0:amount} x Survival Amulet"));
    add(prosperityDelta, Tr::ui("{0:amount} x Prosperity Amulet"));
    add(cultureDelta, Tr::ui("{0:amount} x Culture Amulet"));
    TellInTurn(*lobby, fmt::format("{}\n{}", Tr::ui("Acquired:"), fmt::join(acquired, ", ")));
}

void ShopMenuUIController::ShowOwnedTribeAndPopupAsResponseForServerAcquired(const ILobby::Tribe& tribe, bool created)
{
    // The view of the tribe is opened first and the message follows. A new tribe is shown in the
    // lobby, an extended one in its details. The tribe is dereferenced for its name, so it must
    // not be null.
    if (created)
        lobby->ShowTribe(tribe);
    else
        lobby->ViewTribesDetailsAndControl(tribe, false);
    TellInTurn(*lobby, CultureManager::Format(created ? Tr::ui("You have created a new tribe named {0}")
                                                      : Tr::ui("You have extended the active time for tribe {0}"),
                           tribe->tribeDisplayName()));
}

void ShopMenuUIController::ShowPopupAsResponseForFailedPurchase(PurchaseProductResultDTO::Error error)
{
    using Error = PurchaseProductResultDTO::Error;
    // Added where the player may have been charged without getting the goods, namely for an
    // invalid payload and for errors not listed below. The other cases leave it out.
    static constexpr const char* restore = "（若已扣款请点击设置菜单中的“找回未到账的购买”按钮自助补单）";
    switch (error)
    {
        case Error::insufficient_soulPoints:
            return TellInTurn(*lobby, CultureManager::Format(Tr::ui("Purchase failed: insufficient {0:icon}"),
                                          TextIcons::PrintSoulPointSprite(12)));
        case Error::invalid_payload: return TellInTurn(*lobby, Tr::ui("Payment was unsuccessful") + restore);
        case Error::already_claimed: return TellInTurn(*lobby, Tr::ui("The payment was already handled"));
        case Error::product_mismatch:
            return TellInTurn(*lobby, Tr::ui("The product purchased does not match the claim"));
        default: return TellInTurn(*lobby, Tr::ui("Unknown error") + restore);
    }
}
