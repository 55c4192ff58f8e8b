#pragma once

#include "client/contracts/FrameCounter.h"
#include "client/objects/changes/PreUpdateManager.h"

// A change that has to wait for something. Data is what it changes.
template <typename Data>
struct DeferrableChange
{
    int commitId = 0;

    virtual ~DeferrableChange() = default;
    virtual void Execute(Data& data) = 0;
    virtual bool IsReady(Data& data, bool first) = 0; // first: asked when it is handed in
};

// One that waits at least for the server's next commit.
template <typename Data>
struct FrameChange : DeferrableChange<Data>
{
    bool IsReady(Data& data, bool first) override
    {
        return FrameCounter::ticks() != startTicks && IsReadyInFrame(data, first);
    }
    virtual bool IsReadyInFrame(Data& data, bool first) = 0;

private:
    uint32_t startTicks = FrameCounter::ticks();
};

// Carries changes out in the order in which they were handed in, each as soon as it is ready. Derive Data from it.
template <typename Data>
class ChangeStream : public engine::Component
{
public:
    using Change = DeferrableChange<Data>;

    void OnEnable() override
    {
        if (auto* manager = PreUpdateManager::CurrentOrNone())
            beginningOfFrame = manager->preUpdateEvent.Add([this] { PreUpdate(); });
    }
    void OnDisable() override { beginningOfFrame.Disconnect(); }

    void Commit(std::unique_ptr<Change> change)
    {
        change->commitId = ++counter;
        if (change->IsReady(data(), true) && waiting.empty())
            change->Execute(data());
        else
            waiting.push_back(std::move(change));
    }

    bool hasPendingCommit() const { return !waiting.empty(); }
    int pendingCommitId() const { return waiting.front()->commitId; }
    int latestCommitId() const { return counter; }
    std::unique_ptr<Change> TryDequeuePendingCommit() // without carrying it out; none when there is none
    {
        if (waiting.empty())
            return nullptr;
        auto change = std::move(waiting.front());
        waiting.pop_front();
        return change;
    }

private:
    Data& data() { return static_cast<Data&>(*this); }
    void PreUpdate()
    {
        while (!waiting.empty() && waiting.front()->IsReady(data(), false))
            TryDequeuePendingCommit()->Execute(data());
    }

    std::deque<std::unique_ptr<Change>> waiting;
    int counter = 0;
    engine::Connection beginningOfFrame;
};
