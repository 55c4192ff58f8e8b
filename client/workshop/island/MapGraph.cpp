#include "client/workshop/island/MapGraph.h"

#include "engine/base/Log.h"

using engine::Vector2;
using engine::Vector3;

// --- Questions

std::vector<MapGraph::MapNodeHalfEdge*> MapGraph::MapPoint::GetEdges() const
{
    constexpr size_t most = 20;
    std::vector<MapNodeHalfEdge*> found;
    for (MapNodeHalfEdge* edge = leavingEdge; edge && found.size() < most; edge = edge->opposite->next)
    {
        found.push_back(edge);
        if (!edge->opposite || edge->opposite->next == leavingEdge)
            break;
    }
    return found;
}

std::vector<MapGraph::MapNode*> MapGraph::MapPoint::GetNodes() const
{
    std::vector<MapNode*> found;
    for (MapNodeHalfEdge* edge : GetEdges())
        found.push_back(edge->node);
    return found;
}

std::vector<MapGraph::MapNodeHalfEdge*> MapGraph::MapPoint::GetDownSlopeEdges() const
{
    std::vector<MapNodeHalfEdge*> found = GetEdges();
    auto height = [](const MapNodeHalfEdge* edge) { return edge->destination->position.y; };
    std::erase_if(found, [&](const MapNodeHalfEdge* edge) { return height(edge) > position.y; });
    std::ranges::stable_sort(found, std::greater(), height);
    return found;
}

std::vector<MapGraph::MapNodeHalfEdge*> MapGraph::MapNode::GetEdges() const
{
    std::vector<MapNodeHalfEdge*> found{startEdge};
    while (found.back()->next != startEdge)
        found.push_back(found.back()->next);
    return found;
}

const MapGraph::MapPoint& MapGraph::MapNode::GetHighestCorner() const
{
    const MapPoint* highest = startEdge->destination;
    for (const MapNodeHalfEdge* edge : GetEdges())
        if (edge->destination->position.y >= highest->position.y)
            highest = edge->destination;
    return *highest;
}

std::vector<MapGraph::MapNode*> MapGraph::MapNode::GetNeighborNodes() const
{
    std::vector<MapNode*> found;
    for (const MapNodeHalfEdge* edge : GetEdges())
        if (edge->opposite)
            found.push_back(edge->opposite->node);
    return found;
}

MapGraph::MapNode* MapGraph::GetClosestNode(float x, float y)
{
    auto distance = [&](const MapNode& node) { return glm::distance(node.centerPoint, Vector3(x, 0, y)); };
    auto closest = std::ranges::min_element(nodes, {}, distance);
    return closest == nodes.end() ? nullptr : &*closest;
}

// --- From the diagram

MapGraph::MapGraph(const Voronoi& voronoi, const HeightMap& heightMap, float snapDistance)
    : plotBounds(voronoi.bounds())
{
    CreateFromVoronoi(voronoi);
    ConnectOpposites();
    SnapPoints(snapDistance);
    UpdateHeights(heightMap);
}

MapGraph::Place MapGraph::PlaceOf(Vector2 point)
{
    return {int(std::lrint(point.x * 1000)), int(std::lrint(point.y * 1000))};
}

static Vector3 PositionOf(std::pair<int, int> place)
{
    return {float(place.first) / 1000, 0, float(place.second) / 1000};
}

void MapGraph::CreateFromVoronoi(const Voronoi& voronoi)
{
    std::vector<std::vector<Segment>> segments(voronoi.sites().size());
    int tooShort = 0;
    for (const Voronoi::Edge& edge : voronoi.edges())
        if (glm::distance(edge.from, edge.to) < 0.001f)
            tooShort++;
        else
            for (int site : edge.sites)
                segments[size_t(site)].emplace_back(edge.from, edge.to);
    if (tooShort > 0)
        engine::Log::Information("{0} edge points too close and have been removed", tooShort);

    Vector2 low = plotBounds.min, high = plotBounds.max;
    Corners corners;
    for (size_t i = 0; Vector2 corner : {high, Vector2(high.x, low.y), low, Vector2(low.x, high.y)})
        corners[i++] = {PlaceOf(corner), voronoi.NearestSite(corner)};

    for (size_t i = 0; i < segments.size(); i++)
        if (Vector2 site = voronoi.sites()[i]; !segments[i].empty())
        {
            MapNode& node = nodes.emplace_back();
            node.centerPoint = PositionOf(PlaceOf(site));
            AddCell(SortClockwise(std::move(segments[i]), site), node, int(i), corners);
        }
}

std::vector<MapGraph::Segment> MapGraph::SortClockwise(std::vector<Segment> segments, Vector2 center)
{
    for (auto& [from, to] : segments)
        if (Vector2 a = from - center, b = to - center; a.x * b.y - a.y * b.x > 0)
            std::swap(from, to);
    std::ranges::sort(segments, std::greater(),
        [&](const Segment& segment)
        {
            Vector2 middle = (segment.first + segment.second) * 0.5f - center;
            return std::atan2(middle.y, middle.x);
        });
    return segments;
}

// Where the next segment doesn't begin at the end of the last one, the cell lies at the side of the map. There it is
// closed along that side and through the corners that belong to the cell.
void MapGraph::AddCell(const std::vector<Segment>& segments, MapNode& node, int site, const Corners& corners)
{
    MapNodeHalfEdge* last = nullptr;
    Place end;
    auto lineTo = [&](Place place)
    {
        if (place == end)
            return;
        last = AddEdge(last, end, place, node);
        if (!node.startEdge)
            node.startEdge = last;
        end = place;
    };
    for (size_t i = 0; i < segments.size(); i++)
    {
        end = PlaceOf(segments[i].first);
        lineTo(PlaceOf(segments[i].second));
        Place next = PlaceOf(segments[(i + 1) % segments.size()].first);
        if (int corner = FirstCornerAfter(end); end != next && corner >= 0)
            for (int k = corner; k < corner + 4; k++)
                if (corners[size_t(k % 4)].site == site)
                    lineTo(corners[size_t(k % 4)].place);
        lineTo(next);
    }
    last->next = node.startEdge;
    node.startEdge->previous = last;
}

// On the way clockwise along the sides of the map; -1 inside of it.
int MapGraph::FirstCornerAfter(Place place) const
{
    Place low = PlaceOf(plotBounds.min), high = PlaceOf(plotBounds.max);
    return place.second == high.second  ? 0
           : place.first == high.first  ? 1
           : place.second == low.second ? 2
           : place.first == low.first   ? 3
                                        : -1;
}

MapGraph::MapNodeHalfEdge* MapGraph::AddEdge(MapNodeHalfEdge* previous, Place start, Place end, MapNode& node)
{
    MapNodeHalfEdge& edge = allEdges.emplace_back();
    edges.push_back(&edge);
    edge.node = &node;
    edge.previous = previous;
    if (previous)
        previous->next = &edge;
    MapPoint& from = PointAt(start);
    if (!from.leavingEdge)
        from.leavingEdge = &edge;
    edge.destination = &PointAt(end);
    return &edge;
}

MapGraph::MapPoint& MapGraph::PointAt(Place place)
{
    MapPoint*& point = pointsByPlace[place];
    if (!point)
    {
        point = &allPoints.emplace_back();
        point->id = int(points.size());
        point->position = PositionOf(place);
        points.push_back(point);
    }
    return *point;
}

void MapGraph::ConnectOpposites()
{
    std::vector<std::vector<MapNodeHalfEdge*>> leaving(points.size());
    for (MapNodeHalfEdge* edge : edges)
        leaving[size_t(edge->start().id)].push_back(edge);
    for (MapNodeHalfEdge* edge : edges)
    {
        if (edge->opposite)
            continue;
        for (MapNodeHalfEdge* back : leaving[size_t(edge->destination->id)])
            if (back->destination == &edge->start())
            {
                edge->opposite = back;
                back->opposite = edge;
            }
        if (!edge->opposite && !(IsOnBorder(edge->start().position) && IsOnBorder(edge->destination->position)))
            edge->node->nodeType = MapNodeType::Error;
    }
}

bool MapGraph::IsOnBorder(Vector3 position) const { return FirstCornerAfter(PlaceOf({position.x, position.z})) >= 0; }

// --- Merging corners

void MapGraph::SnapPoints(float snapDistance)
{
    for (MapPoint* point : points)
        if (point->leavingEdge) // it wasn't merged into another
            for (MapNodeHalfEdge* edge : point->GetEdges())
                if (glm::distance(point->position, edge->destination->position) < snapDistance)
                    Merge(*point, *edge);
    std::erase_if(points, [](const MapPoint* point) { return !point->leavingEdge; });
    std::erase_if(edges, [](const MapNodeHalfEdge* edge) { return !edge->node; });
}

// No cell gets fewer than three sides, and nothing moves at the sides of the map.
void MapGraph::Merge(MapPoint& point, MapNodeHalfEdge& edge)
{
    MapPoint& merged = *edge.destination;
    auto leaving = merged.GetEdges();
    auto isInner = [](const MapNodeHalfEdge* edge) { return edge->opposite != nullptr; };
    if (!std::ranges::all_of(point.GetEdges(), isInner) || !std::ranges::all_of(leaving, isInner) ||
        edge.node->GetEdges().size() < 4 || edge.opposite->node->GetEdges().size() < 4)
        return;

    if (point.leavingEdge == &edge)
        point.leavingEdge = edge.opposite->next;
    merged.leavingEdge = nullptr;
    for (MapNodeHalfEdge* gone : {&edge, edge.opposite})
        Unlink(*gone);
    for (MapNodeHalfEdge* left : leaving)
        left->opposite->destination = &point;
}

void MapGraph::Unlink(MapNodeHalfEdge& edge)
{
    if (edge.node->startEdge == &edge)
        edge.node->startEdge = edge.previous;
    edge.next->previous = edge.previous;
    edge.previous->next = edge.next;
    edge.node = nullptr;
}

void MapGraph::UpdateHeights(const HeightMap& heightMap)
{
    auto update = [&](Vector3& position)
    {
        int x = int(std::floor(position.x)), y = int(std::floor(position.z));
        if (x >= 0 && y >= 0 && x < heightMap.width() && y < heightMap.height())
            position.y = heightMap.At(x, y);
    };
    for (MapNode& node : nodes)
        update(node.centerPoint);
    for (MapPoint* point : points)
        update(point->position);
}
