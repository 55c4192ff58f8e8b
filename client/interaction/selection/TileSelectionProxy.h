#pragma once

#include "client/contracts/ISelectableObject.h"
#include "engine/scene/Component.h"

// Stands for the bare ground when the thing under the pointer is looked for: a flat square that lies on the tile there
// for as long as that takes. The SelectionController makes a Tile of it.
class TileSelectionProxy : public engine::Component, public virtual ISelectableObject, public virtual ITile
{
public:
    void OnCreate() override;

    int64_t selectableId() const override { return object().instanceNumber(); }
    bool selected() const override { return false; } // the Tile is
    void selected(bool) override {}
    TilePosition gridPosition() const override { return ToTile(position()); }
    engine::Vector3 position() const override { return object().worldPosition(); }
    IObject* obj() override { return nullptr; }
    ITile* tile() override { return this; }
    ISelectableObject* root() override { return this; }
    void SelectionStarts(ISelectionDevice& device) override;
    void SelectionStops(int id, ISelectionResult& selection) override;

private:
    void Draw(int id);

    int selectionId = 0;
};
