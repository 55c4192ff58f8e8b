#include "client/protocol/broker/MessageBroker.h"

MessageBroker::Handler* MessageBroker::Find(Handlers* handlers, const Key& key)
{
    for (auto& handler : *handlers)
        if (!handler->removed && handler->key == key)
            return handler.get();
    return nullptr;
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
