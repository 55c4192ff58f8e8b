/*
 * Takes part in a picking pass as a square on the tile under the pointer. SelectionStarts() gets
 * an id, moves the square and draws it with that id; SelectionStops() reports a hit and hides it.
 */
#include "client/interaction/selection/TileSelectionProxy.h"

#include "client/contracts/ISelectionDevice.h"
#include "client/map/view/WorldViewer.h"
#include "engine/draw/Renderer.h"

void TileSelectionProxy::OnCreate() { Draw(0); }

void TileSelectionProxy::Draw(int id)
{
    selectionId = id;
    auto* renderer = Get<engine::Renderer>();
    renderer->enabled(id != 0);
    renderer->pickingId(uint32_t(id));
}

void TileSelectionProxy::SelectionStarts(ISelectionDevice& device)
{
    int id = 0;
    if (!WorldViewer::CurrentOrNone() || !device.IsSelectionCandidate(*this, id))
        return;
    constexpr float aboveGround = 0.05f;
    TilePosition tile = ToTile(WorldViewer::Current().ScreenToWorld(device.pointerPosition()));
    object().worldPosition({tile.x, aboveGround, tile.y});
    Draw(id);
}

void TileSelectionProxy::SelectionStops(int id, ISelectionResult& selection)
{
    // An id of 0 means that it took no part in this pass.
    if (selectionId != 0 && id == selectionId)
        selection.result(this);
    Draw(0);
}
