/*
 * Cuts the items into lines and gives each its place in the box. Place breaks the lines, shortens
 * them to the room, then sets base lines from the top down and each item's x. The order matters,
 * since alignment needs the final widths and the vertical position the final number of lines.
 * PreferredSize breaks lines in the same way but into `measured`, so that asking does not disturb
 * a placed text.
 */
#include "engine/text/TextLayout.h"

namespace engine
{

// A text fitted into its own preferred size must not wrap for a rounding error.
static constexpr float tolerance = 0.05f;
// As a width it makes no item too wide, so only line ends begin a new line.
static constexpr float unlimited = std::numeric_limits<float>::infinity();

Vector2 TextLayout::PreferredSize(float width) const
{
    if (content.characters.empty())
        return {0, 0};
    BreakLines(style.wrapping == Wrapping::On ? width : unlimited, measured);
    if (style.maxLines > 0 && measured.size() > size_t(style.maxLines))
        measured.resize(size_t(style.maxLines));
    float widest = 0;
    for (const Line& line : measured)
        widest = std::max(widest, line.width);
    return {widest, Height(measured)};
}

void TextLayout::BreakLines(float width, std::vector<Line>& out) const
{
    out.clear();
    size_t begin = 0, lastBreak = 0;
    float x = 0;
    for (size_t i = 0; i < items.size();)
    {
        const Item& item = items[i];
        // Blanks may hang over the edge. With a width of 50 and items of 20, "ab cd" takes the
        // blank up to 60, then "c" is too wide and the line is cut after the blank.
        bool tooWide = item.kind != Kind::Blank && x + item.glyph.advance > width + tolerance;
        // A line takes at least one item, however narrow the box, else the loop would not advance.
        if (tooWide && i > begin)
        {
            // lastBreak is not reset for a new line; it counts only when it lies behind begin.
            size_t cut = lastBreak > begin ? lastBreak : i; // a word longer than the line breaks anywhere
            // Steps back to the first glyph of a character, so that none is split between two
            // lines.
            while (cut > begin + 1 && items[cut].glyph.character == items[cut - 1].glyph.character)
                cut--;
            out.push_back(MakeLine(begin, cut, false));
            i = begin = cut;
            x = 0;
            continue;
        }
        x += item.glyph.advance;
        i++;
        if (item.canBreakAfter)
            lastBreak = i;
        if (item.kind == Kind::LineEnd)
        {
            out.push_back(MakeLine(begin, i, true));
            begin = i;
            x = 0;
        }
    }
    // Added even without items: an empty text, or one that ends in '\n', gets an empty line for
    // the caret.
    out.push_back(MakeLine(begin, items.size(), true));
}

TextLayout::Line TextLayout::MakeLine(size_t begin, size_t end, bool endsParagraph) const
{
    Line line{.begin = begin, .end = end, .visibleEnd = end, .endsParagraph = endsParagraph};
    auto isVisible = [](const Item& item) { return item.kind == Kind::Glyph || item.kind == Kind::Picture; };
    // Blanks and the line end at the back add no width, which keeps centred and right-aligned
    // lines true to their edge.
    while (line.visibleEnd > begin && !isVisible(items[line.visibleEnd - 1]))
        line.visibleEnd--;
    for (size_t i = begin; i < end; i++)
    {
        line.width += i < line.visibleEnd ? items[i].glyph.advance : 0;
        line.size = std::max(line.size, content.runs[items[i].run].size);
    }
    if (begin == end)
        line.size = content.runs.back().size;
    return line;
}

// Keeps the lines that have room and ends them in "…" where something is missing.
void TextLayout::Shorten(Vector2 room)
{
    size_t all = lines.size();
    if (style.maxLines > 0)
        lines.resize(std::min(all, size_t(style.maxLines)));
    // maxLines holds here too, but the text is then cut without "…".
    if (style.overflow == Overflow::Show)
        return;

    // One line stays even if it is too high. With lines of 24 and a room of 60, two of five remain
    // and the second ends in "…".
    while (lines.size() > 1 && Height(lines) > room.y + tolerance)
        lines.pop_back();
    for (Line& line : lines)
        if (line.width > room.x + tolerance || (&line == &lines.back() && lines.size() < all))
            ShortenLine(line, room.x);
}

void TextLayout::ShortenLine(Line& line, float width) const
{
    auto dots = [&]
    {
        return ellipsis.advance *
               (line.visibleEnd > line.begin ? content.runs[items[line.visibleEnd - 1].run].size : line.size);
    };
    // The size of "…" follows the last item left, so it is measured anew each time. Six items of
    // 20, dots of 20 and a width of 100 leave four items.
    while (line.visibleEnd > line.begin && line.width + dots() > width + tolerance)
        line.width -= items[--line.visibleEnd].glyph.advance;
    line.width += dots();
    // The items cut off now belong to no line, and carets behind them stand at the line's end.
    line.end = line.visibleEnd;
    line.shortened = true;
}

float TextLayout::LineHeight(const Line& line) const
{
    return line.size * (atlas.font.ascent() + atlas.font.descent());
}

float TextLayout::Height(const std::vector<Line>& lines) const
{
    float height = 0;
    // Spacing counts between lines only: two lines of 24 with a spacing of 1.5 take 36 + 24 = 60.
    for (const Line& line : lines)
        height += LineHeight(line) * (&line == &lines.back() ? 1 : style.lineSpacing);
    return height;
}

void TextLayout::Place(const Rectangle& box)
{
    BreakLines(style.wrapping == Wrapping::On ? box.width() : unlimited, lines);
    Shorten(box.size());

    static constexpr float above[] = {0, 0.5f, 1}; // by VerticalAlignment: the part of the free room above the text
    // For a text higher than the box the free room is negative: Top lets it run out below, Bottom
    // above, Middle on both sides.
    float top = box.max.y - (box.height() - Height(lines)) * above[int(style.vertical)];
    for (Line& line : lines)
    {
        line.base = top - line.size * atlas.font.ascent();
        top -= LineHeight(line) * style.lineSpacing;
        PlaceItems(line, box);
    }
}

void TextLayout::PlaceItems(Line& line, const Rectangle& box)
{
    HorizontalAlignment alignment = style.horizontal;
    // The first item's run decides for the whole line.
    if (line.begin < line.end)
        alignment = content.runs[items[line.begin].run].alignment.value_or(alignment);

    static constexpr float before[] = {0, 0.5f, 1, 0}; // by HorizontalAlignment: the part of the free room
    float room = box.width() - line.width;
    float x = box.min.x + room * before[int(alignment)];

    float stretch = 0;
    if (alignment == HorizontalAlignment::Justified && !line.endsParagraph && !line.shortened && room > 0)
    {
        auto first = items.begin() + ptrdiff_t(line.begin), last = items.begin() + ptrdiff_t(line.visibleEnd);
        // The last visible item is left out, as room behind it would move nothing. A room of 30
        // with three places gives 10 to each.
        auto places = first == last ? 0 : std::count_if(first, last - 1, [](const Item& i) { return i.canStretch; });
        stretch = places > 0 ? room / float(places) : 0;
    }
    // Blanks behind visibleEnd get an x as well, because carets can stand there.
    for (size_t i = line.begin; i < line.end; i++)
    {
        items[i].x = x;
        x += items[i].glyph.advance + (items[i].canStretch && i + 1 < line.visibleEnd ? stretch : 0);
    }
}

} // namespace engine
