/*
 * Delivers a commit's records one by one, logging standard exceptions under the readable name of
 * the record's type. Handlers note displaced objects in the shared context, and those still listed
 * once the queue is empty go to the recycler.
 */
#include "client/protocol/broker/MessageQueue.h"

#include "client/contracts/FrameCounter.h"
#include "engine/base/Log.h"

#include <cxxabi.h>

static std::string NameOf(const std::type_info& type)
{
    // The demangled name comes from malloc, hence std::free.
    std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), std::free);
    return name ? name.get() : type.name();
}

// One record's or object's failure costs nothing else of the commit.
template <typename Work>
static void Guard(const std::type_info& type, Work work)
{
    try
    {
        work();
    }
    catch (const std::exception& e)
    {
        engine::Log::Error("{} was not dealt with: {}", NameOf(type), e.what());
    }
}

void MessageQueue::CommitChanges(std::optional<Protocol::Changes::InitializeCommit> opening)
{
    if (opening)
    {
        Change record(*std::move(opening));
        Publish(record);
    }
    // A record that a handler holds back meanwhile joins the end and still goes out in this
    // commit, so the loop tests the queue afresh each time.
    while (!held.empty())
    {
        auto change = std::move(held.front());
        held.pop_front();
        Publish(*change);
    }

    std::vector<uint64_t> dangling = context.danglingInstances(); // recycling may change the list
    for (uint64_t id : dangling)
        Guard(typeid(MessageContext), [&] { recycle(id); });
    context.Clear();
    FrameCounter::Tick();
}

void MessageQueue::Publish(HeldChange& change)
{
    Guard(change.type(),
        [&]
        {
            if (change.Publish(*this) == 0)
                engine::Log::Warning("No handlers found for message:'{}", NameOf(change.type()));
        });
}
