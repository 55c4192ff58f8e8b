#pragma once

#include "client/workshop/island/HeightMap.h"
#include "client/workshop/island/Voronoi.h"

// The cells of a map, their corners and sides. Each side of a cell is a half-edge; the loop of them runs clockwise
// around the cell, and where two cells meet, their half-edges run in opposite directions.
//
// A place (x, y) of the map lies at (x, height, y).
class MapGraph
{
public:
    enum class MapNodeType
    {
        Lake,
        Ocean,
        Desert,
        Jungle,
        Error, // a neighbour should be there and isn't
        Unknown
    };
    struct MapNode;
    struct MapPoint;

    struct MapNodeHalfEdge
    {
        MapNode* node = nullptr;
        MapPoint* destination = nullptr;
        MapNodeHalfEdge *next = nullptr, *previous = nullptr;
        MapNodeHalfEdge* opposite = nullptr; // none at the sides of the map
        bool water = false;                  // a river runs along it

        MapPoint& start() const { return *previous->destination; }
    };

    struct MapPoint // a corner of cells
    {
        int id = 0; // unique; those of merged points are missing
        engine::Vector3 position{0};
        MapNodeHalfEdge* leavingEdge = nullptr;

        std::vector<MapNodeHalfEdge*> GetEdges() const; // all that leave it, around it
        std::vector<MapNode*> GetNodes() const;
        // Those that don't lead up, the lowest end last.
        std::vector<MapNodeHalfEdge*> GetDownSlopeEdges() const;
    };

    struct MapNode // a cell
    {
        engine::Vector3 centerPoint{0};
        MapNodeHalfEdge* startEdge = nullptr;
        MapNodeType nodeType = MapNodeType::Unknown;
        int islandId = -1;

        std::vector<MapNodeHalfEdge*> GetEdges() const;
        const MapPoint& GetHighestCorner() const;
        std::vector<MapNode*> GetNeighborNodes() const;
    };

    // Corners closer than the snap distance become one.
    MapGraph(const Voronoi& voronoi, const HeightMap& heightMap, float snapDistance);
    MapGraph(const MapGraph&) = delete;

    const engine::Rectangle plotBounds;
    std::deque<MapNode> nodes;
    std::vector<MapPoint*> points;
    std::vector<MapNodeHalfEdge*> edges;

    MapNode* GetClosestNode(float x, float y); // none when there are no cells

private:
    using Place = std::pair<int, int>; // in thousandths, so that equal corners of two cells are the same
    using Segment = std::pair<engine::Vector2, engine::Vector2>;
    struct Corner
    {
        Place place;
        int site;
    };
    using Corners = std::array<Corner, 4>; // of the map, clockwise from the north-east

    static Place PlaceOf(engine::Vector2 point);
    void CreateFromVoronoi(const Voronoi& voronoi);
    static std::vector<Segment> SortClockwise(std::vector<Segment> segments, engine::Vector2 center);
    void AddCell(const std::vector<Segment>& segments, MapNode& node, int site, const Corners& corners);
    int FirstCornerAfter(Place place) const;
    MapNodeHalfEdge* AddEdge(MapNodeHalfEdge* previous, Place start, Place end, MapNode& node);
    MapPoint& PointAt(Place place);
    void ConnectOpposites();
    bool IsOnBorder(engine::Vector3 position) const;

    void SnapPoints(float snapDistance);
    void Merge(MapPoint& point, MapNodeHalfEdge& edge);
    static void Unlink(MapNodeHalfEdge& edge);
    void UpdateHeights(const HeightMap& heightMap);

    std::deque<MapPoint> allPoints;
    std::deque<MapNodeHalfEdge> allEdges;
    std::map<Place, MapPoint*> pointsByPlace;
};
