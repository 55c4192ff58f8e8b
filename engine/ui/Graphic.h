#pragma once

#include "engine/draw/Material.h"
#include "engine/ui/Element.h"

namespace engine
{

class Painter;

// The base of what can be seen of a UI element: Image, Text and your own. It fills its element's rectangle.
//     void Spark::Paint(Painter& painter) { painter.Add(element().rectangle(), color()); }
class Graphic : public Component, public virtual ILayoutContent
{
public:
    void Describe(Fields& fields) override;

    const Color& color() const { return ownColor; }
    void color(const Color& value) { ownColor = value; }
    // Multiplied with the colour; controls show by it that they are pressed or can't be used.
    Color tint;
    // Whether it catches the pointer. What doesn't is looked through, as if it weren't there.
    bool pointerTarget = true;
    // None: plain. Copy one and give it back to change a value for this element alone.
    std::shared_ptr<const Material> material;

    virtual void Paint(Painter& painter) = 0;
    virtual void Prepare(float pixelsPerUnit) {} // before anything of the canvas is painted
    virtual Rectangle paintedArea() const { return element().rectangle(); }
    virtual bool Catches(Vector2 point) const { return pointerTarget && element().rectangle().Contains(point); }
    LayoutWish Measure(Axis axis) override { return {}; }

    Element& element() const
    {
        if (!rectangle)
            rectangle = &Element::Of(*this);
        return *rectangle;
    }
    void OnEnable() override { element().MarkForLayout(); }
    void OnDisable() override { element().MarkForLayout(); }
    void OnFieldsChanged() override { element().MarkForLayout(); }

protected:
    Color paintColor() const { return ownColor * tint; }

private:
    Color ownColor;
    mutable Element* rectangle = nullptr; // of the same object
};

} // namespace engine
