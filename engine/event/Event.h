#pragma once

#include "engine/event/Connection.h"

namespace engine
{

// Tells its listeners, in the order in which they were added. Each raise walks a snapshot: a listener added
// meanwhile waits for the next raise, one removed meanwhile is skipped, and the event itself may be destroyed.
// A failing listener ends the raise and the raiser sees the failure.
//     Event<int> changed;
//     Connection connection = changed.Add([](int value) { ... });
//     changed(5);
// Components listen with Component::Listen, which ends with the component.
template <typename... Args>
class Event
{
public:
    Event() = default;
    Event(const Event&) {} // a copied object starts with no listeners
    Event& operator=(const Event&) { return *this; }

    [[nodiscard]] Connection Add(std::function<void(Args...)> call) { return Connection(Append(std::move(call))); }

    // For listeners that remove themselves with the same object and method. The caller sees to the lifetime.
    template <typename T, typename Class>
    Connection Add(T* object, void (Class::*method)(Args...))
    {
        auto entry = Append([object, method](Args... args) { (object->*method)(static_cast<Args>(args)...); });
        entry->object = object;
        entry->method = Bytes(method);
        return Connection(entry);
    }

    // Removes the oldest listener with this object and method.
    template <typename T, typename Class>
    void Remove(T* object, void (Class::*method)(Args...))
    {
        if (!entries)
            return;
        for (auto& entry : *entries)
            if (!entry->removed && entry->object == object && entry->method == Bytes(method))
            {
                entry->removed = true;
                return;
            }
    }

    void RemoveAll()
    {
        if (entries)
            for (auto& entry : *entries)
                entry->removed = true;
    }

    void operator()(Args... args) const { Raise(Snapshot(), args...); }

    int count() const
    {
        return entries ? int(std::count_if(entries->begin(), entries->end(), [](auto& e) { return !e->removed; })) : 0;
    }

protected:
    struct Entry : ListenerEntry
    {
        std::function<void(Args...)> call;
    };
    using Entries = std::vector<std::shared_ptr<Entry>>;

    std::shared_ptr<const Entries> Snapshot() const { return entries; }
    static void Raise(const std::shared_ptr<const Entries>& snapshot, Args... args)
    {
        if (!snapshot)
            return;
        for (size_t i = 0, count = snapshot->size(); i < count; i++)
            if (const Entry& entry = *(*snapshot)[i]; !entry.removed)
                entry.call(args...);
    }

private:
    template <typename Method>
    static std::array<std::byte, 16> Bytes(Method method)
    {
        std::array<std::byte, 16> bytes{};
        static_assert(sizeof(method) <= sizeof(bytes));
        std::memcpy(bytes.data(), &method, sizeof(method));
        return bytes;
    }

    std::shared_ptr<Entry> Append(std::function<void(Args...)> call)
    {
        auto entry = std::make_shared<Entry>();
        entry->call = std::move(call);

        // A raise may be walking the list: then the change goes into a new one.
        if (!entries)
            entries = std::make_shared<Entries>();
        else if (entries.use_count() > 1)
            entries = std::make_shared<Entries>(*entries);
        std::erase_if(*entries, [](auto& e) { return e->removed; });
        entries->push_back(entry);
        return entry;
    }

    std::shared_ptr<Entries> entries;
};

} // namespace engine
