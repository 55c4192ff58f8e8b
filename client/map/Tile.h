#pragma once

#include "client/contracts/ISelectableObject.h"

// Stands for a tile without an object where a target is asked for: a place to walk to or to put something down.
// It is made for the tile under the pointer and is no part of the scene.
class Tile : public virtual ISelectableObject, public virtual ITile
{
public:
    explicit Tile(TilePosition tile = {0, 0}) : coordinate(tile) {}

    int64_t selectableId() const override { return id; }
    bool selected() const override { return isSelected; }
    void selected(bool value) override { isSelected = value; }
    TilePosition gridPosition() const override { return coordinate; }
    // The north-eastern corner, where its label hangs.
    engine::Vector3 position() const override { return {float(coordinate.x) + 0.5f, 0, float(coordinate.y) + 0.5f}; }
    IObject* obj() override { return nullptr; }
    ITile* tile() override { return this; }
    ISelectableObject* root() override { return this; }
    void SelectionStarts(ISelectionDevice&) override { Refuse(); }
    void SelectionStops(int, ISelectionResult&) override { Refuse(); }

private:
    [[noreturn]] static void Refuse() { throw std::logic_error("a bare tile takes no part in picking"); }

    static constexpr int64_t firstId = int64_t(1) << 40; // beyond the ids of views, which have 32 bits
    static inline int64_t counter = 0;

    int64_t id = ++counter | firstId;
    TilePosition coordinate;
    bool isSelected = false;
};
