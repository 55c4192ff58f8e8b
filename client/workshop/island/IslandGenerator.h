#pragma once

#include "client/workshop/island/DesignMesh.h"
#include "client/workshop/island/HeightMapSettings.h"
#include "client/workshop/island/MapGraph.h"
#include "client/workshop/island/Random.h"

// Makes land with lakes and rivers of a map of heights. The same settings always give the same land.
class IslandGenerator
{
public:
    using MapNode = MapGraph::MapNode;
    using MapNodeType = MapGraph::MapNodeType;
    using River = std::vector<MapGraph::MapNodeHalfEdge*>; // from the source down

    // None, and a logged error, when there is no sea in the corner of the map or the settings make no sense.
    static std::optional<DesignMesh> Generate(HeightMapSettings settings);

    static MapGraph MakeGraph(const HeightMapSettings& settings, Random& random); // cells and heights

    // All that is low and reached by the sea becomes ocean. The rest is land of one kind in the east and of another
    // in the west, and each island gets a number. False when the corner isn't low.
    static bool SplitLandFromOcean(MapGraph& graph, MapNodeType east, MapNodeType west);

    static void SeedLakes(MapGraph& graph, Random& random);
    // Unless it is water or lies at the sea. The lake may spread to its neighbours.
    static bool TryAddLakeAt(MapNode& node, float probability, Random& random);

    // Down from the highest places that aren't close together.
    static void CreateRivers(MapGraph& graph, int amount);
    static River CreateRiver(const MapGraph::MapPoint& startPoint); // empty when there is no way down to water

private:
    static bool ReachWater(const MapGraph::MapPoint& point);
};
