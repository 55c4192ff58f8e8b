#include "client/workshop/island/IslandGenerator.h"
#include "engine/base/Log.h"

#include <benchmark/benchmark.h>

namespace
{

// An island in a square of this side. Four times the area should take about four times as long.
void MakeIsland(benchmark::State& state)
{
    HeightMapSettings settings;
    settings.size = int(state.range(0));
    settings.useFalloff = true;
    settings.falloffType = HeightMapSettings::FalloffType::Circle;
    settings.falloffCurve = "0 0, 0.5 0.2, 1 1.5";
    settings.heightMultiplier = 40;
    settings.heightCurve = "0 0.3, 1 1";
    engine::LogCapture quiet;
    size_t triangles = 0;
    for (auto _ : state)
        triangles = IslandGenerator::Generate(settings).value().triangles.size();
    state.counters["each_unit_of_area"] = benchmark::Counter(double(state.range(0) * state.range(0)),
        benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
    state.counters["triangles"] = double(triangles);
}
BENCHMARK(MakeIsland)->Arg(200)->Arg(400)->Arg(800)->Arg(1600)->Unit(benchmark::kMillisecond);

} // namespace
