/*
 * Scatters points at random with a minimum distance, growing outwards from a first one. Each round
 * picks an open point and tries places around it; a success adds a new open point, while a full
 * set of failures closes the old one. A grid of squares limits the distance check to close
 * neighbours. It ends when no point is open.
 */
#include "client/workshop/island/PointSampler.h"

using engine::Vector2;

namespace
{

// Squares so small that each holds one point at most.
class Squares
{
public:
    Squares(Vector2 size, float distance)
        : side(distance / std::sqrt(2.f)),
          distance(distance),
          columns(int(size.x / side) + 1),
          rows(int(size.y / side) + 1),
          points(size_t(columns) * size_t(rows))
    {
    }
    void Add(Vector2 point) { points[Index(ColumnOf(point.x), ColumnOf(point.y))] = point; }
    bool HasRoom(Vector2 point) const
    {
        int column = ColumnOf(point.x), row = ColumnOf(point.y);
        // Two squares each way are enough: points three columns apart have two whole squares
        // between them, about 1.41 times the distance.
        for (int y = std::max(row - 2, 0); y <= std::min(row + 2, rows - 1); y++)
            for (int x = std::max(column - 2, 0); x <= std::min(column + 2, columns - 1); x++)
                if (auto& other = points[Index(x, y)]; other && glm::distance(*other, point) < distance)
                    return false;
        return true;
    }

private:
    int ColumnOf(float place) const { return int(place / side); }
    size_t Index(int column, int row) const { return size_t(row) * size_t(columns) + size_t(column); }

    float side, distance;
    int columns, rows;
    std::vector<std::optional<Vector2>> points;
};

} // namespace

std::vector<Vector2> ScatterPoints(Vector2 size, float distance, Random& random)
{
    constexpr int attempts = 30; // around each point, before it counts as surrounded
    Squares squares(size, distance);
    std::vector<Vector2> points, open;
    auto add = [&](Vector2 point)
    {
        squares.Add(point);
        points.push_back(point);
        open.push_back(point);
    };

    float x = random.Between(0, size.x), y = random.Between(0, size.y);
    add({x, y});
    while (!open.empty())
    {
        size_t from = size_t(random.Below(int(open.size())));
        bool found = false;
        for (int i = 0; i < attempts && !found; i++)
        {
            float angle = random.Between(0, 2 * std::numbers::pi_v<float>),
                  away = random.Between(distance, 2 * distance);
            Vector2 point = open[from] + away * Vector2(std::cos(angle), std::sin(angle));
            // The bounds are tested first, since only a point inside has a square that Add can
            // write to.
            found = point.x >= 0 && point.y >= 0 && point.x < size.x && point.y < size.y && squares.HasRoom(point);
            if (found)
                add(point);
        }
        if (!found)
        {
            // Order doesn't matter among open points, so the last one fills the gap.
            open[from] = open.back();
            open.pop_back();
        }
    }
    return points;
}
