#pragma once

#include "engine/base/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Runtime.h"

// A manager of which there is one: that of the scene, or else one that is made when it is first asked for and
// outlives scene changes. Once it has been destroyed there is none for the rest of the run, so never put one into a
// scene that ends before the program. Other threads may only read it.
//     class ReplayManager : public Singleton<ReplayManager> { ... };      ReplayManager::Instance()->Record();
template <typename T>
class Singleton : public engine::Component
{
public:
    static T* Instance()
    {
        std::lock_guard guard(lock);
        if (gone && gone == &engine::Runtime::Current())
        {
            engine::Log::Warning(
                "[Singleton] Instance '{}' already destroyed on application quit. Won't create again - "
                "returning null.",
                engine::ComponentType::Of<T>().name);
            return nullptr;
        }
        if (!instance)
        {
            if (engine::Runtime::Current().Count<T>() > 1)
                engine::Log::Error("[Singleton] Something went really wrong  - there should never be more than 1 "
                                   "singleton! Reopening the scene might fix it.");
            instance = engine::Runtime::Current().Find<T>();
            if (!instance)
                CreateIfNotExist();
        }
        return instance.get();
    }

    static void CreateIfNotExist()
    {
        if (instance)
            return;
        engine::SceneObject& carrier = engine::NewObject(engine::ComponentType::Of<T>().name);
        engine::Runtime::Current().KeepAcrossScenes(carrier);
        instance = &carrier.Add<T>();
    }

    void OnDestroy() override
    {
        if (instance.get() == this)
            gone = &engine::Runtime::Current();
    }

private:
    static inline std::recursive_mutex lock;
    static inline engine::Ref<T> instance;
    static inline const void* gone = nullptr; // the run in which it was destroyed
};
