#pragma once

#include "engine/base/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/Runtime.h"

namespace engine
{

// A manager of which there is one: that of the scene, or else one that is made when it is first asked for and
// outlives scene changes. Once it has been destroyed there is none for the rest of the run, so never put one into a
// scene that ends before the program. Other threads may only read it.
//     class ReplayManager : public Singleton<ReplayManager> { ... };      ReplayManager::Current().Record();
template <typename T>
class Singleton : public Component
{
public:
    static T* CurrentOrNone()
    {
        std::lock_guard guard(lock);
        if (goneIn == Run())
        {
            Log::Warning("[Singleton] Instance '{}' already destroyed on application quit. Won't create again - "
                         "returning null.",
                ComponentType::Of<T>().name);
            return nullptr;
        }
        if (!instance)
        {
            if (Runtime::Current().Count<T>() > 1)
                Log::Error("[Singleton] Something went really wrong  - there should never be more than 1 "
                           "singleton! Reopening the scene might fix it.");
            instance = Runtime::Current().Find<T>();
            if (!instance)
                CreateIfNotExist();
            latest = instance.get();
        }
        return instance.get();
    }

    static T& Current()
    {
        if (T* one = CurrentOrNone())
            return *one;
        throw std::logic_error(std::string(ComponentType::Of<T>().name) + " has ended with the program");
    }

    static void CreateIfNotExist()
    {
        if (instance)
            return;
        SceneObject& carrier = NewObject(ComponentType::Of<T>().name);
        Runtime::Current().KeepAcrossScenes(carrier);
        instance = latest = &carrier.Add<T>();
    }

    void OnDestroy() override
    {
        if (latest == this)
            goneIn = Run();
    }

private:
    static uint32_t Run() { return Runtime::Current().keptRoot().instanceNumber(); }

    static inline std::recursive_mutex lock;
    static inline Ref<T> instance;
    static inline T* latest = nullptr; // only to be compared: a component reads as none before its OnDestroy
    static inline uint32_t goneIn = 0; // the run in which it was destroyed
};

} // namespace engine
