#pragma once

namespace engine
{
class SceneObject;
}

// Panels that are typed into take the keys and the pointer for themselves. Meanwhile neither moves anything in the
// world. A panel that is destroyed lets go by itself.
struct IInputFocus
{
    virtual ~IInputFocus() = default;

    virtual void TakeOverrideFocus(engine::SceneObject& panel) = 0;
    virtual void ReleaseOverrideFocus(engine::SceneObject& panel) = 0;
    virtual void ClearOverrideFocus() = 0;
};
