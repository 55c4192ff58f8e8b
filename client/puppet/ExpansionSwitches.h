#pragma once

#include "client/puppet/ObjectExpansionController.h"

// Shows one of its children.
class ExpansionSwitch : public engine::Component, public virtual IExpansionSwitch
{
protected:
    static void ShowOnly(const engine::Ref<engine::SceneObject>& shown,
        std::initializer_list<const engine::Ref<engine::SceneObject>*> all);
};

// One side of a thing that goes on there when it has a neighbour.
class ObjectSwitchSideController : public ExpansionSwitch
{
public:
    void Describe(engine::Fields& fields) override;
    void UpdateVisual(ENeighbourGrid neighbours) override;

private:
    ENeighbourGrid side = ENeighbourGrid::None;
    engine::Ref<engine::SceneObject> smallVisual, extendedVisual;
};

// One corner of a thing, which depends on three neighbours.
class ObjectSwitchCornerController : public ExpansionSwitch
{
public:
    void Describe(engine::Fields& fields) override;
    void UpdateVisual(ENeighbourGrid neighbours) override;

private:
    bool isNorth = true, isEast = true; // which corner
    engine::Ref<engine::SceneObject> smallVisual, extendedSideVisual, extendedPoleVisual, cornerVisual, extendedVisual;
};
