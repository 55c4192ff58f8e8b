#pragma once

#include "client/lobby/members/PeopleRow.h"
#include "engine/ui/LayoutElement.h"

// A list of players or tribes of which one can be selected. It may be long: only what is seen of it has rows, which are
// used again while it is scrolled.
class PeopleTable : public engine::Component
{
public:
    void Show(const PeopleRow::Content& heads, std::vector<PeopleRow::Content> lines); // selects none
    void Select(int line); // the selected one again, or -1: none
    engine::Event<int> selected;
    void Unselect(); // tells nobody
    bool hasNew() const;
    size_t size() const { return lines.size(); }

    void Describe(engine::Fields& fields) override;
    void OnAfterFrame() override { ShowSeenLines(); }

private:
    struct Span
    {
        int begin = 0, end = 0;
        bool operator==(const Span&) const = default;
    };
    Span SeenLines() const;
    void ShowSeenLines();
    void AddRow();
    PeopleRow* RowOf(int line) const; // none while it is out of sight

    engine::Ref<PeopleRow> heads, rowTemplate;
    engine::Ref<engine::LayoutElement> root; // as high as all lines
    float rowHeight = 56;
    std::vector<std::string> headTexts;
    std::vector<PeopleRow::Content> lines;
    std::vector<engine::Ref<PeopleRow>> rows; // line n has row n modulo their number
    std::vector<engine::Connection> clicks;
    Span seen;
    int current = -1;
};
