#pragma once

#include "engine/ui/Element.h"

namespace engine
{

// Places the children of its element. Derive from it for an arrangement of your own: Measure says what the whole
// would like to have, Arrange calls Element::Place for each child, first for all widths, then for all heights.
class LayoutGroup : public Component, public virtual ILayoutContent
{
public:
    virtual void Arrange(Axis axis) = 0;

    void OnCreate() override;
    void OnEnable() override { MarkForLayout(); }
    void OnDisable() override { MarkForLayout(); }
    void OnFieldsChanged() override { MarkForLayout(); }
    void MarkForLayout();

    Element& element() const { return *object().Get<Element>(); }
    std::vector<Element*> elements() const; // the active children that take part

protected:
    template <typename Value>
    void Set(Value& place, const Value& value)
    {
        if (place == value)
            return;
        place = value;
        MarkForLayout();
    }
};

} // namespace engine
