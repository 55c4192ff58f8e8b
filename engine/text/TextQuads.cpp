/*
 * Turns the placed lines into rectangles to draw, glyphs from the atlas and pictures as sprites.
 * Emit walks the visible items with the x and base line that Place has set, so it must run after
 * Place. EmitGlyph rounds in pixels and converts back to the box's units. Asking the atlas for a
 * glyph may change its generation, which Fit checks afterwards.
 */
#include "engine/text/TextLayout.h"

namespace engine
{

void TextLayout::Emit()
{
    glyphQuads.clear();
    pictureQuads.clear();
    for (const Line& line : lines)
    {
        for (size_t i = line.begin; i < line.visibleEnd; i++)
        {
            const Item& item = items[i];
            if (item.kind == Kind::Glyph)
                EmitGlyph(item.glyph, content.runs[item.run], {item.x, line.base});
            else if (item.kind == Kind::Picture)
                EmitPicture(content.runs[item.run], {item.x, line.base});
        }
        if (line.shortened)
        {
            // "…" stands right behind the last visible item and takes that item's size, font and
            // colour, or those of the first run when none is left.
            const Item* last = line.visibleEnd > line.begin ? &items[line.visibleEnd - 1] : nullptr;
            float x = last ? last->x + last->glyph.advance : placedBox.min.x;
            EmitGlyph(ellipsis, last ? content.runs[last->run] : content.runs[0], {x, line.base});
        }
    }
}

void TextLayout::EmitGlyph(const ShapedGlyph& glyph, const TextRun& run, Vector2 pen)
{
    float wantedPixels = run.size * pixelsPerUnit;
    int pixelSize = std::clamp(int(std::lround(wantedPixels)), 1, GlyphAtlas::maxPixelSize);
    // Beyond maxPixelSize the largest glyph is stretched: at twice that size, enlarged is 2.
    float enlarged = std::max(1.f, wantedPixels / GlyphAtlas::maxPixelSize);

    // The pen in pixels, right and down from the box's corner. Narrow letters keep part of the fraction, which
    // spaces small words evenly; ideographs and large letters stand on whole pixels.
    Vector2 corner{placedBox.min.x, placedBox.max.y};
    // Pixels count downwards while the box's y goes up, so y is turned over here and back again in
    // quad.area.
    Vector2 pixel = Vector2(pen.x + glyph.offset.x - corner.x, corner.y - pen.y - glyph.offset.y) * pixelsPerUnit;
    bool small = pixelSize < 40 && glyph.advance < run.size * 0.95f;
    float steps = small ? GlyphAtlas::shifts : 1;
    // If shifts were 4, a pen at 10.3 would round to 10.25: whole 10 and shift 1. floor keeps the
    // shift from being negative left of the box as well.
    float x = std::round(pixel.x * steps) / steps;
    float whole = std::floor(x);

    const AtlasGlyph& found = atlas.Find(glyph.glyph, pixelSize, run.font, int((x - whole) * steps));
    if (found.area.empty())
        return;
    float left = whole + float(found.left) * enlarged, top = std::round(pixel.y) - float(found.top) * enlarged;
    float right = left + float(found.area.width) * enlarged, bottom = top + float(found.area.height) * enlarged;

    GlyphQuad quad;
    quad.area.min = corner + Vector2(left, -bottom) / pixelsPerUnit;
    quad.area.max = corner + Vector2(right, -top) / pixelsPerUnit;
    quad.texture.min = Vector2(found.area.x, found.area.y) / float(GlyphAtlas::pageSize);
    quad.texture.max = quad.texture.min + Vector2(found.area.width, found.area.height) / float(GlyphAtlas::pageSize);
    // A run's own colour still fades with the text: an alpha of 0.5 in both gives 0.25.
    quad.color = run.color ? run.color->WithAlpha(run.color->a * style.color.a) : style.color;
    quad.page = found.page;
    glyphQuads.push_back(quad);
}

// Tags name icons, alone or by their number in a row of them: <sprite="food" index=0>.
static Sprite FindPicture(const InlinePicture& picture)
{
    // For "food" with index 0 the order is ui/icons/food_0, food_0, ui/icons/food, food.
    for (const std::string& name : {fmt::format("{}_{}", picture.name, picture.index), picture.name})
        for (const char* folder : {"ui/icons/", ""})
            if (Sprite::Exists(folder + name))
                return Sprite::Find(folder + name);
    // When none exists, Sprite::Find decides what stands in for the bare name.
    return Sprite::Find(picture.name);
}

void TextLayout::EmitPicture(const TextRun& run, Vector2 pen)
{
    const InlinePicture& picture = content.pictures[size_t(run.picture)];
    Sprite sprite = FindPicture(picture);
    // In a square that is level with the ideographs, which reach below the base line.
    Vector2 center = pen + Vector2(run.size * 0.5f, run.size * 0.38f);
    // The longer side fills the square and the proportions stay: 64 by 32 pixels at size 24 become
    // 24 by 12.
    Vector2 half = sprite.pixels() / std::max(sprite.pixels().x, sprite.pixels().y) * run.size * 0.5f;
    // The text's colour does not tint pictures; without a colour in the tag they keep their own,
    // and only the style's alpha applies.
    Color color = picture.color.value_or(Color::white);
    pictureQuads.push_back({sprite, {center - half, center + half}, color.WithAlpha(color.a * style.color.a)});
}

} // namespace engine
