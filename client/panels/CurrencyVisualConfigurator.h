/*
 * Keeps an icon and a colour for each listed currency category and looks them up by category.
 */
#pragma once

#include "client/contracts/GeneralCurrency.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Fields.h"

// How the three kinds of merit look: content/CurrencyVisuals.xml.
struct CurrencyVisualConfigurator
{
    struct CurrencyVisual
    {
        Data::CurrencyCategory category{};
        engine::Sprite icon;
        engine::Color color;
        void Describe(engine::Fields& fields) { fields(NAMED(category, icon, color)); }
    };
    std::vector<CurrencyVisual> visuals;

    void Describe(engine::Fields& fields) { fields("visual", visuals); }

    // The first entry of a category wins. A category without one throws, also through GetIcon and
    // GetColor. The reference points into visuals, so it is good only while that list stays
    // unchanged.
    const CurrencyVisual& Find(Data::CurrencyCategory category) const
    {
        auto found = std::ranges::find(visuals, category, &CurrencyVisual::category);
        if (found == visuals.end())
            throw std::out_of_range(fmt::format("nothing says how the currency {} looks", int(category)));
        return *found;
    }
    const engine::Sprite& GetIcon(Data::CurrencyCategory category) const { return Find(category).icon; }
    const engine::Color& GetColor(Data::CurrencyCategory category) const { return Find(category).color; }
};
