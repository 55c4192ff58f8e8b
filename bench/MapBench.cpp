#include "bench/Allocations.h"
#include "client/map/MapUtils.h"
#include "client/map/WorldMap.h"
#include "engine/base/Log.h"
#include "engine/scene/Runtime.h"
#include "schema/Messages.h"

#include <benchmark/benchmark.h>

#include <random>

using Map::BiomeId;

namespace
{

// --- Finding paths

// A meadow of 64 x 64 tiles with trees on a quarter of it.
const Map::PassGrid& Wood()
{
    static const Map::PassGrid wood = []
    {
        Map::PassGrid grid;
        std::mt19937 random(1);
        const std::vector<uint8_t> open(8, 0xFF);
        std::vector<uint8_t> land(8);
        for (int y = 0; y < 64; y += 8)
            for (int x = 0; x < 64; x += 8)
            {
                for (uint8_t& row : land)
                    row = uint8_t(random() | random());
                grid.UpdateBlock({x, y}, land, open, open, open);
            }
        return grid;
    }();
    return wood;
}

struct Way
{
    TilePosition from, to;
};

const std::vector<Way>& Ways()
{
    static const std::vector<Way> ways = []
    {
        std::vector<Way> ways;
        std::mt19937 random(2);
        auto tile = [&] { return TilePosition(int(random() % 64), int(random() % 64)); };
        while (ways.size() < 200)
            if (Way way{tile(), tile()}; Wood().IsLandPassable(way.from) && Wood().IsLandPassable(way.to))
                ways.push_back(way);
        return ways;
    }();
    return ways;
}

// The textbook's search over one array that covers the box, with the same order of neighbours and of equals.
std::vector<TilePosition> PlainSearch(const Map::IWeightedGraph& graph, TilePosition start, TilePosition goal)
{
    struct Node
    {
        float f = 0, g = Map::IWeightedGraph::impossible;
        int previous = -1;
        bool open = false;
    };
    SearchBox box = SearchBox().Resolve(start, goal);
    int width = box.max_dx - box.min_dx + 1, height = box.max_dy - box.min_dy + 1;
    std::vector<Node> nodes(size_t(width * height));
    auto indexOf = [&](TilePosition tile)
    { return (tile.y - start.y - box.min_dy) * width + tile.x - start.x - box.min_dx; };
    auto tileOf = [&](int index)
    { return TilePosition(index % width, index / width) + start + TilePosition(box.min_dx, box.min_dy); };

    std::vector<int> open;
    auto push = [&](int index)
    {
        nodes[size_t(index)].open = true;
        int low = 0, high = int(open.size()) - 1;
        while (low <= high)
        {
            int middle = (low + high) / 2;
            float other = nodes[size_t(open[size_t(middle)])].f, mine = nodes[size_t(index)].f;
            if (other == mine)
            {
                low = middle;
                break;
            }
            (other > mine ? low : high) = other > mine ? middle + 1 : middle - 1;
        }
        open.insert(open.begin() + low, index);
    };
    int first = indexOf(start);
    nodes[size_t(first)] = {graph.Distance(start, goal), 0};
    push(first);
    std::vector<TilePosition> neighbours, path;
    while (!open.empty())
    {
        int current = open.back();
        open.pop_back();
        nodes[size_t(current)].open = false;
        TilePosition here = tileOf(current);
        if (here == goal)
        {
            for (int i = current; i >= 0; i = nodes[size_t(i)].previous)
                path.push_back(tileOf(i));
            std::ranges::reverse(path);
            return path;
        }
        graph.GetNeighbours(here, neighbours);
        for (TilePosition next : neighbours)
        {
            if (!box.Contains(next - start))
                continue;
            float cost = graph.Cost(here, next);
            if (cost >= Map::IWeightedGraph::impossible)
                continue;
            Node& node = nodes[size_t(indexOf(next))];
            float g = nodes[size_t(current)].g + cost;
            if (g >= node.g)
                continue;
            node.g = g;
            node.f = g + graph.Distance(next, goal);
            node.previous = current;
            if (!node.open)
                push(indexOf(next));
        }
    }
    return path;
}

void PathsPlain(benchmark::State& state)
{
    Map::LandNavigationGrid graph(Wood());
    for (auto _ : state)
        for (const Way& way : Ways())
            benchmark::DoNotOptimize(PlainSearch(graph, way.from, way.to));
}

void Paths(benchmark::State& state)
{
    Map::LandNavigationGrid graph(Wood());
    PathFinder finder;
    int different = 0;
    for (const Way& way : Ways())
    {
        const auto& found = finder.Find(graph, way.from, way.to);
        auto plain = PlainSearch(graph, way.from, way.to);
        different += plain.empty() ? found.size() != 1 : found != plain && way.from != way.to;
    }
    int64_t allocations = Allocations::count();
    for (auto _ : state)
        for (const Way& way : Ways())
            benchmark::DoNotOptimize(finder.Find(graph, way.from, way.to).data());
    state.counters["allocations"] = double(Allocations::count() - allocations);
    state.counters["other_paths"] = different;
}

// --- Walking through the world

// Announces the ground around a walker who crosses a world of 1,000 x 1,000 tiles in rows, and withdraws what is left
// behind. Memory has to follow the 12 x 12 blocks that stay announced, not the way that was walked.
void WalkAcrossTheWorld(benchmark::State& state)
{
    constexpr int side = 8, reach = 6, worldBlocks = 125;
    const std::vector<Map::TerrainSample> palette{{BiomeId::savanna}, {BiomeId::jungle}, {BiomeId::lake}};
    const std::vector<uint8_t> indices(2 * side * side, 1), open(8, 0xFF);

    for (auto _ : state)
    {
        engine::Runtime runtime;
        WorldMap& map = engine::NewObject("map").Add<WorldMap>();
        int64_t before = Allocations::bytesInUse(), early = 0, most = 0, announced = 0;
        std::set<std::pair<int, int>> known;
        auto moveTo = [&](int centerX, int centerY)
        {
            engine::LogCapture quiet; // each withdrawn block is logged
            auto isNear = [&](int x, int y)
            { return x >= centerX - reach && x < centerX + reach && y >= centerY - reach && y < centerY + reach; };
            std::erase_if(known,
                [&](auto& block)
                {
                    if (isNear(block.first, block.second))
                        return false;
                    TilePosition origin(block.first * side, block.second * side);
                    map.UpdateTerrainSamples(origin, {0, 0}, {}, {});
                    map.RmvAwaredChunk(origin);
                    return true;
                });
            for (int y = centerY - reach; y < centerY + reach; y++)
                for (int x = centerX - reach; x < centerX + reach; x++)
                    if (known.emplace(x, y).second)
                    {
                        TilePosition origin(x * side, y * side);
                        map.UpdateTerrainSamples(origin, {side, side}, palette, indices);
                        map.AddAwaredChunk(origin);
                        map.passGrid().UpdateBlock(origin, open, open, open, open);
                        announced++;
                    }
            map.CleanUnawaredChunks();
        };
        for (int row = reach; row < worldBlocks; row += 2 * reach)
            for (int step = 0; step < worldBlocks; step++)
            {
                moveTo(row / reach / 2 % 2 ? worldBlocks - 1 - step : step, row);
                int64_t used = Allocations::bytesInUse() - before;
                early = row == reach && step == 10 ? used : early;
                most = std::max(most, used);
            }
        state.counters["blocks_announced"] = double(announced);
        state.counters["blocks_kept"] = map.sizes().terrainChunks;
        state.counters["kB_after_10_steps"] = double(early) / 1024;
        state.counters["kB_at_most"] = double(most) / 1024;
    }
}

BENCHMARK(PathsPlain)->Unit(benchmark::kMicrosecond);
BENCHMARK(Paths)->Unit(benchmark::kMicrosecond);
BENCHMARK(WalkAcrossTheWorld)->Unit(benchmark::kMillisecond)->Iterations(1);

} // namespace
