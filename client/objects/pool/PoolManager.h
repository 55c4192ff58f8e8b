#pragma once

#include "client/core/Singleton.h"
#include "client/objects/pool/ObjectPool.h"

// Keeps what is made often and thrown away often: views of objects, tiles of the ground, labels, rows of lists. There
// is a pool for each template, and the instances that wait outlive the scenes.
//     Row& row = PoolManager::instance().GetInstance(*rowTemplate);
//     PoolManager::instance().RecycleInstance(row.object());
class PoolManager : public Singleton<PoolManager>
{
public:
    static PoolManager& instance() { return *Instance(); }

    void OnCreate() override;

    ObjectPool* FindPool(const engine::SceneObject& srcTemplate) const;
    ObjectPool& GetPool(const engine::SceneObject& srcTemplate);

    // From the pool, or a new copy. It stands anywhere: give it a parent.
    engine::SceneObject& GetInstance(const engine::SceneObject& srcTemplate, bool* instantiated = nullptr);
    template <typename T>
    T& GetInstance(const T& srcTemplate, bool* instantiated = nullptr)
    {
        return *GetInstance(srcTemplate.object(), instantiated).template Get<T>();
    }

    // What has no pool is reset and destroyed.
    void RecycleInstance(engine::SceneObject& instance);
    void RecycleInstance(engine::SceneObject& instance, float delay); // in seconds

    void ClearAllInstances(const engine::SceneObject& srcTemplate);
    void Purge(); // also destroys what is out of the pools now

private:
    engine::Routine RecycleLater(engine::Lease<engine::SceneObject> instance, float delay);

    engine::SceneObject* hiddenRoot = nullptr; // those who wait stand below it, switched off
    std::unordered_map<const engine::SceneObject*, std::shared_ptr<ObjectPool>> pools;
};
