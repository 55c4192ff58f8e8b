#pragma once

#include "engine/draw/Screen.h"
#include "engine/ui/GridLayout.h"

// Gives a grid so many columns on an upright screen, and more on a lying one; its cells share the width.
class GridCellResizer : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(portraitCols, landscapeCols, cellScaler)); }
    void OnAfterFrame() override
    {
        float width = Get<engine::Element>()->size().x;
        int columns = engine::Screen::upright() ? portraitCols : landscapeCols;
        auto& grid = *Get<engine::GridLayout>();
        if (std::exchange(lastWidth, width) == width && grid.columns() == columns)
            return;
        float room = width - grid.padding().left - grid.padding().right - grid.spacing().x * float(columns - 1);
        grid.columns(columns);
        grid.cell({cellScaler * room / float(columns), grid.cell().y});
    }

private:
    int portraitCols = 2, landscapeCols = 4;
    float cellScaler = 1;
    float lastWidth = 0;
};
