#pragma once

#include "engine/ui/Element.h"

namespace engine
{

// Cuts off what reaches out of its element's rectangle, and keeps the pointer from it.
class RectangleMask final : public Component
{
public:
    void OnCreate() override { Element::Of(*this); }
};

// Shows what is in its element only where the element's own Image has pixels. Costs draw calls: where a rectangle
// will do, take RectangleMask.
class PictureMask final : public Component
{
public:
    void Describe(Fields& fields) override { fields(NAMED(showPicture)); }

    bool showPicture = true;
};

} // namespace engine
