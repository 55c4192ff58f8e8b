/*
 * Takes a view from set-up through its changes to its reset for the pool, and tells its parts of
 * the changes by events. A new view enters through Initialize, a pooled one through Reinitialize,
 * and both pass SetUp first. Parts may arrive later: BringParts then copies them from partsSource,
 * collects them and replays the mode, viewing centre and fading that were set before they came.
 * Fading also spreads down the scene tree to what the view holds. The collected parts are held by
 * references that can go empty, hence the test in each loop.
 */
#include "client/objects/InstancedObject.h"

#include "client/contracts/IChunk.h"
#include "client/contracts/ISelectionDevice.h"
#include "client/core/definitions/DataObject.h"
#include "client/map/WorldMap.h"
#include "client/objects/IInitializable.h"
#include "client/objects/parts/ColorCoatUtils.h"
#include "client/objects/registry/ObjectManager.h"
#include "engine/scene/RenderLayer.h"
#include "engine/scene/Runtime.h"

using engine::Inactive;
using engine::MaskInteraction;

// Compared with a squared length, so a move shorter than about 0.00001 counts as none.
static constexpr float squaredSmallestMove = 9.9999994e-11f;

// --- Set-up

void InstancedObject::Initialize(uint64_t instanceId, WorldMap* worldMap, std::unique_ptr<Data::DataObject> data)
{
    SetUp(instanceId, worldMap);
    // The data comes before the parts are initialized, because a part may ask the view for its
    // name or state while it sets itself up.
    if (data)
        OnData(std::move(data));
    InitializeChildObjects();
}

void InstancedObject::Reinitialize(uint64_t instanceId, WorldMap* worldMap)
{
    SetUp(instanceId, worldMap);
    BringParts();
    InitializeParts();
    // The listeners stayed while the view was in the pool and may still show its former object, so
    // they are told everything anew.
    NotifySubComponents();
}

void InstancedObject::BringParts()
{
    // Emptied before anything else, so that the nested call from visualisationMode below returns
    // at once instead of copying the parts twice.
    const engine::SceneObject* source = std::exchange(partsSource, nullptr);
    if (!source)
        return;
    engine::CopyRest(*source, object());
    InitializeChildObjects();
    // The mode is taken out first, as the setter ignores one that is already set. If GROUND was
    // set before the parts came and HAND is asked for now, the new parts get GROUND here and HAND
    // when the outer call goes on.
    if (auto mode = std::exchange(visMode, std::nullopt))
        visualisationMode(*mode);
    // The see-through mode was already applied while collecting the parts; the viewing centre
    // wasn't.
    OnViewingCenterChanged(viewingCenter);
    if (faded)
        TriggerMaterializeChanged(false, false);
    NotifySubComponents();
}

void InstancedObject::SetUp(uint64_t instanceId, WorldMap* worldMap)
{
    id = instanceId;
    // Set directly and not through parent(), so no onParentChanged goes out.
    ownParent = nullptr;
    SetMap(worldMap);
    spriteInteractMode = MaskInteraction::VisibleInside;
    nextSpriteInteractMode = MaskInteraction::None;
}

void InstancedObject::SetMap(WorldMap* worldMap)
{
    map = worldMap;
    LayerId(worldMap ? worldMap->object().layer : 0);
    chunk = nullptr;
}

WorldMap* InstancedObject::worldMap() const { return map.get(); }

void InstancedObject::InitializeChildObjects()
{
    const engine::SceneObject& root = object();
    root.ForEach<SubObjectVisController>(Inactive::Include, [&](auto& part) { subObjects.push_back(&part); });
    root.ForEach<ISeeThroughPart>(Inactive::Include, [&](auto& part) { seeThroughParts.push_back(&part); });
    root.ForEach<SortingOrderController>(Inactive::Include, [&](auto& part) { sortingControllers.push_back(&part); });
    InitializeParts();
    OnSeeThroughModeChanged(seeThroughMode);
}

void InstancedObject::InitializeParts()
{
    object().ForEach<IInitializable>(Inactive::Include,
        [&](IInitializable& part)
        {
            // The same tree is walked again after parts were brought and on each reuse; this test
            // keeps a part from being set up twice.
            if (!part.initialized())
                part.Initialize(*this);
        });
}

void InstancedObject::NotifySubComponents()
{
    // Spares building the state's string when nobody listens.
    if (onStateChanged.count() > 0)
        onStateChanged(*this, OnState());
    onAnimationChanged(*this, animation);
    objectLayerChanged(*this, layerId);
    InvokeColorCoatingUpdate(colorSequence());
    OnNotifySubComponents();
}

// --- Where it belongs

void InstancedObject::parent(IObject* value)
{
    IObject* old = ownParent.get();
    if (old == value)
        return;
    // The old holder is told while parent() still names it.
    if (auto* oldView = dynamic_cast<InstancedObject*>(old))
        oldView->OnRemoveChild(*this);
    ownParent = value;
    if (value && chunk)
        chunk->Remove(*this);
    auto* holder = value ? value->As<InstancedObject>() : nullptr;
    // Acts only when the two differ: a visible thing put into a faded holder fades with it, and a
    // faded one taken out to no holder appears at once, without animation. What it contains
    // follows, since only this view has got a new parent.
    if (fadesWithHolder() && faded != (holder && holder->faded))
    {
        holder ? FadeWith(*holder) : TriggerMaterializeChanged(true, false);
        LetBelongingsFade();
    }
    onParentChanged(*this, {old, value});
}

void InstancedObject::SetPosition(engine::Vector3 position, Height height)
{
    engine::Vector3 old = object().worldPosition();
    if (height == Height::Keep)
        position.y = old.y;
    engine::Vector3 way = position - old;
    if (glm::dot(way, way) < squaredSmallestMove)
        return;
    object().worldPosition(position);
    onPositionChanged(*this, position);
}

// --- State

void InstancedObject::SetState(const std::string& state)
{
    if (OnState(state))
        onStateChanged(*this, state);
}

void InstancedObject::SetAnimation(EAnimType value)
{
    if (std::exchange(animation, value) != value)
        TriggerAnimationChanged(value);
}

// --- How it is shown

VisualisationMode InstancedObject::visualisationMode() const
{
    if (visMode)
        return *visMode;
    // Until a mode is first set, the one the first part has from its template counts.
    return subObjects.empty() || !subObjects[0] ? VisualisationMode::GROUND : subObjects[0]->visualisationMode;
}

void InstancedObject::visualisationMode(VisualisationMode value)
{
    if (visMode == value)
        return;
    // On the ground a view can wait for its parts; any other mode needs them now.
    if (value != VisualisationMode::GROUND)
        BringParts();
    // Worked out before the modes move on. A change from VisibleInside to None counts too, or the
    // parts would keep the old masking.
    bool masked = spriteInteractMode != MaskInteraction::None || nextSpriteInteractMode != MaskInteraction::None;
    if (value == VisualisationMode::GROUND)
        ClearSortingOverride();
    for (auto& part : subObjects)
        if (part)
        {
            part->visualisationMode = value;
            part->ApplyBillboardRotation(this);
            if (masked)
                part->SetSpriteInteractMode(nextSpriteInteractMode);
        }
    // The next mode holds for one change only and then falls back to None.
    spriteInteractMode = std::exchange(nextSpriteInteractMode, MaskInteraction::None);
    visMode = value;
    onVisModeChanged(*this, value);
}

int InstancedObject::selectedLayer()
{
    static const int layer = engine::RenderLayer::Of("SelectedObjects");
    return layer;
}

void InstancedObject::LayerId(int value)
{
    layerId = value;
    SetObjectLayer(value);
}

void InstancedObject::SetObjectLayer(int layer)
{
    object().layer = layer;
    objectLayerChanged(*this, layer);
}

void InstancedObject::InvokeColorCoatingUpdate(uint32_t sequence)
{
    if (colorCoatingChanged.count() == 0)
        return;
    auto [base, top] = ColorCoatUtils::CalculateColorCoats(sequence);
    InvokeColorCoatingUpdate(base, top);
}
void InstancedObject::InvokeColorCoatingUpdate(engine::Color baseCoat, engine::Color topCoat)
{
    colorCoatingChanged(*this, baseCoat, topCoat);
}

void InstancedObject::TriggerMaterializeChanged(bool appears, bool animate)
{
    faded = !appears;
    materializeChanged(*this, appears, animate);
}

void InstancedObject::FadeWith(const InstancedObject& holder)
{
    // Animates only while the holder's own fade is running: with its end at 12, a thing that joins
    // at 11 fades along, and one that joins at 13 takes the final look at once.
    TriggerMaterializeChanged(!holder.faded, float(clock().time()) < holder.materializeETA());
}

template <typename Call>
void InstancedObject::ForEachBelonging(const engine::SceneObject& object, Call&& call)
{
    for (auto& child : object.children())
    {
        auto* view = child->Get<InstancedObject>();
        // Skips the whole branch, so what such a view carries stays as it is too. A child without
        // a view is merely passed through to those below it.
        if (view && !view->fadesWithHolder())
            continue;
        if (view)
            call(*view);
        ForEachBelonging(*child, call);
    }
}

void InstancedObject::LetBelongingsFade()
{
    // All of them follow this view and not their direct holder, so the whole branch goes by one
    // end time.
    ForEachBelonging(object(), [this](InstancedObject& view) { view.FadeWith(*this); });
}

SortingOrderController* InstancedObject::sorting() const
{
    for (auto& controller : sortingControllers)
        if (controller && controller->activeAndEnabled())
            return controller.get();
    return nullptr;
}

void InstancedObject::SetSortingOverride(int order, const SortingOrderController* parentController)
{
    // The override isn't remembered in the view, so the controllers must be there to receive it.
    BringParts();
    for (auto& controller : sortingControllers)
        if (controller)
            controller->SetSortingOverride(order, parentController);
}
void InstancedObject::ClearSortingOverride()
{
    for (auto& controller : sortingControllers)
        if (controller)
            controller->ClearSortingOverride();
}
void InstancedObject::RefreshSortingControllers()
{
    for (auto& controller : sortingControllers)
        if (controller)
            controller->Refresh();
}

void InstancedObject::OnSeeThroughModeChanged(ESeeThroughMode mode)
{
    // Kept for parts that come later; InitializeChildObjects applies it to them.
    seeThroughMode = mode;
    for (auto& part : seeThroughParts)
        if (part)
            part->SetMode(mode);
}
void InstancedObject::OnViewingCenterChanged(TilePosition tile)
{
    viewingCenter = tile;
    for (auto& part : seeThroughParts)
        if (part)
            part->SetViewingCenterPos(tile);
}

// --- Selection

bool InstancedObject::isSelected() const { return object().layer == selectedLayer(); }
// The object's layer is the only mark of selection. Selecting leaves layerId alone, which is how
// the normal layer is found again.
void InstancedObject::isSelected(bool value) { SetObjectLayer(value ? selectedLayer() : layerId); }

void InstancedObject::StartSelection(ISelectableObject& self, ISelectionDevice& device)
{
    if (device.IsSelectionCandidate(self, selectionId))
        selectionIdChanged(*this, selectionId);
}

void InstancedObject::StopSelection(ISelectableObject& self, int id, ISelectionResult& selection)
{
    // With 0 it is no candidate, so a second stop neither reports a result nor raises the event.
    if (selectionId == 0)
        return;
    // Only the matching id makes it the result: a candidate with id 3 is merely cleared by a stop
    // with id 5.
    if (id == selectionId)
        selection.result(&self);
    selectionId = 0;
    selectionIdChanged(*this, 0);
}

// --- The way back to the pool

void InstancedObject::ResetInstance()
{
    id = 0;
    layerId = 0;
    ownParent = nullptr;
    visMode.reset();
    spriteInteractMode = MaskInteraction::VisibleInside;
    nextSpriteInteractMode = MaskInteraction::None;
    highlightModeChanged(*this, false);

    // Each kind gives back what it has. What isn't among that has been let go and got no other place since, or never
    // was in its right place: the object may be destroyed now, with all that is below it.
    std::vector<engine::Lease<InstancedObject>> inside;
    // Collected before OnResetInstance, which may move things out of this tree. Leases are used
    // because some may be destroyed by then.
    object().ForEach<InstancedObject>(Inactive::Include,
        [&](InstancedObject& inner)
        {
            if (&inner != this)
                inside.push_back(&inner);
        });
    OnResetInstance();
    // Those already reset have id 0 and are left out. The test is made for each in turn, as giving
    // one back may take others inside it along.
    for (auto& inner : inside)
        if (inner && inner->instanceId() != 0)
            ObjectManager::Recycle(*inner);
}
