#pragma once

#include "engine/event/Event.h"
#include "engine/scene/ComponentType.h"
#include "engine/time/Timeline.h"

namespace engine
{

// A part of a scene object: what it shows, does or knows. Override the calls that you need; all are public.
// Constructors set values only: the object and its other parts are there from OnCreate on.
class Component : public Living, public RoutineHost
{
public:
    virtual void Describe(Fields& fields) {}

    virtual void OnCreate() {} // once, when it is first active; all fields are set and bound
    virtual void OnEnable() {} // each time it becomes active and enabled
    virtual void OnStart() {}  // once, before its first frame, after its creator has set it up
    virtual void OnFrame() {}
    virtual void OnAfterFrame() {}
    virtual void OnDisable() {}       // inside the call that switches it, its object or a parent off
    virtual void OnDestroy() {}       // at the end of the frame in which it was destroyed
    virtual void OnParentChanged() {} // its object has another parent or another place among its siblings
    virtual void OnFieldsChanged() {} // an animation or a tool has written described fields

    // What is wrong with how a template or scene uses it, for the content check.
    virtual std::string Fault() const { return {}; }

    SceneObject& object() const { return *owner; }
    const ComponentType& type() const { return *componentType; }
    bool enabled() const { return wantsToBeOn; }
    void enabled(bool on);
    bool activeAndEnabled() const { return isOn; }

    template <typename T>
    T* Get() const; // the first T on this object

    // Listens until this component is destroyed.
    template <typename... Args, typename T, typename Class>
        requires std::is_base_of_v<Class, T> || std::is_base_of_v<Component, Class>
    void Listen(Event<Args...>& event, void (Class::*method)(Args...), T* self)
    {
        connections.push_back(event.Add(self, method));
    }
    template <typename... Args, typename Class>
    void Listen(Event<Args...>& event, void (Class::*method)(Args...))
    {
        connections.push_back(event.Add(static_cast<Class*>(this), method));
    }
    template <typename... Args, typename Call>
        requires std::is_invocable_v<Call, Args...>
    void Listen(Event<Args...>& event, Call call)
    {
        connections.push_back(event.Add(std::move(call)));
    }

    // Logs each reference that a template or whoever made the component has forgotten to set.
    void TellOfUnset() const;

    // Runs one of the life-cycle or frame calls; a failure is logged and ends here.
    void Guard(void (Component::*call)(), const char* name);

protected:
    static Clock& clock() { return Timeline::Current().clock; }
    static Tweens& tweens() { return Timeline::Current().tweens; }
    std::optional<std::string> RoutinesRefused() const override;

private:
    friend class SceneObject;
    friend class ComponentType;
    friend class Runtime;
    friend class LifeCycle;

    SceneObject* owner = nullptr;
    ComponentType* componentType = nullptr;
    std::vector<Connection> connections;
    uint64_t age = 0;
    bool wantsToBeOn = true;
    bool isOn = false;
    bool created = false;
    bool started = false;
    bool isEnding = false; // it is being destroyed, and nothing switches it on again
};

// "Image" for engine::Image.
template <typename T>
std::string ClassName()
{
    std::string_view name = __PRETTY_FUNCTION__; // "... [T = engine::Image]"
    name = name.substr(name.rfind("T = ") + 4);
    name.remove_suffix(1);
    return std::string(name.substr(name.rfind(':') + 1));
}

template <typename T>
ComponentType& ComponentType::Of()
{
    static_assert(std::is_base_of_v<Component, T>);
    static ComponentType type = []
    {
        alignas(T) static std::byte place[sizeof(T)]; // never a T: only the distance counts
        T* instance = reinterpret_cast<T*>(place);
        ptrdiff_t offset =
            reinterpret_cast<char*>(static_cast<Component*>(instance)) - reinterpret_cast<char*>(instance);
        return ComponentType(ClassName<T>(), !std::is_same_v<decltype(&T::OnFrame), void (Component::*)()>,
            !std::is_same_v<decltype(&T::OnAfterFrame), void (Component::*)()>, sizeof(T), offset,
            []() -> std::unique_ptr<Component> { return std::make_unique<T>(); });
    }();
    return type;
}

template <typename Call>
void ComponentType::ForEachActive(Call call)
{
    walks++;
    for (size_t i = 0; i < active.size(); i++)
        if (active[i].component)
            call(*active[i].component);
    EndWalk();
}

} // namespace engine

#include "engine/scene/SceneObject.h"
