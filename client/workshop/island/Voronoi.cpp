/*
 * Finds the borders between the cells of sites with Boost's Voronoi diagram and clips them to a
 * rectangle. Each relaxation moves the sites to their cells' centres of gravity, using the borders
 * of the last division, and must be followed by a new division to make borders and sites match
 * again. Sites keep their indices throughout, and the borders refer to them by these.
 */
#include "client/workshop/island/Voronoi.h"

#include <boost/polygon/voronoi.hpp>

using engine::Rectangle;
using engine::Vector2;

namespace
{

// Boost takes the sites as integers here, so places are rounded to thousandths: 1.2345 becomes
// 1235 or 1234, and the results are divided by the same factor.
constexpr double scale = 1000; // the diagram is made of whole numbers

using DoubleVector = glm::dvec2;
using Diagram = boost::polygon::voronoi_diagram<double>;

// An end that lies infinitely far away is put beyond the rectangle.
std::pair<DoubleVector, DoubleVector> Ends(
    const Diagram::edge_type& edge, DoubleVector left, DoubleVector right, double far)
{
    // The direction from left to right, turned a quarter counterclockwise, runs along the border
    // from vertex0 to vertex1.
    DoubleVector along(left.y - right.y, right.x - left.x), middle = (left + right) * 0.5;
    along *= far / glm::length(along);
    auto end = [&](const Diagram::vertex_type* vertex, double direction)
    { return vertex ? DoubleVector(vertex->x(), vertex->y()) / scale : middle + along * direction; };
    return {end(edge.vertex0(), -1), end(edge.vertex1(), 1)};
}

// Cuts off what lies outside; false when that is all of it. What was cut ends exactly on the rectangle's side.
bool Clip(DoubleVector& from, DoubleVector& to, const Rectangle& plot)
{
    for (int axis = 0; axis < 2; axis++)
        for (double sign : {1., -1.})
        {
            double side = sign > 0 ? plot.min[axis] : plot.max[axis];
            // The sign makes inside positive for both the lower and the upper side.
            double fromInside = (from[axis] - side) * sign, toInside = (to[axis] - side) * sign;
            if (fromInside < 0 && toInside < 0)
                return false;
            if (fromInside >= 0 && toInside >= 0)
                continue;
            // The distances give the crossing's share of the way: from 4 outside to 6 inside it is
            // 0.4.
            DoubleVector cut = glm::mix(from, to, fromInside / (fromInside - toInside));
            // Overrides the rounding of the mix, so that the end lies exactly on the side.
            cut[axis] = side;
            (fromInside < 0 ? from : to) = cut;
        }
    return true;
}

} // namespace

Voronoi::Voronoi(std::vector<Vector2> sites, Rectangle bounds, int relaxations) : points(std::move(sites)), plot(bounds)
{
    Divide();
    for (int i = 0; i < relaxations; i++)
    {
        Relax();
        Divide();
    }
}

void Voronoi::Divide()
{
    std::vector<boost::polygon::point_data<int>> whole;
    for (Vector2 site : points)
        whole.emplace_back(int(std::lround(site.x * scale)), int(std::lround(site.y * scale)));
    Diagram diagram;
    boost::polygon::construct_voronoi(whole.begin(), whole.end(), &diagram);

    borders.clear();
    auto siteOf = [&](const Diagram::edge_type& edge) { return int(edge.cell()->source_index()); };
    for (const Diagram::edge_type& edge : diagram.edges())
    {
        if (&edge > edge.twin()) // each border is there from both sides
            continue;
        int left = siteOf(edge), right = siteOf(*edge.twin());
        // Twice the sum of width and height exceeds the diagonal, so an open end starting between
        // two sites in the rectangle gets out: 100 by 50 gives 300.
        auto [from, to] = Ends(edge, points[size_t(left)], points[size_t(right)], 2 * (plot.width() + plot.height()));
        if (Clip(from, to, plot))
            borders.push_back({from, to, {left, right}});
    }
}

void Voronoi::Relax()
{
    std::vector<std::vector<Vector2>> corners(points.size());
    for (const Edge& edge : borders)
        for (int site : edge.sites)
            corners[size_t(site)].insert(corners[size_t(site)].end(), {edge.from, edge.to});
    // The borders leave out the rectangle's own sides, so its corners are handed to the cells that
    // contain them. Without them those cells would lose area.
    for (Vector2 corner : {plot.min, plot.max, Vector2(plot.min.x, plot.max.y), Vector2(plot.max.x, plot.min.y)})
        corners[size_t(NearestSite(corner))].push_back(corner);

    for (size_t i = 0; i < points.size(); i++)
    {
        // A cell bulges everywhere, so its corners lie around the site in the order of their directions.
        auto direction = [&](Vector2 corner) { return std::atan2(corner.y - points[i].y, corner.x - points[i].x); };
        std::ranges::sort(corners[i], {}, direction);
        DoubleVector sum(0);
        double area = 0;
        for (size_t k = 0; k < corners[i].size(); k++)
        {
            // The cell is summed up as triangles between the site and each two successive corners.
            // A corner that two borders share appears twice, but the triangle between its copies
            // has no area.
            DoubleVector a = corners[i][k] - points[i], b = corners[i][(k + 1) % corners[i].size()] - points[i];
            double twice = a.x * b.y - a.y * b.x;
            // With the site as origin, a triangle's centre is (a + b) / 3. It is weighted by twice
            // the area, and the factor cancels out in the division below.
            sum += (a + b) * twice / 3.;
            area += twice;
        }
        // A cell without area leaves its site where it is.
        if (area > 0)
            points[i] += Vector2(sum / area);
    }
}

int Voronoi::NearestSite(Vector2 point) const
{
    auto distance = [&](Vector2 site) { return glm::distance(site, point); };
    // Looks through all sites; the first one wins a tie.
    return int(std::ranges::min_element(points, {}, distance) - points.begin());
}
