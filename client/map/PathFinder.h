#pragma once

#include "client/contracts/IWeightedGraph.h"

// The tiles that a search may enter, as distances from its start. A bound that is not given reaches 8 tiles far,
// or as far as the goal.
struct SearchBox
{
    static constexpr int notGiven = std::numeric_limits<int>::min();

    int min_dx = notGiven, max_dx = notGiven, min_dy = notGiven, max_dy = notGiven;

    SearchBox Resolve(TilePosition start, TilePosition goal) const;
    bool Contains(TilePosition distance) const
    {
        return distance.x >= min_dx && distance.x <= max_dx && distance.y >= min_dy && distance.y <= max_dy;
    }
};

// Finds the cheapest way between two tiles (A*). It keeps its buffers, so that searches after the first few
// allocate nothing. One search at a time.
class PathFinder
{
public:
    // The tiles from start to goal, both included. No tile when start is the goal. One tile when the goal cannot
    // be reached: the one closest to it that can. The result stands until the next search.
    const std::vector<TilePosition>& Find(
        const Map::IWeightedGraph& graph, TilePosition start, TilePosition goal, SearchBox box = {});

private:
    struct Node
    {
        TilePosition pos;
        float fScore; // gScore and the estimate of what is left
        float gScore; // the cheapest way found to here
        int prev;
        bool inSet;
    };
    struct Slot
    {
        uint32_t search = 0; // the slot is free in every other search
        int node = 0;
        TilePosition pos{0, 0};
    };

    void Clear(const SearchBox& box);
    int Create(TilePosition pos, Slot& slot);
    void PushSet(int node);
    int PopSet();
    void RetracePath(int node);
    TilePosition ClosestTo(const Map::IWeightedGraph& graph, TilePosition goal) const;
    void GrowSlots();
    Slot& SlotOf(TilePosition pos);

    std::vector<Node> nodes;                           // in the order of their finding
    std::vector<Slot> slots = std::vector<Slot>(8192); // finds nodes by position; a power of two, at most half full
    uint32_t search = 0;
    uint32_t rowLength = 0;   // of the box
    std::vector<int> openSet; // by falling fScore: the next one to look at is the last
    std::vector<TilePosition> neighbours;
    std::vector<TilePosition> result;
};
