#include "client/core/legacy/DataConfigManager.h"

#include "client/core/legacy/TransitionManager.h"

DataConfigManager& DataConfigManager::instance()
{
    static DataConfigManager manager;
    return manager;
}

void DataConfigManager::Update(DataConfiguration config)
{
    m_config = std::move(config);
    m_decorObjs.clear();
    for (const DeprecatedObjectDefinition& object : m_config.objectDefinitions)
        for (const BiomeChance& chance : object.chances)
            if (object.isDecoration)
            {
                auto& objects = m_decorObjs[chance.BiomeId];
                objects.emplace_back(object.id, chance.Weights + (objects.empty() ? 0 : objects.back().second));
            }

    if (TransitionManager* transitions = TransitionManager::singleton())
    {
        transitions->Clear();
        transitions->AddTransitions(m_config.transitionDefinitions);
    }
}

const DeprecatedObjectDefinition* DataConfigManager::GetObjectDefinition(int id) const
{
    auto& objects = m_config.objectDefinitions;
    auto found = std::find_if(
        objects.begin(), objects.end(), [original = GetOriginalObjectId(id)](auto& o) { return o.id == original; });
    return found == objects.end() ? nullptr : &*found;
}
