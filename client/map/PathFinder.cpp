#include "client/map/PathFinder.h"

static constexpr int none = -1;

SearchBox SearchBox::Resolve(TilePosition start, TilePosition goal) const
{
    constexpr int reach = 8;
    TilePosition distance = goal - start;
    auto resolve = [](int bound, int otherwise) { return bound == notGiven ? otherwise : bound; };
    return {resolve(min_dx, std::min(distance.x, -reach)), resolve(max_dx, std::max(distance.x, reach)),
        resolve(min_dy, std::min(distance.y, -reach)), resolve(max_dy, std::max(distance.y, reach))};
}

const std::vector<TilePosition>& PathFinder::Find(
    const Map::IWeightedGraph& graph, TilePosition start, TilePosition goal, SearchBox box)
{
    box = box.Resolve(start, goal);
    Clear(box);
    int first = Create(start, SlotOf(start));
    nodes[first].gScore = 0;
    nodes[first].fScore = graph.Distance(start, goal);
    PushSet(first);
    const float straight = graph.Distance({0, 0}, {1, 0}), diagonal = graph.Distance({0, 0}, {1, 1});

    while (!openSet.empty())
    {
        int current = PopSet();
        const TilePosition pos = nodes[current].pos;
        const float costToHere = nodes[current].gScore;
        if (pos == goal)
        {
            RetracePath(current);
            return result;
        }

        graph.GetNeighbours(pos, neighbours);
        for (TilePosition next : neighbours)
        {
            if (!box.Contains(next - start))
                continue;
            // Whether a step can be made is the dearer question, and mostly the tile has been reached as cheaply
            // before.
            Slot& slot = SlotOf(next);
            const bool isKnown = slot.search == search;
            if (isKnown &&
                costToHere + (pos.x == next.x || pos.y == next.y ? straight : diagonal) >= nodes[slot.node].gScore)
                continue;
            float cost = graph.Cost(pos, next);
            if (cost >= Map::IWeightedGraph::impossible)
                continue;
            int index = isKnown ? slot.node : Create(next, slot);
            Node& node = nodes[index];
            if (costToHere + cost >= node.gScore)
                continue;

            node.prev = current;
            node.gScore = costToHere + cost;
            node.fScore = node.gScore + graph.Distance(next, goal);
            // One that waits already keeps its place: cheaper than sorting it in again, at times a slightly longer way.
            if (!node.inSet)
                PushSet(index);
        }
    }
    result.assign(1, ClosestTo(graph, goal));
    return result;
}

void PathFinder::Clear(const SearchBox& box)
{
    rowLength = uint32_t(box.max_dx) - uint32_t(box.min_dx) + 1;
    nodes.clear();
    openSet.clear();
    result.clear();
    if (++search == 0) // the numbers start again
    {
        std::fill(slots.begin(), slots.end(), Slot{});
        search = 1;
    }
}

int PathFinder::Create(TilePosition pos, Slot& slot)
{
    int node = int(nodes.size());
    slot = {search, node, pos};
    nodes.push_back({pos, 0, Map::IWeightedGraph::impossible, none, false});
    if (nodes.size() * 2 > slots.size())
        GrowSlots();
    return node;
}

// The slot that holds the position, or the free one that it belongs in.
PathFinder::Slot& PathFinder::SlotOf(TilePosition pos)
{
    // Numbered row by row, the tiles of a usual box all have a slot of their own, next to those of their neighbours.
    size_t mask = slots.size() - 1;
    size_t i = (uint32_t(pos.x) + uint32_t(pos.y) * rowLength) & mask;
    while (slots[i].search == search && slots[i].pos != pos)
        i = (i + 1) & mask;
    return slots[i];
}

void PathFinder::GrowSlots()
{
    slots.assign(slots.size() * 2, {});
    for (int i = 0; i < int(nodes.size()); i++)
        SlotOf(nodes[i].pos) = {search, i, nodes[i].pos};
}

void PathFinder::PushSet(int node)
{
    nodes[node].inSet = true;

    // Among equals it goes before the one that the search meets, so that the older one is taken first.
    const float fScore = nodes[node].fScore;
    int low = 0, high = int(openSet.size()) - 1;
    while (low <= high)
    {
        int middle = (low + high) / 2;
        float other = nodes[openSet[middle]].fScore;
        if (other == fScore)
        {
            low = middle;
            break;
        }
        if (other > fScore)
            low = middle + 1;
        else
            high = middle - 1;
    }
    openSet.insert(openSet.begin() + low, node);
}

int PathFinder::PopSet()
{
    int node = openSet.back();
    openSet.pop_back();
    nodes[node].inSet = false;
    return node;
}

void PathFinder::RetracePath(int node)
{
    if (nodes[node].prev == none)
        return;
    for (; node != none; node = nodes[node].prev)
        result.push_back(nodes[node].pos);
    std::reverse(result.begin(), result.end());
}

TilePosition PathFinder::ClosestTo(const Map::IWeightedGraph& graph, TilePosition goal) const
{
    TilePosition closest = nodes.front().pos;
    float smallest = graph.Distance(closest, goal);
    for (const Node& node : nodes)
        if (float distance = graph.Distance(node.pos, goal); distance < smallest)
        {
            smallest = distance;
            closest = node.pos;
        }
    return closest;
}
