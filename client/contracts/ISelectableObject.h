#pragma once

#include "client/contracts/ITile.h"
#include "engine/base/Math.h"

struct IObject;
struct ISelectableObject;
struct ISelectionDevice;

// Where the thing under the pointer names itself when a picking pass ends.
struct ISelectionResult
{
    virtual ~ISelectionResult() = default;
    virtual void result(ISelectableObject* value) = 0;
};

// What the pointer can select: the view of a world object, or a tile.
struct ISelectableObject
{
    virtual ~ISelectableObject() = default;

    virtual int64_t selectableId() const = 0; // views have their scene object's number, bare tiles larger ones
    virtual bool selected() const = 0;
    virtual void selected(bool value) = 0;
    virtual TilePosition gridPosition() const = 0;
    virtual engine::Vector3 position() const = 0;
    virtual IObject* obj() = 0;            // none for a tile
    virtual ITile* tile() = 0;             // none for an object
    virtual ISelectableObject* root() = 0; // what is selected with it: for a berry in a basket the basket

    // Around a picking pass, for those that may lie under the pointer.
    virtual void SelectionStarts(ISelectionDevice& device) = 0;
    virtual void SelectionStops(int id, ISelectionResult& selection) = 0;
};
