/*
 * Turns a needle towards each marked place and writes its distance and name beside it. ShowMarkers
 * runs when the list changes and decides how many markers are visible; OnFrame then follows the
 * character's movement. Places beyond the number of markers aren't shown.
 */
#include "client/hud/overhead/CairnCompassController.h"

#include "client/core/text/CultureManager.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"

using Game::PlayerManager;
using Tr = CultureManager::Tr;

void CairnCompassController::Describe(engine::Fields& fields)
{
    fields("marker", markers);
    fields(NAMED(content));
}

void CairnCompassController::OnCreate()
{
    Listen(PlayerManager::Current().onCompassChanged, &CairnCompassController::ShowMarkers);
    // The list may have been filled before this component began to listen.
    ShowMarkers();
}

void CairnCompassController::ShowMarkers()
{
    const size_t size = PlayerManager::Current().compass().size();
    content->active(size > 0);
    for (size_t i = 0; i < markers.size(); i++)
    {
        markers[i].needle->active(i < size);
        markers[i].legend->object().active(i < size);
        // Another place may now have this marker, perhaps at the same distance, so the legend has
        // to be rewritten.
        markers[i].shownDistance = -1;
    }
}

void CairnCompassController::OnFrame()
{
    HumanoidController* self = PlayerManager::Current().selfPlayer();
    const auto& places = PlayerManager::Current().compass();
    for (size_t i = 0; self && i < std::min(places.size(), markers.size()); i++)
        PointTo(markers[i], engine::Vector2(places[i].pos) - self->position2d(), places[i].name);
}

void CairnCompassController::PointTo(Marker& marker, engine::Vector2 way, const std::string& name)
{
    const float distance = glm::length(way);
    // North (0, 1) gives 0, west (-1, 0) gives +90 degrees and east (1, 0) gives -90. On the spot
    // itself there is no direction, and the needle points north.
    const float angle = distance < 0.001f ? 0 : std::atan2(-way.x, way.y); // counterclockwise from the north
    marker.needle->rotation(glm::angleAxis(angle, engine::Vector3(0, 0, 1)));
    const int tiles = int(std::nearbyint(distance));
    // The text is formatted again only when the rounded distance changes: moving from 12.4 to 11.6
    // keeps 12.
    if (std::exchange(marker.shownDistance, tiles) != tiles)
        marker.legend->text(CultureManager::Format(Tr::ui("{0:dist}m {1:name}"), tiles,
            name.empty() ? Tr::ui("unnamed location") : CultureManager::Literal(name)));
}
