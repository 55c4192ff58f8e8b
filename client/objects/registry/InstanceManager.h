#pragma once

#include "client/contracts/IInstanced.h"
#include "engine/scene/OneInScene.h"

namespace Game
{

// Finds the views of the objects that the server has told about, by their ids. The running game scene has one.
//     if (auto* animal = Game::InstanceManager::Current().Find<AnimalController>(id)) ...
class InstanceManager : public engine::OneInScene<InstanceManager>
{
public:
    engine::Event<uint64_t> objectRemovedEvent; // while the object can still be found

    void AddInstance(uint64_t id, IInstanced& instance); // throws when the id is taken
    bool RemoveInstance(uint64_t id);                    // false when there was none; tells so all the same

    // None for an id that is 0 or unknown, and for an object that is no T.
    template <typename T = IInstanced>
    T* Find(uint64_t id) const
    {
        auto found = id ? instances.find(id) : instances.end();
        IInstanced* instance = found == instances.end() ? nullptr : found->second.get();
        return instance ? instance->As<T>() : nullptr;
    }
    template <typename T>
    bool TryGetInstance(uint64_t id, T*& instance) const
    {
        instance = Find<T>(id);
        return instance != nullptr;
    }
    template <typename T, typename Visit>
    void ForEach(Visit visit) const
    {
        for (const auto& [id, instance] : instances)
            if (T* each = Find<T>(id))
                visit(*each);
    }

private:
    using Instances = std::unordered_map<uint64_t, engine::Lease<IInstanced>>;
    Instances instances;
    std::vector<Instances::node_type> spareNodes; // things come and go all the time
};

} // namespace Game
