/*
 * Takes one purchase from the click to the point where it is paid or given up. Purchase turns away
 * what can't start now and asks the player if there is something to confirm, then Pay chooses the
 * way: spirit fragments go straight to BuyOnce, money goes through the store. The store answers by
 * callback, possibly after the lobby is gone, so a paid purchase is put in PersistProductQueue
 * before anything else is touched. isPurchasing is the shared state: it keeps a second purchase
 * out and holds the waiting routine until one of the callbacks clears it.
 */
#include "client/core/text/CultureManager.h"
#include "client/head/UserAccountManager.h"
#include "client/kit/dialogs/NativeDialogs.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/kit/widgets/TextIcons.h"
#include "client/lobby/AskPlayer.h"
#include "client/lobby/shop/PersistProductQueue.h"
#include "client/lobby/shop/ShopMenuUIController.h"

using Tr = CultureManager::Tr;

// How one pays in the shop.

static int64_t TicksNow() // of 100 ns since the year 1
{
    using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;
    // The ticks from the year 1 to the start of 1970, where the clock's own count begins. One
    // second after that start gives 621,355,968,010,000,000.
    constexpr int64_t ticksUntil1970 = 621'355'968'000'000'000;
    return ticksUntil1970 +
           std::chrono::duration_cast<Ticks>(engine::Timeline::Current().clock.utc().time_since_epoch()).count();
}

// --- By spirit fragments, or for money when there is no price in them

static std::string QuestionAbout(const ProductDef& def)
{
    std::string question;
    // Only subType 0 gets the warning about a new island. It stands before the price question, so
    // a product with both shows them in one pop-up.
    if (def.type == EProductType::private_server && def.subType == 0)
        question =
            "<b>" +
            Tr::ui("Warning: This purchase will create a new empty island and tribe for you. If you instead "
                   "wish to add days to an existing tribe, you must do so in the settings page for that tribe.") +
            "</b>\n";
    if (def.internalPrice)
        question += CultureManager::Format(Tr::ui("Do you want to spend {0:num}{1:icon}?"),
            def.internalPrice->soulPoints, TextIcons::PrintSoulPointSprite(12));
    return question;
}

// With a price of 50, a player with 30 points is refused and one with exactly 50 is not. A product
// without an internal price is never too expensive here, and a negative balance doesn't block the
// purchase either.
static bool IsTooExpensive(const ProductDef& def)
{
    const int points = UserAccountManager::Current().soulPoints();
    return def.internalPrice && points >= 0 && points < def.internalPrice->soulPoints;
}

void ShopMenuUIController::PurchaseTribeExtension(const TribeExtensionIAP& iap, int tribeId)
{
    if (pauseProcessQueue)
        return lobby->OnOpenStoreMenu(iap.def.type); // something else must be delivered first; there one sees it
    Purchase(iap.def, std::to_string(tribeId));
}

void ShopMenuUIController::Purchase(const ProductDef& def, const std::string& extraData)
{
    if (pauseProcessQueue)
        return;
    if (isPurchasing)
        return engine::Log::Error("another purchasing is in progress");
    // Ends an attempt in the same way as a failure in the store, so that isPurchasing is cleared
    // and the player gets a message.
    auto cancelled = [this] { OnPurchaseFailed(StoreFailureReason::UserCancelled); };
    // With a pop-up already open the question can't be put. OnPurchaseFailed sees the same pop-up
    // and shows a toast instead of another one.
    if (lobby->popUpController().isShowing())
        return cancelled();
    if (IsTooExpensive(def))
        return TellInTurn(*lobby,
            CultureManager::Format(Tr::ui("You don't have enough {0:icon}"), TextIcons::PrintSoulPointSprite(12)),
            cancelled);

    const std::string question = QuestionAbout(def);
    // Empty when the product has no internal price and creates no new island. Then it goes on to
    // the payment without a question.
    if (question.empty())
        return Pay(def, extraData);
    // The answer comes after this method has returned, so def and extraData are captured as
    // copies. The references would be dangling by then.
    lobby->popUpController().Show(
        question, Tr::ui("OK"), Tr::ui("Cancel"),
        [this, def, extraData, cancelled](auto result, auto&)
        { result == PopUpController::Accepted ? Pay(def, extraData) : cancelled(); },
        true);
}

void ShopMenuUIController::Pay(const ProductDef& def, const std::string& extraData)
{
    CompletedPurchase purchase{.productId = def.id,
        .storeId = ShopUtils::GetManager().id(),
        .timestamp = TicksNow(),
        .extraData = extraData,
        .accountId = UserAccountManager::Current().accountId()};
    // Room in the queue is taken before the store opens, as a payment that can't be remembered
    // must not begin. Whatever KeepRoom set aside is either used by Enqueue or handed back with
    // GiveRoomBack in the callbacks of ProcessPurchaseFromShop.
    if (def.internalPrice)
        lobby->Start(BuyOnce(std::move(purchase)));
    else if (PersistProductQueue::KeepRoom())
        lobby->Start(WaitForStore(std::move(purchase)));
    else
        TellInTurn(*lobby, Tr::ui("There is no room to remember a purchase on this device. You have not paid."));
}

engine::Routine ShopMenuUIController::WaitForStore(CompletedPurchase purchase)
{
    constexpr double patience = 3600; // one may have to look for one's card
    co_await lobby->Wait(ProcessPurchaseFromShop(std::move(purchase)), patience);
}

engine::Routine ShopMenuUIController::ProcessPurchaseFromShop(CompletedPurchase purchase)
{
    // Set before the store is called: a callback that came at once would otherwise clear the flag
    // too early, and the wait at the end would not finish.
    isPurchasing = true;
    // The payment may end when this lobby is long gone. From then on the purchase can't be lost.
    ShopUtils::GetManager().OnPurchaseClicked(
        purchase.productId,
        [self = engine::Ref(this), purchase](const std::string& payload)
        {
            // The captured purchase is const inside the lambda, so the payload and the time of
            // payment go into a copy. It is moved from once at most: into the queue with a
            // payload, into BuyOnce without one.
            CompletedPurchase paid = purchase;
            paid.payload = payload;
            paid.timestamp = TicksNow();
            // Must come before the check of self, because the payment has to be kept even if this
            // controller no longer exists.
            if (!payload.empty())
                PersistProductQueue::Current().Enqueue(std::move(paid));
            else // the store takes no money
                PersistProductQueue::Current().GiveRoomBack();
            if (!self)
                return;
            self->isPurchasing = false;
            if (payload.empty())
                self->lobby->Start(self->BuyOnce(std::move(paid)));
        },
        [self = engine::Ref(this)](StoreFailureReason reason)
        {
            PersistProductQueue::Current().GiveRoomBack();
            if (self)
                self->OnPurchaseFailed(reason);
        });
    // Both callbacks clear the flag, so the routine ends on success and on failure alike.
    co_await engine::Until([this] { return !isPurchasing; });
}

void ShopMenuUIController::OnPurchaseFailed(StoreFailureReason reason)
{
    // The position in this list is the numeric value of StoreFailureReason, so the order must
    // follow that enum. The last text also serves values beyond the list: 14 is cut down to 10,
    // the last index.
    static constexpr std::array reasons{
        "In-App Purchases are disabled in your device settings (e.g., Parental Controls).",
        "A purchase is already in progress. Please wait for the current transaction to finish.",
        "This item is currently not available in the store. Please try again later.",
        "The purchase security signature is invalid. This could indicate a communication error or a modified app.",
        "The purchase was cancelled.",
        "The payment was declined by the store. Please check your payment method.",
        "You already own this item, or a previous transaction is still being processed.",
        "The receipt validation failed. We couldn't verify the purchase with the server.",
        "Not connected to the app store. Please check your internet connection and try again.",
        "The store reported a successful purchase, but no transaction details were found.",
        "An unexpected error occurred. Please try again or contact support.",
    };
    isPurchasing = false;
    const std::string message = Tr::ui(reasons[std::min(size_t(reason), reasons.size() - 1)]);
    if (lobby->popUpController().isShowing())
        NativeDialogs::Toast(message);
    else
        TellInTurn(*lobby, message);
}
