/*
 * Keeps in joined the directions in which a thing of the same expansion type adjoins this one.
 * TellNeighbours goes through the eight tiles around the view and calls Set on both sides, so that
 * each holds its own flag for the other. Set and ResetInstance end in UpdateSwitches, which passes
 * the flags on to the parts that draw them.
 */
#include "client/puppet/ObjectExpansionController.h"

#include "client/map/WorldMap.h"

using enum ENeighbourGrid;

struct Neighbour
{
    ENeighbourGrid direction, opposite;
    TilePosition offset;
};
// The opposite is the flag under which the neighbour sees this thing: what lies at {1, 1} is
// NorthEast from here and gets SouthWest for itself.
static constexpr std::array allNeighbours{Neighbour{North, South, {0, 1}}, Neighbour{South, North, {0, -1}},
    Neighbour{West, East, {-1, 0}}, Neighbour{East, West, {1, 0}}, Neighbour{NorthWest, SouthEast, {-1, 1}},
    Neighbour{NorthEast, SouthWest, {1, 1}}, Neighbour{SouthWest, NorthEast, {-1, -1}},
    Neighbour{SouthEast, NorthWest, {1, -1}}};

void ObjectExpansionController::OnStart()
{
    view = object().GetInParents<DeprecatedObjectController>();
    // Until the first Set, the parts would otherwise keep the look of their template.
    UpdateSwitches();
}

void ObjectExpansionController::OnFrame()
{
    if (view && std::exchange(liesOnMap, view->ownedByWorld()) != liesOnMap)
        TellNeighbours(liesOnMap ? Change::Join : Change::Part);
}

void ObjectExpansionController::TellNeighbours(Change change)
{
    WorldMap* map = view->worldMap();
    if (!map)
        return;
    TilePosition tile = ToTile(view->gridWdPos());
    for (const Neighbour& neighbour : allNeighbours)
        for (std::string_view layer : {"floor", "object"})
            if (IObject* thing = map->GetObject(tile + neighbour.offset, layer))
                for (auto* part : thing->gameObject()->GetAllInChildren<ObjectExpansionController>())
                    if (part->expansion_type == expansion_type)
                    {
                        part->Set(neighbour.opposite, change);
                        Set(neighbour.direction, change);
                        // One matching part for each thing is enough; the search goes on with the
                        // next layer or tile.
                        break;
                    }
}

void ObjectExpansionController::Set(ENeighbourGrid direction, Change change)
{
    // The bit is cleared first in either case, so a repeated call changes nothing. From North and
    // East, parting East leaves North.
    int others = int(joined) & ~int(direction);
    joined = ENeighbourGrid(change == Change::Join ? others | int(direction) : others);
    UpdateSwitches();
}

void ObjectExpansionController::UpdateSwitches()
{
    object().ForEach<IExpansionSwitch>(
        engine::Inactive::Include, [this](IExpansionSwitch& part) { part.UpdateVisual(joined); });
}

void ObjectExpansionController::ResetInstance()
{
    joined = None;
    liesOnMap = false;
    // Without this the parts would still show the joins of their former use.
    UpdateSwitches();
}
