/*
 * Lays a floor of one biome and works out where the camera has to look. OnStart connects the
 * viewer to the map and the tile creator, then fills the map. The viewer tracks the room itself,
 * whose trackPosition keeps the performer just above the panel.
 */
#include "client/customanim/gateroom/OfflineRoom.h"

#include "client/map/view/RenderSettings.h"
#include "engine/content/Templates.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Canvas.h"
#include "schema/Messages.h"

void OfflineRoom::OnStart()
{
    auto& templates = engine::Templates::Current();
    viewer->SetWorldMap(*ownMap);
    viewer->SetTileCreator(std::make_unique<GroundTileCreator>(
        templates.Get("GroundTilePrefab"), templates.Get("WaterTilePrefab"), templates.Get("SimpleGroundTilePrefab")));
    RenderSettings(viewer.get()).ApplyGraphicsSettings();
    viewer->cameraFollowSpeed = 0; // nobody walks here
    viewer->SetTrackTarget(this);

    constexpr int side = 32; // four blocks around the middle are more than can be seen
    const Map::TerrainSample floor{.biomeId = Map::BiomeId::gateroom};
    const std::vector<uint8_t> all(size_t(side) * side * 2);
    // The blocks cover -32 to 31 on both axes and share one buffer of 32 * 32 * 2 = 2048 bytes.
    for (TilePosition origin : {TilePosition(-side, -side), {0, -side}, {-side, 0}, {0, 0}})
        ownMap->UpdateTerrainSamples(origin, glm::ivec2(side), std::span(&floor, 1), all);
    ownMap->gotAnyUpdate = true;
}

engine::Vector3 OfflineRoom::trackPosition() const
{
    constexpr float feet = 0.06f; // stand at this share of the free height: words need the room above
    const engine::Vector2 screen(engine::Screen::size());
    float panelTop = engine::Canvas::LocalToScreen(*panel, panel->rectangle().max).y;
    // On a screen 1000 high with the panel's top at 400, the performer stands at 400 + 0.06 * 600
    // = 436. The middle of the screen, at 500, then has to show what is 64 pixels above the
    // performer.
    engine::Vector2 stand(screen.x / 2, glm::mix(panelTop, screen.y, feet));
    return performer->worldPosition() + viewer->ScreenToWorld(screen / 2.f) - viewer->ScreenToWorld(stand);
}
