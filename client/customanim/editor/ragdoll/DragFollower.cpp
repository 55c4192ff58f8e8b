#include "client/customanim/editor/ragdoll/DragFollower.h"

using engine::Pointer;

void DragFollower::interactable(bool value)
{
    if (std::exchange(usable, value) != value)
        Get<engine::Image>()->enabled(value);
}

void DragFollower::OnDisable()
{
    finger.reset();
    isDragged = false;
}

void DragFollower::OnPointerDown(const Pointer& pointer)
{
    if (!finger)
        finger = pointer.number;
}

void DragFollower::OnPointerUp(const Pointer& pointer)
{
    if (finger == pointer.number)
        OnDisable();
}

void DragFollower::OnBeginDrag(const Pointer& pointer) { isDragged |= usable && finger == pointer.number; }

void DragFollower::OnDrag(const Pointer& pointer)
{
    if (isDragged && finger == pointer.number)
        position(pointer.position);
}

void DragFollower::OnEndDrag(const Pointer& pointer)
{
    if (finger == pointer.number)
        isDragged = false;
}
