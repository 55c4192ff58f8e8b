/*
 * Keeps a list of the walls and passes on to them the see-through mode and the centre of the view.
 * The player's setting goes to the SelectionController first, and its event brings the mode to the
 * walls.
 */
#include "client/interaction/selection/SeeThroughWalls.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/interaction/selection/SelectionController.h"
#include "client/map/view/WorldViewer.h"
#include "client/objects/registry/ObjectManager.h"

void SeeThroughWalls::OnCreate()
{
    selection = Get<SelectionController>();
    Listen(ObjectManager::Current().objectCreatedEvent, &SeeThroughWalls::OnObjectCreated);
    Listen(selection->seeThroughChangedEvent, [this](ESeeThroughMode mode)
        { ForEachWall([&](InstancedObject& wall) { wall.OnSeeThroughModeChanged(mode); }); });
    Listen(GlobalSettingsManager::Current().seeBehindChanged, &SeeThroughWalls::TakeSetting);
    TakeSetting();
}

void SeeThroughWalls::OnStart()
{
    Listen(WorldViewer::Current().targetTileChangedEvent,
        [this](TilePosition tile)
        {
            center = tile;
            ForEachWall([&](InstancedObject& wall) { wall.OnViewingCenterChanged(tile); });
        });
}

void SeeThroughWalls::TakeSetting()
{
    using enum ESeeThroughMode;
    constexpr std::array modes{automatic, all, none};
    int option = GlobalSettingsManager::Current().SeeBehindWallOption();
    // The setting is an index into `modes`, so their order matters. It is forced into 0 to 2: 7
    // gives none, -1 gives automatic.
    selection->seeThrough(modes[size_t(std::clamp(option, 0, 2))]);
}

void SeeThroughWalls::OnObjectCreated(InstancedObject& view)
{
    if (!view.layer().starts_with("wall"))
        return;
    walls.emplace_back(&view);
    // The events tell only of changes, so a new wall has to hear the present state here.
    view.OnSeeThroughModeChanged(selection->seeThrough());
    view.OnViewingCenterChanged(center);
}

template <typename Call>
void SeeThroughWalls::ForEachWall(Call&& call)
{
    // Walls that are gone leave empty leases; they are dropped first, as the loop dereferences
    // each one.
    std::erase_if(walls, [](auto& wall) { return !wall; });
    for (auto& wall : walls)
        call(*wall);
}
