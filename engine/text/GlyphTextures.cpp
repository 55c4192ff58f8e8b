/*
 * Mirrors each atlas page in a texture and sends only what has changed. Update packs the changed
 * rows of a page tightly and writes them in one piece; it must have run before page is asked for a
 * new number.
 */
#include "engine/text/GlyphTextures.h"

#include "engine/draw/Texture.h"

namespace engine
{

GlyphTextures::GlyphTextures(GlyphAtlas& atlas) : atlas(atlas) {}

// Stands here because the header only declares Texture, which the pointers must be able to delete.
GlyphTextures::~GlyphTextures() = default;

void GlyphTextures::Update()
{
    for (int number = 0; number < atlas.pageCount(); number++)
    {
        // Taken from a new page too, or the next call would send the same area again.
        PageArea area = atlas.TakeChanges(number);
        if (number == int(pages.size()))
        {
            pages.push_back(std::make_unique<Texture>(
                GlyphAtlas::pageSize, GlyphAtlas::pageSize, TextureSettings{.format = TextureFormat::Coverage}));
            area = {0, 0, GlyphAtlas::pageSize, GlyphAtlas::pageSize}; // the window may be newer than the atlas
        }
        if (area.empty())
            continue;
        rows.resize(size_t(area.width) * size_t(area.height));
        for (int row = 0; row < area.height; row++)
            std::memcpy(rows.data() + row * area.width,
                atlas.Pixels(number) + (area.y + row) * GlyphAtlas::pageSize + area.x, size_t(area.width));
        pages[size_t(number)]->WriteRows(area.x, area.y, area.width, area.height, rows);
    }
    if (rows.capacity() > 64 * 1024) // that of a whole new page isn't needed again
        std::vector<std::byte>().swap(rows);
}

} // namespace engine
