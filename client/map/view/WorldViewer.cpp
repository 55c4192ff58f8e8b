/*
 * Moves the camera after its target and keeps ground tiles built for what it sees. After each
 * frame the camera nears its goal; when the tile in the middle of the view changes, the visible
 * range is worked out anew, tiles in it are created or kept, and the rest go back to the creator.
 * The frame count stamped on each tile tells the two apart. Zoom is held as aspectToSize, from
 * which CalculateCameraSize derives the camera's offset. The tile code needs a map and a tile
 * creator and returns early without them.
 */
#include "client/map/view/WorldViewer.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/map/Nearly.h"
#include "client/map/view/GroundMaterials.h"
#include "engine/base/Log.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Runtime.h"

using engine::Camera;
using engine::Matrix4;
using engine::Screen;
using engine::ToRadians;
using engine::Vector2;
using engine::Vector3;

void WorldViewer::Describe(engine::Fields& fields)
{
    fields(NAMED(mainCamera, waterCamera, distFromGroudToNearPlane, frustumDepthAtFarView));
}

void WorldViewer::OnCreate()
{
    if (!mainCamera)
        mainCamera = Get<Camera>();
    object().angles({45, 0, 0});
    Listen(Camera::drawing(), &WorldViewer::OnCameraDraws);
}

void WorldViewer::OnEnable()
{
    // The first active instance stays the current one; a second only reports an error, and its
    // OnDisable leaves the first in place.
    if (current)
        engine::Log::Error("There are multiple instances of WorldViewer active at the same time");
    else
        current = this;
}

void WorldViewer::OnDisable()
{
    if (current == this)
        current = nullptr;
}

void WorldViewer::OnStart()
{
    ownGroup = &engine::NewObject("Biomes");
    ownGroup->position({0, -0.001f, 0});
    // Has to be read before the size is calculated from it, and before SaveZoom compares against
    // it.
    aspectToSize = GlobalSettingsManager::Current().cameraAspectToSizeScaler();
    CalculateCameraSize();
    Start(SaveZoom());
}

engine::Routine WorldViewer::SaveZoom()
{
    for (;;)
    {
        // Looking once a second spares the settings a write for every step of a zoom.
        co_await engine::Seconds(1);
        auto& settings = GlobalSettingsManager::Current();
        if (!Map::IsNearly(settings.cameraAspectToSizeScaler(), aspectToSize))
            settings.cameraAspectToSizeScaler(aspectToSize);
    }
}

void WorldViewer::OnCameraDraws(Camera& drawing)
{
    if (current != this)
        return;
    GroundMaterials::BeforeDrawing(drawing);
    // Without a target, a point a million units away stands in, far from anything drawn.
    engine::Shader::globals().Set("_Followed", ownTarget ? ownTarget->feetPosition() : Vector3(0, 0, 1e6f));
}

void WorldViewer::SetWorldMap(WorldMap& worldMap)
{
    ownMap = &worldMap;
    worldMap.viewer = this;
    Listen(worldMap.terrainChangedEvent, &WorldViewer::OnTerrainChanged);
}

void WorldViewer::Clear()
{
    for (auto& [position, tile] : groundTiles)
        tileCreator->Recycle(*tile);
    groundTiles.clear();
    // Otherwise the next pass would find the range unchanged and build nothing.
    everBuilt = false;
}

void WorldViewer::showObjects(bool show)
{
    camera()->layers.Set("Objects", show);
    camera()->layers.Set("SelectedObjects", show);
}

void WorldViewer::showWater(bool show)
{
    if (waterCamera)
        waterCamera->object().active(show);
}

void WorldViewer::simpleMode(bool simple)
{
    if (!tileCreator)
        return;
    tileCreator->simpleMode = simple;
    // Tiles already standing keep the look they were created with, so all of them are made again.
    UpdateGroundTiles(Rebuild::All);
}

// --- Places

Vector3 WorldViewer::ScreenToWorld(Vector2 screenPosition) const
{
    return camera()->ScreenToRay(screenPosition).AtHeight();
}

Vector3 WorldViewer::ViewportToWorld(Vector2 point) const { return camera()->ViewportToRay(point).AtHeight(); }

Vector2 WorldViewer::GridToScreenPoint(Vector2 worldPos) const
{
    return camera()->WorldToScreen({worldPos.x, 0, worldPos.y});
}

Vector2 WorldViewer::wdSize() const
{
    const Camera& eye = *camera();
    // In perspective this is the height of the view at the far plane, not at the ground.
    float height = eye.projectionKind == engine::Projection::Orthographic
                       ? 2 * eye.orthographicSize
                       : 2 * std::tan(ToRadians(eye.fieldOfView) / 2) * eye.farPlane;
    return {height * eye.aspect(), height};
}

void WorldViewer::QueryEachVisibleTile(const std::function<void(TilePosition, const Map::TileQuery&)>& queryCB) const
{
    for (auto& [position, tile] : groundTiles)
        queryCB(position, Map::TileQuery(*ownMap->mapSource(), position));
}

WorldViewer::TileRange WorldViewer::visibleTileRange() const
{
    // The margin is widest in the south: a range from (0, 0) to (10, 10) becomes (-1, -5) to (11,
    // 11).
    return {tileBounds.southWest - TilePosition(1, 5), tileBounds.northEast + TilePosition(1, 1)};
}

// --- Each frame

void WorldViewer::OnFrame()
{
    if (!Map::IsNearly(camera()->aspect(), cameraAspect))
        CalculateCameraSize();
}

void WorldViewer::OnAfterFrame()
{
    if (ownTarget)
        FollowTargetMove();
    if (ownMap && ownMap->gotAnyUpdate)
    {
        // Counts up after the camera has moved, so that a pass in the next frame can tell its own
        // stamps from older ones. Two passes under the same count drop nothing that the first has
        // stamped.
        frameCount++;
        UpdateGroundTiles(Rebuild::Missing);
    }
}

void WorldViewer::CalculateCameraSize()
{
    cameraAspect = camera()->aspect();
    // Taking the longer side over the shorter treats upright and wide views of the same shape
    // alike before the ratio narrows the upright one. At 16:9 and a scaler of 9.35 the width is
    // 1.333 * 9.35, about 12.5.
    float longSide = std::max(cameraAspect, 1 / cameraAspect), ratio = Screen::aspect();
    midWorldWidth = std::sqrt(longSide) * aspectToSize * std::min(ratio, 1.f);
    float distance = midWorldWidth / 2 / std::tan(ratio * ToRadians(camera()->fieldOfView / 2));
    // The factors are the sine and cosine of the 45 degrees set in OnCreate, so the camera looks
    // straight at the followed point. A distance of 10 puts it 7.07 up and 7.07 south.
    cameraOffset = Vector3(0, 0.70710677f, -0.70710677f) * distance;
}

Vector3 WorldViewer::FollowedPoint() const
{
    Vector3 aside(midWorldWidth * wdTrackHrzExtraOffsetRelativePercent, 0, 0);
    return ownTarget->trackPosition() + Vector3(wdTrackOffset, 0) + aside;
}

void WorldViewer::FollowTargetMove()
{
    Vector3 goal = FollowedPoint() + cameraOffset, from = object().worldPosition();
    bool exactly = cameraFollowSpeed <= 0;
    // Covers a share of the remaining way: speed 5 and a frame of 0.02 seconds make a tenth. The
    // clamp keeps a long frame from overshooting the goal.
    SetCameraPosition(exactly ? goal : glm::mix(from, goal, std::clamp(cameraFollowSpeed * clock().delta(), 0.f, 1.f)));

    TilePosition tile = ToTile(ownTarget->trackPosition());
    // The new tile is stored before the event goes out, so listeners already find it in place.
    if (std::exchange(trackedTile, tile) != tile)
        targetTileChangedEvent(tile);
}

void WorldViewer::SetCameraPosition(Vector3 position)
{
    Vector3 way = position - object().worldPosition();
    if (glm::dot(way, way) < 1e-10f)
        return;
    object().worldPosition(position);

    // FollowedPoint reads the target, so this method needs one as soon as the camera really moves.
    float distance = glm::distance(position, FollowedPoint());
    float nearPlane = std::max(distance - distFromGroudToNearPlane, 0.1f),
          nearness = std::clamp(1 - distance / 33, 0.f, 1.f);
    // The depth of the view shrinks as the camera comes closer: from distance 33 on it is
    // frustumDepthAtFarView, and at 16.5 it lies halfway to distFromGroudToNearPlane.
    float farPlane = nearPlane + frustumDepthAtFarView - nearness * (frustumDepthAtFarView - distFromGroudToNearPlane);
    for (Camera* eye : {mainCamera.get(), waterCamera.get()})
        if (eye)
        {
            eye->nearPlane = nearPlane;
            eye->farPlane = farPlane;
        }

    // Looking down at 45 degrees, the view reaches height 0 as far north as the camera is high: z
    // -4.5 and height 7 meet the ground at 2.5, in row 2.
    TilePosition tile(glm::floor(Vector2(position.x, position.z + position.y)));
    if (std::exchange(middleTile, tile) != tile)
    {
        // A pass that rebuilds refreshes the order itself; only when it had nothing to do is that
        // left to be done here.
        if (!UpdateGroundTiles(Rebuild::Missing))
            RefreshDrawingOrder();
        centerTileChangedEvent(tile);
    }
}

void WorldViewer::ChangeZoom(float delta)
{
    constexpr float min = GlobalSettingsManager::cameraAspectToSizeScalerMinValue;
    constexpr float max = GlobalSettingsManager::cameraAspectToSizeScalerMaxValue, margin = (max - min) * 0.1f;
    auto zoom = [this](float scaler)
    {
        aspectToSize = scaler;
        CalculateCameraSize();
    };
    // Zooming may pass the limits by a tenth of their span and then glides back. With limits of 5
    // and 15 it would stop at 16 and return to 15.
    zoom(std::clamp(aspectToSize + delta, min - margin, max + margin));
    // A glide still under way would go on writing its own values over the new zoom.
    tweens().Cancel(std::exchange(zoomAnimId, 0));
    float allowed = std::clamp(aspectToSize, min, max);
    if (allowed != aspectToSize)
        zoomAnimId = tweens().Move<float>(*this, aspectToSize, allowed, 0.1, engine::Ease::SineIn, zoom);
}

// --- The ground

WorldViewer::TileRange WorldViewer::CalculateTileBounds() const
{
    // In perspective the upper edge of the view covers the widest strip of ground, so it sets west
    // and east, while the bottom gives only the south.
    TilePosition topLeft = ToTile(ViewportToWorld({0, 1})), topRight = ToTile(ViewportToWorld({1, 1}));
    TilePosition bottom = ToTile(ViewportToWorld({0.5f, 0}));
    return {{topLeft.x, bottom.y}, topRight};
}

// The order counts from the middle.
void WorldViewer::RefreshDrawingOrder()
{
    if (ownMap)
        ownMap->OnViewingCenterChanged(visibleTileRange().southWest, visibleTileRange().northEast);
}

bool WorldViewer::UpdateGroundTiles(Rebuild which)
{
    if (!tileCreator || !ownGroup || !ownMap)
        return false;
    TileRange range = CalculateTileBounds();
    if (which == Rebuild::Missing && everBuilt && range == tileBounds)
        return false;
    tileBounds = range;
    everBuilt = true;

    for (int y = range.southWest.y; y <= range.northEast.y; y++)
        for (int x = range.southWest.x; x <= range.northEast.x; x++)
            UpdateTile({x, y}, which);
    // Must come before the clean-up below, which would otherwise take the padding for tiles that
    // have left.
    AddWaterTilePadding(range, which);

    std::erase_if(groundTiles,
        [this](auto& entry)
        {
            bool left = entry.second->frameId != frameCount;
            if (left)
                tileCreator->Recycle(*entry.second);
            return left;
        });
    // Only water needs to know what was drawn before it.
    camera()->lateCopies =
        std::ranges::any_of(groundTiles, [](auto& entry) { return entry.second->waterRenderer() != nullptr; });
    RefreshDrawingOrder(); // of what came into sight, too
    return true;
}

// Deep ground lies lower than its tile, so it is seen beyond the edges.
void WorldViewer::AddWaterTilePadding(const TileRange& range, Rebuild which)
{
    auto [west, south] = std::pair(range.southWest.x, range.southWest.y);
    auto [east, north] = std::pair(range.northEast.x, range.northEast.y);

    // The drop of the view ray per unit of its length. With 0.5, the tile 4 rows beyond the edge
    // must be at least 2 deep for the search to go on; the first one too shallow ends its column.
    float fall = -camera()->ViewportToRay({1, 1}).direction.y;
    for (int x = west - 2; x <= east + 2; x++)
        for (int i = 0; i < 19 && HasWater({x, north + i}, fall * float(i)); i++)
            UpdateTile({x, north + i + 1}, which);

    // At the sides, the edge tile and each tile on the way outwards must have water, and two tiles
    // are the limit.
    for (int y = south; y <= north; y++)
        for (auto [edge, step] : {std::pair(west, -1), std::pair(east, 1)})
            for (int i = 1; i <= 2 && HasWater({edge, y}) && HasWater({edge + step * i, y}); i++)
                UpdateTile({edge + step * i, y}, which);
}

bool WorldViewer::HasWater(TilePosition tile, float atLeastDeep) const
{
    Map::TileQuery query(*ownMap->mapSource(), tile);
    float deepest = 0;
    for (const Map::TerrainSample& sample : query.samples())
        deepest = std::max(deepest, sample.oceanDepth.w);
    return query.hasAnyWater() && deepest >= atLeastDeep;
}

void WorldViewer::UpdateTile(TilePosition position, Rebuild which)
{
    // A position not met before gets an empty entry here, which is filled below. Tiles with
    // unknown samples are made again even when only missing ones are asked for.
    GroundTile*& tile = groundTiles[position];
    if (tile && (which == Rebuild::All || tile->hasUnknown))
        tileCreator->Recycle(*std::exchange(tile, nullptr));
    if (!tile)
        tile = &tileCreator->Create(*ownGroup, *ownMap->mapSource(), position);
    tile->frameId = frameCount;
}

void WorldViewer::OnTerrainChanged(TilePosition origin, glm::ivec2 size)
{
    // The tiles around the block share samples with it. The block may be far larger than what is visible.
    TilePosition southWest = origin - 1, northEast = origin + size;
    // A block of 4 x 4 at (10, 10) touches the tiles 9 to 14 both ways. UpdateTile only replaces
    // entries that exist here, so the map does not grow during the loop.
    for (auto& [tile, view] : groundTiles)
        if (tile.x >= southWest.x && tile.x <= northEast.x && tile.y >= southWest.y && tile.y <= northEast.y)
            UpdateTile(tile, Rebuild::All);
    everBuilt = false; // water that has become known may widen the view
}
