/*
 * Gives the water renderer the shared surface mesh on enabling the tile.
 */
#include "client/map/view/WaterTile.h"

void WaterTile::Describe(engine::Fields& fields)
{
    GroundTile::Describe(fields);
    fields(NAMED(water));
}

void WaterTile::OnEnable()
{
    if (water)
        water->mesh(defaultMesh);
}
