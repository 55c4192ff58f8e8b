#include "engine/scene/LifeCycle.h"

namespace engine
{

// Lists of components for nested switches, kept so that switching allocates nothing.
class Scratch
{
public:
    Scratch()
    {
        if (!spare.empty())
        {
            list = std::move(spare.back());
            spare.pop_back();
        }
    }
    ~Scratch()
    {
        list.clear();
        spare.push_back(std::move(list));
    }
    std::vector<Component*> list;

private:
    static inline std::vector<std::vector<Component*>> spare;
};

void LifeCycle::MarkActive(SceneObject& object, std::vector<Component*>& found)
{
    if (!object.wantsToBeActive)
        return;
    object.isActive = true;
    for (auto& part : object.parts)
        found.push_back(part.get());
    for (auto& child : object.below)
        MarkActive(*child, found);
}

void LifeCycle::MarkInactive(SceneObject& object, std::vector<Component*>& found)
{
    if (!object.isActive)
        return;
    object.isActive = false;
    for (auto& part : object.parts)
        found.push_back(part.get());
    for (auto& child : object.below)
        MarkInactive(*child, found);
}

// Objects that die meanwhile are freed after the frame, so the lists stay valid; flags tell what still applies.
void LifeCycle::Update(SceneObject& object)
{
    bool wanted = object.wantsToBeActive && (object.isRoot || (object.above && object.above->isActive));
    if (wanted == object.isActive)
        return;
    Scratch scratch;
    if (wanted)
    {
        MarkActive(object, scratch.list);
        for (Component* component : scratch.list)
            Create(*component);
        for (Component* component : scratch.list)
            SwitchOn(*component);
    }
    else
    {
        MarkInactive(object, scratch.list);
        for (Component* component : scratch.list)
        {
            SwitchOff(*component);
            component->StopRoutines();
        }
    }
}

void LifeCycle::Create(Component& component)
{
    if (component.created || !component.alive() || !component.owner->isActive)
        return;
    component.created = true;
    component.Guard(&Component::OnCreate, "OnCreate");
}

void LifeCycle::SwitchOn(Component& component)
{
    if (component.isOn || !component.wantsToBeOn || !component.created || !component.alive() ||
        !component.owner->isActive)
        return;
    component.isOn = true;
    if (component.componentType->wantsFrame || component.componentType->wantsAfterFrame)
        component.componentType->AddActive(component);
    if (!component.started)
        Runtime::Current().due.push_back(&component);
    component.Guard(&Component::OnEnable, "OnEnable");
}

void LifeCycle::SwitchOff(Component& component)
{
    if (!component.isOn)
        return;
    component.isOn = false;
    if (component.componentType->wantsFrame || component.componentType->wantsAfterFrame)
        component.componentType->RemoveActive(component);
    component.Guard(&Component::OnDisable, "OnDisable");
}

SceneObject& LifeCycle::Adopt(std::unique_ptr<SceneObject> object, SceneObject& parent)
{
    SceneObject& adopted = *object;
    adopted.above = &parent;
    parent.below.push_back(std::move(object));
    adopted.MarkMoved();
    Update(adopted);
    return adopted;
}

void LifeCycle::EndLife(Component& component)
{
    component.EndLife();
    component.connections.clear();
    component.EndRoutines();
}

void LifeCycle::EndLives(SceneObject& object)
{
    object.EndLife();
    for (auto& part : object.parts)
        EndLife(*part);
    for (auto& child : object.below)
        EndLives(*child);
}

void LifeCycle::CallOnDestroy(Component& component)
{
    if (std::exchange(component.created, false))
        component.Guard(&Component::OnDestroy, "OnDestroy");
}

void LifeCycle::CallOnDestroy(SceneObject& object)
{
    for (size_t i = 0; i < object.parts.size(); i++)
        CallOnDestroy(*object.parts[i]);
    for (size_t i = 0; i < object.below.size(); i++)
        CallOnDestroy(*object.below[i]);
}

} // namespace engine
