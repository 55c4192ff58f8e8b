#pragma once

#include "engine/draw/SortingLayer.h"
#include "engine/scene/Component.h"

namespace engine
{

class SortingGroup;

// What has a place in the drawing order: a renderer, or a group of them. Among its siblings it is placed by
// layer, then order, then distance: what is farther north or lower is drawn earlier.
class Sorted : public Component
{
public:
    void Describe(Fields& fields) override;

    SortingLayer sortingLayer() const { return layer; }
    void sortingLayer(SortingLayer value) { Set(layer, value); }
    int16_t sortingOrder() const { return order; }
    void sortingOrder(int16_t value) { Set(order, value); }

    void OnFieldsChanged() override { Changed(); }

protected:
    enum class Kind
    {
        Renderer,
        Group
    };
    explicit Sorted(Kind kind) : kind(kind) {}

    // Call it after a change of anything that is drawn or sorted by.
    void Changed() { changed = true; }
    template <typename T>
    void Set(T& place, const T& value)
    {
        if (place == value)
            return;
        place = value;
        Changed();
    }

    // Those that needn't be drawn by distance answer the same number for what can share a draw call.
    virtual uint32_t BatchNumber() const { return 0; }

private:
    friend class DrawingOrder;

    const Kind kind;
    SortingLayer layer;
    int16_t order = 0;

    bool changed = true;
    uint32_t seenPlacement = 0;
    SortingGroup* group = nullptr; // none: stands at the top
    size_t place = SIZE_MAX;       // among the members of the group
};

} // namespace engine
