/*
 * Shows its renderer only while the selection is a tile and then moves the object there; the call
 * with null in OnCreate() hides it until the first event.
 */
#include "client/interaction/selection/TileMark.h"

void TileMark::OnCreate()
{
    Listen(device->selectionChanged, &TileMark::OnSelectionChanged);
    OnSelectionChanged(nullptr);
}

void TileMark::OnSelectionChanged(ISelectableObject* selected)
{
    const bool isTile = selected && selected->tile();
    Get<engine::Renderer>()->enabled(isTile);
    if (!isTile)
        return;
    constexpr float aboveGround = 0.05f;
    TilePosition tile = selected->gridPosition();
    object().worldPosition({tile.x, aboveGround, tile.y});
}
