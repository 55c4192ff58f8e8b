#pragma once

#include "client/contracts/IRidable.h"
#include "client/core/definitions/Animal.h"
#include "client/objects/Selectable.h"
#include "client/objects/Travelling.h"
#include "client/objects/containers/ContentsView.h"

// The view of an animal. It walks, swims or flies as the server says; people carry some, ride others, or load them.
class AnimalController : public Travelling<Selectable<ContentsView<Data::Animal>>>, public virtual Data::IRidable
{
public:
    // How a place for a rider lies when the rider is in one of these states (full names).
    struct TransformVariantForState
    {
        std::vector<std::string> states;
        engine::Vector3 position{0}, angles{0};
        void Describe(engine::Fields& fields);
    };
    struct RidingPosDescriptor
    {
        engine::Ref<engine::SceneObject> slot;
        std::vector<TransformVariantForState> xformVariants;
        void Describe(engine::Fields& fields);
    };
    std::vector<RidingPosDescriptor> ridingPos;
    bool hidesRidersBacklegs = true;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    // --- Walking
    void UpdatePath(uint64_t parentId, uint16_t pathId, const std::vector<TilePosition>& wayPnts, uint32_t stamp,
        bool interrupted, float pathSpeed, int8_t faceDir);
    TilePosition gridPosition() const override; // in a cart that of the cart
    using Travelling::gridPosition;
    using Travelling::speed;
    void speed(float value) override;
    bool moveInWater() const override { return dataObject().moveInWater(); }
    bool moveInLowAir() const override { return dataObject().moveInLowAir(); }
    const Map::IWeightedGraph* navigationGrid() const override;
    bool isDashing() const override;

    // --- Carried
    void HeldByOther();

    // --- Riders
    void SetRiders(const std::vector<IObject*>& riders); // in the order of the places, the driver first; some are none
    IObject* driver() const { return riderViews.empty() ? nullptr : riderViews[0]; }
    bool ridable() const override { return dataObject().ridable(); }
    int numRidingSlots() const override { return dataObject().numRidingSlots(); }
    ITraveller& trav() override { return *this; }
    const std::vector<IObject*>& riders() const override { return riderViews; }
    bool hasEmptyRidingSlot() const override;
    bool hideRidersBacklegs() const override { return hidesRidersBacklegs; }

    ISelectableObject* root() override { return this; }
    void OnRemoveChild(InstancedObject& child) override;

protected:
    void OnData(std::unique_ptr<Data::DataObject> value) override;
    void OnResetInstance() override;

private:
    void OnOwnParentChanged(InstancedObject&, const ParentChangesParams& change);
    void PlaceRider(size_t place, const std::string& riderState);

    std::vector<IObject*> riderViews;            // none where a rider has left
    std::vector<engine::Connection> riderStates; // of those seated, by place
    std::vector<engine::Connection> riderEnds;
};
