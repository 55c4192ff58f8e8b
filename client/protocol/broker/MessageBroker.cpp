#include "client/protocol/broker/MessageBroker.h"

// The handler that is already there, or a new one.
std::shared_ptr<MessageBroker::Handler>& MessageBroker::Place(
    std::type_index type, const void* object, const MethodBytes& method)
{
    std::shared_ptr<Handlers>& handlers = subscribers[type];
    if (!handlers)
        handlers = std::make_shared<Handlers>();
    for (auto& handler : *handlers)
        if (!handler->removed && handler->object == object && handler->method == method)
            return handler;
    handlers->push_back(std::make_shared<Handler>());
    handlers->back()->object = object;
    handlers->back()->method = method;
    return handlers->back();
}

int MessageBroker::Publish(std::type_index type, const void* payload)
{
    auto found = subscribers.find(type);
    if (found == subscribers.end())
        return 0;
    if (found->second.use_count() == 1)
        std::erase_if(*found->second, [](auto& handler) { return handler->removed; });

    // A handler may add and remove others, itself, or all of them: the list lives and keeps its places until the end.
    std::shared_ptr<Handlers> handlers = found->second;
    int count = 0;
    for (size_t i = 0; i < handlers->size(); i++)
        if (Handler& handler = *(*handlers)[i]; !handler.removed)
        {
            handler.call(payload);
            count++;
        }
    return count;
}

void MessageBroker::Dispose()
{
    for (auto& [type, handlers] : subscribers)
        for (auto& handler : *handlers)
            handler->removed = true;
    subscribers.clear();
}
