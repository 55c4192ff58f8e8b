/*
 * Paints a rectangle of the world by building one Painter, which owns the picture, and running its
 * passes in turn: ground pixel by pixel, then edges and objects tile by tile, then the path. Later
 * passes overwrite earlier ones, so their order decides what stays visible. Whole tile coordinates
 * are tile centres and y grows northwards, while pixel rows grow downwards; ToPixel and ToGround
 * convert between the two.
 */
#include "client/map/MapPicture.h"

#include "client/map/BiomeUtils.h"
#include "client/map/WorldMap.h"
#include "schema/Messages.h"

namespace Map
{

using engine::Picture;
using engine::Vector2;

static Picture::Pixel ColorOf(BiomeId biome)
{
    static const std::map<BiomeId, Picture::Pixel> colors{
        {BiomeId::unknown, {40, 40, 48, 255}},
        {BiomeId::savanna, {196, 188, 104, 255}},
        {BiomeId::jungle, {74, 140, 66, 255}},
        {BiomeId::ocean, {44, 96, 150, 255}},
        {BiomeId::ocean_shallow, {84, 158, 190, 255}},
        {BiomeId::ocean_shore, {232, 214, 160, 255}},
        {BiomeId::lake, {72, 132, 190, 255}},
        {BiomeId::river, {100, 160, 214, 255}},
        {BiomeId::desert, {226, 190, 120, 255}},
        {BiomeId::rockyland, {140, 134, 124, 255}},
        {BiomeId::pineforest, {58, 104, 84, 255}},
        {BiomeId::snow, {236, 242, 246, 255}},
        {BiomeId::frozenlake, {190, 220, 236, 255}},
        {BiomeId::hotspring, {130, 200, 200, 255}},
    };
    // The lookup by at() throws for a biome without an entry, so the test lets Nearest accept only
    // biomes from the table.
    auto known = BiomeUtils::Nearest(biome, [](BiomeId near) { return colors.contains(near); });
    return known ? colors.at(*known) : Picture::Pixel{120, 120, 120, 255};
}

namespace
{

struct Painter
{
    const WorldMap& map;
    TilePosition southWest, northEast;
    int scale;
    // Sized from the members above, so it must stay below them. Both corners count: columns 3 to 5
    // at scale 16 give 48 pixels.
    Picture picture{(northEast.x - southWest.x + 1) * scale, (northEast.y - southWest.y + 1) * scale};

    // From a point of the world's ground to a pixel.
    Vector2 ToPixel(Vector2 ground) const
    {
        // The half leads from a tile's centre to its edge: at scale 16 the south-west tile's
        // centre lies 8 pixels from the left and from the bottom.
        Vector2 pixel = (ground - Vector2(southWest) + 0.5f) * float(scale);
        return {pixel.x, float(picture.height) - pixel.y};
    }
    Vector2 ToGround(int x, int y) const
    {
        return Vector2(float(x) + 0.5f, float(picture.height - y) - 0.5f) / float(scale) - 0.5f + Vector2(southWest);
    }

    void Fill(Vector2 min, Vector2 max, Picture::Pixel color)
    {
        for (int y = std::max(0, int(min.y)); y < std::min(picture.height, int(max.y)); y++)
            for (int x = std::max(0, int(min.x)); x < std::min(picture.width, int(max.x)); x++)
                picture.at(x, y) = color;
    }

    void DrawGround()
    {
        for (int y = 0; y < picture.height; y++)
            for (int x = 0; x < picture.width; x++)
            {
                Vector2 ground = ToGround(x, y);
                Picture::Pixel color = ColorOf(map.mapSource()->GetBiomeAt({ground.x, 0, ground.y}));
                // Every sixth diagonal is darkened to three quarters, 200 becoming 150, so that
                // the biome still shows through.
                bool hatched = !map.IsTilePassable(ToTile(ground)) && (x + y) % 6 == 0;
                for (uint8_t* part : {&color.r, &color.g, &color.b})
                    *part = hatched ? uint8_t(*part * 3 / 4) : *part;
                picture.at(x, y) = color;
            }
    }

    void DrawTile(TilePosition tile)
    {
        const Picture::Pixel wall{70, 40, 30, 255}, thing{255, 255, 255, 255}, outline{30, 30, 30, 255};
        float line = std::max(1.f, float(scale) / 8);
        Vector2 corner = ToPixel(Vector2(tile) - 0.5f), size(scale, scale);
        // PassGrid lets nothing pass where it has no data, so without this exit unexplored tiles
        // could be framed by walls.
        if (map.mapSource()->GetCenterSample(tile).biomeId == BiomeId::unknown)
            return;
        const PassGrid& pass = map.passGrid();
        // The corner is the south-western one, hence the subtraction to go north. The east and
        // north edges are stored with the neighbours there.
        if (!pass.IsLeftSidePassable(tile))
            Fill(corner - Vector2(line / 2, size.y), corner + Vector2(line / 2, 0), wall);
        if (!pass.IsDownSidePassable(tile))
            Fill(corner - Vector2(0, line / 2), corner + Vector2(size.x, line / 2), wall);
        if (map.GetObject(tile, "object"))
        {
            Vector2 center = ToPixel(Vector2(tile));
            Fill(center - size * 0.25f, center + size * 0.25f, outline);
            Fill(center - size * 0.15f, center + size * 0.15f, thing);
        }
    }

    void DrawPath(std::span<const TilePosition> path)
    {
        Vector2 half(std::max(1.f, float(scale) / 8));
        // Stamps lie at most about a pixel apart on each axis and are at least two wide, so
        // diagonal steps leave no gaps either.
        for (size_t i = 1; i < path.size(); i++)
            for (int step = 0; step <= scale; step++)
            {
                Vector2 at = ToPixel(glm::mix(Vector2(path[i - 1]), Vector2(path[i]), float(step) / float(scale)));
                Fill(at - half, at + half, {220, 40, 40, 255});
            }
        // The start is marked last, at twice the width, so that the line does not cover it.
        if (!path.empty())
            Fill(ToPixel(Vector2(path.front())) - half * 2.f, ToPixel(Vector2(path.front())) + half * 2.f,
                {255, 220, 60, 255});
    }
};

} // namespace

Picture DrawMap(const WorldMap& map, TilePosition southWest, TilePosition northEast, std::span<const TilePosition> path,
    int pixelsPerTile)
{
    Painter painter{map, southWest, northEast, pixelsPerTile};
    painter.DrawGround();
    for (int y = southWest.y; y <= northEast.y; y++)
        for (int x = southWest.x; x <= northEast.x; x++)
            painter.DrawTile({x, y});
    painter.DrawPath(path);
    return std::move(painter.picture);
}

} // namespace Map
