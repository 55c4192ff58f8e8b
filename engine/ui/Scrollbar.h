#pragma once

#include "engine/ui/Control.h"

namespace engine
{

// Shows which part of something long is seen, and moves it. 0 is the left or lower end.
class Scrollbar : public Control, public virtual IPointerDrag
{
public:
    void Describe(Fields& fields) override;

    float value() const { return place; }
    void value(float value, Notify notify = Notify::Yes);
    float size() const { return part; } // of the seen part, 0 to 1
    void size(float value);
    AuthoredEvent<float> changed;

    void OnCreate() override;
    void OnEnable() override;
    void OnPointerDown(const Pointer& pointer) override;
    void OnBeginDrag(const Pointer& pointer) override {}
    void OnDrag(const Pointer& pointer) override;
    void OnEndDrag(const Pointer& pointer) override {}
    bool TakesKeys() const override { return false; } // keys scroll by selecting

private:
    float HandlePart() const;                    // how much of its way the handle takes
    float PlaceOf(const Pointer& pointer) const; // along the way of the handle, 0 to 1
    void Show();

    float place = 0, part = 1;
    float grip = 0; // where on the handle the pointer holds it
    Axis axis = Axis::Vertical;
    Ref<Element> handle; // its parent is the way that it can go
};

} // namespace engine
