#pragma once

#include "engine/scene/Fields.h"

// How the rows of a list differ: the selected one, and every second one for the eye to follow. Rows without a colour
// here have no background.
struct SelectableColorScheme
{
    engine::Color normalBackgroundColor, normalTextColor, selectedBackgroundColor, selectedTextColor;

    engine::Color BackgroundOf(int row, bool selected) const
    {
        return selected ? selectedBackgroundColor : row % 2 == 1 ? normalBackgroundColor : engine::Color::clear;
    }
    const engine::Color& TextOf(bool selected) const { return selected ? selectedTextColor : normalTextColor; }

    void Describe(engine::Fields& fields)
    {
        fields(NAMED(normalBackgroundColor, normalTextColor, selectedBackgroundColor, selectedTextColor));
    }
};
