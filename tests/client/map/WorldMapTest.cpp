/*
 * Checks the world map as a whole: what stands on its tiles, what it gives back to the pools, and
 * what its terrain says about biomes and heights. The fixture records tile changes in a string and
 * recycled names in FakeRecycler, so the tests compare the order of events as text. Ground arrives
 * first, through Announce or UpdateTerrainSamples, and views are put on it with UpdateTile.
 * Withdrawn ground goes in two steps, a mark by RmvAwaredChunk and then the sweep by
 * CleanUnawaredChunks. Terrain, TileQuery and Tile are also tested by themselves, without the
 * fixture.
 */
#include "client/contracts/IdentifierUtils.h"
#include "client/map/BiomeUtils.h"
#include "client/map/MapPicture.h"
#include "client/map/MapUtils.h"
#include "client/map/TerrainHeightUtils.h"
#include "client/map/Tile.h"
#include "client/map/TileQuery.h"
#include "engine/base/Log.h"
#include "schema/Messages.h"
#include "tests/client/map/FakeView.h"

#include <gtest/gtest.h>

using enum zell::data::BiomeId;
using Map::BiomeId;
using Map::TerrainSample;
using Map::TileQuery;

namespace
{

// Members are built in the order they stand: the runtime comes before the objects made in it, and
// the connection after the text that its handler writes to. They go in reverse, so the connection
// is gone before that text.
struct WorldMapTest : testing::Test
{
    engine::Runtime runtime;
    WorldMap& map = engine::NewObject("map").Add<WorldMap>();
    FakeRecycler& pools = engine::NewObject("pools").Add<FakeRecycler>();
    std::string news;
    engine::Connection connection = map.mapTileChangeEvent.Add([this](ISelectableObject* there, TilePosition tile)
        { news += fmt::format("{}@{},{} ", there ? there->obj()->name() : "-", tile.x, tile.y); });

    FakeView& Make(const std::string& name, const std::string& layer = "object")
    {
        auto& view = engine::NewObject(name).Add<FakeView>();
        view.label = name;
        view.where = layer;
        return view;
    }
    // Fills a block of 8 by 8 tiles, two samples to a tile: even indices are centres, odd ones
    // north-east corners. One sample covers everything; two alternate, the first at the centres
    // and the second at the corners. The list must not be empty, as its size is the divisor. The
    // chunk is then marked as known, which the samples alone do not do.
    void Announce(TilePosition origin, const std::vector<TerrainSample>& samples)
    {
        std::vector<uint8_t> indices(128);
        for (size_t i = 0; i < indices.size(); i++)
            indices[i] = uint8_t(i % samples.size());
        map.UpdateTerrainSamples(origin, {8, 8}, samples, indices);
        map.AddAwaredChunk(origin);
    }
};

} // namespace

TEST_F(WorldMapTest, KeepsFourThingsOnATile)
{
    Announce({0, 0}, {{savanna}});
    FakeView &tree = Make("tree"), &wall = Make("wall", "wall_h"), &floor = Make("floor", "floor"), &axe = Make("axe");
    wall.parent(&tree); // was carried
    // UpdateTile returns the view it pushes out. Tree, wall and floor have places of their own, so
    // none of them displaces another.
    EXPECT_EQ(map.UpdateTile({3, 4}, tree), nullptr);
    EXPECT_EQ(map.UpdateTile({3, 4}, wall), nullptr);
    EXPECT_EQ(map.UpdateTile({3, 4}, floor), nullptr);
    EXPECT_EQ(map.GetObject({3, 4}, "object"), &tree);
    EXPECT_EQ(map.GetObject({3, 4}, "wall_h"), &wall);
    EXPECT_EQ(map.GetObject({3, 4}, "wall_v"), nullptr);
    EXPECT_EQ(map.GetFloor({3, 4}), &floor);
    // Being put on a tile ends being carried.
    EXPECT_EQ(wall.parent(), nullptr);
    EXPECT_TRUE(map.OwnObject(wall));
    // An unknown layer is an error and not an empty place.
    EXPECT_THROW(map.GetObject({3, 4}, "roof"), std::invalid_argument);

    news.clear();
    // Placing the same object again is still told, while placing the same floor again is not.
    map.UpdateTile({3, 4}, tree); // its contents may have changed
    map.UpdateTile({3, 4}, floor);
    EXPECT_EQ(news, "tree@3,4 ");

    news.clear();
    EXPECT_EQ(map.UpdateTile({3, 4}, axe), &tree);
    // The move is told as two changes, first the emptied (3, 4) and then (5, 4). The tree that the
    // axe displaced does not come back.
    EXPECT_EQ(map.UpdateTile({5, 4}, axe), nullptr); // leaves its old tile first
    EXPECT_EQ(news, "axe@3,4 -@3,4 axe@5,4 ");
    EXPECT_EQ(map.GetObject({3, 4}, "object"), nullptr);

    std::string visited;
    // The square runs from (3, 3) to (5, 5). Wall and floor on (3, 4) are not visited, so the axe
    // at x = 5 leaves the single digit.
    map.IterateGridsAround({4, 4}, 1, [&](TilePosition tile, ISelectableObject&) { visited += char('0' + tile.x); });
    EXPECT_EQ(visited, "5");
}

TEST_F(WorldMapTest, DropsWhatTheServerWithdraws)
{
    // Three chunks in a row, of which the middle one will go. (8, 0) and (15, 7) are its outermost
    // corners, while (7, 7) and (16, 0) lie just beyond it and must stay.
    for (int x : {0, 8, 16})
        Announce({x, 0}, {{savanna}});
    const std::vector<uint8_t> open(8, 0xFF);
    // Opened in full, so that the closed tile at the end shows that the pass grid was swept as
    // well.
    map.passGrid().UpdateBlock({8, 0}, open, open, open, open);
    map.UpdateTile({7, 7}, Make("stays"));
    map.UpdateTile({8, 0}, Make("stone"));
    map.UpdateTile({8, 0}, Make("mat", "floor"));
    map.UpdateTile({15, 7}, Make("bush"));
    map.UpdateTile({16, 0}, Make("also"));
    FakeView& hare = Make("hare", "creature");
    map.UpdateTile({9, 1}, hare);
    // A creature belongs to the chunk but takes no place on the tile, so a query for the object
    // there finds nothing.
    EXPECT_NE(hare.mapChunk(), nullptr);
    EXPECT_EQ(map.GetObject({9, 1}, "object"), nullptr);

    map.CleanUnawaredChunks();
    EXPECT_EQ(pools.recycled, "");
    // A size of zero takes the terrain away. The views stay until the chunk is withdrawn too and
    // the sweep has run.
    map.UpdateTerrainSamples({8, 0}, {0, 0}, {}, {});
    map.RmvAwaredChunk({8, 0});
    EXPECT_EQ(pools.recycled, ""); // only once the commit is through
    map.CleanUnawaredChunks();
    // The creature comes first, then the tiles in turn, with the object of a tile before its
    // floor.
    EXPECT_EQ(pools.recycled, "hare stone mat bush ");
    EXPECT_EQ(hare.mapChunk(), nullptr);
    EXPECT_FALSE(map.IsTilePassable({8, 0}));
    EXPECT_FALSE(map.IsAwareOfTile({8, 7}));
    EXPECT_EQ(map.sizes().terrainChunks, 2);

    pools.recycled.clear();
    map.Clear();
    // The order of the two chunks is left open, so either is accepted.
    EXPECT_TRUE(pools.recycled == "stays also " || pools.recycled == "also stays ") << pools.recycled;
}

// A view that went back to its pool, and was perhaps given out again, is no longer what stood on the tile.
TEST_F(WorldMapTest, ForgetsViewsThatWereRecycledElsewhere)
{
    Announce({0, 0}, {{savanna}});
    FakeView &stone = Make("stone"), &hare = Make("hare", "creature");
    map.UpdateTile({1, 1}, stone);
    map.UpdateTile({1, 1}, hare);
    map.OnViewingCenterChanged({0, 0}, {3, 3});
    // The sum covers both views; it must still be 2 at the end, which shows that neither was
    // touched again.
    EXPECT_EQ(stone.refreshed + hare.refreshed, 2);
    // Ending the leases is what a pool does on recycling, here done without telling the map.
    stone.EndLeases();
    hare.EndLeases();
    EXPECT_EQ(map.GetObject({1, 1}, "object"), nullptr);
    map.OnViewingCenterChanged({0, 0}, {3, 3});
    map.Clear();
    EXPECT_EQ(stone.refreshed + hare.refreshed, 2);
    // Clear() must not recycle them a second time, as they may already serve as something else.
    EXPECT_EQ(pools.recycled, "");
}

TEST(Terrain, FindsTheNearestSample)
{
    using enum Map::Terrain::Point;
    // Centres lie on whole coordinates and north-east corners half a tile further. (0.25, 0.25)
    // and (0.75, 0.75) are equally far from a centre and a corner, and there the corner wins.
    // Negative ground near 0 still belongs to tile (0, 0).
    struct
    {
        engine::Vector2 ground;
        Map::Terrain::Location nearest;
    } cases[] = {
        {{0.1f, 0.1f}, {{0, 0}, Centre}},
        {{0.5f, 0.5f}, {{0, 0}, NorthEast}},
        {{0.9f, 0.9f}, {{1, 1}, Centre}},
        {{0.9f, 0.1f}, {{1, 0}, Centre}},
        {{0.1f, 0.9f}, {{0, 1}, Centre}},
        {{0.25f, 0.25f}, {{0, 0}, NorthEast}},
        {{0.75f, 0.75f}, {{0, 0}, NorthEast}},
        {{-0.2f, -0.2f}, {{0, 0}, Centre}},
    };
    for (const auto& [ground, nearest] : cases)
        EXPECT_EQ(Map::Terrain::NearestSample(ground), nearest) << ground.x << " " << ground.y;
}

TEST(Terrain, RefusesBlocksThatDoNotFitAndKeepsWhatItHas)
{
    engine::LogCapture log;
    Map::Terrain terrain;
    const std::vector<TerrainSample> palette{{savanna}, {lake}};
    // All indices point at the second entry, so lake shows that the palette was used.
    const std::vector<uint8_t> indices(128, 1);

    terrain.UpdateSamples({0, 0}, {0, 0}, {}, {}); // nothing there yet
    terrain.UpdateSamples({0, 0}, {8, 4}, palette, indices);
    // Both sides are powers of two, but the area is 1 << 60 tiles; it has to be refused before
    // anything is reserved for it.
    terrain.UpdateSamples({0, 0}, {1 << 30, 1 << 30}, palette, indices);
    EXPECT_EQ(log.Count("power of two"), 2);
    terrain.UpdateSamples({0, 0}, {8, 8}, palette, indices);
    EXPECT_EQ(terrain.GetCenterSample({7, 7}).biomeId, lake);

    // An 8 by 8 block needs 128 indices, and a palette of two allows only 0 and 1. An empty list
    // doesn't help either, since two samples cannot fill the block by themselves.
    const std::vector<uint8_t> tooFew(127, 0), beyondPalette(128, 2);
    for (const std::vector<uint8_t>& wrong : {tooFew, beyondPalette, {}})
        EXPECT_FALSE(terrain.UpdateSamples({0, 0}, {8, 8}, palette, wrong)) << "nothing has changed";
    // A known block can't change its size, and an origin has to be a multiple of the block size.
    // Both calls leave the lake as it was.
    terrain.UpdateSamples({0, 0}, {16, 16}, palette, indices);
    terrain.UpdateSamples({4, 0}, {8, 8}, palette, indices);
    EXPECT_EQ(terrain.GetCenterSample({7, 7}).biomeId, lake);
    EXPECT_EQ(log.lines().size(), 8u);

    // The corners at the west edge belong to a block that isn't known.
    auto samples = terrain.GetSamples({0, 3});
    std::string known;
    for (const TerrainSample& sample : samples)
        known += sample.biomeId == lake ? '1' : '0';
    // The centre comes first, then the four corners. A tile owns its centre and its north-east
    // corner, so the western corners, second and fifth, belong to x = -1 and are unknown.
    EXPECT_EQ(known, "10110");

    // No block starts at (4, 0), so the one that covers it stays.
    terrain.UpdateSamples({4, 0}, {0, 0}, {}, {});
    EXPECT_EQ(terrain.chunkCount(), 1);
    terrain.UpdateSamples({0, 0}, {0, 0}, {}, {});
    EXPECT_EQ(terrain.GetBiomeAt({1, 0, 1}), unknown);
}

TEST(Terrain, ChangesSamplesWithinARadius)
{
    Map::Terrain terrain;
    std::vector<std::pair<float, float>> asked;
    auto paint = [&](engine::Vector2 place, TerrainSample& sample)
    {
        asked.emplace_back(place.x, place.y);
        sample.biomeId = jungle;
        return true;
    };
    terrain.UpdateSamples({1, 1}, 1, paint); // nothing there yet
    terrain.UpdateSamples({0, 0}, {8, 8}, std::vector<TerrainSample>{{savanna}, {lake}}, std::vector<uint8_t>(128, 1));
    terrain.UpdateSamples({0, 0.1f}, 1, paint);
    // (0, 1) is 0.9 away and inside, (1, 0) is about 1.005 away and just outside. Samples in
    // blocks that aren't known are not asked for, so the first call has left no entry.
    EXPECT_EQ(asked, (std::vector<std::pair<float, float>>{{0, 0}, {0.5f, 0.5f}, {0, 1}}));

    auto samples = terrain.GetSamples({0, 0});
    EXPECT_EQ(samples[0].biomeId, jungle);
    // Index 2 is the north-east corner, the sample at (0.5, 0.5).
    EXPECT_EQ(samples[2].biomeId, jungle);
    EXPECT_EQ(terrain.GetCenterSample({1, 0}).biomeId, lake);
    EXPECT_EQ(terrain.GetCenterSample({0, 1}).biomeId, jungle);
}

TEST_F(WorldMapTest, TellsOfNoGroundThatItRefused)
{
    engine::LogCapture log;
    int told = 0;
    auto listening = map.terrainChangedEvent.Add([&](TilePosition, glm::ivec2) { told++; });
    // Exactly two samples for each of 8 by 8 tiles, so they are taken in order and no indices are
    // needed.
    const std::vector<TerrainSample> samples(128);
    EXPECT_FALSE(map.UpdateTerrainSamples({0, 0}, {1 << 30, 1 << 30}, samples, {}));
    // Removing ground that isn't there changes nothing, so it isn't told either.
    EXPECT_FALSE(map.UpdateTerrainSamples({0, 0}, {0, 0}, {}, {}));
    EXPECT_TRUE(map.UpdateTerrainSamples({0, 0}, {8, 8}, samples, {}));
    EXPECT_FALSE(map.UpdateTerrainSamples({0, 0}, {30000, 30000}, samples, {}));
    EXPECT_EQ(told, 1);
}

TEST(TileQuery, TellsLandFromWater)
{
    // A map whose tiles all have the same five samples, the centre first.
    struct Ground : Map::IMapSource
    {
        std::array<BiomeId, 5> biomes;
        explicit Ground(std::array<BiomeId, 5> biomes) : biomes(biomes) {}
        TileSamples GetSamples(TilePosition) const override
        {
            TileSamples samples;
            for (size_t i = 0; i < 5; i++)
                samples[i].biomeId = biomes[i];
            return samples;
        }
        TerrainSample GetCenterSample(TilePosition) const override { return {biomes[0]}; }
        BiomeId GetBiomeAt(engine::Vector3) const override { return biomes[0]; }
    };
    // The Ground is gone when this returns, so a query must have read its samples while it was
    // being built.
    auto query = [](std::array<BiomeId, 5> biomes) { return TileQuery(Ground(biomes), {0, 0}); };

    TileQuery dry =
        query({savanna_dry_grassy, savanna_dry_grassy, savanna_dry_grassy, savanna_dry_grassy, savanna_dry_grassy});
    EXPECT_TRUE(dry.isUniformBiome() && dry.hasAnyLand() && !dry.hasAnyWater() && dry.biomes().size() == 1);

    TileQuery shore = query({ocean_shore_wet, ocean_shore_bare, savanna, savanna, ocean_shore_bare});
    // Repeated biomes are listed once, in the order in which they first appear.
    EXPECT_TRUE(std::ranges::equal(shore.biomes(), std::array{ocean_shore_wet, ocean_shore_bare, savanna}));
    EXPECT_TRUE(shore.hasAnyWetShore() && shore.isWaterBlockWalking());
    EXPECT_FALSE(query({ocean_shore_dry, ocean_shore_bare, savanna, savanna, savanna}).hasAnyWetShore());

    // A single corner of lake_warm_bank is enough to block walking, while ocean at all four
    // corners round a savanna centre is not.
    TileQuery bank = query({savanna, lake_warm_bank, savanna, savanna, savanna});
    EXPECT_TRUE(bank.hasAnyFreshWater() && bank.isWaterBlockWalking() && !bank.hasAnyRiver() && !bank.hasUnknown());
    EXPECT_FALSE(query({savanna, ocean, ocean, ocean, ocean}).isWaterBlockWalking());

    using Map::BiomeUtils;
    // The order of the arguments matters: a biome lies within its ancestor, not the other way
    // round, and a similar name such as frozenlake does not make it one of lake.
    EXPECT_TRUE(BiomeUtils::testSameOrSubBiomeOf(snow_mild_2, snow));
    EXPECT_FALSE(BiomeUtils::testSameOrSubBiomeOf(snow, snow_mild));
    EXPECT_FALSE(BiomeUtils::testSameOrSubBiomeOf(frozenlake, lake));
    // Numbers without a biome, negative ones included, must give unknown and not read past a
    // table.
    for (int outside : {-128, -1, 3, 45, 127})
        EXPECT_EQ(BiomeUtils::getSuperBiome(BiomeId(outside), BiomeUtils::Ancestor::Root), unknown) << outside;
}

TEST_F(WorldMapTest, FindsTheBottomOfTheWater)
{
    using Map::TerrainHeightUtils;
    Announce({0, 0}, {{ocean, {0, 1, 0, 2}}});
    Announce({8, 0}, {{savanna}});
    auto heightAt = [&](float x) { return *TerrainHeightUtils::HeightAt({x, 0, 3}, map); };
    // The middle of the ocean block, three tiles from its edge, has the full depth of 2.
    EXPECT_NEAR(heightAt(3), -2, 1e-5);
    // Walks in steps of 0.01 from the water over the border at x = 8: the ground may not fall by
    // more than rounding, nor rise by more than 0.1 a step.
    for (float x = 6; x < 9; x += 0.01f) // no step, least of all where tiles meet
    {
        EXPECT_GT(heightAt(x + 0.01f), heightAt(x) - 1e-5f) << x;
        EXPECT_LT(heightAt(x + 0.01f) - heightAt(x), 0.1f) << x;
    }

    engine::Vector3 cart{10, 1, 3};
    // The cart is lowered from 1 to the ground at 0. A second call finds it there and says so,
    // which lets a caller skip needless work.
    EXPECT_EQ(TerrainHeightUtils::tryAttachToTerrainBottom(cart, map), TerrainHeightUtils::Attached::Moved);
    EXPECT_EQ(cart.y, 0);
    EXPECT_EQ(TerrainHeightUtils::tryAttachToTerrainBottom(cart, map), TerrainHeightUtils::Attached::Unchanged);
    // x = 30 lies outside both blocks, where no height can be given.
    engine::Vector3 beyond{30, 1, 3};
    EXPECT_EQ(TerrainHeightUtils::tryAttachToTerrainBottom(beyond, map), TerrainHeightUtils::Attached::Unknown);
    map.UpdateTile({3, 3}, Make("pier", "floor"));
    // A floor covers the water: the same place was at -2 before.
    EXPECT_EQ(TerrainHeightUtils::HeightAt({3, 0, 3}, map), 0);
}

TEST(Tile, HasAnIdBeyondThoseOfViews)
{
    Tile first({3, -2}), second;
    // Ids are handed out in sequence, and they start above 1 << 40 so that they don't meet the
    // instance numbers that views use.
    EXPECT_EQ(second.selectableId(), first.selectableId() + 1);
    EXPECT_GT(first.selectableId(), int64_t(1) << 40);
    // The position is half a tile beyond the grid position on both axes, below zero too: -2 gives
    // -1.5.
    EXPECT_EQ(first.position(), engine::Vector3(3.5f, 0, -1.5f));
    EXPECT_EQ(first.root()->tile()->gridPosition(), TilePosition(3, -2));
}

// Also a picture to look at, /tmp/map.png: an island with a lake, walls with a door, and a way round both.
TEST_F(WorldMapTest, IsDrawnWithAPath)
{
    const int size = 40;
    auto biomeAt = [](engine::Vector2 p)
    {
        // The waves shift the coast by up to 3 tiles either way, so the island isn't a plain
        // circle.
        float fromMiddle = glm::distance(p, {20, 20}) + 2 * std::sin(p.x * 0.5f) + std::cos(p.y * 0.7f);
        // The lake is tested first, as its centre would otherwise count as dry land.
        if (glm::distance(p, {13, 20}) < 4)
            return lake;
        return fromMiddle > 18 ? ocean : fromMiddle > 16 ? ocean_shore : p.y > 24 ? jungle : savanna_dry;
    };
    // The wall runs along the west edges of x = 24 from y = 9 to 29, with the door at y = 23.
    auto isWall = [](TilePosition tile) { return tile.x == 24 && tile.y > 8 && tile.y < 30 && tile.y != 23; };
    for (int y = 0; y < size; y += 8)
        for (int x = 0; x < size; x += 8)
        {
            std::vector<TerrainSample> samples;
            // Tiles start closed and edges open, so the loop adds land bits and takes away the
            // edges under the wall. Nothing sets water, so boats would find no way.
            std::vector<uint8_t> land(8), left(8, 0xFF), down(8, 0xFF), water(8);
            for (int i = 0; i < 64; i++)
            {
                TilePosition tile(x + i % 8, y + i / 8);
                BiomeId center = biomeAt(tile);
                // Centre, then north-east corner: 64 tiles give the 128 samples that need no
                // indices.
                samples.insert(samples.end(), {{center}, {biomeAt(engine::Vector2(tile) + 0.5f)}});
                // The shore is added by name, so that it can be walked on whatever the query says
                // of it.
                if (TileQuery::IsAnyLandBiome(center) || center == ocean_shore)
                    land[size_t(i / 8)] |= uint8_t(1 << i % 8);
                if (isWall(tile))
                    left[size_t(i / 8)] &= uint8_t(~(1 << i % 8));
            }
            map.UpdateTerrainSamples({x, y}, {8, 8}, samples, {});
            map.AddAwaredChunk({x, y});
            map.passGrid().UpdateBlock({x, y}, land, left, down, water);
        }
    map.UpdateTile({10, 28}, Make("tree"));
    auto path = MapUtils::CalculatePath(*map.landNavigationGrid(), {7, 17}, {32, 19});
    // An unreachable goal would give a path to the nearest tile instead, so its end has to be
    // checked before the picture is worth drawing.
    ASSERT_EQ(path.back(), TilePosition(32, 19));
    engine::Picture picture = Map::DrawMap(map, {0, 0}, {size - 1, size - 1}, path);
    EXPECT_TRUE(picture.SavePng("/tmp/map.png"));
    // A tile is 16 pixels wide and rows count from the top: the middle of (32, 19) is pixel (520,
    // 328).
    auto colorAt = [&](TilePosition tile) { return picture.at(tile.x * 16 + 8, (size - 1 - tile.y) * 16 + 8); };
    EXPECT_EQ(colorAt({32, 19}).r, 220);
    // (0, 0) is about 29 from the middle with its wave added, well past 18, so it is ocean and
    // more blue than red.
    EXPECT_GT(colorAt({0, 0}).b, colorAt({0, 0}).r);
}
