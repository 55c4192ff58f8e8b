/*
 * Answers the pointer's questions about a view from what the view already knows, and passes the
 * start and stop of a selection on to it. A view is its own selectable object and has no tile.
 */
#pragma once

#include "client/objects/InstancedObject.h"

// Makes a view something that the pointer can select.
template <typename View>
class Selectable : public View, public virtual ISelectableObject
{
public:
    int64_t selectableId() const override { return this->object().instanceNumber(); }
    bool selected() const override { return this->isSelected(); }
    void selected(bool value) override { this->isSelected(value); }
    // The qualified call goes straight to the view's own version; an unqualified one would come
    // back here without end.
    TilePosition gridPosition() const override { return View::gridPosition(); }
    using View::gridPosition;
    engine::Vector3 position() const override { return View::position(); }
    IObject* obj() override { return this; }
    ITile* tile() override { return nullptr; }
    ISelectableObject* root() override // what holds it is selected with it
    {
        // Climbs from holder to holder until a parent is not selectable or a class overrides root,
        // as AnimalController does to be selected by itself.
        auto* holder = dynamic_cast<ISelectableObject*>(this->parent());
        return holder ? holder->root() : this;
    }
    void SelectionStarts(ISelectionDevice& device) override { this->StartSelection(*this, device); }
    void SelectionStops(int id, ISelectionResult& selection) override { this->StopSelection(*this, id, selection); }
};
