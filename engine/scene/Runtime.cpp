/*
 * Drives the frame and owns the two trees of objects, one replaced with each scene and one that
 * lasts. Destroyed objects and components leave their tree at once but wait in lists, so pointers
 * held by running code stay valid until the frame's end. There OnDestroy is called and the memory
 * goes. A scene change comes last, when no frame call is running.
 */
#include "engine/scene/Runtime.h"

#include "engine/base/Guarded.h"
#include "engine/scene/LifeCycle.h"

namespace engine
{

extern int64_t liveObjects;
std::vector<ComponentType*>& FrameTypes();

static Runtime* current = nullptr;

Runtime& Runtime::Current() { return *current; }
int64_t Runtime::liveObjects() const { return engine::liveObjects; }

static std::unique_ptr<SceneObject> MakeRoot()
{
    auto root = std::make_unique<SceneObject>();
    LifeCycle::MakeRoot(*root);
    return root;
}

Runtime::Runtime() : scene(MakeRoot()), kept(MakeRoot())
{
    if (current)
        throw std::logic_error("There is a runtime already");
    current = this;
    // An active root is what lets the objects placed below it become active.
    for (SceneObject* root : {scene.get(), kept.get()})
        LifeCycle::Update(*root);
}

Runtime::~Runtime()
{
    // OnDestroy comes before EndLives, so that the components can still reach each other through
    // their references.
    for (SceneObject* root : {scene.get(), kept.get()})
    {
        root->active(false);
        LifeCycle::CallOnDestroy(*root);
        LifeCycle::EndLives(*root);
    }
    timeline.tweens.CancelAll();
    FreeDestroyed(); // its last calls may still ask for the scene
    scene.reset();
    kept.reset();
    current = nullptr;
}

void Runtime::Frame(double seconds, std::optional<std::chrono::system_clock::time_point> utc)
{
    timeline.clock.Advance(seconds, utc);
    Guarded("input", input);
    // What was made before or by the input starts ahead of its first OnFrame.
    StartDue();
    CallFrames(&ComponentType::wantsFrame, &Component::OnFrame, "OnFrame");
    timeline.tweens.Step();
    timeline.routines.Step();
    Guarded("animate", animate);
    StartDue();
    CallFrames(&ComponentType::wantsAfterFrame, &Component::OnAfterFrame, "OnAfterFrame");
    Guarded("layout", layout);
    Guarded("draw", draw);
    timeline.routines.StepEndOfFrame();
    FreeDestroyed();
    if (requestedScene)
        ChangeScene();
}

void Runtime::StartDue()
{
    // The index and the fresh size allow for `due` growing, and moving in memory, during a start.
    for (size_t i = 0; i < due.size(); i++) // starting one may make others due
    {
        Component& component = *due[i];
        // One that was switched off meanwhile is dropped; switching it on again makes it due anew.
        if (component.isOn && !component.started)
        {
            component.started = true;
            component.Guard(&Component::OnStart, "OnStart");
        }
    }
    due.clear();
}

void Runtime::CallFrames(const bool ComponentType::*wanted, void (Component::*call)(), const char* name)
{
    auto& types = FrameTypes();
    auto earlier = [](const ComponentType* a, const ComponentType* b) { return a->order < b->order; };
    // Types of equal order keep their places among each other.
    if (!std::is_sorted(types.begin(), types.end(), earlier)) // sorting takes memory
        std::stable_sort(types.begin(), types.end(), earlier);
    for (size_t i = 0; i < types.size(); i++)
        if (types[i]->*wanted)
            types[i]->ForEachActive(
                [&](Component& component)
                {
                    // A component switched on during this pass has not had OnStart yet and waits
                    // for the next StartDue.
                    if (component.started)
                        component.Guard(call, name);
                });
}

void Runtime::FreeDestroyed()
{
    // An OnDestroy may destroy more, which lands in the emptied member lists and gets a round of
    // its own.
    while (!destroyedObjects.empty() || !destroyedComponents.empty())
    {
        auto objects = std::exchange(destroyedObjects, {});
        auto components = std::exchange(destroyedComponents, {});
        for (auto& object : objects)
            LifeCycle::CallOnDestroy(*object);
        for (auto& component : components)
            LifeCycle::CallOnDestroy(*component);
        // This has to read the components before the two local lists free them at the end of the
        // round; otherwise `due` would keep dangling pointers.
        std::erase_if(due, [](Component* component) { return !component->alive(); });
    }
}

void Runtime::ChangeScene()
{
    // The request is cleared first, so a LoadScene called while the new scene is built stays for
    // the next frame.
    std::string name = *std::exchange(requestedScene, std::nullopt);

    scene->active(false);
    LifeCycle::CallOnDestroy(*scene); // every component can still be called
    FreeDestroyed();                  // what they make now ends with the old scene
    LifeCycle::EndLives(*scene);
    // The old tree goes through the list like any destroyed object. Its components had their
    // OnDestroy above and don't get a second one.
    destroyedObjects.push_back(std::exchange(scene, MakeRoot()));
    FreeDestroyed();

    currentScene = name;
    timeline.clock.BeginScene();
    // The new root is still off, so components added to it wait. The Update below then creates
    // them all before it enables the first.
    Guarded(name, [&] { buildScene(name, *scene); }); // nothing in it is active yet
    LifeCycle::Update(*scene);
}

// The kept root is passed outright, as SetParent takes null for the scene's root.
void Runtime::KeepAcrossScenes(SceneObject& object) { object.SetParent(kept.get()); }

// --- Destroying

void Destroy(SceneObject* object) { LifeCycle::Destroy(object); }
void Destroy(Component* component) { LifeCycle::Destroy(component); }

void DestroyChildren(SceneObject& object)
{
    // Backwards, because each Destroy takes its object out of the list: of three children, 2 goes
    // first, then 1, then 0.
    for (size_t i = object.children().size(); i-- > 0;)
        if (i < object.children().size()) // one may take others with it
            Destroy(object.children()[i].get());
}

void LifeCycle::Destroy(SceneObject* object)
{
    if (!object || !object->alive() || !object->above || object->isRoot)
        return;
    // Off first, still in its tree. What its components do meanwhile may end it already.
    object->isEnding = true;
    object->active(false);
    // An OnDisable may have destroyed this object or one above it, and then the rest is done
    // already.
    if (!object->alive())
        return;
    auto owned = object->TakeFromParent();
    // After this, a Ref to anything in the tree reads as none, while the memory lasts until
    // FreeDestroyed.
    EndLives(*object);
    Runtime::Current().destroyedObjects.push_back(std::move(owned));
}

void LifeCycle::Destroy(Component* component)
{
    if (!component || !component->alive())
        return;
    // Blocks SwitchOn, so an OnDisable can't bring it back.
    component->isEnding = true;
    component->enabled(false);
    auto& parts = component->owner->parts;
    auto place = std::find_if(parts.begin(), parts.end(), [&](auto& part) { return part.get() == component; });
    if (!component->alive() || place == parts.end())
        return;
    // Ownership moves out before the erase, which then removes just an empty pointer.
    auto owned = std::move(*place);
    parts.erase(place);
    EndLife(*component);
    Runtime::Current().destroyedComponents.push_back(std::move(owned));
}

} // namespace engine
