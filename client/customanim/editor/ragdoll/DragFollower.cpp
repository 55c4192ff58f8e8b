/*
 * Lets several fingers drag handles that share a parent. A press goes to the nearest usable
 * handle, which remembers the finger's number; later events may arrive at another handle, so
 * HeldBy looks up the holder by that number among them all.
 */
#include "client/customanim/editor/ragdoll/DragFollower.h"

using engine::Pointer;

void DragFollower::interactable(bool value)
{
    if (std::exchange(usable, value) != value)
        Get<engine::Image>()->enabled(value);
}

void DragFollower::OnDisable()
{
    // Otherwise a handle hidden under a finger would stay held and enlarged.
    Hold(std::nullopt);
    isDragged = false;
}

void DragFollower::Hold(std::optional<int> value)
{
    constexpr float grown = 1.3f; // so that it is seen beside the finger
    finger = value;
    object().scale(engine::Vector3(engine::Vector2(finger ? grown : 1), 1));
}

DragFollower& DragFollower::NearestTo(engine::Vector2 pixels)
{
    // The handle that was hit wins a tie, as others must be strictly nearer.
    DragFollower* nearest = this;
    for (auto* other : object().parent()->GetAllInChildren<DragFollower>())
        if (other->usable && glm::distance(other->position(), pixels) < glm::distance(nearest->position(), pixels))
            nearest = other;
    return *nearest;
}

DragFollower* DragFollower::HeldBy(const Pointer& pointer) const
{
    for (auto* handle : object().parent()->GetAllInChildren<DragFollower>())
        if (handle->finger == pointer.number)
            return handle;
    return nullptr;
}

void DragFollower::OnPointerDown(const Pointer& pointer)
{
    // A handle already held keeps its first finger.
    if (DragFollower& meant = NearestTo(pointer.position); !meant.finger)
        meant.Hold(pointer.number);
}

void DragFollower::OnPointerUp(const Pointer& pointer)
{
    // Letting go needs the same reset as being disabled.
    if (DragFollower* held = HeldBy(pointer))
        held->OnDisable();
}

void DragFollower::OnBeginDrag(const Pointer& pointer)
{
    // A handle made unusable since the press isn't dragged.
    if (DragFollower* held = HeldBy(pointer))
        held->isDragged = held->usable;
}

void DragFollower::OnDrag(const Pointer& pointer)
{
    if (DragFollower* held = HeldBy(pointer); held && held->isDragged)
        held->position(pointer.position);
}
