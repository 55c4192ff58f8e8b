/*
 * Each phase of a drag goes through PassOn, which takes the interface's method as a pointer and
 * calls it on two receivers, first the scroll view above and then the target.
 */
#pragma once

#include "engine/ui/ScrollView.h"

// Lets a drag both scroll the list around this element and reach somebody else.
class PassOnDragInScrollController : public engine::Component, public virtual engine::IPointerDrag
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(target)); }
    void OnBeginDrag(const engine::Pointer& pointer) override { PassOn(&IPointerDrag::OnBeginDrag, pointer); }
    void OnDrag(const engine::Pointer& pointer) override { PassOn(&IPointerDrag::OnDrag, pointer); }
    void OnEndDrag(const engine::Pointer& pointer) override { PassOn(&IPointerDrag::OnEndDrag, pointer); }

private:
    void PassOn(void (IPointerDrag::*phase)(const engine::Pointer&), const engine::Pointer& pointer)
    {
        // Outside of a scroll view the target alone gets the drag. The target itself is required,
        // as it is called without a check.
        if (IPointerDrag* list = object().GetInParents<engine::ScrollView>())
            (list->*phase)(pointer);
        (target.get()->*phase)(pointer);
    }

    engine::Ref<IPointerDrag> target;
};
