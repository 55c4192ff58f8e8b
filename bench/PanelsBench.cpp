/*
 * Times the client's panels in whole frames, not in single calls. Each benchmark builds its own
 * Life, brings the interface into its starting state outside the timed loop, and then changes a
 * panel and lets Life run a frame, so that work put off until the frame is counted too. The two
 * benchmarks of the long list fill it through FillIsland, which publishes to the current broker
 * and therefore comes after Life is built.
 */
#include "bench/Allocations.h"
#include "bench/Life.h"
#include "client/core/definitions/DataObjectManager.h"
#include "client/core/text/StringManager.h"
#include "client/hud/ITechnologyGraph.h"
#include "client/interaction/GameUi.h"
#include "client/panels/SlideoutViewController.h"
#include "client/protocol/broker/MessageQueue.h"
#include "client/protocol/changes/GroupChatUpdates.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"

#include <benchmark/benchmark.h>

// The page of each thing that there is, until it is on the screen; "longest" is the one with the most to say.
static void HintBookOpens(benchmark::State& state)
{
    Life life;
    auto& side = SlideoutViewController::Current();
    side.Show(ISideUI::View::ICB);
    life.client.Frames(1);
    const auto things = DataObjectManager::Current().allObjects();
    size_t next = 0;
    double longest = 0;
    // The benchmark reports only an average over its 400 iterations, so a second clock inside the
    // loop keeps the slowest page. The index wraps round when there are fewer than 400 things, and
    // there has to be at least one for the remainder to exist.
    for (auto _ : state)
    {
        const auto start = std::chrono::steady_clock::now();
        side.book().SetObjectID(Data::StringManager::StringId(things[next++ % things.size()]->fullname()));
        life.Frame();
        const std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - start;
        longest = std::max(longest, taken.count());
    }
    state.counters["longest"] = longest;
}
BENCHMARK(HintBookOpens)->Unit(benchmark::kMillisecond)->Iterations(400);

static void TechnologyTreeOpens(benchmark::State& state)
{
    Life life;
    for (auto _ : state)
    {
        GameUi<ITechnologyGraph>()->Show();
        life.Frame();
        GameUi<ITechnologyGraph>()->Close();
    }
}
BENCHMARK(TechnologyTreeOpens)->Unit(benchmark::kMillisecond)->Iterations(50);

// The players who are in the world, some hundreds of them.
static void FillIsland()
{
    using namespace Protocol::Changes;
    MessageQueue queue(MessageBroker::Current(), [](uint64_t) {});
    MessageContext context;
    GroupChatMembersUpdated present;
    // Ids 1000 to 1299, which makes 300 members. Each owner is published before the list that
    // names them all.
    for (int i = 1000; i < 1300; i++)
    {
        GroupChatOwnerUpdate owner{.ownerId = i, .playerId = uint64_t(i), .state = "woman.adult", .firstName = "Ada"};
        MessageBroker::Current().Publish(owner, queue, context);
        present.liveOwnerIds.push_back(i);
    }
    MessageBroker::Current().Publish(present, queue, context);
}

static void LongListOpens(benchmark::State& state)
{
    Life life;
    FillIsland();
    auto& side = SlideoutViewController::Current();
    double first = 0;
    for (auto _ : state)
    {
        const auto start = std::chrono::steady_clock::now();
        side.ShowLiveMembers();
        life.Frame();
        const std::chrono::duration<double, std::milli> taken = std::chrono::steady_clock::now() - start;
        // Holds on to the time of the first opening, which the average would hide.
        first = first ? first : taken.count();
        // Going to another view is not timed, but it has to happen: otherwise the next iteration
        // would ask for a list that is already open.
        state.PauseTiming();
        side.Show(ISideUI::View::Traits);
        life.Frame();
        state.ResumeTiming();
    }
    state.counters["first"] = first;
}
BENCHMARK(LongListOpens)->Unit(benchmark::kMillisecond)->Iterations(50);

// A frame in which the list moves, beside one in which it rests.
static void LongListScrolls(benchmark::State& state)
{
    Life life;
    FillIsland();
    auto& side = SlideoutViewController::Current();
    side.ShowLiveMembers();
    life.client.Frames(1);
    auto& list = *side.object().child("panel/content/pages/chat/tribe/members")->Get<engine::ScrollView>();
    int frame = 0;
    auto next = [&]
    {
        // Runs from 0 up to 1 and back within 400 frames: frame 0 gives 0, frame 100 gives 0.5,
        // frame 200 gives 1 and frame 300 gives 0.5 again.
        if (state.range(0))
            list.position({0, 1 - std::abs(float(frame % 400) / 200 - 1)});
        life.Frame();
        frame++;
    };
    for (int i = 0; i < 400; i++) // glyphs are drawn once
        next();
    // Both are running totals, so only the difference from here on belongs to the timed frames.
    // Setting the frame back to 0 repeats the path of the warm-up and makes it the divisor below.
    const int64_t allocations = Allocations::count(), arranged = engine::Layout::arranged();
    frame = 0;
    for (auto _ : state)
        next();
    auto perFrame = [&](int64_t count) { return double(count) / double(std::max(1, frame)); };
    state.counters["allocations"] = perFrame(Allocations::count() - allocations);
    state.counters["laid out"] = perFrame(engine::Layout::arranged() - arranged);
}
BENCHMARK(LongListScrolls)->ArgName("moves")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->Iterations(400);
