#pragma once

#include "client/contracts/ENeighbourGrid.h"
#include "client/puppet/DeprecatedObjectController.h"

enum class EExpansionType
{
    None,
    Ditch,
    Bridge,
    BridgeEndNorth,
    BridgeEndEast,
    BridgeEndSouth,
    BridgeEndWest,
};

// A part that looks different beside neighbours of its kind.
struct IExpansionSwitch
{
    virtual ~IExpansionSwitch() = default;
    virtual void UpdateVisual(ENeighbourGrid neighbours) = 0;
};

// Joins a thing with its neighbours of the same kind: ditches run into each other. When it comes to lie on the map,
// each side learns of the other, and when it goes, they part.
class ObjectExpansionController : public engine::Component, public virtual engine::IResetable
{
public:
    EExpansionType expansion_type = EExpansionType::None;

    void Describe(engine::Fields& fields) override { fields("kind", expansion_type); }
    void OnStart() override;
    void OnFrame() override;

    ENeighbourGrid neighbours() const { return joined; }
    void ResetInstance() override;

private:
    enum class Change
    {
        Join,
        Part
    };
    void TellNeighbours(Change change);
    void Set(ENeighbourGrid direction, Change change);
    void UpdateSwitches();

    engine::Ref<DeprecatedObjectController> view;
    ENeighbourGrid joined = ENeighbourGrid::None;
    bool liesOnMap = false;
};
