#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Element.h"
#include "engine/ui/LineLayout.h"

// Switches from an element's column to its row where the screen is too low for the column.
class LowScreenRow : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields("screenHeight", screenHeight); }
    void OnAfterFrame() override
    {
        bool low = engine::Element::Of(object().GetInParents<engine::Canvas>()->root()).size().y < screenHeight;
        Get<engine::VerticalLayout>()->enabled(!low);
        Get<engine::HorizontalLayout>()->enabled(low);
    }

private:
    float screenHeight = 0; // in units of the interface; lower ones count as low
};
