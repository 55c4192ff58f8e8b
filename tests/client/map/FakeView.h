/*
 * Plays the parts of a world object's view and of the pool it returns to, for tests of the map. A
 * FakeView keeps the facts that a map asks for or sets (label, layer, tile, holder, chunk) in open
 * fields, so a test can prepare and inspect them directly. Giving one to a FakeRecycler notes its
 * name, takes it out of its chunk and its scene parent, and ends its leases, in that order.
 */
#pragma once

#include "client/contracts/IObjectRecycler.h"
#include "client/contracts/ISelectableObject.h"
#include "client/map/WorldMap.h"
#include "engine/scene/Runtime.h"

// The least that a view of a world object can be.
struct FakeView : engine::Component, virtual IObject, virtual ISelectableObject
{
    std::string label, where = "object";
    TilePosition at{0, 0};
    IObject* holder = nullptr;
    Map::IChunk<IObject>* chunk = nullptr;
    int refreshed = 0;

    // The same number for all views; selectableId() tells two of them apart, by the number of the
    // scene object.
    uint64_t instanceId() const override { return 1; }
    IObject* parent() const override { return holder; }
    void parent(IObject* value) override { holder = value; }
    Map::IChunk<IObject>* mapChunk() const override { return chunk; }
    void mapChunk(Map::IChunk<IObject>* value) override { chunk = value; }
    bool holdable() const override { return true; }
    bool holdableBySelfPlayer() const override { return true; }
    Grip grip() const override { return Grip::OneHanded; }
    bool holdLevel() const override { return false; }
    const std::string& name() const override { return label; }
    const std::string& layer() const override { return where; }
    const std::string& fullName() const override { return label; }
    const std::string& showStateName() const override { return label; }
    std::string displayName() const override { return label; }
    TechLevel techLevel() const override { return TechLevel::None; }
    bool HasNameOrCategory(std::string_view name) const override { return name == label; }
    std::string state() const override { return {}; }
    void SetState(const std::string&) override {}
    engine::Vector3 position() const override { return object().worldPosition(); }
    TilePosition gridPosition() const override { return at; }
    // The tile's y becomes the scene's z, at height 0: tile (3, 4) puts the object at (3, 0, 4).
    // position() reads the scene object, so writing to the field alone would leave it behind.
    void gridPosition(TilePosition value) override
    {
        at = value;
        object().position({value.x, 0, value.y});
    }
    engine::SceneObject* gameObject() const override { return &object(); }
    VisualisationMode visualisationMode() const override { return VisualisationMode::GROUND; }
    void visualisationMode(VisualisationMode) override {}
    void RefreshSortingControllers() override { refreshed++; }
    float materializeETA() const override { return 0; }
    float materializeDuration() const override { return 0; }

    int64_t selectableId() const override { return object().instanceNumber(); }
    bool selected() const override { return false; }
    void selected(bool) override {}
    IObject* obj() override { return this; }
    ITile* tile() override { return nullptr; }
    ISelectableObject* root() override { return this; }
    void SelectionStarts(ISelectionDevice&) override {}
    void SelectionStops(int, ISelectionResult&) override {}
};

// Does with a view what its pool would do.
struct FakeRecycler : engine::Component, virtual IObjectRecycler
{
    std::string recycled; // the names, in order

    void RecycleObject(IObject& object) override
    {
        recycled += object.name() + " ";
        // A view that was not put into a chunk has nothing to be removed from.
        if (auto* chunk = object.mapChunk())
            chunk->Remove(object);
        object.gameObject()->SetParent(nullptr);
        // A cast from one base of the view to another; the reference form throws std::bad_cast for
        // an object that is no engine::Living.
        dynamic_cast<engine::Living&>(object).EndLeases();
    }
};
