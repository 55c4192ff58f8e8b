#pragma once

#include "client/china/stores/Store.h"

// Stands in for a store that can bring back what was bought before. Every second time it fails.
class RestoringStore : public Store<RestoringStore>
{
public:
    std::string id() const override { return "restoring"; }
    bool isSystemOn() const override { return false; }
    bool isInitializationComplete() const override { return true; }
    void OnPurchaseClicked(const std::string&, Success, Failure failed) override
    {
        failed(StoreFailureReason::PurchasingUnavailable);
    }
    bool RestoreTransactions(std::function<void(bool restored)> done) override
    {
        tweens().After(*this, 0.5, [this, done = std::move(done)] { done(works = !works); });
        return true;
    }

private:
    bool works = false;
};
