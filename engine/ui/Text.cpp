/*
 * Keeps a string with its style, has a TextLayout shape it into glyphs and gives their quads to
 * the painter. Changes are only stored here; shaping waits until a measure, a link or the layout
 * is asked for. Prepare settles the scale and refreshes the layout, so it has to run before Paint,
 * which takes the quads as they are. A followed term is translated when it is set, on enabling and
 * when fields change.
 */
#include "engine/ui/Text.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Fonts.h"
#include "engine/ui/Painter.h"

namespace engine
{

Text::Text() { pointerTarget = false; }
Text::~Text() = default;

void Text::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("text", content);
    fields("term", followedTerm);
    fields("size", style.size);
    fields("align", style.horizontal);
    fields("vertical", style.vertical);
    fields("lineSpacing", style.lineSpacing);
    fields("wrapping", style.wrapping);
    fields("overflow", style.overflow);
    fields("maxLines", style.maxLines);
    fields("markup", style.markup);
    fields(NAMED(linkClicked));
}

void Text::text(std::string value)
{
    // Without this the next OnEnable would put the term's translation over the given text.
    followedTerm.clear();
    Show(std::move(value));
}

void Text::term(std::string value)
{
    followedTerm = std::move(value);
    Show(followedTerm.empty() ? "" : Translated(followedTerm));
}

void Text::OnEnable()
{
    Graphic::OnEnable();
    if (!followedTerm.empty())
        Show(Translated(followedTerm));
}

void Text::OnFieldsChanged()
{
    if (!followedTerm.empty())
        content = Translated(followedTerm);
    Graphic::OnFieldsChanged();
}

void Text::Show(std::string value)
{
    // Setting the same text again, even each frame, costs no new layout.
    if (content == value)
        return;
    content = std::move(value);
    element().MarkForLayout();
}

// Stands for the text's own colour, which comes when it is painted: so fading shapes nothing anew.
static constexpr Color ownColorHere{-1, -1, -1, 1};

void Text::Shape() const
{
    if (!shaped)
        shaped = std::make_unique<TextLayout>(Fonts::atlas());
    shaped->Set(content, style);
}

Vector2 Text::PreferredSize(float width) const
{
    Shape();
    return shaped->PreferredSize(width);
}

LayoutWish Text::Measure(Axis axis)
{
    if (axis == Axis::Horizontal)
        return {0, std::ceil(PreferredSize().x), -1};
    // A wrapped text's height follows from the width that the element has by now, so widths must
    // be settled before heights are measured.
    float width = style.wrapping == Wrapping::On ? element().size().x : std::numeric_limits<float>::infinity();
    float height = std::ceil(PreferredSize(width).y);
    return {height, height, -1};
}

const TextLayout& Text::layout() const
{
    Shape();
    // Before the first Prepare no scale is known, and 1 takes its place.
    shaped->Fit(element().rectangle(), fittedScale > 0 ? fittedScale : 1);
    return *shaped;
}

// While the text grows or shrinks it keeps the glyphs that it has.
void Text::Prepare(float pixelsPerUnit)
{
    // A new scale counts once it has stayed the same for two calls: with 1, 1.5, 2, 2 the glyphs
    // remain fitted for 1 until the second 2.
    if (fittedScale == 0 || std::abs(pixelsPerUnit - lastScale) < 0.001f * pixelsPerUnit)
        fittedScale = pixelsPerUnit;
    lastScale = pixelsPerUnit;
    layout();
}

void Text::Paint(Painter& painter)
{
    // Glyphs fitted for another scale are stretched, so they don't snap while the scale changes.
    painter.snaps = painter.snaps && fittedScale == lastScale;
    Color color = paintColor();
    for (const GlyphQuad& quad : shaped->quads())
        painter.Add(quad.area, Fonts::textures().page(quad.page), quad.texture,
            quad.color == ownColorHere ? color : (quad.color * tint).WithAlpha(quad.color.a * color.a));
    for (const PictureQuad& quad : shaped->pictures())
        painter.Add(quad.area, quad.sprite.texture(), quad.sprite.uv(), quad.color.WithAlpha(quad.color.a * color.a));
}

Rectangle Text::paintedArea() const
{
    Rectangle area = element().rectangle();
    // What is too long may stick out on either side, so both grow: 130 units of text in a width of
    // 100 give an area 160 wide.
    Vector2 over = glm::max(Vector2(0),
        PreferredSize(style.wrapping == Wrapping::On ? area.width() : std::numeric_limits<float>::infinity()) -
            area.size());
    return {area.min - over, area.max + over};
}

bool Text::Catches(Vector2 point) const
{
    bool listens = linkClicked.count() + linkClicked.authored.count() > 0;
    return Graphic::Catches(point) || (listens && shaped && shaped->LinkAt(point));
}

std::string Text::LinkAt(Vector2 screenPoint) const
{
    return std::string(layout().LinkAt(Canvas::ScreenToLocal(element(), screenPoint)).value_or(""));
}

// What is no link belongs to the button or whatever else the text stands on.
bool Text::WantsClick(const Pointer& pointer) const { return !LinkAt(pointer.position).empty(); }

void Text::OnPointerClick(const Pointer& pointer)
{
    if (std::string link = LinkAt(pointer.position); !link.empty())
        linkClicked(link);
}

} // namespace engine
