/*
 * Gives a sorting group, and those attached to it, an order reckoned from the anchor's distance to
 * the centre tile of the view. OnAfterFrame does this once and disables the component, which
 * Calibrate or Refresh enable again. An override sets the order directly and keeps the reckoning
 * off until it is cleared or the instance is reset.
 */
#include "client/objects/parts/SortingOrderController.h"

#include "client/map/view/WorldViewer.h"
#include "client/objects/people/HumanoidController.h"

static constexpr int stepsPerRow = 64, stepsPerOffset = 66;

void SortingOrderController::AttachedGroup::Describe(engine::Fields& fields)
{
    fields(NAMED(group, offset, syncLayer));
}

void SortingOrderController::Describe(engine::Fields& fields)
{
    fields.Optional("anchor", anchorPositionOverride);
    fields(NAMED(sortingOffset));
    fields("attached", attachedGroups);
}

engine::SortingGroup* SortingOrderController::group() const
{
    // Searched for again at each call until found. The layer is noted at that moment, before Apply
    // can change it, so callers go through group() before they touch ownGroup.
    if (!ownGroup)
    {
        ownGroup = Get<engine::SortingGroup>();
        if (ownGroup)
            initialLayer = ownGroup->sortingLayer();
    }
    return ownGroup.get();
}

void SortingOrderController::Initialize(InstancedObject& inst)
{
    mainObj = &inst;
    if (group() && inst.layer() == "floor")
    {
        // The layer "Floor" has to exist, as the result is used without a test.
        initialLayer = *engine::SortingLayer::Find("Floor");
        ownGroup->sortingLayer(initialLayer);
    }
    Listen(inst.onPositionChanged, &SortingOrderController::OnPositionChanged);
    if (dynamic_cast<HumanoidController*>(&inst))
    {
        Listen(inst.onAnimationChanged, &SortingOrderController::OnAnimationChanged);
        // The event tells only of changes, so an animation already running is taken up here.
        OnAnimationChanged(inst, inst.currentAnimation());
    }
    isInitialized = true;
}

void SortingOrderController::OnAnimationChanged(IObject&, EAnimType type)
{
    if (group())
        ownGroup->enabled(type != EAnimType::driving); // the driver is drawn among the parts of the mount
}

void SortingOrderController::OnAfterFrame()
{
    // Returning here leaves the component enabled, so it tries again after the next frame.
    if (!WorldViewer::CurrentOrNone() || overridden || !group())
        return;
    engine::Vector3 anchor = (anchorPositionOverride ? *anchorPositionOverride : object()).worldPosition();
    engine::Vector2 center = WorldViewer::Current().centerTile();
    // A lower order lies farther back. An anchor 2.5 tiles east and 1.25 north of the centre gets
    // -2 - 80 = -82, and a sortingOffset of 1 makes it -148, a little more than one row. Counting
    // from the centre keeps the numbers small enough for the 16 bits in Apply.
    int order = ExtraOffset() - int(std::floor(anchor.x - center.x)) -
                int(std::floor((anchor.z - center.y) * stepsPerRow)) - stepsPerOffset * sortingOffset;
    Apply(order, initialLayer);
    enabled(false);
}

void SortingOrderController::Apply(int order, engine::SortingLayer layer)
{
    ownGroup->sortingOrder(int16_t(order));
    ownGroup->sortingLayer(layer);
    for (AttachedGroup& attached : attachedGroups)
        if (attached.group)
        {
            attached.group->sortingOrder(int16_t(order + attached.offset));
            if (attached.syncLayer)
                attached.group->sortingLayer(layer);
        }
}

// Small children stand in front of those who tend them, and a sled behind who pulls it.
int SortingOrderController::ExtraOffset() const
{
    auto* humanoid = dynamic_cast<HumanoidController*>(mainObj);
    if (!humanoid)
        return 0;
    // The sled goes before age: a child of three gets 2, but -2 while holding one.
    if (IObject* held = humanoid->heldObject(); held && held->fullName() == "sled")
        return -2;
    int age = std::max(humanoid->age(), 0);
    return age < 5 ? 5 - age : 0;
}

void SortingOrderController::SetSortingOverride(int order, const SortingOrderController* parentController)
{
    overridden = true;
    if (group())
    {
        engine::SortingGroup* master = parentController ? parentController->group() : nullptr;
        // Without a parent's group the present layer stays.
        Apply(order, master ? master->sortingLayer() : ownGroup->sortingLayer());
    }
    enabled(false);
}

void SortingOrderController::ClearSortingOverride()
{
    overridden = false;
    // The layer is back at once, while the old order stays until OnAfterFrame reckons a new one.
    if (group())
        Apply(ownGroup->sortingOrder(), initialLayer);
    Calibrate();
}

void SortingOrderController::Calibrate()
{
    if (WorldViewer::CurrentOrNone() && mainObj)
        enabled(WorldViewer::Current().isTileVisible(mainObj->gridPosition()));
}

void SortingOrderController::ResetInstance()
{
    overridden = false;
    enabled(true);
}
