#pragma once

#include "client/contracts/IObject.h"
#include "client/contracts/ISelectableObject.h"
#include "engine/base/Living.h"

// What the player points at, has selected or does something to, to be kept: a view, which reads as none as soon as it
// has been recycled, or a bare tile, which lives as long as somebody keeps it here.
class SelectionTarget
{
public:
    SelectionTarget() = default;
    SelectionTarget(std::nullptr_t) {}
    explicit SelectionTarget(ISelectableObject& view) : view(&view) {}
    explicit SelectionTarget(std::shared_ptr<ISelectableObject> tile) : bareTile(std::move(tile)) {}
    // Of a thing in the world; none for what can't be selected.
    static SelectionTarget Of(IObject* object)
    {
        auto* selectable = object ? object->As<ISelectableObject>() : nullptr;
        return selectable ? SelectionTarget(*selectable) : SelectionTarget();
    }

    ISelectableObject* get() const { return bareTile ? bareTile.get() : view.get(); }
    ISelectableObject* operator->() const { return get(); }
    ISelectableObject& operator*() const { return *get(); }
    explicit operator bool() const { return get() != nullptr; }

    IObject* object() const { return view ? view->obj() : nullptr; }
    std::optional<TilePosition> tile() const
    {
        return bareTile ? std::optional(bareTile->gridPosition()) : std::nullopt;
    }
    // Views are compared by identity, tiles by their place.
    bool operator==(const SelectionTarget& other) const
    {
        return tile() == other.tile() && (bareTile || get() == other.get());
    }

    // What a selection of it stands for: for a berry in a basket the basket.
    SelectionTarget root() const
    {
        ISelectableObject* thing = get();
        return !thing || thing->root() == thing ? *this : SelectionTarget(*thing->root());
    }

private:
    engine::Lease<ISelectableObject> view;
    std::shared_ptr<ISelectableObject> bareTile;
};
