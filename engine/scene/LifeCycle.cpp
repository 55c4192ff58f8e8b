/*
 * Carries a change of an object's flag down its tree and turns it into calls on the components
 * there. The walk first sets the state of the objects and collects their components, and the calls
 * follow from that list, because a call may change the tree. Each step tests the component again
 * just before its call, so what an earlier call switched off or ended is skipped. Ending runs in
 * stages: off, then OnDestroy or the end of all references, in the order that the caller needs.
 */
#include "engine/scene/LifeCycle.h"

namespace engine
{

// Lists of components for nested switches, kept so that switching allocates nothing.
class Scratch
{
public:
    Scratch()
    {
        // A nested switch finds this list gone from `spare` and takes or makes another, so two
        // levels never share one.
        if (!spare.empty())
        {
            list = std::move(spare.back());
            spare.pop_back();
        }
    }
    ~Scratch()
    {
        // Clearing keeps the capacity, which is what the next user gains from.
        list.clear();
        spare.push_back(std::move(list));
    }
    std::vector<Component*> list;

private:
    static inline std::vector<std::vector<Component*>> spare;
};

// The components of the object and of all below it, in tree order, as far as `enters` agrees.
template <typename Enters>
static void Gather(SceneObject& object, std::vector<Component*>& found, Enters enters)
{
    if (!enters(object))
        return;
    for (auto& part : object.components())
        found.push_back(part.get());
    for (auto& child : object.children())
        Gather(*child, found, enters);
}

// Objects that die meanwhile are freed after the frame, so the lists stay valid; flags tell what still applies.
void LifeCycle::Update(SceneObject& object)
{
    bool wanted =
        object.wantsToBeActive && !object.isEnding && (object.isRoot || (object.above && object.above->isActive));
    // With the object's own state unchanged, nothing below it has to change either.
    if (wanted == object.isActive)
        return;
    Scratch scratch;
    if (wanted)
    {
        // A child whose own flag is off stops the walk, so its whole branch stays off.
        Gather(object, scratch.list, [](SceneObject& next) { return next.isActive = next.wantsToBeActive; });
        // All are created before the first is switched on, so an OnEnable can count on OnCreate
        // having run in the rest of the tree.
        for (Component* component : scratch.list)
            Create(*component);
        for (Component* component : scratch.list)
            SwitchOn(*component);
        return;
    }
    // The old state decides whether to go on: a branch that was off already is not entered again.
    Gather(object, scratch.list, [](SceneObject& next) { return std::exchange(next.isActive, false); });
    for (Component* component : scratch.list)
        if (!component->owner->isActive)
        {
            SwitchOff(*component);
            component->StopRoutines();
        }
}

void LifeCycle::Create(Component& component)
{
    if (component.created || !component.alive() || !component.owner->isActive)
        return;
    // Set before the call, so that an OnCreate which leads back here doesn't run twice.
    component.created = true;
    component.Guard(&Component::OnCreate, "OnCreate");
}

void LifeCycle::SwitchOn(Component& component)
{
    if (component.isOn || !component.wantsToBeOn || component.isEnding || !component.created || !component.alive() ||
        !component.owner->isActive)
        return;
    component.isOn = true;
    if (component.componentType->wantsFrame || component.componentType->wantsAfterFrame)
        component.componentType->AddActive(component);
    // Switching off and on again before the start adds a second entry; StartDue passes over it, as
    // `started` is set by then.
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
    // The matrices below were made without this parent.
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
    // Clearing the flag gives one OnDestroy for each OnCreate, and none to a component that was
    // never created.
    if (std::exchange(component.created, false))
        component.Guard(&Component::OnDestroy, "OnDestroy");
}

void LifeCycle::CallOnDestroy(SceneObject& object)
{
    Scratch scratch; // the calls may change the tree
    // Objects that are off count too, since their components may have been created earlier.
    Gather(object, scratch.list, [](SceneObject&) { return true; });
    for (Component* component : scratch.list)
        CallOnDestroy(*component);
}

} // namespace engine
