#pragma once

#include "engine/ui/Scrollbar.h"

namespace engine
{

enum class ScrollLimit
{
    Elastic, // can be pulled a little over the end, and springs back
    Hard,
    None
};

// Moves its content, which is larger than what is seen of it: by dragging, by the wheel and by scroll bars.
//     <ScrollView content="view/content" bar="bar"/>
class ScrollView : public Component,
                   public virtual IPointerDrag,
                   public virtual IPointerScroll,
                   public virtual IPointerPress
{
public:
    void Describe(Fields& fields) override;

    Element* content() const { return moved.get(); }
    void content(Element* value) { moved = value; }
    bool horizontal = false, vertical = true;
    ScrollLimit limit = ScrollLimit::Elastic;
    bool inertia = true; // rolls on when it is let go

    // From the left and lower end, 0 to 1. Without a limit it may lie beyond.
    Vector2 position() const;
    void position(Vector2 value);
    Vector2 velocity{0, 0}; // of the content, in units a second
    void Stop() { velocity = wheelWay = {0, 0}; }
    void Reveal(const Element& element, float margin = 0); // moves as little as needed
    AuthoredEvent<Vector2> changed;

    void OnCreate() override;
    void OnDisable() override;
    void OnAfterFrame() override;
    void OnPointerDown(const Pointer& pointer) override { Stop(); }
    void OnPointerUp(const Pointer& pointer) override {}
    bool WantsDrag(const Pointer& pointer) const override;
    bool WantsScroll(const Pointer& pointer) const override;
    void OnBeginDrag(const Pointer& pointer) override;
    void OnDrag(const Pointer& pointer) override;
    void OnEndDrag(const Pointer& pointer) override { dragging = false; }
    void OnScroll(const Pointer& pointer) override;

private:
    Element& view() const; // what is seen of the content: the parent of it
    Rectangle Content() const;
    Vector2 Hidden() const;
    Vector2 Excess() const; // the way back to where nothing is pulled over the end
    void MoveContent(Vector2 way);
    Vector2 WheelWay(const Pointer& pointer) const;
    Vector2 PointIn(const Pointer& pointer) const;
    void Settle(float seconds);
    void UpdateBars();
    void UseRoomOfBar();

    Ref<Element> moved;
    Ref<Scrollbar> bar, horizontalBar;  // where there is no need for the upright one, the view is as wide as both
    std::optional<float> edgeBesideBar; // of the view, while the bar's room is used
    bool dragging = false;
    Vector2 dragStart{0, 0}, contentStart{0, 0};
    Vector2 wheelWay{0, 0}; // still to go
    Vector2 lastPlace{0, 0}, lastPosition{0, 0}, lastHidden{0, 0};
};

} // namespace engine
