/*
 * Sets the engine's copying, frames, events and waiting routines against plain C++ that does the
 * least work for the same result. The benchmarks come in pairs, the engine's first and the bare
 * one after it, with equal numbers of items, so the difference within a pair is the price of the
 * engine. Part stands for a component that holds data, Mover for one that acts in each frame.
 */
#include "engine/scene/Runtime.h"

#include <benchmark/benchmark.h>

using namespace engine;

// What objects, events and routines cost, each beside the bare loop or call that it can't beat.

namespace
{

struct Part : Component
{
    // Long enough to need memory of its own, so that copying it allocates.
    std::string text = "a text that does not fit into the string itself";
    float value = 1;
    std::vector<int> numbers{1, 2, 3};
    Ref<Part> other;
    void Describe(Fields& fields) override { fields(NAMED(text, value, numbers, other)); }
};
struct Mover : Component
{
    float x = 0;
    void OnFrame() override { x += clock().delta(); }
};

void CopyTemplateOf20(benchmark::State& state)
{
    Runtime runtime;
    SceneObject& source = NewObject("root");
    Part* last = &source.Add<Part>();
    for (int i = 1; i < 20; i++)
    {
        Part& part = NewObject("part", &source).Add<Part>();
        // Chains the parts: each refers to the one made before it, and the first of them to the
        // root's. A copy of the 20 objects thus has 19 references between its parts to deal with.
        part.other = std::exchange(last, &part);
    }
    std::vector<SceneObject*> copies;
    for (auto _ : state)
    {
        copies.push_back(&Copy(source));
        // Copies pile up to 100 and are then destroyed while the clock is stopped, because pausing
        // in each iteration would itself disturb the result. The frame of no length lets the
        // runtime finish what Destroy leaves to it.
        if (copies.size() < 100)
            continue;
        state.PauseTiming();
        for (SceneObject* copy : copies)
            Destroy(copy);
        copies.clear();
        runtime.Frame(0);
        state.ResumeTiming();
    }
}
BENCHMARK(CopyTemplateOf20);

void BareCopyOf20(benchmark::State& state)
{
    struct Bare
    {
        std::string name = "part", text = "a text that does not fit into the string itself";
        float value = 1;
        std::vector<int> numbers{1, 2, 3};
        Matrix4 place{1};
    };
    std::vector<std::unique_ptr<Bare>> source, copy;
    for (int i = 0; i < 20; i++)
        source.push_back(std::make_unique<Bare>());
    for (auto _ : state)
    {
        // Freeing the previous set is part of the timed work here.
        copy.clear();
        for (auto& part : source)
            copy.push_back(std::make_unique<Bare>(*part));
    }
}
BENCHMARK(BareCopyOf20);

void FrameOf10000With500Moving(benchmark::State& state)
{
    Runtime runtime;
    for (int i = 0; i < 10000; i++)
    {
        SceneObject& object = NewObject("object");
        // One object in twenty moves: 500 Movers, and 9500 Parts that don't override OnFrame.
        if (i % 20 == 0)
            object.Add<Mover>();
        else
            object.Add<Part>();
    }
    for (auto _ : state)
        runtime.Frame(0.01);
}
BENCHMARK(FrameOf10000With500Moving);

void Bare500VirtualCalls(benchmark::State& state)
{
    // Declared before the movers, so that it outlives them.
    Runtime runtime;
    std::vector<std::unique_ptr<Component>> movers;
    for (int i = 0; i < 500; i++)
        movers.push_back(std::make_unique<Mover>());
    for (auto _ : state)
        for (auto& mover : movers)
            mover->OnFrame();
}
BENCHMARK(Bare500VirtualCalls);

void RaiseTo10Listeners(benchmark::State& state)
{
    Event<int> event;
    int sum = 0;
    std::vector<Connection> connections;
    for (int i = 0; i < 10; i++)
        connections.push_back(event.Add([&](int value) { benchmark::DoNotOptimize(sum += value); }));
    for (auto _ : state)
        event(1);
}
BENCHMARK(RaiseTo10Listeners);

void Bare10Functions(benchmark::State& state)
{
    int sum = 0;
    std::vector<std::function<void(int)>> functions(10, [&](int value) { benchmark::DoNotOptimize(sum += value); });
    for (auto _ : state)
        for (auto& function : functions)
            function(1);
}
BENCHMARK(Bare10Functions);

// At 0.01 seconds a frame this takes 1e11 frames, so no routine ends during the run.
Routine WaitLong() { co_await Seconds(1e9); }

void FrameWith10000WaitingRoutines(benchmark::State& state)
{
    Runtime runtime;
    Mover& mover = NewObject("object").Add<Mover>();
    for (int i = 0; i < 10000; i++)
        mover.Start(WaitLong());
    for (auto _ : state)
        runtime.Frame(0.01);
}
BENCHMARK(FrameWith10000WaitingRoutines);

void Bare10000Comparisons(benchmark::State& state)
{
    std::vector<double> due(10000, 1e9);
    double now = 0;
    for (auto _ : state)
        for (double time : due)
        {
            // False each time, since now stays 0; handing it over keeps the comparison from being
            // optimized away.
            bool over = time <= now;
            benchmark::DoNotOptimize(over);
        }
}
BENCHMARK(Bare10000Comparisons);

} // namespace
