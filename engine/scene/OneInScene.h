#pragma once

#include "engine/scene/Component.h"

namespace engine
{

// A manager of which a scene has one; the first that is made counts.
//     class MapKeeper : public engine::OneInScene<MapKeeper> { ... };      MapKeeper::Current().Open();
template <typename T>
class OneInScene : public Component
{
public:
    static T* CurrentOrNone() { return static_cast<T*>(current.get()); }
    static T& Current() // throws when the scene has none
    {
        if (T* one = CurrentOrNone())
            return *one;
        throw std::logic_error(std::string("the scene has no ") + ComponentType::Of<T>().name);
    }

    void OnCreate() override
    {
        if (!current)
            current = this;
    }

private:
    static inline Ref<OneInScene> current;
};

} // namespace engine
