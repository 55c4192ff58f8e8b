/*
 * Turns what the server says of an animal into movement, animation and seated riders. UpdatePath
 * feeds the path that Travelling follows, and speed picks the gait. Being held is a state of its
 * own: HeldByOther starts it, speed is ignored during it, and losing the parent or a reset ends
 * it. Riders are kept in lists indexed by place: SetRiders seats them, PlaceRider adjusts their
 * slots as their states change, and OnRemoveChild empties a place without moving the others.
 */
#include "client/objects/animals/AnimalController.h"

#include "client/map/WorldMap.h"
#include "client/objects/Placing.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/ObjectManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "engine/base/Log.h"

static constexpr float walkingSpeed = 5; // what is faster runs

void AnimalController::TransformVariantForState::Describe(engine::Fields& fields)
{
    fields("state", states);
    fields(NAMED(position, angles));
}
void AnimalController::RidingPosDescriptor::Describe(engine::Fields& fields)
{
    fields(NAMED(slot));
    fields("pose", xformVariants);
}
void AnimalController::Describe(engine::Fields& fields)
{
    fields(NAMED(rowSorting));
    fields("riding", ridingPos);
    fields("hideRidersBacklegs", hidesRidersBacklegs);
}

void AnimalController::OnCreate()
{
    Travelling::OnCreate();
    Listen(onParentChanged, &AnimalController::OnOwnParentChanged);
}

void AnimalController::OnData(std::unique_ptr<Data::DataObject> value)
{
    Travelling::OnData(std::move(value));
    // Only logged, as the animal still works: SetRiders seats as many riders as the template has
    // places for and passes over the rest.
    if (dataObject().maxNumRidingSlots() > int(ridingPos.size()))
        engine::Log::Error("{} has {} riding slots, but its template has places for {}", name(),
            dataObject().maxNumRidingSlots(), ridingPos.size());
}

// --- Walking

void AnimalController::UpdatePath(uint64_t parentId, uint16_t pathId, const std::vector<TilePosition>& wayPnts,
    uint32_t stamp, bool interrupted, float pathSpeed, int8_t faceDir)
{
    faceDirOverride(faceDir);
    HumanoidController* self = Game::PlayerManager::Self();
    // True only when the player drives this very animal; riding behind the driver does not count.
    bool isSelf = self && self->isMountedAsDriver() && self->parent() == this;
    path->SetSpeed(pathSpeed);
    path->UpdatePath(parentId, isSelf, pathId, wayPnts, stamp, interrupted);
}

void AnimalController::speed(float value)
{
    // A held animal keeps its animation, whatever speed still arrives for it.
    if (animation == EAnimType::held)
        return;
    ownSpeed = value;
    // A speed of 5 still walks, 5.5 runs, and 0 or less stands.
    SetAnimation(value > walkingSpeed ? EAnimType::running : value > 0 ? EAnimType::moving : EAnimType::ground);
}

TilePosition AnimalController::gridPosition() const
{
    return container() ? parent()->gridPosition() : ToTile(position());
}

const Map::IWeightedGraph* AnimalController::navigationGrid() const
{
    if (!worldMap())
        return nullptr;
    // Water is asked first, so an animal that can move both in water and in low air gets the water
    // grid.
    return moveInWater()    ? worldMap()->waterNavigationGrid()
           : moveInLowAir() ? worldMap()->airNavigationGrid()
                            : worldMap()->landNavigationGrid();
}

bool AnimalController::isDashing() const
{
    auto* traveller = dynamic_cast<ITraveller*>(driver());
    return traveller && traveller->isDashing();
}

// --- Carried

void AnimalController::HeldByOther()
{
    // Without this, OnFrame would go on moving the carried animal along its old way.
    path->ClearPath();
    auto* look = visualRoot ? visualRoot->Get<SubObjectVisController>() : nullptr;
    if (!look || !look->useScalingFromStoredPositions)
        visualFlipped(false);
    animation = EAnimType::held;
    TriggerAnimationChanged(animation);
}

void AnimalController::OnOwnParentChanged(InstancedObject&, const ParentChangesParams& change)
{
    if (!change.newParent && animation == EAnimType::held)
        SetAnimation(EAnimType::ground);
}

// --- Riders

void AnimalController::SetRiders(const std::vector<IObject*>& riders)
{
    // The former riders and their connections are set aside, so that those who stay can keep
    // theirs.
    std::vector<IObject*> before = std::exchange(riderViews, riders);
    std::vector<engine::Connection> followed = std::exchange(riderStates, {});
    riderStates.resize(riders.size());
    riderEnds.clear();
    // A rider that goes back to the pool is replaced by none, which keeps riderViews from pointing
    // at a view that is used for something else. This covers riders without a place as well.
    for (IObject* rider : riders)
        if (rider)
            riderEnds.push_back(rider->onPreRecycled.Add(
                [this](IObject& gone) { std::ranges::replace(riderViews, &gone, static_cast<IObject*>(nullptr)); }));
    for (size_t i = 0; i < std::min(riders.size(), ridingPos.size()); i++)
    {
        auto* rider = dynamic_cast<HumanoidController*>(riders[i]);
        if (!rider || !ridingPos[i].slot)
            continue;
        // The rider lies exactly on its slot, so PlaceRider can shift the rider by moving the slot
        // alone.
        AttachTo(rider->object(), *ridingPos[i].slot);
        rider->visualisationMode(VisualisationMode::CONTAINER);
        rider->SetSortingOverride(0);
        rider->parent(this);
        rider->SeatedAsRider(i == 0);

        auto seat = std::ranges::find(before, riders[i]);
        size_t old = size_t(seat - before.begin());
        // A connection can follow its rider to another place, because the listener looks up the
        // place anew at each change instead of remembering the index.
        if (old < followed.size() && followed[old].connected())
            riderStates[i] = std::move(followed[old]);
        else
        {
            riderStates[i] = rider->onStateChanged.Add(
                [this](IObject& who, const std::string&)
                {
                    auto place = std::ranges::find(riderViews, &who);
                    if (place != riderViews.end())
                        PlaceRider(size_t(place - riderViews.begin()), who.fullName());
                });
            PlaceRider(i, rider->fullName());
        }
    }
    holdingChangeEvent(*this);
}

// The first variant that names the state wins. If none does, the slot stays as the last matching
// state left it.
void AnimalController::PlaceRider(size_t place, const std::string& riderState)
{
    if (place >= ridingPos.size() || !ridingPos[place].slot)
        return;
    for (const TransformVariantForState& variant : ridingPos[place].xformVariants)
        if (std::ranges::find(variant.states, riderState) != variant.states.end())
        {
            ridingPos[place].slot->position(variant.position);
            ridingPos[place].slot->angles(variant.angles);
            return;
        }
}

bool AnimalController::hasEmptyRidingSlot() const
{
    if (!ridable() || numRidingSlots() == 0)
        return false;
    // A place can be free in two ways. With two slots, a list of one rider is too short, and a
    // list of two may hold none where somebody left.
    return int(riderViews.size()) < numRidingSlots() || std::ranges::find(riderViews, nullptr) != riderViews.end();
}

void AnimalController::OnRemoveChild(InstancedObject& child)
{
    auto rider = std::ranges::find(riderViews, static_cast<IObject*>(&child));
    if (rider == riderViews.end())
        return Travelling::OnRemoveChild(child);
    // Both lists have the same length, so the rider's index also finds its connection. The entry
    // is set to none rather than erased, as erasing would shift later riders to other places and
    // could make a passenger the driver.
    riderStates[size_t(rider - riderViews.begin())].Disconnect();
    *rider = nullptr;
    holdingChangeEvent(*this);
}

// --- The way back to the pool

void AnimalController::OnResetInstance()
{
    Travelling::OnResetInstance();
    riderStates.clear();
    riderEnds.clear();
    // The list is emptied before the first rider is recycled, so calls that come back here
    // meanwhile, such as OnRemoveChild, find no riders to deal with.
    for (IObject* rider : std::exchange(riderViews, {}))
        if (auto* view = dynamic_cast<InstancedObject*>(rider))
            ObjectManager::Recycle(*view);
}
