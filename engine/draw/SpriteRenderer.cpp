/*
 * Turns sprites into quads for drawing and for masks. Place works out the quads from the object's
 * matrix and returns the box around them; Draw adds the picking number and hands them on, so it
 * shows what the last Place left behind. FillWithSprite cuts a filled rectangle into pieces, each
 * with its part of the uv.
 */
#include "engine/draw/SpriteRenderer.h"

#include "engine/draw/DrawingOrder.h"
#include "engine/draw/SpriteMask.h"

namespace engine
{

namespace
{

// The origin is the lower left corner, moved as a point. right and up are the matrix's first two
// columns, which carry turn and scale but no shift, stretched to the width and height.
SpriteQuad QuadAt(const Matrix4& matrix, const Rectangle& place, const Rectangle& uv)
{
    SpriteQuad quad;
    quad.origin = Vector3(matrix * Vector4(place.min, 0, 1));
    quad.right = Vector3(matrix[0]) * place.width();
    quad.up = Vector3(matrix[1]) * place.height();
    quad.uv = uv;
    return quad;
}

// A pivot of (0.5, 0) and a size of (2, 4) give (-1, 0) to (1, 4).
Rectangle PlaceOf(const Sprite& sprite, Vector2 size)
{
    Vector2 low = -sprite.pivot() * size;
    return {low, low + size};
}

// Where the cuts lie between the two ends: after the first border and before the second one. They shrink when there
// is no room for both.
std::array<float, 4> Cuts(float low, float high, float first, float second)
{
    // From 0 to 2 with borders 1 and 3, shrink is 0.5 and the cuts are 0, 0.5, 0.5, 2. The small
    // minimum prevents a division by zero when there are no borders.
    float shrink = std::min(1.0f, (high - low) / std::max(first + second, 1e-6f));
    return {low, low + first * shrink, high - second * shrink, high};
}

} // namespace

void FillWithSprite(const Sprite& sprite, SpriteFill fill, Vector2 size,
    const std::function<void(const Rectangle& place, const Rectangle& uv)>& add)
{
    Rectangle place = PlaceOf(sprite, size), uv = sprite.uv();
    if (fill == SpriteFill::Tiled)
    {
        Vector2 step = sprite.size();
        // The tolerance keeps rounding from adding a sliver at the far edge.
        for (float y = place.min.y; y < place.max.y - 1e-4f; y += step.y)
            for (float x = place.min.x; x < place.max.x - 1e-4f; x += step.x)
            {
                // The last tile is cut together with its uv: 2.5 units in steps of 1 end in a tile
                // 0.5 wide that shows half the picture.
                Vector2 low(x, y), high = glm::min(low + step, place.max);
                add({low, high}, {uv.min, uv.min + (high - low) / step * uv.size()});
            }
        return;
    }

    auto& border = sprite.border();
    if (fill == SpriteFill::Natural || border == Sprite::Border{})
        return add(place, uv);
    // Borders are in pixels: 32 of them at 128 per unit are 0.25 units of place, and on a sprite
    // 128 wide with a uv width of 0.5 they are 0.125 of uv.
    Vector2 texel = uv.size() / sprite.pixels();
    float unit = 1 / sprite.pixelsPerUnit();
    auto x = Cuts(place.min.x, place.max.x, border.left * unit, border.right * unit);
    auto y = Cuts(place.min.y, place.max.y, border.bottom * unit, border.top * unit);
    auto u = Cuts(uv.min.x, uv.max.x, border.left * texel.x, border.right * texel.x);
    auto v = Cuts(uv.min.y, uv.max.y, border.bottom * texel.y, border.top * texel.y);
    // Empty cells are skipped, such as a border of zero or a middle for which no room is left.
    for (int row = 0; row < 3; row++)
        for (int column = 0; column < 3; column++)
            if (x[column] < x[column + 1] && y[row] < y[row + 1])
                add({{x[column], y[row]}, {x[column + 1], y[row + 1]}},
                    {{u[column], v[row]}, {u[column + 1], v[row + 1]}});
}

void SpriteRenderer::Describe(Fields& fields)
{
    Renderer::Describe(fields);
    fields("sprite", shown);
    fields("color", tint);
    fields("flipX", mirroredX);
    fields("flipY", mirroredY);
    fields("fill", fillMode);
    fields("size", filledSize);
}

Box SpriteRenderer::Place()
{
    pieces.clear();
    Box box;
    if (!shown)
        return box;

    Matrix4 matrix = object().worldMatrix();
    // Turning an axis round mirrors about the pivot, since places are measured from it.
    if (mirroredX)
        matrix[0] = -matrix[0];
    if (mirroredY)
        matrix[1] = -matrix[1];
    quad = QuadAt(matrix, PlaceOf(shown, size()), shown.uv());
    quad.color = tint;
    if (const ShaderValue* value = values().Find("_Color"))
        if (auto* factor = std::get_if<Vector4>(value))
            quad.color = tint * Color{factor->x, factor->y, factor->z, factor->w};
    if (look)
        look->shader->objectValues.Pack(values(), quad.own);
    // The whole quad spans the filled size, so its corners bound the pieces too.
    for (Vector3 corner :
        {quad.origin, quad.origin + quad.right, quad.origin + quad.up, quad.origin + quad.right + quad.up})
        box.Include(corner);

    if (fillMode != SpriteFill::Natural)
        FillWithSprite(shown, fillMode, filledSize,
            [&](const Rectangle& place, const Rectangle& uv)
            {
                SpriteQuad placed = QuadAt(matrix, place, uv);
                // Copied from the whole quad for its colour and own values; only position and uv
                // differ.
                SpriteQuad& piece = pieces.emplace_back(quad);
                piece.origin = placed.origin;
                piece.right = placed.right;
                piece.up = placed.up;
                piece.uv = uv;
            });
    return box;
}

void SpriteRenderer::Draw(DrawPass& pass)
{
    if (!shown)
        return;
    std::span<SpriteQuad> quads = fillMode == SpriteFill::Natural ? std::span(&quad, 1) : pieces;
    for (SpriteQuad& seen : quads)
        seen.id = pickingId();
    pass.Add(quads, shown.texture(), look);
}

void SpriteMask::Describe(Fields& fields) { fields(NAMED(sprite)); }
void SpriteMask::OnEnable() { DrawingOrder::Current().Add(*this); }
void SpriteMask::OnDisable() { DrawingOrder::Current().Remove(*this); }

SpriteQuad SpriteMask::Quad() const
{
    return QuadAt(object().worldMatrix(), PlaceOf(sprite, sprite.size()), sprite.uv());
}

} // namespace engine
