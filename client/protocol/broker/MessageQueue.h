#pragma once

#include "client/protocol/broker/MessageBroker.h"
#include "client/protocol/changes/CommitUpdates.h"

enum class Delivery
{
    WithCommit, // held back until the server's next commit
    AtOnce,
};

// Holds the change records of one connection until the server commits them, then publishes them in the order in which
// they came. Main thread only. A handler may end the session, so whoever owns the queue frees it after the call.
class MessageQueue
{
public:
    // The second argument takes the id of each world object that a commit has left without a place.
    MessageQueue(MessageBroker& broker, std::function<void(uint64_t instanceId)> recycle)
        : broker(broker), recycle(std::move(recycle))
    {
    }
    MessageQueue(const MessageQueue&) = delete;

    template <typename T>
    void AddChange(T change, Delivery delivery = Delivery::WithCommit)
    {
        if (delivery == Delivery::AtOnce)
            broker.Publish(change, *this, context);
        else
            held.push_back(std::make_unique<Change<T>>(std::move(change)));
    }

    // Publishes the opening record, if there is one, and all that was held. Then what is left without a place is
    // recycled and the commit counted. A record whose handler fails is logged and costs nothing else.
    void CommitChanges(std::optional<Protocol::Changes::InitializeCommit> opening = {});

private:
    struct HeldChange
    {
        virtual ~HeldChange() = default;
        virtual int Publish(MessageQueue& queue) = 0;
        virtual const std::type_info& type() const = 0;
    };
    template <typename T>
    struct Change : HeldChange
    {
        explicit Change(T record) : record(std::move(record)) {}
        int Publish(MessageQueue& queue) override { return queue.broker.Publish(record, queue, queue.context); }
        const std::type_info& type() const override { return typeid(T); }
        T record;
    };

    void Publish(HeldChange& change);

    MessageBroker& broker;
    std::function<void(uint64_t)> recycle;
    std::deque<std::unique_ptr<HeldChange>> held;
    MessageContext context;
};
