#pragma once

#include "engine/draw/Sprite.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/RichText.h"

namespace engine
{

enum class VerticalAlignment
{
    Top,
    Middle,
    Bottom
};
enum class Wrapping
{
    Off,
    On
};
enum class Overflow
{
    Show,
    Ellipsis
}; // what lies outside of the box is shown, or ends in "…"
enum class Markup
{
    Tags,
    Plain
};

struct TextStyle
{
    float size = 20; // of an ideograph, in the same units as the box
    FontStyle font;
    Color color;
    HorizontalAlignment horizontal = HorizontalAlignment::Left;
    VerticalAlignment vertical = VerticalAlignment::Top;
    float lineSpacing = 1; // 1.5 adds half a line between two lines
    Wrapping wrapping = Wrapping::On;
    Overflow overflow = Overflow::Show;
    int maxLines = 0; // 0 is no limit
    Markup markup = Markup::Tags;

    bool operator==(const TextStyle&) const = default;
};

// One glyph to draw: a part of an atlas page that colours the rectangle by its coverage.
struct GlyphQuad
{
    Rectangle area;
    Rectangle texture; // in parts of the page
    Color color;
    int page = 0;
};

// A picture to draw inside the text.
struct PictureQuad
{
    Sprite sprite;
    Rectangle area;
    Color color;
};

// A text made ready for drawing, and the questions that labels, links and input fields ask of it.
//
//     layout.Set("<b>斧头</b> x2", {.size = 24});  // shapes; free when nothing has changed
//     Vector2 wish = layout.PreferredSize(300);     // for the measuring pass
//     layout.Fit(rectangle, pixelsPerUnit);         // places; free when nothing has changed
//     for (const GlyphQuad& quad : layout.quads()) ...
//
// All results are in the coordinates of the box given to Fit, y upwards. Glyphs lie on whole pixels counted from
// the box's upper left corner: draw that corner on a whole pixel and the text is sharp. While an element grows or
// shrinks in an animation, keep pixelsPerUnit and scale the quads, else every step draws new glyphs.
//
// A character is one code point. Places between characters are numbered from 0 to length().
class TextLayout
{
public:
    explicit TextLayout(GlyphAtlas& atlas) : atlas(atlas) {}
    TextLayout(const TextLayout&) = delete;

    void Set(std::string_view text, const TextStyle& style);
    // The room that the text takes when lines may be so wide; nothing for an empty text.
    Vector2 PreferredSize(float width = std::numeric_limits<float>::infinity()) const;
    void Fit(const Rectangle& box, float pixelsPerUnit = 1);

    const std::vector<GlyphQuad>& quads() const { return glyphQuads; }
    const std::vector<PictureQuad>& pictures() const { return pictureQuads; }
    int lineCount() const { return int(lines.size()); }

    // The id of the link under the point; none beside all links.
    std::optional<std::string_view> LinkAt(Vector2 point) const;

    size_t length() const { return content.characters.size(); }
    // Upright and without width. To go up or down a line, ask CharacterAt for a point above or below it.
    Rectangle CaretAt(size_t place) const;
    size_t CharacterAt(Vector2 point) const; // the place nearest to the point
    // Appends a rectangle for each line that the characters touch: the back of a selection, or, as Underline, the
    // thin bars below a composition or a link.
    enum class Mark
    {
        Back,
        Underline
    };
    void AppendMarks(size_t begin, size_t end, Mark mark, std::vector<Rectangle>& out) const;

private:
    enum class Kind : uint8_t
    {
        Glyph,
        Blank,
        LineEnd,
        Picture
    };
    struct Item // a glyph, picture or line end in the order of the text
    {
        ShapedGlyph glyph; // lengths here in the text's units
        uint32_t run = 0;
        Kind kind = Kind::Glyph;
        bool canBreakAfter = false;
        bool canStretch = false; // justified lines get their room here
        float x = 0;             // set by Place
    };
    struct Line
    {
        size_t begin = 0, end = 0; // items
        size_t visibleEnd = 0;     // without blanks at the end
        float width = 0;           // of the visible ones, and of "…"
        float size = 0;            // of the largest character
        bool endsParagraph = false;
        bool shortened = false; // "…" follows the visible items
        float base = 0;         // height of the base line, set by Place
    };

    // Shaping, in TextLayout.cpp
    void Shape();
    void ShapePiece(size_t begin, size_t end, uint32_t run);
    void MarkBreaks();
    void KeepAmountsWhole();

    // Lines, in TextLines.cpp
    void BreakLines(float width, std::vector<Line>& out) const;
    Line MakeLine(size_t begin, size_t end, bool endsParagraph) const;
    void Shorten(Vector2 room);
    void ShortenLine(Line& line, float width) const;
    float LineHeight(const Line& line) const;
    float Height(const std::vector<Line>& lines) const;
    void Place(const Rectangle& box);
    void PlaceItems(Line& line, const Rectangle& box);

    // Quads, in TextQuads.cpp
    void Emit();
    void EmitGlyph(const ShapedGlyph& glyph, const TextRun& run, Vector2 pen);
    void EmitPicture(const TextRun& run, Vector2 pen);

    // Carets, in TextCarets.cpp
    size_t FirstPlace(const Line& line) const;
    const Line* LineAt(float y) const;
    float XOf(const Line& line, size_t place) const;

    GlyphAtlas& atlas;
    std::string text;
    TextStyle style;
    std::string reportedFault;
    RichText content;
    std::vector<Item> items;
    ShapedGlyph ellipsis;

    bool placed = false;
    Rectangle placedBox;
    float pixelsPerUnit = 1;
    int placedGeneration = 0;
    std::vector<Line> lines;
    mutable std::vector<Line> measured; // kept for its memory
    std::vector<ShapedGlyph> shaped;    // the same
    std::vector<char> breaks;           // the same
    std::vector<GlyphQuad> glyphQuads;
    std::vector<PictureQuad> pictureQuads;
};

} // namespace engine
