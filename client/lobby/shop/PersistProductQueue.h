#pragma once

#include "client/lobby/shop/CompletedPurchase.h"
#include "engine/scene/Singleton.h"

// What has been paid and not yet been delivered, oldest first. It is on the disk before anything else happens, and
// stays there until the head server has answered for it: through lost connections, scene changes and restarts.
class PersistProductQueue : public engine::Singleton<PersistProductQueue>
{
public:
    void OnCreate() override { LoadData(); }

    bool empty() const { return wrapper.queue.size() == setAside; }
    const CompletedPurchase& Peek() const { return wrapper.queue.front(); }
    void Enqueue(CompletedPurchase data);
    void Dequeue(); // the first one

    // The head server has refused to deal with the first one. It gets a second chance; then it is set aside until the
    // next run, as it would keep the player from all that he pays for later. False while it stays the first.
    bool SetAsideWhenRefusedAgain();

private:
    void LoadData();
    void SaveData() const;

    struct PurchaseQueueWrapper
    {
        std::vector<CompletedPurchase> queue;
        void Describe(engine::Fields& fields) { fields("queue", queue); }
    };
    PurchaseQueueWrapper wrapper;
    size_t setAside = 0; // so many at the end
    bool firstWasRefused = false;
};
