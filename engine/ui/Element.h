#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/ElementPlacement.h"
#include "engine/ui/LayoutWish.h"

namespace engine
{

class LayoutGroup;

// The rectangle of a UI element. It hangs on the rectangle of its parent by anchors, or a layout group of the parent
// places it; from that follows the object's position. Rotation and scale are the object's own.
//     <object name="title" rect="stretch top" size="0 40"/>
// Changes take effect in the frame's layout step, or at once with Layout::Run().
class Element final : public Component
{
public:
    void Describe(Fields& fields) override;
    // The element of a component's object, which gets one if it has none.
    static Element& Of(const Component& component);

    // --- Where it hangs
    const Anchors& anchors() const { return placement.anchors; }
    void anchors(const Anchors& value) { Change(placement.anchors, value); }
    Vector2 pivot() const { return placement.pivot; }
    void pivot(Vector2 value) { Change(placement.pivot, value); }
    Vector2 offset() const; // of the pivot from the anchors
    void offset(Vector2 value);
    void Stretch(Margins margins = {}); // fills the parent
    // Moves what is seen, wherever the layout puts it: a pressed button lowers its label so.
    void shift(Vector2 value);

    // --- How large it is
    Vector2 size() const { return length; }
    void size(Vector2 value); // on a stretched axis it keeps the difference to the parent's size
    void width(float value) { size({value, length.y}, Axis::Horizontal); }
    void height(float value) { size({length.x, value}, Axis::Vertical); }
    // Corners relative to the lower left and upper right anchor.
    Vector2 offsetMin() const;
    Vector2 offsetMax() const;
    void offsets(Vector2 min, Vector2 max);

    // The element in its object's own coordinates, where the pivot is zero.
    Rectangle rectangle() const { return {-placement.pivot * length, (Vector2(1) - placement.pivot) * length}; }
    Event<> sizeChanged; // after layout

    // For templates: <Button clicked="../panel Hide"/>
    void Show() { object().active(true); }
    void Hide() { object().active(false); }

    // --- For layout groups and content
    LayoutWish wish(Axis axis) const; // what its contents and LayoutElements say; nothing below zero
    bool keepsOwnSize(Axis axis) const;
    bool ignoresLayout() const;
    // Something in it has changed: its wish, or where its children should lie.
    void MarkForLayout();
    // Puts it into its parent: from the parent's lower or left edge.
    void Place(Axis axis, float start, float length);
    // For a canvas: nobody else decides on its size.
    void PlaceAsRoot(Vector2 size);

    Element* outer() const; // of the nearest parent that has one
    // Calls for the elements directly inside this one.
    template <typename Call>
    void ForEachInner(Call call) const
    {
        ForEachBelow(object(), call);
    }

    void OnEnable() override;
    void OnDisable() override;
    void OnParentChanged() override;
    void OnFieldsChanged() override;

private:
    friend class Layout;

    template <typename Value>
    void Change(Value& place, const Value& value)
    {
        if (place == value)
            return;
        AdoptMove();
        place = value;
        MarkForLayout();
    }
    template <typename Call>
    static void ForEachBelow(const SceneObject& parent, Call& call)
    {
        for (size_t i = 0; i < parent.children().size(); i++)
        {
            SceneObject& child = *parent.children()[i];
            if (!child.activeInTree())
                continue;
            if (Element* element = child.Get<Element>())
                call(*element);
            else
                ForEachBelow(child, call);
        }
    }
    void size(Vector2 value, Axis axis);
    LayoutGroup* group() const;
    bool placedByGroup() const;
    float AnchorsStart(int axis) const; // from the parent's edge to the point that the pivot hangs on
    float AnchorsLength(int axis) const;
    void AdoptMove() const;
    void PlaceByAnchors(Axis axis);
    void Arrange(Axis axis);
    float OwnLength(Axis axis) const;

    mutable ElementPlacement placement;
    Vector2 length{0, 0};
    mutable Vector2 placed{0, 0}; // the position that layout has given the object
    Vector2 shifted{0, 0};        // a part of it
    Ref<Element> lastOuter;       // whose group may have to close the gap
    mutable std::array<std::optional<LayoutWish>, 2> wishes;
    bool isRoot = false;
    bool marked = true;   // its children want arranging
    bool waiting = false; // stands in the list of Layout
    bool resized = false;
};

} // namespace engine
