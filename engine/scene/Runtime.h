#pragma once

#include "engine/scene/SceneObject.h"

namespace engine
{

// The running program as the engine sees it: the current scene, the time, and the order of the frame. One exists
// at a time; a test makes its own and calls Frame.
class Runtime
{
public:
    Runtime();
    ~Runtime();
    Runtime(const Runtime&) = delete;
    static Runtime& Current();

    // One frame, always in this order. The events are where input, motion, layout and drawing join in.
    void Frame(double seconds, std::optional<std::chrono::system_clock::time_point> utc = {});
    Event<> input;   // 1. the clock has moved: input arrives, finished requests and worker tasks hand over
                     // 2. OnStart for whoever is due, then OnFrame
                     // 3. delayed calls, tweens, routines
    Event<> animate; // 4. animators and particles
                     // 5. OnStart for whoever was made meanwhile, then OnAfterFrame
    Event<> layout;  // 6. UI layout,
    Event<> draw;    //    then the cameras draw
                     // 7. routines that wait for the end of the frame
                     // 8. destroyed objects are freed; a requested scene change happens

    // Takes effect after the current frame, or in the next one when called between frames.
    void LoadScene(std::string name) { requestedScene = std::move(name); }
    const std::string& sceneName() const { return currentScene; }
    // Builds the objects of a named scene below the given root.
    std::function<void(const std::string& name, SceneObject& root)> buildScene;

    // Moves the object to the top, where it outlives scene changes.
    void KeepAcrossScenes(SceneObject& object);
    SceneObject& sceneRoot() { return *scene; }
    SceneObject& keptRoot() { return *kept; }

    // The first active T in the scene or among the kept objects, or none.
    template <typename T>
    T* Find()
    {
        T* found = scene->GetInChildren<T>();
        return found ? found : kept->GetInChildren<T>();
    }
    template <typename T>
    int Count()
    {
        int count = 0;
        for (SceneObject* root : {scene.get(), kept.get()})
            root->ForEach<T>(Inactive::Leave, [&](T&) { count++; });
        return count;
    }

    Timeline timeline;
    int64_t liveObjects() const; // of the process, templates included

private:
    friend class LifeCycle;

    void StartDue();
    void CallFrames(const bool ComponentType::*wanted, void (Component::*call)(), const char* name);
    void FreeDestroyed();
    void ChangeScene();

    std::unique_ptr<SceneObject> scene, kept;
    std::vector<Component*> due; // for OnStart
    std::vector<std::unique_ptr<SceneObject>> destroyedObjects;
    std::vector<std::unique_ptr<Component>> destroyedComponents;
    std::string currentScene;
    std::optional<std::string> requestedScene;
};

// An empty object at the top of the scene or below a parent.
SceneObject& NewObject(std::string name, SceneObject* parent = nullptr);

// A copy of a live object or a template, with all its descendants. Before the call returns, the active
// components of the copy have had OnCreate, then OnEnable. Without a parent it stands at the top of the scene.
SceneObject& Copy(const SceneObject& source, SceneObject* parent = nullptr);
template <typename T>
T& Copy(const T& source, SceneObject* parent = nullptr)
{
    return *Copy(source.object(), parent).template Get<T>();
}
// In two steps, where there is no time for all of it at once: the object alone first, without references; the second
// call brings what is below it. Until then it has to do without.
SceneObject& CopyAlone(const SceneObject& source, SceneObject* parent = nullptr);
void CopyRest(const SceneObject& source, SceneObject& copy);
// A copy outside of every scene, inactive until it is adopted.
std::unique_ptr<SceneObject> CopyApart(const SceneObject& source);
// Takes an object tree that was built apart into the scene, or below a parent.
SceneObject& Adopt(std::unique_ptr<SceneObject> object, SceneObject* parent = nullptr);

// Switches it off inside the call; then it leaves its parent and reads as none. It is freed after the frame.
void Destroy(SceneObject* object);
void Destroy(Component* component);
void DestroyChildren(SceneObject& object);

// The object with its descendants, their components and described fields, a line each.
std::string Print(const SceneObject& object);

} // namespace engine
