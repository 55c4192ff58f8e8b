#pragma once

#include "client/lobby/shop/CompletedPurchase.h"
#include "engine/scene/Singleton.h"

// What has been paid and not yet been delivered, oldest first. It is on the disk before anything else happens, and
// stays there until the head server has answered for it: through lost connections, scene changes and restarts.
class PersistProductQueue : public engine::Singleton<PersistProductQueue>
{
public:
    void OnCreate() override { LoadData(); }

    bool empty() const { return wrapper.queue.empty(); }
    const CompletedPurchase& Peek() const { return wrapper.queue.front(); }
    void Enqueue(CompletedPurchase data);
    void Dequeue(); // the first one

private:
    void LoadData();
    void SaveData() const;

    struct PurchaseQueueWrapper
    {
        std::vector<CompletedPurchase> queue;
        void Describe(engine::Fields& fields) { fields("queue", queue); }
    };
    PurchaseQueueWrapper wrapper;
};
