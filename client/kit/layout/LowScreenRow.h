#pragma once

#include "engine/draw/Screen.h"
#include "engine/ui/LineLayout.h"

// Switches from an element's column to its row where the screen is too low for the column.
class LowScreenRow : public engine::Component
{
public:
    void OnCreate() override
    {
        Listen(engine::Screen::changed, &LowScreenRow::Arrange);
        Arrange();
    }

private:
    void Arrange()
    {
        Get<engine::VerticalLayout>()->enabled(!engine::Screen::low());
        Get<engine::HorizontalLayout>()->enabled(engine::Screen::low());
    }
};
