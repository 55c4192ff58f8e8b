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

void PersistProductQueue::Enqueue(CompletedPurchase data)
{
    wrapper.queue.insert(wrapper.queue.end() - ptrdiff_t(setAside), std::move(data));
    SaveData();
}

void PersistProductQueue::Dequeue()
{
    if (empty())
        return;
    wrapper.queue.erase(wrapper.queue.begin());
    firstWasRefused = false;
    SaveData();
}

bool PersistProductQueue::SetAsideWhenRefusedAgain()
{
    if (empty() || !std::exchange(firstWasRefused, !firstWasRefused))
        return false;
    std::rotate(wrapper.queue.begin(), wrapper.queue.begin() + 1, wrapper.queue.end());
    setAside++;
    SaveData();
    return true;
}

void PersistProductQueue::SaveData() const
{
    auto& preferences = engine::Preferences::Player();
    preferences.SetText(kDataTag, Utils::StringCipher::Encrypt(engine::ToJson(wrapper), PassPhrase()));
    if (!preferences.Save())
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
    preferences.Save();
    engine::Log::Error("The purchases that are still to be delivered can't be read; they are kept as {}", key);
}

void PersistProductQueue::LoadData()
{
    const std::string stored = engine::Preferences::Player().GetText(kDataTag);
    if (stored.empty())
        return;
    auto text = Utils::StringCipher::Decrypt(stored, PassPhrase());
    auto read = text ? engine::FromJson<PurchaseQueueWrapper>(*text) : std::nullopt;
    if (read)
        wrapper = std::move(*read);
    else
        SetAside(stored);
}
