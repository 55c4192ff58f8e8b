/*
 * Finds or makes the pool for a template, keyed by the template's address, and passes requests on
 * to it. On the way back an instance finds its pool through its PooledObject, not through the map.
 */
#include "engine/pool/PoolManager.h"

namespace engine
{

void PoolManager::OnCreate()
{
    object().name = "RootForPooledObjects";
    hiddenRoot = &NewObject("SecondRootDeactivated", &object());
    hiddenRoot->active(false);
}

ObjectPool* PoolManager::FindPool(const SceneObject& srcTemplate) const
{
    auto found = pools.find(&srcTemplate);
    return found == pools.end() ? nullptr : found->second.get();
}

ObjectPool& PoolManager::GetPool(const SceneObject& srcTemplate)
{
    std::shared_ptr<ObjectPool>& pool = pools[&srcTemplate];
    if (!pool)
        pool = std::make_shared<ObjectPool>(srcTemplate);
    return *pool;
}

SceneObject& PoolManager::GetInstance(const SceneObject& srcTemplate, bool* instantiated, ObjectPool::Below below)
{
    ObjectPool& pool = GetPool(srcTemplate);
    // The count grows only when a copy is made: 3 before and 4 after means new, 3 and 3 means
    // reused.
    int before = pool.instances();
    SceneObject& instance = pool.GetInstance(below);
    if (instantiated)
        *instantiated = pool.instances() > before;
    return instance;
}

void PoolManager::RecycleInstance(SceneObject& instance)
{
    auto* pooled = instance.Get<PooledObject>();
    // lock also gives null when the pool is gone after Purge; such an instance is reset and
    // destroyed like one that never had a pool.
    if (auto pool = pooled ? pooled->source.lock() : nullptr)
        return pool->RecycleInstance(*pooled, *hiddenRoot);
    PooledObject::ResetTree(instance);
    Destroy(&instance);
}

void PoolManager::RecycleInstance(SceneObject& instance, float delay) { Start(RecycleLater(&instance, delay)); }

Routine PoolManager::RecycleLater(Lease<SceneObject> instance, float delay)
{
    // An instance that returns to its pool during the wait has its leases ended by inPool, so it
    // isn't recycled twice.
    co_await Seconds(std::max(delay, 0.f));
    if (instance)
        RecycleInstance(*instance);
}

void PoolManager::ClearAllInstances(const SceneObject& srcTemplate)
{
    if (ObjectPool* pool = FindPool(srcTemplate))
        pool->ClearAllInstances();
}

void PoolManager::Purge()
{
    for (auto& [srcTemplate, pool] : std::exchange(pools, {}))
        pool->ClearAllInstances();
}

} // namespace engine
