#pragma once

#include "engine/pool/ObjectPool.h"
#include "engine/scene/Singleton.h"

namespace engine
{

// Keeps what is made often and thrown away often: views of objects, tiles of the ground, labels, rows of lists. There
// is a pool for each template, and the instances that wait outlive the scenes.
//     Row& row = PoolManager::Current().GetInstance(*rowTemplate);
//     PoolManager::Current().RecycleInstance(row.object());
class PoolManager : public Singleton<PoolManager>
{
public:
    void OnCreate() override;

    ObjectPool* FindPool(const SceneObject& srcTemplate) const;
    ObjectPool& GetPool(const SceneObject& srcTemplate);

    // From the pool, or a new copy. It stands anywhere: give it a parent.
    SceneObject& GetInstance(
        const SceneObject& srcTemplate, bool* instantiated = nullptr, ObjectPool::Below below = ObjectPool::Below::Now);
    template <typename T>
    T& GetInstance(const T& srcTemplate, bool* instantiated = nullptr)
    {
        return *GetInstance(srcTemplate.object(), instantiated).template Get<T>();
    }

    // What has no pool is reset and destroyed.
    void RecycleInstance(SceneObject& instance);
    void RecycleInstance(SceneObject& instance, float delay); // in seconds

    void ClearAllInstances(const SceneObject& srcTemplate);
    void Purge(); // also destroys what is out of the pools now

private:
    Routine RecycleLater(Lease<SceneObject> instance, float delay);

    SceneObject* hiddenRoot = nullptr; // those who wait stand below it, switched off
    std::unordered_map<const SceneObject*, std::shared_ptr<ObjectPool>> pools;
};

} // namespace engine
