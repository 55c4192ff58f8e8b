#pragma once

#include "engine/ui/LayoutGroup.h"

namespace engine
{

// Places children in cells of one size, row by row from the upper left.
class GridLayout final : public LayoutGroup
{
public:
    void Describe(Fields& fields) override;

    Vector2 cell() const { return cellSize; }
    Vector2 spacing() const { return gap; }
    const Margins& padding() const { return edges; }
    int columns() const { return fixedColumns; } // 0: as many as fit
    int rows() const { return fixedRows; }       // 0: as many as needed
    void cell(Vector2 value) { Set(cellSize, value); }
    void spacing(Vector2 value) { Set(gap, value); }
    void padding(const Margins& value) { Set(edges, value); }
    void columns(int value) { Set(fixedColumns, value); }
    void rows(int value) { Set(fixedRows, value); }

    LayoutWish Measure(Axis axis) override;
    void Arrange(Axis axis) override;

private:
    int ColumnsFor(size_t count, float width) const;

    Vector2 cellSize{100, 100}, gap{0, 0};
    Margins edges;
    Anchors align{{0, 1}, {0, 1}};
    int fixedColumns = 0, fixedRows = 0;
};

} // namespace engine
