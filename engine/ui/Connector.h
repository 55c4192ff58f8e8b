#pragma once

#include "engine/ui/Graphic.h"

namespace engine
{

// A line through the middles of other elements, wherever they are: the branches of a tree.
//     <Connector points="../trunk, ../branch" thickness="6" color="#8f5c35"/>
class Connector final : public Graphic
{
public:
    Connector() { pointerTarget = false; }
    void Describe(Fields& fields) override;

    std::vector<Ref<Element>> points; // those that are gone are left out
    float thickness = 4;

    void Paint(Painter& painter) override;
    Rectangle paintedArea() const override;

private:
    void FindPlaces() const;

    mutable std::vector<Vector2> places; // kept for its memory
};

} // namespace engine
