/*
 * Measures the client as a whole: what a frame costs in a crowded view, and what starting a life
 * costs in time, memory and objects. BusyLife fills the view by publishing made-up updates through
 * the message broker and keeps its people walking. Two callbacks around the drawing measure its
 * share of a frame, which BusiestFrame subtracts.
 */
#include "bench/Allocations.h"
#include "bench/Life.h"
#include "client/contracts/IdentifierUtils.h"
#include "client/map/view/WorldViewer.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/panels/SlideoutViewController.h"
#include "client/protocol/broker/MessageQueue.h"
#include "client/protocol/changes/ObjectUpdates.h"
#include "engine/content/Templates.h"
#include "engine/draw/Cameras.h"
#include "engine/draw/DrawingOrder.h"
#include "engine/ui/Ui.h"

#include <benchmark/benchmark.h>

using namespace Protocol::Changes;
using Clock = std::chrono::steady_clock;

namespace
{

// Three hundred things around the own character, and thirty people who walk up and down between them.
struct BusyLife : Life
{
    MessageQueue queue{MessageBroker::Current(), [](uint64_t) {}};
    MessageContext context;
    std::vector<HumanoidController*> people;
    uint64_t lastId = 1'000'000;
    Clock::time_point drawingSince;
    Clock::duration drawing{};
    std::vector<engine::Connection> connections;

    BusyLife()
    {
        // The interface is taken down and made anew between two added callbacks, so that what it
        // adds to the same event lies between their clock readings.
        client.program.ui.reset();
        auto& draw = client.program.runtime.draw;
        connections.push_back(draw.Add(
            [this]
            {
                // Comes before the clock reading, so updating the order counts as part of the
                // rest.
                engine::DrawingOrder::Current().Update();
                drawingSince = Clock::now();
                engine::Cameras::Draw(); // who isn't seen doesn't move
            }));
        client.program.ui = std::make_unique<engine::Ui>(client.program.input); // unlike that of tests it draws
        connections.push_back(draw.Add([this] { drawing += Clock::now() - drawingSince; }));
        const char* things[] = {"grass", "bush_berries", "flowers_blue", "stone", "tree_oak", "stick", "axe_stone",
            "rock", "apple", "tree_pine", "mushroom", "fence", "crop_corn", "table", "campfire.burning"};
        TilePosition middle = Game::PlayerManager::Current().selfPlayer()->gridPosition();
        server.Behave({.stall = true}); // what it does isn't the client's
        // 17 rows of 21 tiles: people stand where 6 columns and 5 rows cross, which makes 30, and
        // the other 327 tiles get things. The kind follows from lastId before it is raised:
        // 1'000'000 % 15 is 10, so the first thing is a mushroom.
        for (int y = -8; y < 9; y++)
            for (int x = -10; x < 11; x++)
                if (TilePosition tile = middle + TilePosition(x, y); (x + 10) % 4 == 0 && y % 3 == 0)
                    Bear(tile);
                else
                    Put(things[size_t(lastId) % std::size(things)], tile);
        client.program.runtime.Find<WorldViewer>()->ChangeZoom(2);
        SlideoutViewController::Current().Hide();
        // About two seconds of game time go by unmeasured, so that the crowd's arrival isn't part
        // of the figures.
        for (int i = 0; i < 120; i++)
            Frame();
    }

    template <typename Update>
    uint64_t Tell(std::string_view name, TilePosition tile, Update update)
    {
        // Assigns only the base part, so whatever the caller has set in the update stays. Ids
        // start at 1'000'001.
        static_cast<InstanceUpdate&>(update) = {name, ++lastId, IdentifierUtils::Encode(tile)};
        MessageBroker::Current().Publish(update, queue, context);
        return lastId;
    }
    void Put(std::string_view name, TilePosition tile)
    {
        GenericObjectUpdate thing;
        thing.currCountInStack = thing.currCountAsSource = 1;
        Tell(name, tile, thing);
    }
    void Bear(TilePosition tile)
    {
        HumanoidUpdate person;
        person.status.age = 30;
        person.status.deathTime = 30;
        person.status.speed = 3;
        uint64_t id = Tell(people.size() % 2 ? "woman.adult" : "man.adult", tile, person);
        // Frame follows these pointers without a test, so the person must exist as soon as Tell
        // returns and stay as long as this life is used.
        people.push_back(Game::PlayerManager::Current().FindPlayer(id));
    }
    void Frame()
    {
        for (HumanoidController* person : people)
            if (!person->isMoving())
            {
                TilePosition from = person->gridPosition();
                // Odd columns step up by one and even ones down, so each person keeps to a pair of
                // tiles: 4 leads to 3, and 3 back to 4.
                int way = from.x % 2 ? 1 : -1;
                person->SetPathToDest({from, from + TilePosition(way, 0)}, false);
            }
        Life::Frame();
    }
};

} // namespace

// The whole client in its busiest view, without the drawing itself: "rest" takes so many milliseconds, at the least,
// which a busy machine can't spoil.
static void BusiestFrame(benchmark::State& state)
{
    BusyLife life;
    Clock::duration least = Clock::duration::max();
    // Read after the life is built, so building it doesn't count, while drawing does.
    const int64_t allocations = Allocations::count();
    for (auto _ : state)
    {
        const auto start = Clock::now();
        life.drawing = {};
        life.Frame();
        least = std::min(least, Clock::now() - start - life.drawing);
    }
    state.counters["rest"] = std::chrono::duration<double, std::milli>(least).count();
    state.counters["allocations"] = double(Allocations::count() - allocations) / double(state.iterations());
    state.counters["objects"] = double(engine::Runtime::Current().liveObjects());
}
BENCHMARK(BusiestFrame)->Unit(benchmark::kMillisecond)->Iterations(300);

// From asking for a server to the first commit, with the island's work. "objects" and "megabytes" are what the quiet
// life then holds, "interface" the milliseconds that its interface takes to make; each is the least of all times.
static void LifeBegins(benchmark::State& state)
{
    // Infinity gives way to the first round's values; objects keeps that of the last round.
    double objects = 0, megabytes = INFINITY, interface = INFINITY;
    for (auto _ : state)
    {
        const int64_t before = Allocations::bytesInUse();
        Life life;
        state.PauseTiming();
        objects = double(engine::Runtime::Current().liveObjects());
        megabytes = std::min(megabytes, double(Allocations::bytesInUse() - before) / 1e6);
        const auto start = Clock::now();
        // One more copy of the interface, made after objects and memory were read so that it isn't
        // in them.
        engine::Copy(*engine::Templates::Current().Get("MobileUICanvas"));
        interface = std::min(interface, std::chrono::duration<double, std::milli>(Clock::now() - start).count());
        // The life ends after this, so taking it down is in the measured time.
        state.ResumeTiming();
    }
    state.counters["objects"] = objects;
    state.counters["megabytes"] = megabytes;
    state.counters["interface"] = interface;
}
BENCHMARK(LifeBegins)->Unit(benchmark::kMillisecond)->Iterations(8);
