#include "client/lobby/members/PeopleTable.h"

#include "engine/scene/Runtime.h"

void PeopleTable::Show(const PeopleRow::Content& columnHeads, const std::vector<PeopleRow::Content>& contents)
{
    current = -1;
    heads->object().active(!contents.empty());
    heads->Show(columnHeads, 0);
    while (rows.size() < contents.size())
    {
        const int index = int(rows.size());
        rows.push_back(&engine::Copy(*rowTemplate, root.get()));
        clicks.push_back(rows.back()->clicked().Add([this, index] { Select(index); }));
    }
    for (size_t i = 0; i < rows.size(); i++)
    {
        rows[i]->object().active(i < contents.size());
        if (i < contents.size())
            rows[i]->Show(contents[i], int(i));
    }
}

void PeopleTable::Select(int row)
{
    if (current >= 0)
        rows[size_t(current)]->SetSelected(false);
    current = row == current ? -1 : row;
    if (current >= 0)
    {
        rows[size_t(current)]->SetSelected(true);
        rows[size_t(current)]->SetSeen();
    }
    selected(current);
}

bool PeopleTable::hasNew() const
{
    return std::any_of(rows.begin(), rows.end(), [](auto& row) { return row->object().active() && row->isNew(); });
}

void PeopleTable::Unselect()
{
    if (current >= 0)
        rows[size_t(current)]->SetSelected(false);
    current = -1;
}
