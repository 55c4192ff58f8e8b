/*
 * Switches looks on and off by the tile a thing stands on, either by biome or by a pattern of
 * three. The base class asks Choose after each frame and disables itself once the answer is true;
 * ResetInstance lets it ask again.
 */
#include "client/objects/parts/PlaceSwitches.h"

#include "client/map/BiomeUtils.h"
#include "client/map/TileQuery.h"
#include "client/map/WorldMap.h"
#include "client/objects/InstancedObject.h"

using engine::Inactive;
using Map::BiomeId;

void ObjectSwitchPlaceController::Initialize(InstancedObject& root) { view = &root; }

void ObjectSwitchPlaceController::OnAfterFrame()
{
    if (view && view->worldMap() && Choose(*view))
        enabled(false);
}

bool ObjectSwitchBiomeController::Choose(const InstancedObject& view)
{
    BiomeId biome = Map::TileQuery::BiomeAtCenter(view.gridPosition(), *view.worldMap()->mapSource());
    bool any = false;
    ObjectSwitchBiomeExtension* otherwise = nullptr;
    // Inactive looks are included, or one switched off by an earlier choice could never come back.
    object().ForEach<ObjectSwitchBiomeExtension>(Inactive::Include,
        [&](ObjectSwitchBiomeExtension& look)
        {
            bool fits = Map::BiomeUtils::testSameOrSubBiomeOf(biome, BiomeId(look.biomeId));
            look.object().active(fits);
            any |= fits;
            if (look.biomeId == 0)
                otherwise = &look;
        });
    if (!any && otherwise)
        otherwise->object().active(true);
    // Biome 0 counts as not yet known: the looks are set for now, and the next frame asks again.
    return biome != BiomeId(0);
}

int ObjectSwitchPosController::AlternativeAt(TilePosition tile)
{
    // Unsigned sums wrap instead of overflowing. Tile (2, 3) gives 7 and so alternative 1, tile
    // (-1, 0) gives -2, taken as 2.
    uint32_t sum = uint32_t(tile.y) + 2 * uint32_t(tile.x);
    return int((int32_t(sum) < 0 ? 0 - sum : sum) % 3);
}

bool ObjectSwitchPosController::Choose(const InstancedObject& view)
{
    int alternative = AlternativeAt(view.gridPosition());
    object().ForEach<ObjectSwitchPosExtension>(Inactive::Include,
        [&](ObjectSwitchPosExtension& look) { look.object().active(look.alternativeId == alternative); });
    return true;
}
