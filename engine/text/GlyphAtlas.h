#pragma once

#include "engine/text/Font.h"

namespace engine
{

// A part of a page in pixels, from its lowest row.
struct PageArea
{
    int x = 0, y = 0, width = 0, height = 0;
    bool empty() const { return width == 0 || height == 0; }
};

// Where a glyph lies in the atlas and how it hangs on the pen.
struct AtlasGlyph
{
    int page = 0;
    PageArea area; // empty for a blank
    int left = 0, top = 0;
};

// Keeps each glyph that was drawn, once for every size in pixels, on a few square pages of one byte a pixel. A new
// glyph only fills free room. When the last page is full the oldest one is emptied, and `generation` changes: quads
// made before may then show wrong glyphs until TextLayout::Fit was called again.
//
// GlyphTextures brings the pages to the graphics card.
class GlyphAtlas
{
public:
    static constexpr int pageSize = 1024, maxPages = 8;
    static constexpr int maxPixelSize = 256; // larger texts are enlarged pictures of this size
    static constexpr int shifts = 4;         // positions between two pixels that a narrow glyph can take

    explicit GlyphAtlas(Font& font, int pageLimit = maxPages) : font(font), pageLimit(pageLimit) {}

    const AtlasGlyph& Find(uint32_t glyph, int pixelSize, FontStyle style, int shift);

    int pageCount() const { return int(pages.size()); }
    // Rows of pageSize bytes, the lowest first.
    const uint8_t* Pixels(int page) const { return pages[size_t(page)].pixels.data(); }
    PageArea TakeChanges(int page); // what has changed since the last call
    int generation() const { return emptiedPages; }

    Font& font;

private:
    struct Shelf // a row of glyphs of similar height
    {
        int y, height, usedWidth;
    };
    struct Page
    {
        std::vector<uint8_t> pixels = std::vector<uint8_t>(size_t(pageSize) * pageSize);
        std::vector<Shelf> shelves;
        int usedHeight = 0;
        PageArea changes;
    };

    AtlasGlyph Place(int width, int height);
    static std::optional<PageArea> FindRoom(Page& page, int width, int height);
    void EmptyOldestPage();

    int pageLimit;
    int filling = 0; // the page that takes new glyphs
    int emptiedPages = 0;
    std::vector<Page> pages;
    std::unordered_map<uint64_t, AtlasGlyph> glyphs;
};

} // namespace engine
