/*
 * Keeps the views by id, and saves the map nodes of removed ones, so that a later view can be
 * added without allocating a new node.
 */
#include "client/objects/registry/InstanceManager.h"

namespace Game
{

void InstanceManager::AddInstance(uint64_t id, IInstanced& view)
{
    if (instances.contains(id))
        throw std::invalid_argument(fmt::format("an object with the id {} is already there", id));
    if (spareNodes.empty())
    {
        instances.emplace(id, &view);
        return;
    }
    Instances::node_type node = std::move(spareNodes.back());
    spareNodes.pop_back();
    // The key of a node can be changed only while it is outside the map.
    node.key() = id;
    node.mapped() = &view;
    instances.insert(std::move(node));
}

bool InstanceManager::RemoveInstance(uint64_t id)
{
    objectRemovedEvent(id);
    Instances::node_type node = instances.extract(id);
    if (!node)
        return false;
    spareNodes.push_back(std::move(node));
    return true;
}

} // namespace Game
