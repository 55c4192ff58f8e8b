/*
 * Turns a string into measured items and decides when work must be done again. Set calls Shape
 * only for changes that affect the items; Shape parses the tags, shapes each run piece by piece
 * and marks where lines may break. Fit then places the items in the box and emits the quads, and
 * repeats this only when the box, the scale, the style or the atlas has changed.
 */
#include "engine/text/TextLayout.h"

#include "engine/base/Log.h"
#include "engine/text/Utf16.h"

#include <linebreak.h>

namespace engine
{

void TextLayout::Set(std::string_view newText, const TextStyle& newStyle)
{
    // Colour, alignment, wrapping and the like leave the items as they are; they only clear
    // `placed`, so that the next Fit places again.
    bool sameItems = !content.runs.empty() && newText == text && newStyle.size == style.size &&
                     newStyle.font == style.font && newStyle.markup == style.markup;
    if (sameItems && newStyle == style)
        return;
    placed = false;
    style = newStyle;
    if (sameItems)
        return;
    text = newText;
    Shape();
}

void TextLayout::Fit(const Rectangle& box, float pixels)
{
    // Quads point into atlas pages, so a new generation makes them stale even when box and scale
    // are the same.
    if (placed && box == placedBox && pixels == pixelsPerUnit && placedGeneration == atlas.generation())
        return;
    placed = true;
    placedBox = box;
    // The lower bound keeps later divisions by pixelsPerUnit finite.
    pixelsPerUnit = std::max(pixels, 0.01f);
    Place(box);

    // New glyphs may have pushed out some that this very text uses: then once more.
    for (int attempt = 0; attempt < 2; attempt++)
    {
        // Read before Emit, so that a change during it is noticed. If the second attempt changes
        // the atlas too, the numbers still differ and the next Fit tries again.
        placedGeneration = atlas.generation();
        Emit();
        if (placedGeneration == atlas.generation())
            break;
    }
}

void TextLayout::Shape()
{
    constexpr size_t longest = 100'000; // nobody reads more, and all would wait for it
    // Only the shown part is cut; `text` keeps the whole string for the comparison in Set.
    const std::string_view shown = text.size() > longest ? CutToUtf16Length(text, longest) : text;
    content = style.markup == Markup::Tags ? RichText::Parse(shown, style.size, style.font)
                                           : RichText::Plain(shown, style.size, style.font);
    // A fault that stays the same while the text changes is logged once; one that goes away and
    // comes back is logged again.
    if (!content.fault.empty() && content.fault != reportedFault)
        Log::Warning("Text '{}': {}", CutToUtf16Length(text.substr(0, text.find('\n')), 60), content.fault);
    reportedFault = content.fault;

    items.clear();
    for (uint32_t run = 0; run < content.runs.size(); run++)
    {
        size_t end = run + 1 < content.runs.size() ? content.runs[run + 1].begin : content.characters.size();
        for (size_t begin = content.runs[run].begin; begin < end;)
        {
            // A run is shaped in pieces between line ends, and each '\n' becomes an item of its
            // own. Without a further '\n', find returns npos and min gives the run's end.
            size_t lineEnd = std::min(content.characters.find(U'\n', begin), end);
            ShapePiece(begin, lineEnd, run);
            if (lineEnd < end)
                items.push_back({.glyph = {.character = uint32_t(lineEnd)}, .run = run, .kind = Kind::LineEnd});
            begin = lineEnd + 1;
        }
    }
    MarkBreaks();

    shaped.clear();
    // The advance of "…" stays that of size 1; ShortenLine multiplies it by the size it needs.
    atlas.font.Shape(U"…", 0, 1, {}, shaped);
    ellipsis = shaped.empty() ? ShapedGlyph{} : shaped[0];
}

static bool IsBlank(char32_t character) { return character <= ' ' || character == U'\u3000'; }

void TextLayout::ShapePiece(size_t begin, size_t end, uint32_t run)
{
    if (begin == end)
        return;
    const TextRun& look = content.runs[run];
    if (look.picture >= 0)
    {
        ShapedGlyph square{.character = uint32_t(begin), .advance = look.size};
        items.push_back({.glyph = square, .run = run, .kind = Kind::Picture});
        return;
    }

    shaped.clear();
    atlas.font.Shape(content.characters, begin, end, look.font, shaped);
    for (ShapedGlyph& glyph : shaped)
    {
        char32_t character = content.characters[glyph.character];
        // Control characters take no room, except a tab, which is as wide as the text size.
        if (character < ' ')
            glyph.advance = character == '\t' ? 1.f : 0.f;
        glyph.advance *= look.size;
        glyph.offset *= look.size;
        items.push_back({.glyph = glyph, .run = run, .kind = IsBlank(character) ? Kind::Blank : Kind::Glyph});
    }
}

// Lines break by the rules of Unicode: between ideographs, but never before "，" or after "（", and between words.
void TextLayout::MarkBreaks()
{
    static const bool ready = (init_linebreak(), true);
    const std::u32string& characters = content.characters;
    if (!ready || characters.empty())
        return;
    breaks.resize(characters.size());
    set_linebreaks_utf32(reinterpret_cast<const utf32_t*>(characters.data()), characters.size(), "zh", breaks.data());

    auto isIdeographic = [&](size_t character) { return characters[character] >= 0x2E80; };
    for (size_t i = 0; i + 1 < items.size(); i++)
    {
        Item& item = items[i];
        size_t next = items[i + 1].glyph.character;
        // Several glyphs of one character must not be parted, hence next must be greater. A glyph
        // may also cover several characters: from 3 to a next of 5, the break behind character 4
        // counts.
        item.canBreakAfter = next > item.glyph.character && breaks[next - 1] == LINEBREAK_ALLOWBREAK;
        // Justifying widens blanks and the gaps beside ideographs, but not a break inside a word,
        // such as after a hyphen.
        item.canStretch =
            item.canBreakAfter && (item.kind == Kind::Blank || isIdeographic(next - 1) || isIdeographic(next));
    }
    KeepAmountsWhole();
}

// "30 " and the picture of what is counted stay on one line.
void TextLayout::KeepAmountsWhole()
{
    auto isDigit = [&](const Item& item)
    {
        const char32_t character = content.characters[item.glyph.character];
        return item.kind == Kind::Glyph && character >= '0' && character <= '9';
    };
    for (size_t i = 1; i < items.size(); i++)
    {
        if (items[i].kind != Kind::Picture)
            continue;
        // With "30 " before the picture, i is 3 and last is 1, the "0"; both it and the blank lose
        // their break. canStretch stays, so justifying may still widen the blank.
        const size_t last = items[i - 1].kind == Kind::Blank && i > 1 ? i - 2 : i - 1;
        if (isDigit(items[last]))
            items[last].canBreakAfter = items[i - 1].canBreakAfter = false;
    }
}

} // namespace engine
