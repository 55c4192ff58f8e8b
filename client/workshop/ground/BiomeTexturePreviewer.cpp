/*
 * Lets one paint biomes onto a square of land and see it with the tiles of the game. Buttons,
 * brush and saved file all change the samples in ownTerrain first, and the tiles that show those
 * samples are then made anew. Filling replaces all the land, while painting collects just the
 * tiles it touched. OnStart has to make the tile creator and the group before the first fill,
 * because each tile needs both.
 */
#include "client/workshop/ground/BiomeTexturePreviewer.h"

#include "client/map/BiomeUtils.h"
#include "client/map/view/GroundMaterials.h"
#include "engine/base/Log.h"
#include "engine/scene/Runtime.h"
#include "engine/store/DataFolder.h"
#include "engine/store/File.h"
#include "engine/store/Json.h"
#include "engine/ui/Button.h"
#include "schema/Messages.h"

using engine::Vector2;
using engine::Vector3;
using Map::BiomeId;
using Map::TerrainSample;

void BiomeTexturePreviewer::Describe(engine::Fields& fields)
{
    fields(NAMED(camera, groundTile, waterTile, fills, brushes, fillButton, brushButton, brushSize));
    fields.Operation("ZoomIn", &BiomeTexturePreviewer::ZoomIn);
    fields.Operation("ZoomOut", &BiomeTexturePreviewer::ZoomOut);
    fields.Operation("SwitchWater", &BiomeTexturePreviewer::SwitchWater);
    fields.Operation("SaveState", &BiomeTexturePreviewer::SaveState);
    fields.Operation("LoadState", &BiomeTexturePreviewer::LoadState);
}

void BiomeTexturePreviewer::OnStart()
{
    creator = std::make_unique<GroundTileCreator>(groundTile.get(), waterTile.get(), nullptr);
    tileGroup = &engine::NewObject("Ground Tile Group");
    Listen(engine::Camera::drawing(), [](engine::Camera& drawing) { GroundMaterials::BeforeDrawing(drawing); });
    // ownState.brushSize is set only here, so LoadState has to go through the slider too.
    Listen(brushSize->changed, [this](float size) { ownState.brushSize = size; });
    AddButtons();
    // A step of 0 keeps the level and only hands its width to the camera.
    Zoom(0);
    ClearTerrain(BiomeId::savanna);
}

// --- The controls

void BiomeTexturePreviewer::Zoom(int step)
{
    // Level -1 is the first width, so the starting level 2 takes index 3 and shows a width of 30.
    // The limits and the table must change together; the camera may narrow the width further by
    // its own limits.
    constexpr int lowest = -1, highest = 4;
    constexpr float widths[] = {13.3f, 16.7f, 20, 30, 40, 50};
    sizeLevel = std::clamp(sizeLevel + step, lowest, highest);
    camera->RefreshCamera(widths[sizeLevel - lowest]);
}

static std::string Colored(std::string_view color, BiomeId biome)
{
    return fmt::format("<color={}>{}</color>", color, zell::data::EnumNameBiomeId(biome));
}

void BiomeTexturePreviewer::AddButtons()
{
    using Call = void (BiomeTexturePreviewer::*)(BiomeId);
    // Both rows of buttons share this. The click handler copies the biome and the method, since it
    // outlives the call that made it.
    auto add = [this](engine::SceneObject& row, engine::SceneObject& looks, BiomeId biome, Call call)
    {
        engine::SceneObject& button = engine::Copy(looks, &row);
        button.name = zell::data::EnumNameBiomeId(biome);
        Listen(button.Get<engine::Button>()->clicked, [=, this] { (this->*call)(biome); });
        return button.GetInChildren<engine::Text>();
    };
    for (BiomeId biome : zell::data::EnumValuesBiomeId())
    {
        add(*fills, *fillButton, biome, &BiomeTexturePreviewer::ClearTerrain)->text(Colored("red", biome));
        brushLabels[biome] = add(*brushes, *brushButton, biome, &BiomeTexturePreviewer::ChooseBrush);
    }
    // Starts without a brush and gives the brush labels their first text, which the loop above
    // doesn't set.
    ChooseBrush(BiomeId::unknown);
}

void BiomeTexturePreviewer::ChooseBrush(BiomeId chosen)
{
    ownState.brushBiome = chosen;
    for (auto& [biome, label] : brushLabels)
        label->text(Colored(biome == chosen && biome != BiomeId::unknown ? "blue" : "white", biome));
}

// --- The land

// The sea has no depth of its own, unlike rivers and lakes; its shore is dry.
static TerrainSample SampleOf(BiomeId biome)
{
    // Counts the biome itself as well as those below it, so a kind of shallow ocean also gets 1.5,
    // and other sea that isn't shore 4.5.
    auto isPartOf = [=](BiomeId larger) { return Map::BiomeUtils::testSameOrSubBiomeOf(biome, larger); };
    const bool isSea = isPartOf(BiomeId::ocean) && !isPartOf(BiomeId::ocean_shore);
    const float depth = !isSea ? 0 : isPartOf(BiomeId::ocean_shallow) ? 1.5f : 4.5f;
    return {.biomeId = biome, .oceanDepth = {0, 1, 0, depth}};
}

void BiomeTexturePreviewer::ClearTerrain(BiomeId biome)
{
    // Both samples of each tile get the same biome, so no borders arise.
    FillTerrain([=](TilePosition, int) { return biome; });
}

void BiomeTexturePreviewer::FillTerrain(const std::function<BiomeId(TilePosition tile, int sample)>& biomeAt)
{
    constexpr int side = 8; // of a block, as in the game
    // The land goes from -24 up to 23 both ways, which is 6 by 6 blocks. The reach must stay a
    // multiple of the side, or the last blocks would stick out.
    for (int y = -reach; y < reach; y += side)
        for (int x = -reach; x < reach; x += side)
        {
            std::vector<TerrainSample> samples;
            // Samples come in pairs, centre before corner, row by row: i = 21 is pair 10, the
            // corner of the tile at x + 2, y + 1.
            for (int i = 0; i < 2 * side * side; i++)
                samples.push_back(SampleOf(biomeAt({x + i / 2 % side, y + i / 2 / side}, i % 2)));
            ownTerrain.UpdateSamples({x, y}, {side, side}, samples, {});
        }
    // Tiles are made only after all blocks are filled, as they show samples of their neighbours
    // too. The outermost row and column at the low sides get no tile: 47 by 47 are drawn of 48 by
    // 48.
    for (int y = 1 - reach; y < reach; y++)
        for (int x = 1 - reach; x < reach; x++)
            RecreateTileAt({x, y});
}

void BiomeTexturePreviewer::RecreateTileAt(TilePosition position)
{
    // A reference into the map: null for a tile that is new, and otherwise the old tile, which
    // goes back to the creator before its place is filled again.
    GroundTile*& tile = tiles[position];
    if (tile)
        creator->Recycle(*tile);
    tile = &creator->Create(*tileGroup, ownTerrain, position);
}

void BiomeTexturePreviewer::PaintBiomeAt(Vector3 place)
{
    if (ownState.brushBiome == BiomeId::unknown)
        return;
    // The callback tells whether it changed the sample. Those that already have the brush's biome
    // mark no tiles, so holding the brush still doesn't rebuild anything.
    ownTerrain.UpdateSamples({place.x, place.z}, ownState.brushSize,
        [this](Vector2 place, TerrainSample& sample)
        {
            if (sample.biomeId == ownState.brushBiome)
                return false;
            sample = SampleOf(ownState.brushBiome);
            MarkTilesAround(place);
            return true;
        });
    // The set holds each tile once, however many samples changed around it. It is emptied before
    // the loop and so ready for the next stroke.
    for (TilePosition tile : std::exchange(tilesToUpdate, {}))
        RecreateTileAt(tile);
}

// A corner belongs to four tiles. A centre is seen in all tiles around its own: shores run smoothly from one to
// another.
void BiomeTexturePreviewer::MarkTilesAround(Vector2 place)
{
    // Tile centres lie on whole numbers: a centre at 3 marks tiles 2 to 4, a corner at 3.5 only 3
    // and 4. The loops below leave out places that FillTerrain gives no tile.
    TilePosition first(glm::ceil(place - 1.f)), last(glm::floor(place + 1.f));
    for (int y = std::max(first.y, 1 - reach); y <= std::min(last.y, reach - 1); y++)
        for (int x = std::max(first.x, 1 - reach); x <= std::min(last.x, reach - 1); x++)
            tilesToUpdate.insert({x, y});
}

// --- The file

static std::filesystem::path SavedFile() { return engine::DataFolder() / "biometexture.saved"; }

void BiomeTexturePreviewer::SaveState()
{
    // The samples go into a copy, so ownState never carries any; the land itself stays in
    // ownTerrain.
    EditState saved = ownState;
    for (int y = -reach; y < reach; y++)
        for (int x = -reach; x < reach; x++)
        {
            auto samples = ownTerrain.GetSamples({x, y});
            for (const TerrainSample& sample : {samples[0], samples[2]}) // the centre and the north-eastern corner
                saved.samples.push_back({sample.biomeId});
        }
    if (engine::WriteFile(SavedFile(), engine::ToJson(saved)))
        engine::Log::Information("Saved to {}", SavedFile().string());
}

void BiomeTexturePreviewer::LoadState()
{
    // The file must hold two samples for each of the 48 by 48 tiles, 4608 in all. Everything is
    // checked before the land is touched, so a refused file leaves land and brush as they were.
    constexpr size_t side = 2 * reach;
    std::error_code ignored;
    if (!exists(SavedFile(), ignored))
        return engine::Log::Error("Nothing was saved yet in {}", SavedFile().string());
    std::string fault;
    auto loaded = engine::FromJson<EditState>(engine::ReadFile(SavedFile()).value_or(""), &fault);
    if (loaded && loaded->samples.size() != 2 * side * side)
        fault = fmt::format("has {} samples", loaded->samples.size());
    auto isKnown = [](BiomeId biome) { return std::ranges::count(zell::data::EnumValuesBiomeId(), biome) > 0; };
    if (loaded && (!isKnown(loaded->brushBiome) ||
                      !std::ranges::all_of(loaded->samples, isKnown, &EditState::SerializableSample::biomeId)))
        fault = "has a biome that there isn't";
    if (!fault.empty())
    {
        engine::Log::Error("{} {}", SavedFile().string(), fault);
        return;
    }
    FillTerrain(
        [&](TilePosition tile, int sample)
        {
            // The reverse of the order in SaveState: tile (0, 0) has index 24 * 48 + 24 = 1176,
            // and its samples are 2352 and 2353.
            size_t index = size_t(tile.y + reach) * side + size_t(tile.x + reach);
            return loaded->samples[2 * index + size_t(sample)].biomeId;
        });
    brushSize->value(loaded->brushSize);
    ChooseBrush(loaded->brushBiome);
}
