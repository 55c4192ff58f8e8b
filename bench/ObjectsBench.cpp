/*
 * Measures what world objects cost at three points: when updates come for things that already
 * exist, when things are made and recycled through the object manager, and when thousands appear
 * at once. Meadow prepares encoded messages and their decoded records and serves the first two;
 * the village builds its own world with a camera. There and in the recycling benchmark, each round
 * gives back what it made before the next begins.
 */
#include "bench/Allocations.h"
#include "client/contracts/IdentifierUtils.h"
#include "client/core/text/StringManager.h"
#include "client/map/view/WorldViewer.h"
#include "client/objects/registry/ObjectManager.h"
#include "client/objects/things/GenericObjectController.h"
#include "client/protocol/broker/MessageContext.h"
#include "client/protocol/serialization/ObjectSerializer.h"
#include "engine/base/Log.h"
#include "engine/draw/DrawingOrder.h"
#include "engine/pool/PoolManager.h"
#include "schema/Build.h"
#include "schema/InstanceRecord.h"
#include "tools/world/ReceivedThings.h"

#include <benchmark/benchmark.h>

using Protocol::Changes::GenericObjectUpdate;
using Protocol::Serialization::ObjectSerializer;

namespace
{

constexpr int count = 1000;

// A meadow full of stones, and the messages that tell of them.
struct Meadow
{
    engine::LogCapture quiet;
    ReceivedThings things{"content", BUILT_CONTENT "/content"};
    std::vector<schema::Bytes> messages;
    std::vector<GenericObjectUpdate> updates;
    MessageContext context;

    Meadow()
    {
        for (int i = 0; i < count; i++)
        {
            TilePosition tile(i % 32, i / 32);
            // Clearing the low three bits gives the corner of the tile's 8 x 8 chunk: for i = 45
            // the tile is (13, 1) and the chunk (8, 0).
            things.worldMap().AddAwaredChunk(tile & -8);
            zell::servermsg::GenericObjectT stone;
            stone.instance = schema::InstanceRecord{uint16_t(Data::StringManager::StringId("stone")), uint64_t(i + 1),
                IdentifierUtils::Encode(tile)}
                                 .ToWire();
            stone.curr_count_in_stack = 1;
            // Comes before Decode, which reads the message at this index.
            messages.push_back(schema::ServerMessage(stone));
            updates.push_back(Decode(i));
        }
        // Applied once here, so the measured rounds tell of ids that have come before.
        Apply();
    }
    GenericObjectUpdate Decode(int i) const
    {
        return ObjectSerializer::Deserialize(*schema::OpenServerMessage(messages[size_t(i)])->msg_as_GenericObject());
    }
    void Apply()
    {
        for (const GenericObjectUpdate& update : updates)
            things.changes().Apply(update, context);
    }
};

double Seconds(const std::function<void()>& work)
{
    auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

} // namespace

// "to decoding" is how long it takes against making the records from their messages; both sides by turns.
static void ObjectsApplyUpdates(benchmark::State& state)
{
    Meadow meadow;
    std::vector<double> ratios;
    int64_t allocations = 0;
    for (auto _ : state)
    {
        // Decoding the 1'000 messages is the yardstick of the same round; a ratio of 2 means that
        // applying takes twice as long.
        double decoding = Seconds(
            [&]
            {
                for (int i = 0; i < count; i++)
                    benchmark::DoNotOptimize(meadow.Decode(i));
            });
        // Read after decoding, whose allocations don't belong here; the counter shows the last
        // round.
        int64_t before = Allocations::count();
        ratios.push_back(Seconds([&] { meadow.Apply(); }) / decoding);
        allocations = Allocations::count() - before;
    }
    // Puts only the middle value in its place, which is all that a median needs.
    std::ranges::nth_element(ratios, ratios.begin() + ptrdiff_t(ratios.size() / 2));
    state.counters["to decoding"] = ratios[ratios.size() / 2];
    state.counters["allocations"] = double(allocations);
}
BENCHMARK(ObjectsApplyUpdates)->Unit(benchmark::kMicrosecond)->MinTime(0.3);

static void ObjectsMadeAndRecycled(benchmark::State& state)
{
    Meadow meadow;
    ObjectManager& manager = *ObjectManager::CurrentOrNone();
    std::vector<GenericObjectController*> views(count);
    int64_t allocations = 0;
    // Ids run from 1'001 to 2'000, past those of the meadow's stones. All are made before the
    // first is recycled, so 1'000 exist at once beside the meadow's.
    auto makeAndRecycle = [&]
    {
        for (int i = 0; i < count; i++)
            views[size_t(i)] = manager.CreateNewObject<GenericObjectController>(
                "stone", uint64_t(count + 1 + i), &meadow.things.worldMap());
        for (GenericObjectController* view : views)
            manager.RecycleObject(*view);
    };
    // An unmeasured round first, so that the measured ones can draw on what has been recycled.
    makeAndRecycle();
    for (auto _ : state)
    {
        int64_t before = Allocations::count();
        makeAndRecycle();
        allocations = Allocations::count() - before;
    }
    state.counters["allocations"] = double(allocations);
}
BENCHMARK(ObjectsMadeAndRecycled)->Unit(benchmark::kMicrosecond)->MinTime(0.3);

// Joins a dense village: 8,000 things that have never been seen come in one commit. Measured is the frame that they
// come in, with all but the drawing itself; "next frame" is the longest of those that follow, in milliseconds, and
// "frames" how many it takes until all pictures are there. Aim: 50 ms.
static void ObjectsJoinAVillage(benchmark::State& state)
{
    constexpr int things = 8000, side = 96;
    const char* kinds[] = {"tree_oak", "grass", "bush_berries", "floor_stone", "stone", "fence", "flowers_blue",
        "crop_corn", "table", "stick"};
    engine::LogCapture quiet;
    ReceivedThings world{"content", BUILT_CONTENT "/content"};
    auto& eye = engine::NewObject("eye");
    eye.Add<engine::Camera>();
    eye.Add<WorldViewer>();
    // 12 x 12 chunks cover 96 x 96 tiles; 8'000 things fill 83 rows and part of the 84th.
    for (int x = 0; x < side; x += 8)
        for (int y = 0; y < side; y += 8)
            world.worldMap().AddAwaredChunk({x, y});
    MessageContext context;
    auto frame = []
    {
        engine::Runtime::Current().Frame(0.01);
        engine::DrawingOrder::Current().Update();
    };
    frame();
    double longest = 0;
    for (auto _ : state)
    {
        for (int i = 0; i < things; i++)
        {
            GenericObjectUpdate update;
            // For i = 100 this is a tree_oak with id 101 on (4, 1). Only the base part is assigned
            // here.
            static_cast<Protocol::Changes::InstanceUpdate&>(update) = {
                kinds[i % std::size(kinds)], uint64_t(i + 1), IdentifierUtils::Encode({i % side, i / side})};
            update.currCountInStack = update.currCountAsSource = 1;
            world.changes().Apply(update, context);
        }
        frame();
        // The 200 frames that follow and the clearing stay out of the measured time, but the
        // slowest of those frames over all rounds is kept.
        state.PauseTiming();
        for (int i = 0; i < 200; i++)
            longest = std::max(longest, Seconds(frame) * 1000);
        // The same ids as above. Purging the pool afterwards takes away the recycled objects, so
        // the next round has to make its things anew.
        for (uint64_t id = 1; id <= things; id++)
            ObjectManager::Current().RecycleObject(id);
        engine::PoolManager::Current().Purge();
        frame();
        state.ResumeTiming();
    }
    state.counters["next frame"] = longest;
}
BENCHMARK(ObjectsJoinAVillage)->Unit(benchmark::kMillisecond)->MinTime(0.3);
