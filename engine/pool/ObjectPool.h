#pragma once

#include "engine/pool/PooledObject.h"

namespace engine
{

// The instances of one template. The one that came back last goes out first.
class ObjectPool : public std::enable_shared_from_this<ObjectPool>
{
public:
    explicit ObjectPool(const SceneObject& srcTemplate) : m_srcTemplate(&srcTemplate) {}

    // A new one comes with all that is below it, or alone: then CopyRest has to follow.
    enum class Below
    {
        Now,
        Later
    };
    SceneObject& GetInstance(Below below = Below::Now);
    void RecycleInstance(PooledObject& pooled, SceneObject& hiddenRoot);
    void ClearAllInstances();
    int instances() const { return int(m_instances.size()); } // ever made, and not cleared

private:
    const SceneObject* m_srcTemplate;
    std::vector<Ref<PooledObject>> m_available;
    std::vector<Ref<PooledObject>> m_instances;
};

} // namespace engine
