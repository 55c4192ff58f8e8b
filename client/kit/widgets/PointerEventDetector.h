#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

// Tells others what the pointer does to its element, such as the handle of a row that can be dragged.
class PointerEventDetector : public engine::Component,
                             public virtual engine::IPointerPress,
                             public virtual engine::IPointerDrag
{
public:
    engine::Event<bool> pressEvent;
    engine::Event<engine::Vector2> dragStartEvent, draggingEvent, dragStopEvent; // where on the screen

    void OnPointerDown(const engine::Pointer&) override { pressEvent(true); }
    void OnPointerUp(const engine::Pointer&) override { pressEvent(false); }
    void OnBeginDrag(const engine::Pointer& pointer) override { dragStartEvent(pointer.position); }
    void OnDrag(const engine::Pointer& pointer) override { draggingEvent(pointer.position); }
    void OnEndDrag(const engine::Pointer& pointer) override { dragStopEvent(pointer.position); }
};
