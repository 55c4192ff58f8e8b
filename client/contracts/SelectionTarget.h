#pragma once

#include "client/contracts/ISelectableObject.h"
#include "engine/base/Living.h"

// What the player points at or has selected, to be kept: a view, which reads as none as soon as it has been recycled,
// or a bare tile, which lives as long as somebody keeps it here.
class SelectionTarget
{
public:
    SelectionTarget() = default;
    SelectionTarget(std::nullptr_t) {}
    explicit SelectionTarget(ISelectableObject& view) : view(&view) {}
    explicit SelectionTarget(std::shared_ptr<ISelectableObject> tile) : tile(std::move(tile)) {}

    ISelectableObject* get() const { return tile ? tile.get() : view.get(); }
    ISelectableObject* operator->() const { return get(); }
    ISelectableObject& operator*() const { return *get(); }
    explicit operator bool() const { return get() != nullptr; }
    bool operator==(const SelectionTarget& other) const { return get() == other.get(); }

    // What a selection of it stands for: for a berry in a basket the basket.
    SelectionTarget root() const
    {
        ISelectableObject* thing = get();
        return !thing || thing->root() == thing ? *this : SelectionTarget(*thing->root());
    }

private:
    engine::Lease<ISelectableObject> view;
    std::shared_ptr<ISelectableObject> tile;
};
