/*
 * Moves each cloud with the wind in x and z and keeps it within half an area of the viewer's
 * centre.
 */
#include "client/map/view/CloudShadows.h"

#include "client/map/view/WorldViewer.h"

void CloudShadows::OnFrame()
{
    const WorldViewer* viewer = WorldViewer::CurrentOrNone();
    if (!viewer)
        return;
    const engine::Vector2 middle(viewer->centerTile()), step = wind * clock().delta();
    for (auto& cloud : object().children())
    {
        engine::Vector3 place = cloud->position();
        engine::Vector2 way = engine::Vector2(place.x, place.z) + step - middle;
        // A way of 26 with a width of 50 becomes -24.
        way -= area * glm::round(way / area);
        cloud->position({middle.x + way.x, place.y, middle.y + way.y});
    }
}
