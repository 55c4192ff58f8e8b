/*
 * Answers where a caret, link or mark lies in a text that Fit has already placed. A point first
 * finds its line through LineAt and then an item by its x, while a place finds its line through
 * FirstPlace and its x through XOf. Lines hold indices into items, so after a Set that shapes
 * anew, Fit must run before any of these questions.
 */
#include "engine/text/TextLayout.h"

namespace engine
{

size_t TextLayout::FirstPlace(const Line& line) const
{
    // An empty last line begins behind all items: in "a\n" it begins at item 2, and its place is
    // length(), also 2.
    return line.begin < items.size() ? items[line.begin].glyph.character : length();
}

// The horizontal position of a place that belongs to the line, or of the line's end for one behind it.
float TextLayout::XOf(const Line& line, size_t place) const
{
    // A place inside a glyph that covers several characters has no item of its own and gets the x
    // of the next one.
    for (size_t i = line.begin; i < line.end; i++)
        if (items[i].glyph.character >= place)
            return items[i].x;
    if (line.begin < line.end)
        return items[line.end - 1].x + items[line.end - 1].glyph.advance;
    static constexpr float before[] = {0, 0.5f, 1, 0}; // an empty line: by HorizontalAlignment
    return placedBox.min.x + placedBox.width() * before[int(style.horizontal)];
}

// The line at this height, the nearest when there is none; null before the first Fit.
const TextLayout::Line* TextLayout::LineAt(float y) const
{
    // Lines run downwards and y upwards, so the first line whose lower edge is not above y is
    // taken; a point above the text gets the first line.
    for (const Line& line : lines)
        if (y >= line.base - line.size * atlas.font.descent())
            return &line;
    return lines.empty() ? nullptr : &lines.back();
}

Rectangle TextLayout::CaretAt(size_t place) const
{
    if (lines.empty())
        return {};
    // Searching from the back gives a place at a wrap to the later line. The range stops before
    // the first line, so the result can be dereferenced even when nothing matches.
    auto line = std::find_if(lines.rbegin(), lines.rend() - 1, [&](const Line& l) { return FirstPlace(l) <= place; });
    float x = XOf(*line, place);
    return {{x, line->base - line->size * atlas.font.descent()}, {x, line->base + line->size * atlas.font.ascent()}};
}

size_t TextLayout::CharacterAt(Vector2 point) const
{
    const Line* line = LineAt(point.y);
    if (!line)
        return 0;
    // The left half of a glyph means the place before it, the right half the next item's: at x 10
    // with advance 8, points left of 14 get the glyph's own place.
    for (size_t i = line->begin; i < line->end; i++)
        if (items[i].kind == Kind::LineEnd || point.x < items[i].x + items[i].glyph.advance / 2)
            return items[i].glyph.character;
    if (line->endsParagraph || line->begin == line->end)
        return length();
    return items[line->end - 1].glyph.character; // the place behind it already belongs to the next line
}

std::optional<std::string_view> TextLayout::LinkAt(Vector2 point) const
{
    const Line* line = LineAt(point.y);
    // LineAt gives the nearest line even for a point outside the text, so the height is checked
    // again here.
    if (!line || point.y > line->base + line->size * atlas.font.ascent() ||
        point.y < line->base - line->size * atlas.font.descent())
        return std::nullopt;
    for (size_t i = line->begin; i < line->visibleEnd; i++)
    {
        int link = content.runs[items[i].run].link;
        if (link >= 0 && point.x >= items[i].x && point.x < items[i].x + items[i].glyph.advance)
            return content.links[size_t(link)];
    }
    return std::nullopt;
}

void TextLayout::AppendMarks(size_t begin, size_t end, Mark mark, std::vector<Rectangle>& out) const
{
    for (const Line& line : lines)
    {
        size_t lineBegin = FirstPlace(line);
        size_t lineEnd = &line == &lines.back() ? length() : FirstPlace((&line)[1]);
        size_t from = std::max(begin, lineBegin), to = std::min(end, lineEnd);
        if (from >= to)
            continue;
        // When the marks go on into the next line, no item here reaches `to`, and XOf gives this
        // line's right end.
        float left = XOf(line, from), right = XOf(line, to);
        if (mark == Mark::Underline)
        {
            float top = line.base - line.size * 0.14f;
            out.push_back({{left, top - std::max(line.size / 16, 1 / pixelsPerUnit)}, {right, top}});
            continue;
        }
        bool takesLineEnd = content.characters[to - 1] == '\n'; // shows that an empty line is selected too
        out.push_back({{left, line.base - line.size * atlas.font.descent()},
            {right + (takesLineEnd ? line.size / 4 : 0), line.base + line.size * atlas.font.ascent()}});
    }
}

} // namespace engine
