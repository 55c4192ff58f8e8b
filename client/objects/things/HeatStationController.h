/*
 * Presents two places in the scene as one container of at most two items. Whether it is filled,
 * and with what, comes from heatSource() and contents(), which look up the first child of their
 * root. Where a single item has to stand for the whole, the contents go before the heat source.
 * The capacities are 0 and CanHold refuses, so things come in by SetHeatSource and SetContents.
 */
#pragma once

#include "client/core/definitions/GenericHeatStation.h"
#include "client/core/definitions/IContainer.h"
#include "client/objects/DataObjectView.h"
#include "client/objects/Selectable.h"

// The view of a fireplace or oven. It has one place for what gives the heat and one for what is heated.
class HeatStationController : public Selectable<InstancedDataObject<Data::GenericHeatStation>>,
                              public virtual Data::IContainer
{
public:
    using ContentType = Data::ContentType;
    using IContainable = Data::IContainable;

    engine::Ref<engine::SceneObject> heatSourceRoot, contentsRoot; // of the template

    void Describe(engine::Fields& fields) override;

    IContainable* heatSource() const { return FirstChild(heatSourceRoot); }
    IContainable* contents() const { return FirstChild(contentsRoot); }
    void SetHeatSource(IObject* source) { Place(heatSourceRoot, source); } // none empties the place
    void SetContents(IObject* obj) { Place(contentsRoot, obj); }
    bool sourceIsFull() const { return heatSource() != nullptr; }
    bool contentIsFull() const { return contents() != nullptr; }

    // As a container it gives things away; what can be put in is asked by place.
    bool SupportsContentType(ContentType type) const override { return type == ContentType::Item; }
    bool SupportsContentObject(const IContainable&) const override { return true; }
    bool SupportsContentObject(const Data::DataObject&) const override { return true; }
    ContentType CurrentContentType() const override;
    // Rests on the order of ContentType: every value above Item counts as a volume, so a new kind
    // must be put on the right side of it.
    bool CurrentContentIsVolume() const override { return CurrentContentType() > ContentType::Item; }
    int volumeCapacity() const override { return 0; }
    int currentVolumeCapacity() const override { return 0; }
    int weightCapacity() const override { return 0; }
    int slotVolumeCapacity() const override { return 0; }
    bool empty() const override { return count() == 0; }
    bool full() const override { return count() == 2; }
    // Each bool adds 0 or 1: a heat source alone gives 1, so the station is then neither empty nor
    // full.
    int count() const override { return sourceIsFull() + contentIsFull(); }
    bool allowWithdraw() const override { return true; }
    bool allowDeposit() const override { return true; }
    bool allowSwapClothes() const override { return false; }
    bool CanHold(const IContainable&) const override { return false; }
    bool CanTransferTo(const IContainer& target) const override;
    // CurrentContentType follows this choice, so with a heat source alone it gives the type of
    // that. Null when both places are empty.
    IContainable* FirstItem(bool holdable) const override { return contentIsFull() ? contents() : heatSource(); }
    // Contents first, then the heat source, without nulls: 0 to 2 entries.
    std::vector<IContainable*> items() const override;
    std::vector<IContainable*> contained_items() const override { return items(); }
    void Clear() override;

    ISelectableObject* root() override { return this; }
    void OnRemoveChild(InstancedObject& child) override;

protected:
    void OnResetInstance() override;

private:
    // Null when the place is unset or has no children; children after the first are not looked at.
    static IContainable* FirstChild(const engine::Ref<engine::SceneObject>& place);
    void Place(const engine::Ref<engine::SceneObject>& place, IObject* obj);
};
