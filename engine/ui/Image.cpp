/*
 * Paints a sprite, or a plain rectangle where there is none, as far as it is filled. Paint picks
 * the way: nine parts, tiles, a sector or a single part. Slices and tiles end in PaintPart, which
 * cuts each piece against the filled share of the whole Area(), so a straight fill runs across the
 * picture and not through each piece.
 */
#include "engine/ui/Image.h"

#include "engine/ui/Painter.h"

namespace engine
{

void Image::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("sprite", ownSprite);
    fields(NAMED(slice, tile));
    fields("fill", amount);
    fields(NAMED(fillDirection, keepAspect, borderScale));
}

void Image::sprite(const Sprite& value)
{
    // Setting the same sprite again must not cost a new layout.
    if (ownSprite == value)
        return;
    ownSprite = value;
    element().MarkForLayout();
}

// Asks for the size of the own sprite, not of the state sprite, so pressing a control doesn't
// shift the layout.
LayoutWish Image::Measure(Axis axis) { return {0, ownSprite ? ownSprite.size()[int(axis)] : 0, -1}; }

static bool HasBorder(const Sprite& sprite) { return sprite && sprite.border() != Sprite::Border{}; }

Rectangle Image::Area() const
{
    const Sprite& picture = Shown();
    Rectangle area = element().rectangle();
    if (!keepAspect || !picture || area.width() <= 0 || area.height() <= 0)
        return area;
    Vector2 wanted = picture.pixels();
    // The smaller ratio lets both sides fit: a picture of 200 by 100 in a square of 100 gets 0.5
    // and is shown centred as 100 by 50.
    float scale = std::min(area.width() / wanted.x, area.height() / wanted.y);
    return {area.center() - wanted * scale * 0.5f, area.center() + wanted * scale * 0.5f};
}

void Image::Paint(Painter& painter)
{
    const Sprite& picture = Shown();
    Rectangle area = Area();
    // The ways below divide by the area's size, so an empty one has to end here.
    if (area.width() <= 0 || area.height() <= 0 || amount <= 0)
        return;
    // The sector is for pictures that are neither sliced nor tiled.
    if (slice && HasBorder(picture))
        PaintSliced(painter, area);
    else if (tile && picture)
        PaintTiles(painter, area, picture.uv(), picture.size());
    else if (amount < 1 && fillDirection >= FillDirection::Clockwise)
        PaintSector(painter, area, picture ? picture.uv() : Rectangle{{0, 0}, {1, 1}});
    else
        PaintPart(painter, area, picture ? picture.uv() : Rectangle{{0, 0}, {1, 1}});
}

// Nine parts: the corners keep their size, unless there isn't room even for them.
void Image::PaintSliced(Painter& painter, const Rectangle& area)
{
    const Sprite& picture = Shown();
    const Sprite::Border& border = picture.border();
    Vector2 low(border.left, border.bottom), high(border.right, border.top);
    // Borders are in pixels, places in units. Where both ends together are longer than the area,
    // the scale shrinks for both axes, so corners keep their proportions: 40 and 40 in a width of
    // 60 get 0.75, 30 each, with no middle left.
    float scale = borderScale / picture.pixelsPerUnit();
    for (int i = 0; i < 2; i++)
        if (float ends = low[i] + high[i]; ends > 0)
            scale = std::min(scale, area.size()[i] / ends);

    Vector2 places[4] = {area.min, area.min + low * scale, area.max - high * scale, area.max};
    const Rectangle& uv = picture.uv();
    // The share of the texture that one pixel takes, to cut the source at the same borders as the
    // places.
    Vector2 texel = uv.size() / picture.pixels();
    Vector2 uvs[4] = {uv.min, uv.min + low * texel, uv.max - high * texel, uv.max};
    for (int y = 0; y < 3; y++)
        for (int x = 0; x < 3; x++)
        {
            Rectangle part{{places[x].x, places[y].y}, {places[x + 1].x, places[y + 1].y}};
            Rectangle source{{uvs[x].x, uvs[y].y}, {uvs[x + 1].x, uvs[y + 1].y}};
            // A middle without room is left out; PaintPart would divide by its size.
            if (part.width() <= 0.001f || part.height() <= 0.001f)
                continue;
            // Just the middle repeats, at the scale of the corners; the edges are stretched.
            if (tile && x == 1 && y == 1)
                PaintTiles(painter, part, source, (picture.pixels() - low - high) * scale);
            else
                PaintPart(painter, part, source);
        }
}

void Image::PaintTiles(Painter& painter, const Rectangle& area, const Rectangle& uv, Vector2 tileSize)
{
    static constexpr float mostTiles = 100; // along each side; beyond that nobody sees single ones
    // Larger tiles keep the number down: 5000 units with tiles of 10 get tiles of 50. It also
    // keeps the size above zero, without which the loops wouldn't end.
    tileSize = glm::max(tileSize, area.size() / mostTiles);
    for (float top = area.max.y; top > area.min.y; top -= tileSize.y)
        for (float left = area.min.x; left < area.max.x; left += tileSize.x)
        {
            Vector2 low(left, std::max(top - tileSize.y, area.min.y)),
                high(std::min(left + tileSize.x, area.max.x), top);
            // A tile cut off at the right or lower edge shows the same share of the picture, from
            // its upper left: 10 of 40 units take a quarter of the uv width.
            Vector2 shown = uv.size() * (high - low) / tileSize;
            PaintPart(painter, {low, high}, {{uv.min.x, uv.max.y - shown.y}, {uv.min.x + shown.x, uv.max.y}});
        }
}

// What of this part lies in the filled share of the whole.
void Image::PaintPart(Painter& painter, const Rectangle& area, const Rectangle& uv)
{
    // The fill is measured on the whole picture, not on this part. With 0.6 to the right in a
    // whole from 0 to 100, a tile from 50 to 100 keeps 50 to 60.
    Rectangle whole = Area(), shown = whole;
    if (amount < 1)
    {
        Vector2 length = whole.size() * amount;
        switch (fillDirection)
        {
            case FillDirection::Right: shown.max.x = whole.min.x + length.x; break;
            case FillDirection::Left: shown.min.x = whole.max.x - length.x; break;
            case FillDirection::Up: shown.max.y = whole.min.y + length.y; break;
            case FillDirection::Down: shown.min.y = whole.max.y - length.y; break;
            default: break;
        }
    }
    Rectangle part{glm::max(area.min, shown.min), glm::min(area.max, shown.max)};
    if (part.min.x >= part.max.x || part.min.y >= part.max.y)
        return;
    const Sprite& picture = Shown();
    // Carries the cut over to the uv, so the picture is cut off and not squeezed.
    Vector2 scale = uv.size() / area.size();
    painter.Add(part, picture ? picture.texture() : Texture::White(),
        {uv.min + (part.min - area.min) * scale, uv.min + (part.max - area.min) * scale}, paintColor());
}

// Eight triangles around the centre, the last one cut at the hand of the clock.
void Image::PaintSector(Painter& painter, const Rectangle& area, const Rectangle& uv)
{
    bool clockwise = fillDirection == FillDirection::Clockwise;
    auto rim = [&](float turn) // on the unit square's edge, from the top
    {
        float angle = turn * 6.2831853f;
        Vector2 direction(clockwise ? std::sin(angle) : -std::sin(angle), std::cos(angle));
        // Dividing by the longer coordinate pushes the point from the circle out to the square: an
        // eighth of a turn clockwise gives the corner (1, 1).
        return direction / std::max(std::abs(direction.x), std::abs(direction.y));
    };
    const Texture& texture = Shown() ? Shown().texture() : Texture::White();
    // Eighths end at corners and middles of edges, so the straight side of each triangle follows
    // the rim. An amount of 0.3 paints three, the last from 0.25 to 0.3.
    for (int i = 0; i < 8 && float(i) / 8 < amount; i++)
    {
        Vector2 from = rim(float(i) / 8), to = rim(std::min(amount, float(i + 1) / 8));
        auto triangle = [&](const Rectangle& in)
        {
            Vector2 tip = in.center() + to * in.size() * 0.5f;
            // Four corners are expected; the tip given twice makes a triangle. The same shape in
            // area and uv keeps the picture in place.
            return Painter::Corners{in.center(), in.center() + from * in.size() * 0.5f, tip, tip};
        };
        painter.Add(triangle(area), texture, triangle(uv), paintColor());
    }
}

} // namespace engine
