#pragma once

#include "client/objects/pool/PooledObject.h"

// The instances of one template. The one that came back last goes out first.
class ObjectPool : public std::enable_shared_from_this<ObjectPool>
{
public:
    explicit ObjectPool(const engine::SceneObject& srcTemplate) : m_srcTemplate(&srcTemplate) {}

    engine::SceneObject& GetInstance();
    void RecycleInstance(PooledObject& pooled, engine::SceneObject& hiddenRoot);
    void ClearAllInstances();
    int instances() const { return int(m_instances.size()); } // ever made, and not cleared

private:
    const engine::SceneObject* m_srcTemplate;
    std::vector<engine::Ref<PooledObject>> m_available;
    std::vector<engine::Ref<PooledObject>> m_instances;
};
