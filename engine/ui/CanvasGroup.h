#pragma once

#include "engine/scene/Component.h"

namespace engine
{

// Fades its element with all that is in it, and switches the controls in it on and off together. A modal one is a
// window: while it is open, keys reach only the controls in it.
class CanvasGroup final : public Component
{
public:
    void Describe(Fields& fields) override
    {
        fields(NAMED(alpha));
        fields("interactable", usable);
        fields(NAMED(blocksPointer, modal));
    }

    float alpha = 1;                               // at 0 nothing in it is drawn or catches the pointer
    bool blocksPointer = true;                     // else the pointer reaches what lies behind
    bool modal = false;                            // of the template; it counts when the group is switched on
    static const CanvasGroup* Window();            // the modal one that was opened last; none when all are closed
    static bool Allows(const SceneObject& object); // to be used: no group around it is switched off
    bool interactable() const { return usable; }
    void interactable(bool value);

    void OnEnable() override;
    void OnDisable() override;
    void OnFieldsChanged() override;

private:
    bool usable = true;
};

} // namespace engine
