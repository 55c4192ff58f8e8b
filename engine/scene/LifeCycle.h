#pragma once

#include "engine/scene/Runtime.h"

namespace engine
{

// Switches trees of objects on and off, and ends them. Inside of the scene folder only.
class LifeCycle
{
public:
    // Brings the tree's state in line with its flags and its parent's state.
    static void Update(SceneObject& object);
    static void MakeRoot(SceneObject& object) { object.isRoot = true; }
    static void SwitchOn(Component& component);
    static void SwitchOff(Component& component);
    static void Create(Component& component);

    // Every reference to the tree reads as none, listeners and routines end.
    static void EndLives(SceneObject& object);
    static void EndLife(Component& component);
    static void CallOnDestroy(SceneObject& object);
    static void CallOnDestroy(Component& component);
    static void Destroy(SceneObject* object);
    static void Destroy(Component* component);

    // Copying a tree: first all objects with their values, then what refers to objects of the tree.
    static std::unique_ptr<SceneObject> CopyValues(const SceneObject& source);
    static std::unique_ptr<SceneObject> CopyOwnValues(const SceneObject& source);
    static void CopyBelow(const SceneObject& source, SceneObject& copy);
    static void CopyRest(const SceneObject& source, SceneObject& copy);
    static void CopyReferences(const SceneObject& source);
    static void ForgetCopies(const SceneObject& source);

    static SceneObject& Adopt(std::unique_ptr<SceneObject> object, SceneObject& parent);
};

} // namespace engine
