#pragma once

#include "engine/ui/Control.h"

namespace engine
{

// Chooses a number by dragging a handle. A finger that goes across it means the list around it.
//     <Slider max="10" wholeNumbers="true" fill="track/fill" handle="track/handle"/>
class Slider : public Control, public virtual IPointerDrag, public virtual IMoveKeys
{
public:
    void Describe(Fields& fields) override;

    float value() const { return number; }
    void value(float value, Notify notify = Notify::Yes); // kept between min and max
    float min() const { return lowest; }
    float max() const { return highest; }
    void range(float min, float max);
    bool wholeNumbers = false;
    AuthoredEvent<float> changed;

    void OnEnable() override;
    void OnFieldsChanged() override;
    void OnPointerDown(const Pointer& pointer) override;
    void OnPointerUp(const Pointer& pointer) override;
    bool WantsDrag(const Pointer& pointer) const override;
    void OnBeginDrag(const Pointer& pointer) override {}
    void OnDrag(const Pointer& pointer) override;
    void OnEndDrag(const Pointer& pointer) override {}
    bool OnMove(MoveDirection direction) override;

private:
    float Limited(float value) const;
    void Show();
    void MoveTo(const Pointer& pointer);

    float number = 0, lowest = 0, highest = 1;
    Axis axis = Axis::Horizontal;
    Ref<Element> fill;   // reaches from the lower end to the value
    Ref<Element> handle; // its parent is the way that it can go
};

} // namespace engine
