#pragma once

#include "engine/event/Event.h"

// A value that tells when it has changed.
//     engine::Event<int> onKarmaChanged;
//     Watched<int> karma{onKarmaChanged, 0};
template <typename T>
class Watched
{
public:
    Watched(const engine::Event<T>& changed, T value) : changed(changed), value(std::move(value)) {}
    Watched(const Watched&) = delete;

    const T& operator()() const { return value; }
    void operator()(T newValue)
    {
        if (value == newValue)
            return;
        value = std::move(newValue);
        changed(value);
    }
    void Keep(T newValue) { value = std::move(newValue); } // tells nobody

private:
    const engine::Event<T>& changed;
    T value;
};
