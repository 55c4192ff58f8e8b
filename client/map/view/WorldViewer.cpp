#include "client/map/view/WorldViewer.h"

#include "client/core/GlobalSettingsManager.h"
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
    fields("mainCamera", mainCamera);
    fields("waterCamera", waterCamera);
    fields("distFromGroudToNearPlane", distFromGroudToNearPlane);
    fields("frustumDepthAtFarView", frustumDepthAtFarView);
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
    if (s_currViewer)
        engine::Log::Error("There are multiple instances of WorldViewer active at the same time");
    else
        s_currViewer = this;
}

void WorldViewer::OnDisable()
{
    if (s_currViewer == this)
        s_currViewer = nullptr;
}

void WorldViewer::OnStart()
{
    m_group = &engine::NewObject("Biomes");
    m_group->position({0, -0.001f, 0});
    m_cameraAspectToSizeScaler = GlobalSettingsManager::instance().cameraAspectToSizeScaler();
    CalculateCameraSize();
    Start(SaveZoom());
}

engine::Routine WorldViewer::SaveZoom()
{
    for (;;)
    {
        co_await engine::Seconds(1);
        auto& settings = GlobalSettingsManager::instance();
        if (!Map::IsNearly(settings.cameraAspectToSizeScaler(), m_cameraAspectToSizeScaler))
            settings.cameraAspectToSizeScaler(m_cameraAspectToSizeScaler);
    }
}

// What the shaders of ground and water need to know of the camera.
void WorldViewer::OnCameraDraws(Camera& drawing)
{
    if (s_currViewer != this)
        return;
    GroundMaterials::LoadTextures();
    engine::Shader::globals().Set("_myInvVP", glm::inverse(drawing.toClip()));
    engine::Shader::globals().Set("_wave_time", float(clock().sceneTime()));
}

void WorldViewer::SetWorldMap(WorldMap& worldMap)
{
    m_map = &worldMap;
    worldMap.viewer = this;
    Listen(worldMap.terrainChangedEvent, &WorldViewer::OnTerrainChanged);
    Listen(centerTileChangedEvent,
        [this](TilePosition)
        {
            if (m_map)
                m_map->OnViewingCenterChanged(visibleTileRange().southWest, visibleTileRange().northEast);
        });
}

void WorldViewer::Clear()
{
    for (auto& [position, tile] : m_groundTiles)
        m_tileCreator->Recycle(*tile);
    m_groundTiles.clear();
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
    if (!m_tileCreator)
        return;
    m_tileCreator->simpleMode = simple;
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
    float height = eye.projectionKind == engine::Projection::Orthographic
                       ? 2 * eye.orthographicSize
                       : 2 * std::tan(ToRadians(eye.fieldOfView) / 2) * eye.farPlane;
    return {height * eye.aspect(), height};
}

bool WorldViewer::isScreenLandScape() const { return Screen::size().x >= Screen::size().y; }

void WorldViewer::QueryEachVisibleTile(const std::function<void(TilePosition, const Map::TileQuery&)>& queryCB) const
{
    for (auto& [position, tile] : m_groundTiles)
        queryCB(position, Map::TileQuery(*m_map->mapSource(), position));
}

WorldViewer::TileRange WorldViewer::visibleTileRange() const
{
    return {m_tileBounds.southWest - TilePosition(1, 5), m_tileBounds.northEast + TilePosition(1, 1)};
}

// --- Each frame

void WorldViewer::OnFrame()
{
    if (m_scrLandScape != isScreenLandScape())
    {
        m_scrLandScape = isScreenLandScape();
        screenOrientationChanged();
        CalculateCameraSize();
    }
    else if (!Map::IsNearly(camera()->aspect(), m_cameraAspect))
        CalculateCameraSize();
}

void WorldViewer::OnAfterFrame()
{
    if (m_target)
        FollowTargetMove();
    if (m_map && m_map->gotAnyUpdate)
    {
        m_frameCount++;
        UpdateGroundTiles(Rebuild::Missing);
    }
}

void WorldViewer::CalculateCameraSize()
{
    m_cameraAspect = camera()->aspect();
    float longSide = std::max(m_cameraAspect, 1 / m_cameraAspect), ratio = Screen::aspect();
    m_midWorldWidth = std::sqrt(longSide) * m_cameraAspectToSizeScaler * std::min(ratio, 1.f);
    float distance = m_midWorldWidth / 2 / std::tan(ratio * ToRadians(camera()->fieldOfView / 2));
    m_cameraOffset = Vector3(0, 0.70710677f, -0.70710677f) * distance;
}

Vector3 WorldViewer::FollowedPoint() const
{
    Vector3 aside(m_midWorldWidth * wdTrackHrzExtraOffsetRelativePercent, 0, 0);
    return m_target->trackPosition() + Vector3(wdTrackOffset, 0) + aside;
}

void WorldViewer::FollowTargetMove()
{
    Vector3 goal = FollowedPoint() + m_cameraOffset, from = object().worldPosition();
    bool exactly = cameraFollowSpeed <= 0;
    SetCameraPosition(exactly ? goal : glm::mix(from, goal, std::clamp(cameraFollowSpeed * clock().delta(), 0.f, 1.f)));

    TilePosition tile = ToTile(m_target->trackPosition());
    if (std::exchange(_targetTile, tile) != tile)
        targetTileChangedEvent(tile);
}

void WorldViewer::SetCameraPosition(Vector3 position)
{
    Vector3 way = position - object().worldPosition();
    if (glm::dot(way, way) < 1e-10f)
        return;
    object().worldPosition(position);

    float distance = glm::distance(position, FollowedPoint());
    float nearPlane = std::max(distance - distFromGroudToNearPlane, 0.1f),
          nearness = std::clamp(1 - distance / 33, 0.f, 1.f);
    float farPlane = nearPlane + frustumDepthAtFarView - nearness * (frustumDepthAtFarView - distFromGroudToNearPlane);
    for (Camera* eye : {mainCamera.get(), waterCamera.get()})
        if (eye)
        {
            eye->nearPlane = nearPlane;
            eye->farPlane = farPlane;
        }

    TilePosition tile(glm::floor(Vector2(position.x, position.z + position.y)));
    if (std::exchange(_centerTile, tile) != tile)
    {
        UpdateGroundTiles(Rebuild::Missing);
        centerTileChangedEvent(tile);
    }
}

void WorldViewer::ChangeZoom(float delta)
{
    constexpr float min = GlobalSettingsManager::cameraAspectToSizeScalerMinValue;
    constexpr float max = GlobalSettingsManager::cameraAspectToSizeScalerMaxValue, margin = (max - min) * 0.1f;
    auto zoom = [this](float scaler)
    {
        m_cameraAspectToSizeScaler = scaler;
        CalculateCameraSize();
    };
    zoom(std::clamp(m_cameraAspectToSizeScaler + delta, min - margin, max + margin));
    tweens().Cancel(std::exchange(m_zoomAnimId, 0));
    float allowed = std::clamp(m_cameraAspectToSizeScaler, min, max);
    if (allowed != m_cameraAspectToSizeScaler)
        m_zoomAnimId =
            tweens().Move<float>(*this, m_cameraAspectToSizeScaler, allowed, 0.1, engine::Ease::SineIn, zoom);
}

// --- The ground

WorldViewer::TileRange WorldViewer::CalculateTileBounds() const
{
    TilePosition topLeft = ToTile(ViewportToWorld({0, 1})), topRight = ToTile(ViewportToWorld({1, 1}));
    TilePosition bottom = ToTile(ViewportToWorld({0.5f, 0}));
    return {{topLeft.x, bottom.y}, topRight};
}

void WorldViewer::UpdateGroundTiles(Rebuild which)
{
    if (!m_tileCreator || !m_group || !m_map)
        return;
    TileRange range = CalculateTileBounds();
    if (which == Rebuild::Missing && everBuilt && range == m_tileBounds)
        return;
    m_tileBounds = range;
    everBuilt = true;

    for (int y = range.southWest.y; y <= range.northEast.y; y++)
        for (int x = range.southWest.x; x <= range.northEast.x; x++)
            UpdateTile({x, y}, which);
    AddWaterTilePadding(range, which);

    std::erase_if(m_groundTiles,
        [this](auto& entry)
        {
            bool left = entry.second->frameId != m_frameCount;
            if (left)
                m_tileCreator->Recycle(*entry.second);
            return left;
        });
    m_map->OnViewingCenterChanged(visibleTileRange().southWest, visibleTileRange().northEast); // what came into sight
}

// Deep ground lies lower than its tile, so it is seen beyond the edges.
void WorldViewer::AddWaterTilePadding(const TileRange& range, Rebuild which)
{
    auto [west, south] = std::pair(range.southWest.x, range.southWest.y);
    auto [east, north] = std::pair(range.northEast.x, range.northEast.y);

    float fall = -camera()->ViewportToRay({1, 1}).direction.y;
    for (int x = west - 2; x <= east + 2; x++)
        for (int i = 0; i < 19 && HasWater({x, north + i}, fall * float(i)); i++)
            UpdateTile({x, north + i + 1}, which);

    for (int y = south; y <= north; y++)
        for (auto [edge, step] : {std::pair(west, -1), std::pair(east, 1)})
            for (int i = 1; i <= 2 && HasWater({edge, y}) && HasWater({edge + step * i, y}); i++)
                UpdateTile({edge + step * i, y}, which);
}

bool WorldViewer::HasWater(TilePosition tile, float atLeastDeep) const
{
    Map::TileQuery query(*m_map->mapSource(), tile);
    float deepest = 0;
    for (const Map::TerrainSample& sample : query.samples())
        deepest = std::max(deepest, sample.oceanDepth.w);
    return query.hasAnyWater() && deepest >= atLeastDeep;
}

void WorldViewer::UpdateTile(TilePosition position, Rebuild which)
{
    GroundTile*& tile = m_groundTiles[position];
    if (tile && (which == Rebuild::All || tile->hasUnknown))
        m_tileCreator->Recycle(*std::exchange(tile, nullptr));
    if (!tile)
        tile = &m_tileCreator->Create(*m_group, *m_map->mapSource(), position);
    tile->frameId = m_frameCount;
}

void WorldViewer::OnTerrainChanged(TilePosition origin, glm::ivec2 size)
{
    // The tiles around the block share samples with it.
    for (int y = origin.y - 1; y <= origin.y + size.y; y++)
        for (int x = origin.x - 1; x <= origin.x + size.x; x++)
            if (isTileVisible({x, y}))
                UpdateTile({x, y}, Rebuild::All);
    everBuilt = false; // water that has become known may widen the view
}
