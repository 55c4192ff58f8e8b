#pragma once

#include "client/protocol/broker/MessageBroker.h"

// Subscribes its owner's handlers to change records for as long as it lives. Make it the owner's last member.
class Subscriptions
{
public:
    explicit Subscriptions(MessageBroker& broker) : broker(broker) {}
    Subscriptions(const Subscriptions&) = delete;
    ~Subscriptions()
    {
        for (auto& end : ends)
            end();
    }

    template <typename Record, typename Object, typename Class>
    void Add(Object* object, void (Class::*handler)(const MessagePayload<Record>&))
    {
        broker.Subscribe(object, handler);
        ends.push_back([this, object, handler] { broker.Unsubscribe(object, handler); });
    }

private:
    MessageBroker& broker;
    std::vector<std::function<void()>> ends;
};
