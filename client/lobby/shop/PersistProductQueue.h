#pragma once

#include "client/lobby/shop/CompletedPurchase.h"
#include "engine/scene/Singleton.h"
#include "engine/store/DataFolder.h"
#include "engine/store/FileLock.h"

// What has been paid and not yet been delivered, oldest first. It is on the disk before anything else happens, and
// stays there until the head server has answered for it: through lost connections, scene changes and restarts. The game
// may run twice: every change begins with what is on the disk.
class PersistProductQueue : public engine::Singleton<PersistProductQueue>
{
public:
    void OnCreate() override;

    bool empty() const { return !Next(); }
    const CompletedPurchase& Peek() const { return *Next(); }
    void Enqueue(CompletedPurchase data);
    void Dequeue(); // the first one

    // One program claims at a time, from what is left by then. False when another does, or has.
    bool BeginClaim();
    void EndClaim() { claiming.unlock(); }

    // The head server has refused to deal with the first one. It gets a second chance; then it is set aside until the
    // next run, as it would keep the player from all that he pays for later. False while it stays the first.
    bool SetAsideWhenRefusedAgain();

private:
    struct PurchaseQueueWrapper
    {
        std::vector<CompletedPurchase> queue;
        void Describe(engine::Fields& fields) { fields("queue", queue); }
    };

    const CompletedPurchase* Next() const; // none when all are set aside
    void Change(const std::function<void(std::vector<CompletedPurchase>&)>& change);
    void LoadData();

    PurchaseQueueWrapper wrapper;
    std::vector<CompletedPurchase> setAside;
    bool firstWasRefused = false;
    engine::FileLock claiming{engine::DataFolder() / "claim.lock"};
};
