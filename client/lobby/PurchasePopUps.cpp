/*
 * Turns the outcome of a purchase into translated words and puts them before the player in the
 * lobby's pop-up with its single "OK". The public methods pick the wording, and the local Show
 * hands it to the pop-up controller. Nothing is kept between calls; the lobby passed in does the
 * showing.
 */
#include "client/lobby/PurchasePopUps.h"

#include "client/core/text/CultureManager.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/kit/widgets/TextIcons.h"

using Tr = CultureManager::Tr;

static constexpr int sizeBump = 12; // of icons between words

// Ignores how the pop-up was answered, so afterCb runs on any result; an empty one is skipped.
static void Show(ILobby& lobby, const std::string& text, std::function<void()> afterCb = {})
{
    lobby.popUpController().Show(text, Tr::ui("OK"), "",
        [afterCb](auto, auto&)
        {
            if (afterCb)
                afterCb();
        });
}

void PurchasePopUps::ShowSoulPointsAcquired(ILobby& lobby, int amount, std::function<void()> afterCb)
{
    // Zero or less shows nothing, but the continuation still runs at once, so the caller's next
    // step does not hang on a pop-up.
    if (amount > 0)
        Show(lobby,
            CultureManager::Format(Tr::ui("You acquired {0:amount} x {1:sf_icon}"), std::to_string(amount),
                TextIcons::PrintSoulPointSprite(sizeBump)),
            std::move(afterCb));
    else if (afterCb)
        afterCb();
}

void PurchasePopUps::ShowAmuletsAcquired(ILobby& lobby, int survivalDelta, int prosperityDelta, int cultureDelta)
{
    std::vector<std::string> amulets;
    // Amulets that were not gained drop out: deltas of 2, 0 and 1 give "2 x Survival Amulet, 1 x
    // Culture Amulet".
    for (auto [delta, term] : {std::pair(survivalDelta, "{0:amount} x Survival Amulet"),
             std::pair(prosperityDelta, "{0:amount} x Prosperity Amulet"),
             std::pair(cultureDelta, "{0:amount} x Culture Amulet")})
        if (delta > 0)
            amulets.push_back(CultureManager::Format(Tr::ui(term), std::to_string(delta)));
    Show(lobby, fmt::format("{}\n{}", Tr::ui("Acquired:"), fmt::join(amulets, ", ")));
}

void PurchasePopUps::ShowServerAcquired(ILobby& lobby, const ILobby::Tribe& tribe, bool created)
{
    // The tribe is opened first and the pop-up follows. The false asks the details page not to
    // fetch the details again.
    if (created)
        lobby.ShowTribe(tribe);
    else
        lobby.ViewTribesDetailsAndControl(tribe, false);
    Show(lobby, CultureManager::Format(Tr::ui(created ? "You have created a new tribe named {0}"
                                                      : "You have extended the active time for tribe {0}"),
                    tribe->tribeDisplayName()));
}

void PurchasePopUps::ShowFailedPurchase(ILobby& lobby, PurchaseProductResultDTO::Error error)
{
    using Error = PurchaseProductResultDTO::Error;
    // Tells the player where in the settings to recover a purchase that was charged but not
    // delivered. It is appended as it stands, without translation, to the two outcomes below that
    // leave open whether money was taken.
    const std::string restore = "（若已扣款请点击设置菜单中的“找回未到账的购买”按钮自助补单）";
    switch (error)
    {
        case Error::insufficient_soulPoints:
            return Show(lobby, CultureManager::Format(Tr::ui("Purchase failed: insufficient {0:icon}"),
                                   TextIcons::PrintSoulPointSprite(sizeBump)));
        case Error::invalid_payload: return Show(lobby, Tr::ui("Payment was unsuccessful") + restore);
        case Error::already_claimed: return Show(lobby, Tr::ui("The payment was already handled"));
        case Error::product_mismatch: return Show(lobby, Tr::ui("The product purchased does not match the claim"));
        default: return Show(lobby, Tr::ui("Unknown error") + restore);
    }
}
