/*
 * Hands out copies of a template and takes them back: m_available holds those that wait,
 * m_instances also those in use.
 */
#include "engine/pool/ObjectPool.h"

#include "engine/base/Log.h"
#include "engine/scene/Runtime.h"

namespace engine
{

SceneObject& ObjectPool::GetInstance(Below below)
{
    while (!m_available.empty())
    {
        Ref<PooledObject> latest = std::move(m_available.back());
        m_available.pop_back();
        if (!latest) // went with its scene
            continue;
        latest->inPool(false);
        latest->object().active(true);
        return latest->object();
    }
    SceneObject& copy = below == Below::Now ? Copy(*m_srcTemplate) : CopyAlone(*m_srcTemplate);
    auto& pooled = copy.Add<PooledObject>();
    // weak_from_this finds the pool only while a shared_ptr owns it, as PoolManager::GetPool
    // arranges.
    pooled.source = weak_from_this();
    m_instances.push_back(&pooled);
    return copy;
}

void ObjectPool::RecycleInstance(PooledObject& pooled, SceneObject& hiddenRoot)
{
    SceneObject& instance = pooled.object();
    if (pooled.inPool())
    {
        Log::Error("Try to recycle an already recycled object ({}).", instance.name);
        return;
    }
    // Switched off first, so that OnDisable runs before inPool resets the parts and ends the
    // leases.
    instance.active(false);
    pooled.inPool(true);
    instance.SetParent(&hiddenRoot, Placement::KeepLocal);
    m_available.emplace_back(&pooled);
}

void ObjectPool::ClearAllInstances()
{
    // The list is emptied before the first Destroy, so the loop walks a list that nothing else can
    // change.
    for (auto& pooled : std::exchange(m_instances, {}))
        if (pooled)
            Destroy(&pooled->object());
    m_available.clear();
}

} // namespace engine
