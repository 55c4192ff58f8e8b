#pragma once

#include "client/lobby/members/PeopleRow.h"

// A list of players or tribes of which one can be selected. Rows are used again.
class PeopleTable : public engine::Component
{
public:
    void Show(const PeopleRow::Content& heads, const std::vector<PeopleRow::Content>& rows); // selects none
    void Select(int row); // the selected one again, or -1: none
    engine::Event<int> selected;
    void Unselect(); // tells nobody
    bool hasNew() const;

    void Describe(engine::Fields& fields) override { fields("heads", heads)("rowTemplate", rowTemplate)("root", root); }

private:
    engine::Ref<PeopleRow> heads, rowTemplate;
    engine::Ref<engine::SceneObject> root;
    std::vector<engine::Ref<PeopleRow>> rows;
    std::vector<engine::Connection> clicks;
    int current = -1;
};
