/*
 * Gives each glyph a place on a page and draws it when it is first asked for. Find looks it up, or
 * has the font draw it and copies the picture to where Place finds room. Each page gathers its
 * changed area until TakeChanges hands it out. Once the page limit is reached, pages are emptied
 * in turn.
 */
#include "engine/text/GlyphAtlas.h"

namespace engine
{

static constexpr int gap = 1; // keeps neighbours out of each other's smoothed edges

static PageArea Union(const PageArea& a, const PageArea& b)
{
    // An empty area is left out, as its zeros would stretch the result to the page's corner.
    if (a.empty() || b.empty())
        return a.empty() ? b : a;
    int x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.x + a.width, b.x + b.width) - x, std::max(a.y + a.height, b.y + b.height) - y};
}

const AtlasGlyph& GlyphAtlas::Find(uint32_t glyph, int pixelSize, FontStyle style, int shift)
{
    // The glyph stands from bit 32, the size from bit 8, the style in bits 5 and 4, the shift
    // below. A shift of 16 or more would run into the style.
    uint64_t key = uint64_t(glyph) << 32 | uint64_t(pixelSize) << 8 | uint64_t(style.bold) << 5 |
                   uint64_t(style.italic) << 4 | uint64_t(shift);
    if (auto known = glyphs.find(key); known != glyphs.end())
        return known->second;

    const GlyphBitmap& bitmap = font.Rasterize(glyph, pixelSize, style, float(shift) / shifts);
    AtlasGlyph place;
    if (bitmap.width > 0 && bitmap.height > 0)
    {
        place = Place(bitmap.width, bitmap.height);
        Page& page = pages[size_t(place.page)];
        // The bitmap starts at the top, the page at the bottom: with y 20 and height 10, row 0
        // goes to page row 29.
        for (int row = 0; row < place.area.height; row++)
            std::copy_n(bitmap.coverage.begin() + row * bitmap.width, place.area.width,
                page.pixels.begin() + (place.area.y + place.area.height - 1 - row) * pageSize + place.area.x);
        page.changes = Union(page.changes, place.area);
    }
    place.left = bitmap.left;
    place.top = bitmap.top;
    // Blanks are kept too, so they aren't drawn again. The reference holds until the entry is
    // erased with its page.
    return glyphs.emplace(key, place).first->second;
}

PageArea GlyphAtlas::TakeChanges(int page) { return std::exchange(pages[size_t(page)].changes, {}); }

AtlasGlyph GlyphAtlas::Place(int width, int height)
{
    width = std::min(width, pageSize - gap); // a few ornaments are wider than any page
    height = std::min(height, pageSize - gap);
    // Ends because the limited size, with its gap, fits on any empty page.
    for (;;)
    {
        if (pages.empty())
            pages.emplace_back();
        if (auto area = FindRoom(pages[size_t(filling)], width, height))
            return {filling, *area};
        if (pageCount() < pageLimit)
        {
            filling = pageCount();
            pages.emplace_back();
        }
        else
            EmptyOldestPage();
    }
}

std::optional<PageArea> GlyphAtlas::FindRoom(Page& page, int width, int height)
{
    int neededWidth = width + gap, neededHeight = height + gap;
    Shelf* best = nullptr;
    for (Shelf& shelf : page.shelves)
        if (shelf.height >= neededHeight && shelf.usedWidth + neededWidth <= pageSize &&
            (!best || shelf.height < best->height))
            best = &shelf;

    bool canAdd = page.usedHeight + neededHeight <= pageSize;
    // For 21 rows, shelves up to 21 * 5 / 4 + 2 = 28 will do. A higher one is taken only when no
    // new shelf fits.
    bool wasteful = best && best->height > neededHeight * 5 / 4 + 2;
    if ((!best || wasteful) && canAdd)
    {
        // Rounded up to a multiple of 4, so that 21 gives 24 and slightly higher glyphs can share
        // the shelf.
        int shelfHeight = std::min((neededHeight + 3) / 4 * 4, pageSize - page.usedHeight);
        page.shelves.push_back({page.usedHeight, shelfHeight, 0});
        page.usedHeight += shelfHeight;
        best = &page.shelves.back();
    }
    if (!best)
        return std::nullopt;
    PageArea area{best->usedWidth, best->y, width, height};
    best->usedWidth += neededWidth;
    return area;
}

void GlyphAtlas::EmptyOldestPage()
{
    // Pages were filled in this order, so the one after the newest is the oldest.
    filling = (filling + 1) % pageCount();
    emptiedPages++;
    pages[size_t(filling)] = {};
    pages[size_t(filling)].changes = {0, 0, pageSize, pageSize};
    // Blanks name page 0 but lie on none, so they stay.
    std::erase_if(glyphs, [&](auto& entry) { return entry.second.page == filling && !entry.second.area.empty(); });
}

} // namespace engine
