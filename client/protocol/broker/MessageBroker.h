#pragma once

#include "client/protocol/broker/MessageContext.h"

#include <typeindex>

class MessageQueue;

// A change record on its way to a handler. It lasts for the call only.
template <typename T>
struct MessagePayload
{
    const T& What;
    MessageQueue& Who; // the connection's
    std::chrono::system_clock::time_point When;
    MessageContext& Context; // of the commit
};

// Hands the server's change records to whoever has subscribed to their type, in the order of subscribing:
//     broker.Subscribe(this, &MissionService::OnMissionUpdate);
//     void MissionService::OnMissionUpdate(const MessagePayload<MissionUpdate>& message);
// Subscribers unsubscribe before they go. Unlike an event's, a handler that is added while a record is published
// still gets that record, and the same handler is never there twice.
class MessageBroker
{
public:
    static MessageBroker& Current()
    {
        static MessageBroker instance;
        return instance;
    }

    template <typename T, typename Object, typename Class>
    void Subscribe(Object* object, void (Class::*method)(const MessagePayload<T>&))
    {
        std::shared_ptr<Handlers>& handlers = subscribers[typeid(T)];
        if (!handlers)
            handlers = std::make_shared<Handlers>();
        if (Find(handlers.get(), KeyOf(object, method)))
            return;
        handlers->push_back(std::make_unique<Handler>());
        handlers->back()->key = KeyOf(object, method);
        handlers->back()->call = [object, method](const void* payload)
        { (object->*method)(*static_cast<const MessagePayload<T>*>(payload)); };
    }

    template <typename T, typename Object, typename Class>
    void Unsubscribe(Object* object, void (Class::*method)(const MessagePayload<T>&))
    {
        auto found = subscribers.find(typeid(T));
        if (found != subscribers.end())
            if (Handler* handler = Find(found->second.get(), KeyOf(object, method)))
                handler->removed = true;
    }

    // How many handlers got the record. The first one that fails ends it, and the caller sees the failure.
    template <typename T>
    int Publish(const T& message, MessageQueue& source, MessageContext& context)
    {
        MessagePayload<T> payload{message, source, std::chrono::system_clock::now(), context};
        return Publish(typeid(T), &payload);
    }

    void Dispose(); // drops every subscription

private:
    struct Key
    {
        const void* object = nullptr;
        std::array<std::byte, 16> method{};
        bool operator==(const Key&) const = default;
    };
    struct Handler
    {
        Key key;
        std::function<void(const void* payload)> call;
        bool removed = false; // taken out when no record is on its way through the list
    };
    using Handlers = std::vector<std::unique_ptr<Handler>>;

    template <typename Class, typename Method>
    static Key KeyOf(Class* object, Method method)
    {
        Key key{.object = object};
        static_assert(sizeof(method) <= sizeof(key.method));
        std::memcpy(key.method.data(), &method, sizeof(method));
        return key;
    }

    static Handler* Find(Handlers* handlers, const Key& key);
    int Publish(std::type_index type, const void* payload);

    std::unordered_map<std::type_index, std::shared_ptr<Handlers>> subscribers;
};
