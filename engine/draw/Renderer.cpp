/*
 * Ties renderers and sorting groups to the current DrawingOrder: they join when enabled and leave
 * when disabled.
 */
#include "engine/draw/Renderer.h"

#include "engine/draw/DrawingOrder.h"

namespace engine
{

void Sorted::Describe(Fields& fields)
{
    fields("sortingLayer", layer);
    fields("sortingOrder", order);
}

void SortingGroup::OnEnable() { DrawingOrder::Current().Add(*this); }
void SortingGroup::OnDisable() { DrawingOrder::Current().Remove(*this); }

void Renderer::Describe(Fields& fields)
{
    Sorted::Describe(fields);
    fields(NAMED(mask, shadow));
}

void Renderer::OnEnable() { DrawingOrder::Current().Add(*this); }
void Renderer::OnDisable() { DrawingOrder::Current().Remove(*this); }

// The box is brought up to date on request, hence the casts. The order does it for a renderer that
// has joined; any other is placed anew at each call.
const Box& Renderer::bounds() const
{
    if (activeAndEnabled())
        DrawingOrder::Current().Update(const_cast<Renderer&>(*this));
    else
        const_cast<Renderer*>(this)->box = const_cast<Renderer*>(this)->Place();
    return box;
}

} // namespace engine
