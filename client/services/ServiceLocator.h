#pragma once

#include "engine/base/Standard.h"

#include <typeindex>

namespace Game
{

// Where the services of a running session are found by their interfaces. Outside of a session there is none.
//     if (auto* player = ServiceLocator::Get<Services::IPlayerService>()) ...
class ServiceLocator
{
public:
    template <typename T>
    static void Register(T& service)
    {
        registry[typeid(T)] = &service;
    }
    template <typename T>
    static T* Get()
    {
        auto found = registry.find(typeid(T));
        return found == registry.end() ? nullptr : static_cast<T*>(found->second);
    }
    template <typename T>
    static void UnRegister()
    {
        registry.erase(typeid(T));
    }

private:
    static inline std::unordered_map<std::type_index, void*> registry;
};

} // namespace Game
