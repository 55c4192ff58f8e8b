#pragma once

#include "engine/base/Standard.h"

namespace engine
{

// What an event knows of one listener, whatever the event's arguments are.
struct ListenerEntry
{
    bool removed = false;
    const void* object = nullptr; // with the method, tells equal listeners; none for a plain function
    std::array<std::byte, 16> method{};

    ListenerEntry() { live++; }
    virtual ~ListenerEntry() { live--; }
    static inline std::atomic<int> live = 0; // in all events together
};

// Holds a listener in its event: the listener is removed when this goes. It may outlive the event.
class Connection
{
public:
    Connection() = default;
    explicit Connection(const std::shared_ptr<ListenerEntry>& entry) : entry(entry) {}
    Connection(Connection&& other) noexcept : entry(std::exchange(other.entry, {})) {}
    Connection& operator=(Connection&& other) noexcept
    {
        Disconnect();
        entry = std::exchange(other.entry, {});
        return *this;
    }
    ~Connection() { Disconnect(); }

    void Disconnect()
    {
        if (auto listener = entry.lock())
            listener->removed = true;
        entry.reset();
    }
    // The listener stays for as long as its event.
    void Release() { entry.reset(); }
    bool connected() const
    {
        auto listener = entry.lock();
        return listener && !listener->removed;
    }

private:
    std::weak_ptr<ListenerEntry> entry;
};

} // namespace engine
