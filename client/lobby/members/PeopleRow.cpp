/*
 * Fills a row with the texts, icon and new-mark of one line, and frees it again by hiding it. The
 * line number it keeps tells the table what the row stands for and also picks its background.
 */
#include "client/lobby/members/PeopleRow.h"

void PeopleRow::Describe(engine::Fields& fields)
{
    fields(NAMED(background, icon, indicator, selectButton));
    fields("column1", columns[0]);
    fields("column2", columns[1]);
    fields("column3", columns[2]);
    fields("column4", columns[3]);
    fields("column5", columns[4]);
    colors.Describe(fields);
}

void PeopleRow::Show(const Content& content, int line, const std::vector<std::string>& heads)
{
    object().active(true);
    index = line;
    for (size_t i = 0; i < maxColumns; i++)
    {
        // With the heads {"Name", ""} only the first column is there, whatever the content holds;
        // a text missing from the content leaves its column blank.
        columns[i]->object().active(i < heads.size() && !heads[i].empty());
        columns[i]->text(i < content.columns.size() ? content.columns[i] : "");
    }
    icon->sprite(content.icon);
    icon->object().active(bool(content.icon));
    indicator->active(content.isNew);
    // Comes after index is set, as the background depends on it, and takes the selected colours
    // off a row that is used again.
    SetSelected(false);
}

void PeopleRow::Hide()
{
    object().active(false);
    index = -1;
}

void PeopleRow::SetSelected(bool selected)
{
    background->color(colors.BackgroundOf(index, selected));
    for (auto& column : columns)
        column->color(colors.TextOf(selected));
}
