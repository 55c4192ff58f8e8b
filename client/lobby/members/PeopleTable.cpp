/*
 * Lays a list of any length into a scroll view with only as many rows as the visible lines need.
 * Show stores the lines and makes root as high as all of them, so that scrolling works as if each
 * had a row. ShowSeenLines, which also runs after each frame, then moves and refills the rows
 * whose line has changed. The selection is kept by line number, not by row, so it survives
 * scrolling.
 */
#include "client/lobby/members/PeopleTable.h"

#include "engine/scene/Runtime.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"

void PeopleTable::Describe(engine::Fields& fields) { fields(NAMED(heads, rowTemplate, root, rowHeight)); }

void PeopleTable::Show(const PeopleRow::Content& columnHeads, std::vector<PeopleRow::Content> contents)
{
    lines = std::move(contents);
    current = -1;
    // The empty span, together with the hidden rows, makes ShowSeenLines fill everything anew even
    // if the same lines are in sight as before.
    seen = {};
    heads->Show(columnHeads, 0, columnHeads.columns);
    heads->object().active(!lines.empty());
    headTexts = columnHeads.columns;
    root->preferredHeight(rowHeight * float(lines.size()));
    for (auto& row : rows)
        row->Hide();
    ShowSeenLines();
}

// --- What is seen

PeopleTable::Span PeopleTable::SeenLines() const
{
    const auto& area = engine::Element::Of(*root);
    const auto& view = *object().GetInParents<engine::ScrollView>()->content()->outer();
    const float top = engine::Canvas::ScreenToLocal(area, engine::Canvas::LocalToScreen(view, view.rectangle().max)).y;
    // One more above and below, as a list moves on before it is drawn; and never more than there are.
    const auto most = float(lines.size());
    // Scrolled down by 560, with rows of 56 and a view of 280, begin is 10 - 1 = 9 and end is 9 +
    // 5 + 4 = 18. The limit also covers a list that is now shorter than the scroll position.
    const float begin = std::min(std::max(0.0f, std::floor(-top / rowHeight) - 1), most);
    const float end = std::min(begin + std::max(0.0f, view.size().y / rowHeight) + 4, most);
    return {int(begin), int(end)};
}

void PeopleTable::ShowSeenLines()
{
    const Span now = SeenLines();
    if (now == seen)
        return;
    seen = now;
    if (rows.size() < size_t(now.end - now.begin))
    {
        while (rows.size() < size_t(now.end - now.begin))
            AddRow();
        for (auto& row : rows)
            row->Hide(); // each may belong to another line now
    }
    for (int line = now.begin; line < now.end; line++)
    {
        PeopleRow& row = *rows[size_t(line) % rows.size()];
        if (row.line() == line)
            continue;
        row.Show(lines[size_t(line)], line, headTexts);
        row.SetSelected(line == current);
        engine::Element::Of(row).offset({0, -rowHeight * float(line)});
    }
}

void PeopleTable::AddRow()
{
    PeopleRow& row = engine::Copy(*rowTemplate, &root->object());
    engine::Element::Of(row).height(rowHeight);
    rows.push_back(&row);
    // The line is asked for at the click, since the row may have been given another one by then.
    clicks.push_back(row.clicked().Add([this, &row] { Select(row.line()); }));
}

PeopleRow* PeopleTable::RowOf(int line) const
{
    if (line < 0 || rows.empty())
        return nullptr;
    PeopleRow* row = rows[size_t(line) % rows.size()].get();
    return row->line() == line ? row : nullptr;
}

// --- The selected one

void PeopleTable::Select(int line)
{
    // Worked out before Unselect, which sets current to -1.
    const int chosen = line == current ? -1 : line;
    Unselect();
    current = chosen;
    // Cleared in the stored line too, or the mark would come back once the line is scrolled out of
    // sight and in again.
    if (current >= 0)
        lines[size_t(current)].isNew = false;
    if (PeopleRow* row = RowOf(current))
    {
        row->SetSelected(true);
        row->SetSeen();
    }
    selected(current);
    if (PeopleRow* row = RowOf(current)) // what is told of it takes room from the list
        object().GetInParents<engine::ScrollView>()->Reveal(engine::Element::Of(*row));
}

void PeopleTable::Unselect()
{
    if (PeopleRow* row = RowOf(current))
        row->SetSelected(false);
    current = -1;
}

bool PeopleTable::hasNew() const
{
    return std::any_of(lines.begin(), lines.end(), [](const auto& line) { return line.isNew; });
}
