#pragma once

#include "engine/pool/PooledObject.h"

namespace engine
{

// The instances of one template. The one that came back last goes out first.
class ObjectPool : public std::enable_shared_from_this<ObjectPool>
{
public:
    explicit ObjectPool(const SceneObject& srcTemplate) : m_srcTemplate(&srcTemplate) {}

    SceneObject& GetInstance();
    void RecycleInstance(PooledObject& pooled, SceneObject& hiddenRoot);
    void ClearAllInstances();
    int instances() const { return int(m_instances.size()); } // ever made, and not cleared

private:
    const SceneObject* m_srcTemplate;
    std::vector<Ref<PooledObject>> m_available;
    std::vector<Ref<PooledObject>> m_instances;
};

} // namespace engine
