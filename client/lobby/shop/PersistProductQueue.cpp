#include "client/lobby/shop/PersistProductQueue.h"

#include "client/core/cipher/StringCipher.h"
#include "engine/content/Templates.h"
#include "engine/store/Json.h"
#include "engine/store/Preferences.h"

static constexpr const char* kDataTag = "ThqxlzauyGhsujjdCcrmyjzDhktz";

struct ShopSettings
{
    std::string queuePassPhrase;
    void Describe(engine::Fields& fields) { fields("queuePassPhrase", queuePassPhrase); }
};

static std::string PassPhrase()
{
    ShopSettings settings;
    engine::Templates::Current().ReadRecord("Shop", settings);
    return settings.queuePassPhrase;
}

void PersistProductQueue::OnCreate()
{
    engine::Preferences::Player().Change([this] { LoadData(); });
}

const CompletedPurchase* PersistProductQueue::Next() const
{
    auto next = std::ranges::find_if(
        wrapper.queue, [this](const CompletedPurchase& each) { return !std::ranges::count(setAside, each); });
    return next == wrapper.queue.end() ? nullptr : &*next;
}

void PersistProductQueue::Enqueue(CompletedPurchase data)
{
    Change([&](auto& queue) { queue.push_back(std::move(data)); });
}

void PersistProductQueue::Dequeue()
{
    EndClaim();
    if (empty())
        return;
    firstWasRefused = false;
    Change([done = Peek()](auto& queue) { std::erase(queue, done); });
}

bool PersistProductQueue::SetAsideWhenRefusedAgain()
{
    if (empty() || !std::exchange(firstWasRefused, !firstWasRefused))
        return false;
    setAside.push_back(Peek());
    Change(
        [this](auto& queue) // the next run begins with the others
        {
            if (std::erase(queue, setAside.back()))
                queue.push_back(setAside.back());
        });
    return true;
}

bool PersistProductQueue::BeginClaim()
{
    if (!claiming.try_lock())
        return false;
    engine::Preferences::Player().Change([this] { LoadData(); });
    if (empty())
        EndClaim();
    return !empty();
}

void PersistProductQueue::Change(const std::function<void(std::vector<CompletedPurchase>&)>& change)
{
    auto& preferences = engine::Preferences::Player();
    const bool saved = preferences.Change(
        [&]
        {
            LoadData();
            change(wrapper.queue);
            preferences.SetText(kDataTag, Utils::StringCipher::Encrypt(engine::ToJson(wrapper), PassPhrase()));
        });
    if (!saved)
        engine::Log::Error("The purchases that are still to be delivered can't be saved");
}

// What can't be read may be money: it is kept under a name of its own.
static void SetAside(const std::string& stored)
{
    auto& preferences = engine::Preferences::Player();
    std::string key = std::string(kDataTag) + ".bad";
    while (preferences.Has(key) && preferences.GetText(key) != stored)
        key += "+";
    preferences.SetText(key, stored);
    engine::Log::Error("The purchases that are still to be delivered can't be read; they are kept as {}", key);
}

void PersistProductQueue::LoadData()
{
    const std::string stored = engine::Preferences::Player().GetText(kDataTag);
    auto text = stored.empty() ? std::nullopt : Utils::StringCipher::Decrypt(stored, PassPhrase());
    auto read = text ? engine::FromJson<PurchaseQueueWrapper>(*text) : std::nullopt;
    if (!read && !stored.empty())
        SetAside(stored);
    wrapper = read.value_or(PurchaseQueueWrapper());
}
