#pragma once

#include "engine/ui/GridLayout.h"

// Keeps the cells of a one-line grid square: as high as the line, or smaller when there are many.
class GridScalar : public engine::Component
{
public:
    void OnStart() override { Resize(); }
    void OnAfterFrame() override
    {
        if (room != Get<engine::Element>()->size() || count != int(object().children().size()))
            Resize();
    }

private:
    void Resize()
    {
        auto& grid = *Get<engine::GridLayout>();
        room = Get<engine::Element>()->size();
        count = int(object().children().size());
        int shown = int(grid.elements().size());
        float taken = grid.padding().left + grid.padding().right + grid.spacing().x * float(shown - 1);
        float side = room.y;
        if (shown > 0 && room.x < side * float(shown) + taken)
            side = (room.x - taken) / float(shown);
        grid.cell(engine::Vector2(std::max(side, 0.f)));
    }

    engine::Vector2 room{-1, -1};
    int count = 0;
};
