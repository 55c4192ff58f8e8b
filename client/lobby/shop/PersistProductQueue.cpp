/*
 * Keeps paid purchases encrypted in the player's preferences until the head server has settled
 * them. Changes go through Change, which reads the stored queue again, alters it and writes it
 * back, so that they apply to what is stored and not to an old copy. ClaimFirst sends the first
 * purchase of the account, and IsDone then removes it, leaves it for another try or sets it aside
 * until TakeUpAgain. BuyOnce goes past the queue and notes a purchase as unconfirmed when its
 * outcome stays open.
 */
#include "client/lobby/shop/PersistProductQueue.h"

#include "client/china/ShopSettings.h"
#include "client/core/cipher/StringCipher.h"
#include "client/head/HeadService.h"
#include "client/head/UserAccountManager.h"
#include "engine/store/File.h"
#include "engine/store/Json.h"
#include "engine/store/Preferences.h"

static constexpr const char* kDataTag = "ThqxlzauyGhsujjdCcrmyjzDhktz";

static bool Has(const std::vector<CompletedPurchase>& purchases, const CompletedPurchase& purchase)
{
    return std::ranges::find(purchases, purchase) != purchases.end();
}

void PersistProductQueue::OnCreate()
{
    engine::Preferences::Player().Change([this] { LoadData(); });
    // LoadData has moved those without a receipt out of the queue in memory; an empty change
    // writes the queue without them.
    if (!unconfirmed.empty())
        Change([] {}); // takes them off the disk
}

// --- Room on the disk

static std::filesystem::path Room() { return engine::DataFolder() / "room_for_purchases"; }

bool PersistProductQueue::KeepRoom()
{
    return engine::WriteFile(Room(), std::string(512 * 1024, ' ')); // half of it is more than the preferences take
}

// For one of the changes that are still to come.
static bool UseHalfOfTheRoom()
{
    std::error_code error;
    // From 512 KiB the first failed save frees 256 and the next 128. Without the file there is an
    // error and nothing to free.
    const auto size = std::filesystem::file_size(Room(), error);
    if (!error)
        std::filesystem::resize_file(Room(), size / 2, error);
    return !error;
}

void PersistProductQueue::GiveRoomBack()
{
    std::error_code ignored;
    // Kept while anything is queued, since taking a purchase out has to be saved as well.
    if (wrapper.queue.empty())
        std::filesystem::remove(Room(), ignored);
}

// --- What is in it

static bool IsOwn(const CompletedPurchase& purchase)
{
    return purchase.accountId < 0 || purchase.accountId == UserAccountManager::Current().accountId();
}

// Purchases of other accounts are passed over but stay in the queue.
const CompletedPurchase* PersistProductQueue::First() const
{
    for (const CompletedPurchase& purchase : wrapper.queue)
        if (IsOwn(purchase) && !Has(setAside, purchase))
            return &purchase;
    return nullptr;
}

void PersistProductQueue::Enqueue(CompletedPurchase data)
{
    Change([&] { wrapper.queue.push_back(std::move(data)); });
}

// By value, because Change loads the queue anew and a reference into the old one would dangle.
void PersistProductQueue::Dequeue(CompletedPurchase purchase)
{
    Change([&] { std::erase(wrapper.queue, purchase); });
}

// --- Claims

bool PersistProductQueue::BeginClaim()
{
    if (!claiming.try_lock())
        return false;
    // Read again under the lock, as the stored queue may have changed. When true is returned the
    // lock stays held, and Ask releases it after the answer.
    engine::Preferences::Player().Change([this] { LoadData(); });
    if (empty())
        EndClaim();
    return !empty();
}

std::shared_ptr<const PurchaseClaim> PersistProductQueue::ClaimFirst()
{
    if (isClaiming || !BeginClaim())
        return nullptr;
    isClaiming = true;
    auto claim = std::make_shared<PurchaseClaim>(PurchaseClaim{Peek()});
    HeadService::Current().Start(Ask(claim));
    return claim;
}

static Asking<PurchaseProductResultDTO> Send(const CompletedPurchase& purchase)
{
    constexpr int patience = 30; // seconds
    engine::Log::Information("claiming purchased product: {}", purchase.productId);
    return HeadService::PurchaseProduct(
        purchase.productId, purchase.storeId, purchase.payload, purchase.extraData, patience);
}

engine::Routine PersistProductQueue::Ask(std::shared_ptr<PurchaseClaim> claim)
{
    claim->answer = co_await Send(claim->purchase);
    // Looked up after the wait, since the routine runs on the head service and not on this
    // component.
    PersistProductQueue& queue = Current();
    // Before EndClaim, because IsDone may change the queue and the lock must still be held for
    // that.
    claim->open = !queue.IsDone(*claim);
    queue.isClaiming = false;
    queue.EndClaim();
}

// Of the purchase itself. A server that is overloaded, out of order or wants another token says nothing about it.
static bool IsRefusal(const HeadAnswer<PurchaseProductResultDTO>& answer)
{
    static constexpr std::array aboutSomethingElse{401, 408, 429, 464};
    const int status = answer.status();
    // So 404 is a refusal, while 429 and 503 are not.
    return status >= 400 && status < 500 && std::ranges::find(aboutSomethingElse, status) == aboutSomethingElse.end();
}

bool PersistProductQueue::IsDone(const PurchaseClaim& claim)
{
    constexpr int conflict = 409; // a lower membership than the one that runs
    const auto& [purchase, answer, open] = claim;
    if (answer->error() == EHeadError::none || answer->status() == conflict)
        return Dequeue(purchase), true; // whatever came of it
    if (IsRefusal(*answer))
        refused.push_back(purchase);
    // Checked before this failure is noted, or the first would pass for a second. The first leaves
    // the purchase at the front and the claim open; the second sets it aside and moves it to the
    // end.
    const bool again = Has(failed, purchase);
    failed.push_back(purchase);
    if (!again)
        return false;
    setAside.push_back(purchase);
    Change( // the next run begins with the others
        [&]
        {
            // Put back only if it was still there, so that one removed in the meantime doesn't
            // return.
            if (std::erase(wrapper.queue, purchase))
                wrapper.queue.push_back(purchase);
        });
    return true;
}

bool PersistProductQueue::TakeUpAgain()
{
    constexpr int chances = 3;
    // Two refusals leave a purchase another chance, the third keeps it aside; failures that aren't
    // refusals don't count here. As `failed` keeps its entries, a purchase taken up again is set
    // aside at its next failure.
    std::erase_if(setAside, [this](auto& purchase) { return std::ranges::count(refused, purchase) < chances; });
    return !empty();
}

// --- What is bought without a receipt

std::shared_ptr<const PurchaseClaim> PersistProductQueue::BuyOnce(CompletedPurchase purchase)
{
    auto claim = std::make_shared<PurchaseClaim>(PurchaseClaim{std::move(purchase)});
    HeadService::Current().Start(AskOnce(claim));
    return claim;
}

engine::Routine PersistProductQueue::AskOnce(std::shared_ptr<PurchaseClaim> claim)
{
    claim->answer = co_await Send(claim->purchase);
    // A refusal settles it as not bought. After other errors it may have been bought, so it is
    // noted and not sent again.
    claim->open = claim->answer->error() != EHeadError::none && !IsRefusal(*claim->answer);
    if (claim->open)
        Current().unconfirmed.push_back(claim->purchase);
}

bool PersistProductQueue::hasUnconfirmed() const { return std::ranges::any_of(unconfirmed, &IsOwn); }
void PersistProductQueue::ForgetUnconfirmed() { std::erase_if(unconfirmed, &IsOwn); }

// --- On the disk

void PersistProductQueue::Change(const std::function<void()>& change)
{
    auto& preferences = engine::Preferences::Player();
    bool saved = preferences.Change(
        [&]
        {
            // Loading replaces the wrapper, so the change has to come after it or it would be
            // lost.
            LoadData();
            change();
            preferences.SetText(
                kDataTag, Utils::StringCipher::Encrypt(engine::ToJson(wrapper), ShopSettings::Read().queuePassPhrase));
        });
    // Just the writing is tried again: running the change twice would queue a new purchase twice.
    if (!saved && UseHalfOfTheRoom())
        saved = preferences.Save();
    if (saved)
        GiveRoomBack();
    else
        engine::Log::Error("The purchases that are still to be delivered can't be saved");
}

// What can't be read may be money: it is kept under a name of its own.
static void KeepDamaged(const std::string& stored)
{
    auto& preferences = engine::Preferences::Player();
    std::string key = std::string(kDataTag) + ".bad";
    // The same text isn't kept twice, and a different one doesn't overwrite it: the names go .bad,
    // .bad+, .bad++.
    while (preferences.Has(key) && preferences.GetText(key) != stored)
        key += "+";
    preferences.SetText(key, stored);
    engine::Log::Error("The purchases that are still to be delivered can't be read; they are kept as {}", key);
}

void PersistProductQueue::LoadData()
{
    const std::string stored = engine::Preferences::Player().GetText(kDataTag);
    if (stored.empty())
        return;
    auto text = Utils::StringCipher::Decrypt(stored, ShopSettings::Read().queuePassPhrase);
    auto read = text ? engine::FromJson<PurchaseQueueWrapper>(*text) : std::nullopt;
    if (!read)
        return KeepDamaged(stored);
    // Earlier versions also kept what has no receipt. It may have been bought: that is all one can say of it.
    auto withoutReceipt = std::ranges::stable_partition(
        read->queue, [](const CompletedPurchase& purchase) { return !purchase.payload.empty(); });
    // Copied before the erase, since the range points into the queue that is cut.
    unconfirmed.insert(unconfirmed.end(), withoutReceipt.begin(), withoutReceipt.end());
    read->queue.erase(withoutReceipt.begin(), withoutReceipt.end());
    wrapper = std::move(*read);
}
