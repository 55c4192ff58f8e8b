/*
 * Finds the ground's renderer on creation when the optional field is unset.
 */
#include "client/map/view/GroundTile.h"

void GroundTile::Describe(engine::Fields& fields) { fields.Optional(NAMED(biomeRenderer)); }

void GroundTile::OnCreate()
{
    if (!biomeRenderer)
        biomeRenderer = object().GetInChildren<engine::MeshRenderer>();
}
