#pragma once

#include "engine/base/Math.h"

struct FT_LibraryRec_;
struct FT_FaceRec_;
struct hb_blob_t;
struct hb_font_t;
struct hb_buffer_t;

namespace engine
{

// A character or mark as the font draws it. Lengths are for a text of size 1.
struct ShapedGlyph
{
    uint32_t glyph = 0;     // the font's own number; 0 is a character that the font lacks
    uint32_t character = 0; // index of the first character that it draws
    float advance = 0;
    Vector2 offset{0, 0};
};

// How much of each pixel a glyph covers, in rows from the top.
struct GlyphBitmap
{
    int left = 0, top = 0; // of the picture's corner, from the pen on the base line; top grows upwards
    int width = 0, height = 0;
    std::vector<uint8_t> coverage;
};

struct FontStyle
{
    bool bold = false, italic = false;

    bool operator==(const FontStyle&) const = default;
};

// One font file: turns characters into glyphs, and glyphs into pixels. What it lacks shows as an empty box; a
// damaged file logs one line and gives such boxes only. Used by one thread.
class Font
{
public:
    Font(const std::string& fileBytes, const std::string& name);
    static std::unique_ptr<Font> Load(const std::filesystem::path& file);
    ~Font();
    Font(const Font&) = delete;

    float ascent() const { return ascentOfOne; }   // above the base line, for a text of size 1
    float descent() const { return descentOfOne; } // below it

    // Appends the glyphs of the characters from begin to end; the rest of the text is context for joining.
    void Shape(std::u32string_view text, size_t begin, size_t end, FontStyle style, std::vector<ShapedGlyph>& out);

    // `shift` moves the glyph to the right by a part of a pixel. The result stays until the next call.
    const GlyphBitmap& Rasterize(uint32_t glyph, int pixelSize, FontStyle style, float shift);

private:
    Font(hb_blob_t* bytes, const std::string& name);
    void DrawMissing(int pixelSize);

    hb_blob_t* bytes = nullptr; // of the file, which both libraries read while they live
    FT_LibraryRec_* library = nullptr;
    FT_FaceRec_* face = nullptr;
    hb_font_t* shaper = nullptr;
    hb_buffer_t* buffer = nullptr;
    float ascentOfOne = 0.9f, descentOfOne = 0.2f;
    GlyphBitmap bitmap;
};

} // namespace engine
