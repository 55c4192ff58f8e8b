#pragma once

#include "client/lobby/shop/PurchaseClaim.h"
#include "engine/scene/Singleton.h"
#include "engine/store/DataFolder.h"
#include "engine/store/FileLock.h"

// What has been paid and not yet been delivered, oldest first. It is on the disk before anything else happens, and
// stays there until the head server has answered for it: through lost connections, scene changes and restarts. Several
// accounts may have something there, and several programs use it; each account meets its own alone.
// Only receipts are kept so. Without one the price is taken by the very request that delivers: sent again, it would buy
// the same thing again.
class PersistProductQueue : public engine::Singleton<PersistProductQueue>
{
public:
    void OnCreate() override;

    // Before somebody pays. The room stays taken until all is delivered: who can't write any more by then would be
    // brought the same things again by the next run. False when there is none: then nobody should pay.
    static bool KeepRoom();
    void GiveRoomBack(); // when he hasn't paid after all

    bool empty() const { return !First(); }
    const CompletedPurchase& Peek() const { return *First(); }
    void Enqueue(CompletedPurchase data);
    void Dequeue(CompletedPurchase purchase);

    // Asks the head server to deliver the first one. This goes on without the lobby, so that no answer is lost. None
    // while another claim is under way.
    std::shared_ptr<const PurchaseClaim> ClaimFirst();

    // Buys what needs no receipt. It goes out once, whatever comes of it.
    static std::shared_ptr<const PurchaseClaim> BuyOnce(CompletedPurchase purchase);
    // Whether nobody knows what came of such a purchase, until the player has been told.
    bool hasUnconfirmed() const;
    void ForgetUnconfirmed();

    // Gives a last chance in this run to what was set aside. False when there is nothing to claim.
    bool TakeUpAgain();

    // One program claims at a time, from what is left by then. False when another does, or has.
    bool BeginClaim();
    void EndClaim() { claiming.unlock(); }

private:
    const CompletedPurchase* First() const;
    static engine::Routine Ask(std::shared_ptr<PurchaseClaim> claim);
    static engine::Routine AskOnce(std::shared_ptr<PurchaseClaim> claim);
    bool IsDone(const PurchaseClaim& claim);
    void Change(const std::function<void()>& change);
    void LoadData();

    struct PurchaseQueueWrapper
    {
        std::vector<CompletedPurchase> queue;
        void Describe(engine::Fields& fields) { fields(NAMED(queue)); }
    };
    PurchaseQueueWrapper wrapper;
    std::vector<CompletedPurchase> unconfirmed;
    // What the head server fails on gets a second chance; then it is set aside until the next run, as it would keep the
    // player from all that he pays for later.
    std::vector<CompletedPurchase> failed, refused, setAside; // refused: once for each time
    engine::FileLock claiming{engine::DataFolder() / "claim.lock"};
    bool isClaiming = false;
};
