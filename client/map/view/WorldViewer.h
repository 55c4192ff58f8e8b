#pragma once

#include "client/contracts/ITrackTarget.h"
#include "client/map/WorldMap.h"
#include "client/map/view/GroundTileCreator.h"
#include "engine/draw/Camera.h"
#include "engine/time/Routine.h"

// The eye of the game world. It follows the own character from the south, looking down at 45 degrees, zooms, and keeps
// the ground built that it can see. One is active at a time.
class WorldViewer : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnFrame() override;
    void OnAfterFrame() override;
    void OnDisable() override;

    static WorldViewer* current() { return s_currViewer; }

    // --- Set-up
    void SetWorldMap(WorldMap& worldMap);
    void SetTileCreator(std::unique_ptr<GroundTileCreator> creator) { m_tileCreator = std::move(creator); }
    void SetTrackTarget(ITrackTarget* target) { m_target = target; }
    void Clear(); // gives all built tiles back

    // --- Places. Screen points are in pixels from the lower left corner, viewport points go from 0 to 1.
    engine::Vector3 ScreenToWorld(engine::Vector2 screenPosition) const; // on the ground
    engine::Vector3 ViewportToWorld(engine::Vector2 point) const;
    engine::Vector2 GridToScreenPoint(engine::Vector2 worldPos) const;
    engine::Vector2 wdSize() const; // how much of the world the camera covers at most
    TilePosition centerTile() const { return _centerTile; }
    TilePosition targetTile() const { return _targetTile; }
    bool isScreenLandScape() const;

    // --- Tiles. A range holds both of its ends.
    struct TileRange
    {
        TilePosition southWest{0, 0}, northEast{0, 0};
        bool operator==(const TileRange&) const = default;
    };
    bool isTileVisible(TilePosition tile) const { return m_groundTiles.contains(tile); }
    int builtTiles() const { return int(m_groundTiles.size()); }
    void QueryEachVisibleTile(const std::function<void(TilePosition, const Map::TileQuery&)>& queryCB) const;
    TileRange visibleTileRange() const; // with a rim for what stands higher than the ground

    // --- Zoom
    float cameraAspectToSizeScaler() const { return m_cameraAspectToSizeScaler; }
    void ChangeZoom(float delta); // springs back at the ends

    // --- Settings
    float cameraFollowSpeed = 4; // 0: the camera stays exactly with the character
    engine::Vector2 wdTrackOffset{0, 0};
    float wdTrackHrzExtraOffsetRelativePercent = 0; // aside, as a share of the visible width
    bool showBiomes() const { return camera()->layers.Has("GroundTiles"); }
    void showBiomes(bool show) { camera()->layers.Set("GroundTiles", show); }
    bool showObjects() const { return camera()->layers.Has("Objects"); }
    void showObjects(bool show);
    bool showWater() const { return waterCamera && waterCamera->object().active(); }
    void showWater(bool show);
    bool simpleMode() const { return m_tileCreator && m_tileCreator->simpleMode; }
    void simpleMode(bool simple);

    engine::Camera* camera() const { return mainCamera.get(); }
    engine::Camera* postprocessingCamera() const { return waterCamera ? waterCamera.get() : camera(); }
    WorldMap* map() const { return m_map.get(); }

    engine::Event<TilePosition> centerTileChangedEvent, targetTileChangedEvent;
    engine::Event<> screenOrientationChanged;

    engine::Ref<engine::Camera> mainCamera, waterCamera;
    float distFromGroudToNearPlane = 9;
    float frustumDepthAtFarView = 21;

private:
    void OnCameraDraws(engine::Camera& drawing);
    void OnTerrainChanged(TilePosition origin, glm::ivec2 size);
    void CalculateCameraSize();
    engine::Vector3 FollowedPoint() const;
    void FollowTargetMove();
    void SetCameraPosition(engine::Vector3 position);
    engine::Routine SaveZoom();

    enum class Rebuild
    {
        Missing,
        All
    };
    TileRange CalculateTileBounds() const;
    void UpdateGroundTiles(Rebuild which);
    void AddWaterTilePadding(const TileRange& range, Rebuild which);
    void UpdateTile(TilePosition tile, Rebuild which);
    bool HasWater(TilePosition tile, float atLeastDeep = 0) const;

    std::unordered_map<TilePosition, GroundTile*, TilePositionHash> m_groundTiles;
    std::unique_ptr<GroundTileCreator> m_tileCreator;
    engine::Ref<engine::SceneObject> m_group; // of all tiles
    engine::Ref<WorldMap> m_map;
    engine::Lease<ITrackTarget> m_target;
    int m_frameCount = 0;
    TileRange m_tileBounds;
    bool everBuilt = false;

    bool m_scrLandScape = true;
    float m_cameraAspectToSizeScaler = 9.35f;
    float m_cameraAspect = 0;
    float m_midWorldWidth = 0;
    engine::Vector3 m_cameraOffset{0};
    engine::Tweens::Id m_zoomAnimId = 0;
    TilePosition _centerTile{0, 0}, _targetTile{0, 0};

    static inline WorldViewer* s_currViewer = nullptr;
};
