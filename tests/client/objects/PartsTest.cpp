/*
 * Checks helpers that stand apart from single things: fixed random values, dye and skin colours,
 * path clean-up, the object pool, the change stream and the growing cooldown. Most are plain
 * functions compared with worked-out results. The pool, the stream and the cooldown keep state, so
 * there the order of calls is what is tested. Small types in between record calls, hold a change
 * back or stand in for the clock.
 */
#include "client/objects/ProgressiveCooldown.h"
#include "client/objects/changes/ChangeStream.h"
#include "client/objects/parts/ColorCoatUtils.h"
#include "client/objects/parts/RandomUtils.h"
#include "client/objects/people/PlayerMoveUtils.h"
#include "client/objects/people/PlayerRigSpecializer.h"
#include "engine/pool/PoolManager.h"
#include "tests/client/objects/Island.h"

#include <gmock/gmock.h>

using engine::Color;
using testing::ElementsAre;

TEST(RandomUtils, EachTileHasItsOwnValues)
{
    // The values are pinned because they depend on nothing but the input: a tile must look the
    // same each time it is built. Negative coordinates are valid too.
    EXPECT_FLOAT_EQ(RandomUtils::uniformRand(0, 0, 0), 0.7868f);
    EXPECT_NEAR(RandomUtils::uniformRand(16, 0, 0), 0.404834f, 1e-6);
    EXPECT_NEAR(RandomUtils::uniformRand(-1, 0, 0), 0.239066f, 1e-6);
    EXPECT_NEAR(RandomUtils::randOffsetInTile(1, 1).x, -0.351288f, 1e-6);
}

TEST(ColorCoatUtils, LayersOfDye)
{
    // Needed for its constructor alone, which loads the content and the definitions.
    Island island;
    struct
    {
        uint32_t sequence;
        Color base, top;
    } cases[] = {
        {0, Color::white, Color::clear},
        {1, Color::white, {1, 1, 1, 0.05f}},
        {2, {0.72f, 0.72f, 0.72f, 1}, Color::clear},
    };
    auto near = [](Color a, Color b)
    {
        return std::abs(a.r - b.r) < 1e-5 && std::abs(a.g - b.g) < 1e-5 && std::abs(a.b - b.b) < 1e-5 &&
               std::abs(a.a - b.a) < 1e-5;
    };
    for (auto& [sequence, base, top] : cases)
    {
        auto coats = ColorCoatUtils::CalculateColorCoats(sequence);
        EXPECT_TRUE(near(coats.baseCoat, base)) << sequence;
        EXPECT_TRUE(near(coats.topCoat, top)) << sequence;
    }
    // From 0.2 up to 0.9 is 0.7, but down across 0 it is only 0.3. Half of that, 0.15, taken from
    // 0.2 gives 0.05.
    EXPECT_NEAR(ColorCoatUtils::BlendHues(0.2f, 0.9f, 1), 0.05f, 1e-6) << "the short way round";
}

TEST(PlayerRigSpecializer, TheColdAreBlueAndTheHotRed)
{
    Color skin{0.95f, 0.75f, 0.6f, 1};
    auto at = [&](int heat) { return PlayerRigSpecializer::SkinAt(heat, skin); };
    EXPECT_EQ(at(20), skin);
    EXPECT_EQ(at(-20), skin);
    // Between -20 and 20 the skin keeps its colour. From -20 to -100 it changes evenly, and -60
    // lies 40 of 80 along, so halfway. Beyond -100 nothing more changes.
    EXPECT_NEAR(at(-60).r, (skin.r + at(-100).r) / 2, 1e-5);
    EXPECT_EQ(at(-150), at(-100));
    EXPECT_GT(at(-100).b, at(-100).r);
    EXPECT_GT(at(100).r, at(100).b);
}

TEST(PlayerMoveUtils, LoopsAreCutOut)
{
    TilePosition a{0, 0}, b{1, 0}, c{2, 0}, d{1, 1};
    std::vector<TilePosition> path{a, b, c, b, d};
    // The path comes back to b, so the detour over c is dropped and b stays once.
    PlayerMoveUtils::RemoveDoubleBacks(path, {0, 0});
    EXPECT_THAT(path, ElementsAre(a, b, d));
    path = {a, b, a};
    // The loop leaves only a. The walker at (0, 0.7) is nearest to tile (0, 1), which is put in
    // front so that the path starts where he is.
    PlayerMoveUtils::RemoveDoubleBacks(path, {0, 0.7f});
    EXPECT_THAT(path, ElementsAre(TilePosition(0, 1), a));
}

// The string is shared by all instances, so it shows the order of calls across objects: "r" for
// reset and "p" for after the reset, each with the object's name.
struct Resetting : engine::Component, virtual engine::IResetable
{
    static inline std::string calls;
    void ResetInstance() override { calls += "r" + object().name; }
    void PostReset() override { calls += "p" + object().name; }
};

TEST(PoolManager, AllPartsAreResetBeforeAnyIsToldSo)
{
    Island island;
    engine::SceneObject srcTemplate("a");
    srcTemplate.Add<Resetting>();
    engine::PoolManager& pools = engine::PoolManager::Current();
    engine::SceneObject& instance = pools.GetInstance(srcTemplate);
    // Added to the instance and not to the template, so the pool has to look through the tree as
    // it is when recycled.
    engine::NewObject("b", &instance).Add<Resetting>();
    // Drops whatever taking the instance from the pool may have written.
    Resetting::calls.clear();
    pools.RecycleInstance(instance);
    EXPECT_EQ(Resetting::calls, "rarbpapb");

    engine::LogCapture log;
    // A second return is logged and otherwise ignored. Were the object stored twice, both calls of
    // GetInstance below would hand out the same one.
    pools.RecycleInstance(instance);
    EXPECT_EQ(log.Count("Try to recycle an already recycled object (a)."), 1);
    EXPECT_EQ(&pools.GetInstance(srcTemplate), &instance);
    EXPECT_NE(&pools.GetInstance(srcTemplate), &instance);
    pools.Purge();
    bool isNew = false;
    pools.GetInstance(srcTemplate, &isNew);
    EXPECT_TRUE(isNew);
}

struct Notes : ChangeStream<Notes>
{
    std::string text;
};
// A change that adds its word when executed. A test can hold it back through ready.
struct Write : FrameChange<Notes>
{
    std::string word;
    bool ready = true;
    Write(std::string word) : word(std::move(word)) {}
    void Execute(Notes& notes) override { notes.text += word; }
    bool IsReadyInFrame(Notes&, bool) override { return ready; }
};

TEST(ChangeStream, WaitsForTheNextCommitAndKeepsTheOrder)
{
    engine::Runtime runtime;
    engine::NewObject("frames").Add<PreUpdateManager>();
    Notes& notes = engine::NewObject("notes").Add<Notes>();
    auto first = std::make_unique<Write>("a");
    // The reference is taken before the pointer is moved away. The stream then owns the change,
    // which stays at the same address, so the test can still release it.
    Write& slow = *first;
    slow.ready = false;
    notes.Commit(std::move(first));
    // Ready from the start, but it must not overtake the one before it, so the text stays empty
    // until "a" may run.
    notes.Commit(std::make_unique<Write>("b"));
    runtime.Frame(0.1);
    FrameCounter::Tick();
    runtime.Frame(0.1);
    EXPECT_EQ(notes.text, "");
    slow.ready = true;
    runtime.Frame(0.1);
    EXPECT_EQ(notes.text, "ab");
}

// Time stands still until the test moves now. The cooldown sees the new value, so it refers to
// this object, which is declared first and outlives it.
struct FixedTime : ITimeProvider
{
    Time now{};
    Time Now() const override { return now; }
};

TEST(ProgressiveCooldown, TheWaitGrowsWithEachUse)
{
    FixedTime time;
    ProgressiveCooldown cooldown(time);
    using std::chrono::seconds;
    // The waits count from the first use that still matters, not from the latest. After one use at
    // 0 it is free at 10, after a second at 30, after a third at 60.
    cooldown.Init({seconds(10), seconds(30), seconds(60)});
    EXPECT_TRUE(cooldown.IsAvailable());
    cooldown.ResourceUsedAt(time.now);
    EXPECT_EQ(cooldown.WaitTime(), 10);
    time.now += seconds(10);
    EXPECT_TRUE(cooldown.IsAvailable());
    cooldown.ResourceUsedAt(time.now);
    EXPECT_EQ(cooldown.WaitTime(), 20) << "30 from the first use";
    cooldown.ResourceUsedAt(time.now);
    EXPECT_FALSE(cooldown.IsAvailable());
    // Brings the time to 60, the end of the longest wait. All three uses are still listed, and the
    // next one is allowed.
    time.now += seconds(50);
    EXPECT_EQ(cooldown.Times().size(), 3u);
    EXPECT_TRUE(cooldown.IsAvailable()) << "the first use no longer counts";
}
