#pragma once

#include "engine/base/Math.h"

// Divides a rectangle among sites: each has what lies nearer to it than to all others.
class Voronoi
{
public:
    // Each relaxation moves the sites into the middle of their cells, which makes the cells more alike.
    Voronoi(std::vector<engine::Vector2> sites, engine::Rectangle bounds, int relaxations);

    struct Edge // between two cells; the rectangle's own sides are none
    {
        engine::Vector2 from, to;
        std::array<int, 2> sites;
    };
    const engine::Rectangle& bounds() const { return plot; }
    const std::vector<engine::Vector2>& sites() const { return points; }
    const std::vector<Edge>& edges() const { return borders; }
    int NearestSite(engine::Vector2 point) const;

private:
    void Divide();
    void Relax();

    std::vector<engine::Vector2> points;
    std::vector<Edge> borders;
    engine::Rectangle plot;
};
