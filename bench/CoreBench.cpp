/*
 * Measures how long an action index takes to build, against plain sorts of as many entries, and
 * how long it takes to answer which actions a tool offers on a target. Both benchmarks start from
 * ManyActions, which defines tools, targets and actions for a given number of entries and also
 * serves as the index's source of knowledge. It is declared before the index and so outlives it.
 */
#include "client/core/actions/ActionManager.h"
#include "client/core/actions/SingleTargetActionDefinition.h"
#include "client/core/definitions/DataObjectManager.h"
#include "client/core/definitions/GenericObject.h"
#include "client/core/text/StringManager.h"
#include "engine/base/Log.h"
#include "engine/scene/Runtime.h"
#include "tools/world/PlainObject.h"

#include <benchmark/benchmark.h>

namespace
{

constexpr int tools = 20; // all of one category, so each action stands for that many

std::shared_ptr<const Data::ObjectData> Define(std::string name, std::vector<Data::ObjectCategory> categories = {})
{
    auto state = std::make_unique<Data::GenericObjectState>();
    // Copied here, since name itself is moved into the object further down.
    state->name = state->showState = name;
    state->categories = std::move(categories);
    auto object = std::make_shared<Data::ObjectDataOf<Data::GenericObject>>();
    object->name = std::move(name);
    std::vector<std::unique_ptr<Data::ObjectState>> states;
    states.push_back(std::move(state));
    object->SetStates(std::move(states));
    return object;
}

// A world in which every tool works on every target.
struct ManyActions : IKnowledge
{
    // Each action counts for 20 entries, one per tool: 100'000 entries make 5'000 actions. The
    // runtime is declared before the actions and exists by the time the body adds an object.
    explicit ManyActions(int entries) : actions(size_t(entries / tools))
    {
        DataObjectManager::Definitions objects;
        for (int i = 0; i < tools; i++)
            objects.push_back(Define(fmt::format("tool{}", i), {{"tool", i % 3}}));
        for (int i = 0; i < entries / tools; i++)
        {
            objects.push_back(Define(fmt::format("target{}", i)));
            auto action = std::make_shared<Data::Actions::SingleTargetActionDefinition>();
            action->id = i;
            action->userAction = Data::Actions::UserAction::Tool;
            action->toolName = "tool";
            action->targetName = fmt::format("target{}", i);
            // Neighbouring actions share a product: those on target2 and target3 both make
            // target1.
            action->productName = fmt::format("target{}", i / 2);
            actions.Add(action);
        }
        engine::NewObject("catalogue").Add<DataObjectManager>().Initialize(objects);
    }
    bool HasKnowledgeOf(uint32_t) const override { return true; }

    engine::Runtime runtime;
    Game::ActionsContainer actions;
};

double Seconds(const std::function<void()>& work)
{
    auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

void ActionIndexBuilt(benchmark::State& state)
{
    engine::LogCapture log;
    ManyActions world(int(state.range(0)));
    std::vector<std::array<uint32_t, 10>> entries; // as large as those of the index
    // The first number repeats after 20 entries, so the input comes unsorted: entry 45 is {5, 1,
    // 0, 0, 0, 2}.
    for (int64_t i = 0; i < state.range(0); i++)
        entries.push_back({uint32_t(i % tools), 1, 0, 0, 0, uint32_t(i / tools)});

    double building = 0, sorting = 0;
    for (auto _ : state)
    {
        // The index is also destroyed within the measured call.
        building += Seconds([&] { Game::ActionManager index(world.actions, world); });
        state.PauseTiming();
        // A fresh copy for each round, made outside the measured call, because sorting a sorted
        // array takes another time.
        auto unsorted = entries;
        sorting += Seconds([&] { std::sort(unsorted.begin(), unsorted.end()); });
        state.ResumeTiming();
    }
    state.counters["plainSorts"] = building / sorting; // that would take as long
}

void ActionMenu(benchmark::State& state)
{
    engine::LogCapture log;
    ManyActions world(int(state.range(0)));
    Game::ActionManager index(world.actions, world);
    std::vector<std::unique_ptr<PlainObject>> targets;
    for (int i = 0; i < 100; i++)
        targets.push_back(PlainObject::Make(fmt::format("target{}", i)));
    auto tool = PlainObject::Make("tool7"), other = PlainObject::Make("target1");

    size_t next = 0, offered = 0;
    // Cycles through the 100 targets; adding up the sizes also keeps the results in use.
    for (auto _ : state)
        offered += index.GetCreateActions(tool.get(), other.get(), targets[next++ % targets.size()].get()).size();
    state.counters["offered"] = double(offered) / double(state.iterations());
}

BENCHMARK(ActionIndexBuilt)->Arg(100'000)->Unit(benchmark::kMillisecond);
BENCHMARK(ActionMenu)->Arg(10'000)->Arg(100'000); // the larger one may take twice as long

} // namespace
