/*
 * Hands the component classes of the map to the engine's type registry in one call, which other
 * code starts.
 */
#include "client/map/RegisterMap.h"

#include "client/map/WorldMap.h"
#include "client/map/view/CloudShadows.h"
#include "client/map/view/RoomInstanceVisualizer.h"
#include "client/map/view/WaterTile.h"
#include "client/map/view/WorldViewer.h"

void RegisterMap()
{
    engine::ComponentType::Register<WorldMap, WorldViewer, GroundTile, WaterTile, RoomInstanceVisualizer,
        CloudShadows>();
}
