#pragma once

#include "engine/scene/SceneObject.h"

// Puts an object exactly where its parent is.
inline void ResetPlacement(engine::SceneObject& object)
{
    object.position({0, 0, 0});
    object.rotation({1, 0, 0, 0});
    object.scale({1, 1, 1});
}

inline void AttachTo(engine::SceneObject& object, engine::SceneObject& parent)
{
    object.SetParent(&parent, engine::Placement::KeepLocal);
    ResetPlacement(object);
}

// The objects stay where they are in the world.
inline void DetachChildren(engine::SceneObject& parent)
{
    while (!parent.children().empty())
        parent.children().front()->SetParent(nullptr);
}
