#pragma once

#include "engine/ui/LayoutGroup.h"

namespace engine
{

// Places children one after the other. Each gets what it prefers; what is left over goes to those that are flexible,
// or to all along an axis that expands. When room is short all give way down to their smallest sizes.
// A child with a size of its own keeps it.
class LineLayout : public LayoutGroup
{
public:
    void Describe(Fields& fields) override;

    const Margins& padding() const { return edges; }
    float spacing() const { return gap; }
    Vector2 alignment() const { return align.min; } // of children in room they don't fill: 0 0 is lower left
    bool expandWidth() const { return expands[0]; }
    bool expandHeight() const { return expands[1]; }
    void padding(const Margins& value) { Set(edges, value); }
    void spacing(float value) { Set(gap, value); }
    void alignment(Vector2 value) { Set(align, Anchors{value, value}); }
    void expandWidth(bool value) { Set(expands[0], value); }
    void expandHeight(bool value) { Set(expands[1], value); }

    LayoutWish Measure(Axis axis) override;
    void Arrange(Axis axis) override;

protected:
    LineLayout(Axis along, bool expandWidth, bool expandHeight) : along(along), expands{expandWidth, expandHeight} {}

private:
    float Padding(Axis axis) const;
    void ArrangeAlong(const std::vector<Element*>& elements);
    void ArrangeAcross(const std::vector<Element*>& elements);
    void PlaceIn(Element& element, Axis axis, float start, float room);

    const Axis along;
    Margins edges;
    float gap = 0;
    Anchors align{{0, 1}, {0, 1}};
    bool expands[2];
    bool reversed = false;
};

// Children side by side, as high as the row.
class HorizontalLayout final : public LineLayout
{
public:
    HorizontalLayout() : LineLayout(Axis::Horizontal, false, true) {}
};

// Children below each other, as wide as the column.
class VerticalLayout final : public LineLayout
{
public:
    VerticalLayout() : LineLayout(Axis::Vertical, true, false) {}
};

} // namespace engine
