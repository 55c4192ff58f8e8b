#pragma once

#include "client/contracts/IObject.h"
#include "client/map/Tile.h"
#include "engine/base/Living.h"

// What an action is aimed at, kept for as long as anybody needs it. A view reads as none once it has gone back to its
// pool; a bare tile stays.
//     Target target = view;      Target target = TilePosition(3, 4);
//     if (ISelectableObject* thing = target.get()) ...
class Target
{
public:
    Target() = default;
    Target(std::nullptr_t) {}
    Target(TilePosition tile) : bareTile(std::make_shared<Tile>(tile)) {}
    // Of a selected tile only the place is taken over, as it belongs to whoever made it.
    Target(ISelectableObject* thing)
    {
        if (thing && thing->tile())
            bareTile = std::make_shared<Tile>(thing->gridPosition());
        else
            view = thing;
    }

    ISelectableObject* get() const { return bareTile ? bareTile.get() : view.get(); }
    ISelectableObject* operator->() const { return get(); }
    explicit operator bool() const { return get() != nullptr; }

    IObject* object() const { return view ? view->obj() : nullptr; }
    std::optional<TilePosition> tile() const
    {
        return bareTile ? std::optional(bareTile->gridPosition()) : std::nullopt;
    }
    // Views by identity, tiles by their place.
    bool operator==(const Target& other) const { return tile() == other.tile() && view.get() == other.view.get(); }

private:
    engine::Lease<ISelectableObject> view;
    std::shared_ptr<Tile> bareTile;
};
