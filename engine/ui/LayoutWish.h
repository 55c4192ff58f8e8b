#pragma once

#include "engine/base/Standard.h"

namespace engine
{

enum class Axis
{
    Horizontal, // laid out first, so that texts know their width when they are asked for their height
    Vertical
};

// What an element asks for along one axis. Below zero: no opinion.
struct LayoutWish
{
    float min = -1;       // shorter than this it doesn't get
    float preferred = -1; // with room enough
    float flexible = -1;  // its share of what is left over
};

// A component that knows how large its element would like to be. When it changes its mind it calls
// Element::MarkForLayout.
struct ILayoutContent
{
    virtual ~ILayoutContent() = default;
    virtual LayoutWish Measure(Axis axis) = 0;
    virtual int layoutPriority() const { return 0; } // of several on one element the highest one that has an opinion
};

} // namespace engine
