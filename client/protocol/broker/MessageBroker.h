#pragma once

#include "client/protocol/broker/MessageContext.h"
#include "engine/event/Connection.h"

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
//     subscriptions = broker.Subscribe(this, &MissionService::OnMissionUpdate, &MissionService::OnMissionDefinitions);
//     void MissionService::OnMissionUpdate(const MessagePayload<MissionUpdate>& message);
//     std::vector<engine::Connection> subscriptions; // the owner's last member
// Unlike an event's, a handler that is added while a record is published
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
    [[nodiscard]] engine::Connection Subscribe(Object* object, void (Class::*method)(const MessagePayload<T>&))
    {
        std::shared_ptr<Handler>& handler = Place(typeid(T), object, Bytes(method));
        if (!handler->call)
            handler->call = [object, method](const void* payload)
            { (object->*method)(*static_cast<const MessagePayload<T>*>(payload)); };
        return engine::Connection(handler);
    }

    template <typename Object, typename... Methods>
        requires(sizeof...(Methods) > 1)
    [[nodiscard]] std::vector<engine::Connection> Subscribe(Object* object, Methods... methods)
    {
        std::vector<engine::Connection> connections;
        (connections.push_back(Subscribe(object, methods)), ...);
        return connections;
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
    using MethodBytes = std::array<std::byte, 16>;
    struct Handler : engine::ListenerEntry // a removed one is taken out when no record is on its way through the list
    {
        std::function<void(const void* payload)> call;
    };
    using Handlers = std::vector<std::shared_ptr<Handler>>;

    template <typename Method>
    static MethodBytes Bytes(Method method)
    {
        MethodBytes bytes{};
        static_assert(sizeof(method) <= sizeof(bytes));
        std::memcpy(bytes.data(), &method, sizeof(method));
        return bytes;
    }

    std::shared_ptr<Handler>& Place(std::type_index type, const void* object, const MethodBytes& method);
    int Publish(std::type_index type, const void* payload);

    std::unordered_map<std::type_index, std::shared_ptr<Handlers>> subscribers;
};
