/*
 * Declares a themed line set by direction, thickness and alpha, which are applied at each theming;
 * changing them later shows only at the next one.
 */
#pragma once

#include "client/kit/theme/SkinnableComponent.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"

// A line between the elements of a row or a column.
class SkinnableSeparator : public SkinnableComponent
{
public:
    // The way the line itself runs: a horizontal one parts the elements of a column.
    enum SeparatorDirection : int
    {
        Horizontal,
        Vertical
    };

    void Describe(engine::Fields& fields) override;
    void OnSkinComponent(const ThemeData& theme) override;

private:
    engine::Ref<engine::Image> image;
    engine::Ref<engine::LayoutElement> layout;
    SeparatorDirection direction = Horizontal;
    ThemeData::SeparatorThickness thickness = ThemeData::Thin;
    // A factor on the theme colour's own alpha, not a replacement for it.
    float alpha = 1;
};
