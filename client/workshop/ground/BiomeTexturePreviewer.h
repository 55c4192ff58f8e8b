#pragma once

#include "client/map/Terrain.h"
#include "client/map/view/GroundTileCreator.h"
#include "client/workshop/ground/EditState.h"
#include "client/workshop/ground/PreviewCamera.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"

// Shows how the ground of the game looks: fills a piece of land with a biome, paints others onto it, and draws it with
// the tiles of the game.
class BiomeTexturePreviewer : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnStart() override;

    void ClearTerrain(Map::BiomeId biome);
    void PaintBiomeAt(engine::Vector3 place);
    void ChooseBrush(Map::BiomeId biome); // unknown: nothing is painted
    const EditState& state() const { return ownState; }
    const Map::Terrain& terrain() const { return ownTerrain; }

    // To and from "biometexture.saved" in the player's folder.
    void SaveState();
    void LoadState();

    void ZoomIn() { Zoom(1); }
    void ZoomOut() { Zoom(-1); }
    void SwitchWater() { creator->simpleWater(!creator->simpleWater()); } // one sees through it, or only its surface

    engine::Ref<PreviewCamera> camera;
    engine::Ref<engine::SceneObject> groundTile, waterTile;   // templates
    engine::Ref<engine::SceneObject> fills, brushes;          // rows of buttons
    engine::Ref<engine::SceneObject> fillButton, brushButton; // templates of those
    engine::Ref<engine::Slider> brushSize;

private:
    static constexpr int reach = 24; // of the land, from the middle

    void Zoom(int step);
    void AddButtons();
    void FillTerrain(const std::function<Map::BiomeId(TilePosition tile, int sample)>& biomeAt);
    void RecreateTileAt(TilePosition tile);
    void MarkTilesAround(engine::Vector2 place);

    Map::Terrain ownTerrain;
    std::unique_ptr<GroundTileCreator> creator;
    engine::Ref<engine::SceneObject> tileGroup;
    std::unordered_map<TilePosition, GroundTile*, TilePositionHash> tiles;
    std::unordered_set<TilePosition, TilePositionHash> tilesToUpdate;
    std::map<Map::BiomeId, engine::Ref<engine::Text>> brushLabels;
    EditState ownState;
    int sizeLevel = 2;
};
