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

    static WorldViewer* CurrentOrNone() { return current; } // the one that is switched on
    static WorldViewer& Current()
    {
        if (current)
            return *current;
        throw std::logic_error("the scene shows no world");
    }

    // --- Set-up
    void SetWorldMap(WorldMap& worldMap);
    void SetTileCreator(std::unique_ptr<GroundTileCreator> creator) { tileCreator = std::move(creator); }
    void SetTrackTarget(ITrackTarget* target) { ownTarget = target; }
    void Clear(); // gives all built tiles back

    // --- Places. Screen points are in pixels from the lower left corner, viewport points go from 0 to 1.
    engine::Vector3 ScreenToWorld(engine::Vector2 screenPosition) const; // on the ground
    engine::Vector3 ViewportToWorld(engine::Vector2 point) const;
    engine::Vector2 GridToScreenPoint(engine::Vector2 worldPos) const;
    engine::Vector2 wdSize() const; // how much of the world the camera covers at most
    TilePosition centerTile() const { return middleTile; }
    TilePosition targetTile() const { return trackedTile; }

    // --- Tiles. A range holds both of its ends.
    struct TileRange
    {
        TilePosition southWest{0, 0}, northEast{0, 0};
        bool operator==(const TileRange&) const = default;
    };
    bool isTileVisible(TilePosition tile) const { return groundTiles.contains(tile); }
    int builtTiles() const { return int(groundTiles.size()); }
    void QueryEachVisibleTile(const std::function<void(TilePosition, const Map::TileQuery&)>& queryCB) const;
    TileRange visibleTileRange() const; // with a rim for what stands higher than the ground

    // --- Zoom
    float cameraAspectToSizeScaler() const { return aspectToSize; }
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
    bool simpleMode() const { return tileCreator && tileCreator->simpleMode; }
    void simpleMode(bool simple);

    engine::Camera* camera() const { return mainCamera.get(); }
    engine::Camera* postprocessingCamera() const { return waterCamera ? waterCamera.get() : camera(); }
    WorldMap* map() const { return ownMap.get(); }

    engine::Event<TilePosition> centerTileChangedEvent, targetTileChangedEvent;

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
    bool UpdateGroundTiles(Rebuild which); // false when all that is in sight was there
    void RefreshDrawingOrder();
    void AddWaterTilePadding(const TileRange& range, Rebuild which);
    void UpdateTile(TilePosition tile, Rebuild which);
    bool HasWater(TilePosition tile, float atLeastDeep = 0) const;

    std::unordered_map<TilePosition, GroundTile*, TilePositionHash> groundTiles;
    std::unique_ptr<GroundTileCreator> tileCreator;
    engine::Ref<engine::SceneObject> ownGroup; // of all tiles
    engine::Ref<WorldMap> ownMap;
    engine::Lease<ITrackTarget> ownTarget;
    int frameCount = 0;
    TileRange tileBounds;
    bool everBuilt = false;

    float aspectToSize = 9.35f;
    float cameraAspect = 0;
    float midWorldWidth = 0;
    engine::Vector3 cameraOffset{0};
    engine::Tweens::Id zoomAnimId = 0;
    TilePosition middleTile{0, 0}, trackedTile{0, 0};

    static inline WorldViewer* current = nullptr;
};
