/*
 * Maps the ids of the world's objects to their views, one view an id, through the manager that was
 * created while none was set.
 */
#include "client/core/InstanceManager.h"

namespace Game
{

static engine::Ref<InstanceManager> instance;

InstanceManager* InstanceManager::Instance() { return instance.get(); }

void InstanceManager::OnCreate()
{
    if (!instance)
        instance = this;
}

void InstanceManager::AddInstance(uint64_t id, IInstanced& view)
{
    if (!_instances.try_emplace(id, &view).second)
        throw std::invalid_argument(fmt::format("an object with the id {} is already there", id));
}

bool InstanceManager::RemoveInstance(uint64_t id)
{
    // Raised before the entry goes, so listeners can still find the view; raised for unknown ids
    // too.
    objectRemovedEvent(id);
    return _instances.erase(id) > 0;
}

} // namespace Game
