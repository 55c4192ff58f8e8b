#pragma once

#include "client/contracts/EAnimType.h"
#include "client/objects/IInitializable.h"
#include "engine/draw/SortingGroup.h"
#include "engine/pool/Pool.h"

struct IObject;

// Places the sorting group of its object among all things in view: what stands farther south covers what is behind.
// It works once and switches itself off; whoever moves the view or the object switches it on again by Refresh. What
// lies in a container or a hand has an order given by its holder instead.
class SortingOrderController : public engine::Component,
                               public virtual IInitializable,
                               public virtual engine::IResetable
{
public:
    struct AttachedGroup // goes with this one
    {
        engine::Ref<engine::SortingGroup> group;
        int offset = 0;
        bool syncLayer = true;
        void Describe(engine::Fields& fields);
    };
    engine::Ref<engine::SceneObject> anchorPositionOverride; // stands in for its own place
    int sortingOffset = 0;                                   // steps back
    std::vector<AttachedGroup> attachedGroups;

    void Describe(engine::Fields& fields) override;
    void OnAfterFrame() override;

    bool initialized() const override { return isInitialized; }
    void Initialize(InstancedObject& inst) override;
    int order() { return group() ? group()->sortingOrder() : 0; }
    engine::SortingLayer layerID() { return group() ? group()->sortingLayer() : engine::SortingLayer(); }

    void SetSortingOverride(int order, const SortingOrderController* parentController);
    void ClearSortingOverride();
    void Refresh() { enabled(true); }

    void ResetInstance() override;

private:
    engine::SortingGroup* group() const;
    void Apply(int order, engine::SortingLayer layer);
    int ExtraOffset() const;
    void Calibrate();
    void OnPositionChanged(IObject&, engine::Vector3) { Calibrate(); }
    void OnAnimationChanged(IObject&, EAnimType type);

    mutable engine::Ref<engine::SortingGroup> ownGroup;
    mutable engine::SortingLayer initialLayer;
    IObject* mainObj = nullptr; // the view around it, which lives longer
    bool overridden = false;
    bool isInitialized = false;
};
