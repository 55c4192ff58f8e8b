/*
 * Shapes text with HarfBuzz and draws glyphs with FreeType, both from the same bytes of one font
 * file. The glyph numbers that Shape appends are those that Rasterize takes, and each Rasterize
 * overwrites the one bitmap. A file that can't be read leaves the face null and the shaper with an
 * empty blob, so shaping still runs and each glyph becomes a box.
 */
#include "engine/text/Font.h"

#include "engine/base/Log.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <hb-ot.h>

namespace engine
{

static constexpr float boldStroke = 1 / 28.f; // by how much a bold stroke is wider, for a text of size 1
// In 16.16 fixed point: 0x3000 / 0x10000 is 0.1875, so a point 16 pixels up moves 3 to the right.
static constexpr FT_Matrix leaning{0x10000, 0x3000, 0, 0x10000}; // italic: to the right by 3/16 of the height
// Gives both the pen's step and the width of the box, so that boxes in a row keep their margins.
static constexpr float missingAdvance = 0.9f;

// HarfBuzz copies the bytes, so fileBytes may go after the call.
Font::Font(const std::string& fileBytes, const std::string& name)
    : Font(hb_blob_create(fileBytes.data(), unsigned(fileBytes.size()), HB_MEMORY_MODE_DUPLICATE, nullptr, nullptr),
          name)
{
}

// Only the parts that are used come into memory: a font for Chinese has ten thousand glyphs.
std::unique_ptr<Font> Font::Load(const std::filesystem::path& file)
{
    // A file that can't be opened gives an empty blob, which the constructor then reports.
    return std::unique_ptr<Font>(new Font(hb_blob_create_from_file(file.c_str()), file.string()));
}

Font::Font(hb_blob_t* fileBytes, const std::string& name) : bytes(fileBytes)
{
    FT_Init_FreeType(&library);
    unsigned size = 0;
    auto data = reinterpret_cast<const FT_Byte*>(hb_blob_get_data(bytes, &size));
    if (FT_New_Memory_Face(library, data, FT_Long(size), 0, &face) == 0 && FT_IS_SCALABLE(face))
    {
        // Font units over units per em. With 2048 to the em, 1900 and -500 become about 0.93 and
        // 0.24; the descender is negative below the base line.
        ascentOfOne = float(face->ascender) / face->units_per_EM;
        descentOfOne = -float(face->descender) / face->units_per_EM;
    }
    else
    {
        Log::Error("The font '{}' cannot be read: its texts show as boxes", name);
        // A face with bitmaps only opens but ends here as well. It has to go before the bytes that
        // it reads.
        FT_Done_Face(face);
        face = nullptr;
        hb_blob_destroy(std::exchange(bytes, hb_blob_get_empty()));
    }

    hb_face_t* table = hb_face_create(bytes, 0);
    shaper = hb_font_create(table);
    buffer = hb_buffer_create();
    // The shaper holds a reference of its own.
    hb_face_destroy(table);
}

Font::~Font()
{
    hb_buffer_destroy(buffer);
    hb_font_destroy(shaper);
    // The face goes before its library, and the bytes last.
    FT_Done_Face(face);
    FT_Done_FreeType(library);
    hb_blob_destroy(bytes);
}

void Font::Shape(std::u32string_view text, size_t begin, size_t end, FontStyle style, std::vector<ShapedGlyph>& out)
{
    hb_buffer_clear_contents(buffer);
    // The whole text goes in with a range, so that clusters count from the start of the text and
    // not from begin.
    hb_buffer_add_utf32(
        buffer, reinterpret_cast<const uint32_t*>(text.data()), int(text.size()), unsigned(begin), int(end - begin));
    hb_buffer_guess_segment_properties(buffer);
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR); // the game's languages all run this way
    hb_shape(shaper, buffer, nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
    // The shaper has no scale set, so its lengths are in font units.
    float unit = 1.f / float(hb_face_get_upem(hb_font_get_face(shaper)));
    for (unsigned i = 0; i < count; i++)
    {
        ShapedGlyph glyph{glyphs[i].codepoint, glyphs[i].cluster, float(positions[i].x_advance) * unit,
            Vector2(positions[i].x_offset, positions[i].y_offset) * unit};
        // A mark without advance gets none from bold either, or it would push the next letter
        // away.
        if (glyph.glyph == 0)
            glyph.advance = missingAdvance;
        else if (style.bold && glyph.advance > 0 && glyph.advance < 0.95f)
            glyph.advance += boldStroke; // ideographs have room enough and stay in their grid
        out.push_back(glyph);
    }
}

const GlyphBitmap& Font::Rasterize(uint32_t glyph, int pixelSize, FontStyle style, float shift)
{
    // The light mode moves strokes to whole pixels vertically only: sharp small ideographs, unchanged widths.
    if (glyph == 0 || !face || FT_Set_Pixel_Sizes(face, 0, FT_UInt(pixelSize)) != 0 ||
        FT_Load_Glyph(face, glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) != 0)
    {
        DrawMissing(pixelSize);
        return bitmap;
    }

    FT_GlyphSlot slot = face->glyph;
    // FreeType counts in 64ths of a pixel: at 28 pixels the stroke grows by about 64, one pixel.
    // Heights stay as they are.
    if (style.bold)
        FT_Outline_EmboldenXY(&slot->outline, FT_Pos(boldStroke * float(pixelSize) * 64), 0);
    if (style.italic)
        FT_Outline_Transform(&slot->outline, &leaning);
    FT_Outline_Translate(&slot->outline, FT_Pos(shift * 64), 0);
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0)
    {
        DrawMissing(pixelSize);
        return bitmap;
    }

    const FT_Bitmap& picture = slot->bitmap;
    bitmap.left = slot->bitmap_left;
    bitmap.top = slot->bitmap_top;
    bitmap.width = int(picture.width);
    bitmap.height = int(picture.rows);
    bitmap.coverage.resize(size_t(picture.width) * picture.rows);
    // FreeType's rows lie pitch bytes apart, which can be more than the width; here they are
    // packed.
    for (unsigned row = 0; row < picture.rows; row++)
        std::copy_n(picture.buffer + ptrdiff_t(row) * picture.pitch, picture.width,
            bitmap.coverage.begin() + ptrdiff_t(row) * picture.width);
    return bitmap;
}

void Font::DrawMissing(int pixelSize)
{
    // At 32 pixels the stroke is 2, the margin 2 and the box 24 by 24. The lower limits leave a
    // hollow box of 3 by 3 at the smallest sizes.
    int stroke = std::max(1, pixelSize / 16);
    bitmap.left = std::max(1, pixelSize / 12);
    bitmap.width = std::max(3, int(float(pixelSize) * missingAdvance) - 2 * bitmap.left);
    bitmap.height = bitmap.top = std::max(3, pixelSize * 3 / 4);
    bitmap.coverage.assign(size_t(bitmap.width) * size_t(bitmap.height), 255);
    for (int y = stroke; y < bitmap.height - stroke; y++)
        for (int x = stroke; x < bitmap.width - stroke; x++)
            bitmap.coverage[size_t(y * bitmap.width + x)] = 0;
}

} // namespace engine
