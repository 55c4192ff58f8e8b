/*
 * Compares the client's path finder with a plain A* search on a fixed random wood, in time, path
 * length and allocations, and follows the memory of a WorldMap while a walker crosses a large
 * world. Wood and Ways are built once from fixed seeds, so both searches get the same tasks. Paths
 * first holds the finder's answers against TextbookSearch, outside the measured loop.
 */
#include "bench/Allocations.h"
#include "client/map/MapUtils.h"
#include "client/map/WorldMap.h"
#include "engine/base/Log.h"
#include "engine/scene/Runtime.h"
#include "schema/Messages.h"

#include <benchmark/benchmark.h>

#include <queue>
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
                // Or-ing two random words leaves a bit clear only if it is clear in both, which
                // happens for one in four.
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
        // Draws again until 200 pairs have both ends free, as about 9 of 16 pairs do. Free ends
        // don't promise a way between them.
        while (ways.size() < 200)
            if (Way way{tile(), tile()}; Wood().IsLandPassable(way.from) && Wood().IsLandPassable(way.to))
                ways.push_back(way);
        return ways;
    }();
    return ways;
}

// The textbook's search: a binary heap that keeps outdated entries, over one array that covers the box.
std::vector<TilePosition> TextbookSearch(const Map::IWeightedGraph& graph, TilePosition start, TilePosition goal)
{
    struct Node
    {
        float g = Map::IWeightedGraph::impossible;
        int previous = -1;
        bool closed = false;
    };
    SearchBox box = SearchBox().Resolve(start, goal);
    int width = box.max_dx - box.min_dx + 1, height = box.max_dy - box.min_dy + 1;
    std::vector<Node> nodes(size_t(width * height));
    const TilePosition corner = start + TilePosition(box.min_dx, box.min_dy);
    // With offsets from -2 to 5 in x and from -1 in y, width is 8 and start has index 1 * 8 + 2 =
    // 10; tileOf(10) gives start again.
    auto indexOf = [&](TilePosition tile) { return (tile.y - corner.y) * width + tile.x - corner.x; };
    auto tileOf = [&](int index) { return TilePosition(index % width, index / width) + corner; };

    using Entry = std::pair<float, int>; // the estimate of the whole way, and the tile
    std::priority_queue<Entry, std::vector<Entry>, std::greater<>> open;
    nodes[size_t(indexOf(start))].g = 0;
    open.emplace(graph.Distance(start, goal), indexOf(start));
    std::vector<TilePosition> neighbours, path;
    while (!open.empty())
    {
        int current = open.top().second;
        open.pop();
        // A tile is pushed again whenever a cheaper way to it turns up. The cheapest entry comes
        // out first and closes it; the outdated ones are skipped here.
        if (std::exchange(nodes[size_t(current)].closed, true))
            continue;
        TilePosition here = tileOf(current);
        if (here == goal)
        {
            // The start keeps -1, which ends the walk back.
            for (int i = current; i >= 0; i = nodes[size_t(i)].previous)
                path.push_back(tileOf(i));
            std::ranges::reverse(path);
            return path;
        }
        graph.GetNeighbours(here, neighbours);
        for (TilePosition next : neighbours)
        {
            // Contains takes an offset from start. A tile outside would get the index of another
            // tile or one beyond the array.
            if (!box.Contains(next - start))
                continue;
            Node& node = nodes[size_t(indexOf(next))];
            if (node.closed)
                continue;
            float cost = graph.Cost(here, next);
            if (cost >= Map::IWeightedGraph::impossible)
                continue;
            float g = nodes[size_t(current)].g + cost;
            if (g >= node.g)
                continue;
            node.g = g;
            node.previous = current;
            open.emplace(g + graph.Distance(next, goal), indexOf(next));
        }
    }
    return path;
}

void PathsTextbook(benchmark::State& state)
{
    Map::LandNavigationGrid graph(Wood());
    for (auto _ : state)
        for (const Way& way : Ways())
            benchmark::DoNotOptimize(TextbookSearch(graph, way.from, way.to));
}

void Paths(benchmark::State& state)
{
    Map::LandNavigationGrid graph(Wood());
    PathFinder finder;
    int unfound = 0;
    float length = 0, shortest = 0;
    for (const Way& way : Ways())
    {
        auto found = finder.Find(graph, way.from, way.to), textbook = TextbookSearch(graph, way.from, way.to);
        // The finder's single tile is read as no way found, which the textbook's search tells by
        // an empty list; counted are the ways on which they disagree.
        unfound += (found.size() == 1) != textbook.empty();
        if (found.size() > 1)
        {
            length += MapUtils::EstimatePathLength(found);
            shortest += MapUtils::EstimatePathLength(textbook);
        }
    }
    // Read after the comparison, whose lists would otherwise count. The result is the total over
    // all rounds.
    int64_t allocations = Allocations::count();
    for (auto _ : state)
        for (const Way& way : Ways())
            benchmark::DoNotOptimize(finder.Find(graph, way.from, way.to).data());
    state.counters["allocations"] = double(Allocations::count() - allocations);
    state.counters["unfound"] = unfound;
    state.counters["length"] = length / shortest; // an open node keeps its place when a shorter way to it is found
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
        // The runtime and the map exist already, so the bytes are what the walk adds, including
        // the entries of known, at most 144.
        int64_t before = Allocations::bytesInUse(), early = 0, most = 0, announced = 0;
        std::set<std::pair<int, int>> known;
        auto moveTo = [&](int centerX, int centerY)
        {
            engine::LogCapture quiet; // each withdrawn block is logged
            auto isNear = [&](int x, int y)
            { return x >= centerX - reach && x < centerX + reach && y >= centerY - reach && y < centerY + reach; };
            // Old blocks are withdrawn before new ones are announced. A step to the next column
            // swaps 12 blocks of the 144, a change of row all of them.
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
                // Every second row is walked backwards, so the walker never jumps sideways: row 6
                // goes from 0 to 124, row 18 from 124 to 0. The ten rows announce 136 x 12 blocks
                // each, 16'320 in all, because the surroundings reach past the world's edge.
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

BENCHMARK(PathsTextbook)->Unit(benchmark::kMicrosecond);
BENCHMARK(Paths)->Unit(benchmark::kMicrosecond);
BENCHMARK(WalkAcrossTheWorld)->Unit(benchmark::kMillisecond)->Iterations(1);

} // namespace
