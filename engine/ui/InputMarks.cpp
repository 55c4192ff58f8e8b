/*
 * Paints the marks of a field that is being edited, from the places the field keeps and the
 * rectangles its label's layout gives for them. The selection comes first, then the underline of a
 * composition, then the blinking caret.
 */
#include "engine/ui/InputMarks.h"

#include "engine/ui/InputField.h"
#include "engine/ui/Painter.h"
#include "engine/ui/Text.h"

namespace engine
{

void InputMarks::Paint(Painter& painter)
{
    if (!field || !field->editing() || !field->label)
        return;
    const TextLayout& layout = field->label->layout();
    std::vector<Rectangle> marks;
    int from = std::min(field->selectionStart, field->caretPlace),
        to = std::max(field->selectionStart, field->caretPlace);
    if (from != to)
        layout.AppendMarks(size_t(from), size_t(to), TextLayout::Mark::Back, marks);
    for (const Rectangle& mark : marks)
        painter.Add(mark, field->selectionColor);

    marks.clear();
    int composed = int(field->composition.size());
    if (composed > 0)
        layout.AppendMarks(size_t(from), size_t(from + composed), TextLayout::Mark::Underline, marks);
    for (const Rectangle& mark : marks)
        painter.Add(mark, field->caretColor);

    static constexpr double blink = 0.53;
    // One period lasts 1.06 seconds, lit for the first 0.53. Setting caretSince to now therefore
    // shows the caret at once.
    bool lit = std::fmod(clock().realTime() - field->caretSince, 2 * blink) < blink;
    if (!lit)
        return;
    Rectangle caret = layout.CaretAt(size_t(field->caretPlace + field->compositionCaret));
    // About two units wide, but in whole pixels and at least one: at 1.3 pixels per unit, 2.6
    // rounds to 3 pixels.
    float width = std::max(1.0f, std::round(2 * painter.pixelsPerUnit())) / painter.pixelsPerUnit();
    painter.Add({caret.min, {caret.min.x + width, caret.max.y}}, field->caretColor);
}

} // namespace engine
