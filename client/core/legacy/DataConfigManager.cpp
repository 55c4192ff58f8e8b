/*
 * Keeps one configuration for the whole run and passes its transitions on to the scene's manager,
 * if there is one.
 */
#include "client/core/legacy/DataConfigManager.h"

#include "client/core/legacy/TransitionManager.h"

DataConfigManager& DataConfigManager::Current()
{
    static DataConfigManager manager;
    return manager;
}

void DataConfigManager::Update(DataConfiguration config)
{
    ownConfig = std::move(config);
    if (TransitionManager* transitions = TransitionManager::CurrentOrNone())
    {
        // AddTransitions appends, so without this the transitions of an earlier configuration
        // would still be found.
        transitions->Clear();
        transitions->AddTransitions(ownConfig.transitionDefinitions);
    }
}

const DeprecatedObjectDefinition* DataConfigManager::GetObjectDefinition(int id) const
{
    auto& objects = ownConfig.objectDefinitions;
    auto found = std::find_if(
        objects.begin(), objects.end(), [original = GetOriginalObjectId(id)](auto& o) { return o.id == original; });
    // Points into ownConfig, so it must not be kept across an Update.
    return found == objects.end() ? nullptr : &*found;
}
