#pragma once

#include "engine/base/Standard.h"

namespace Data
{

enum class CurrencyCategory
{
    Survival,
    Prosperity,
    Culture
};

// The three kinds of merit in the game: what a tribe earns and pays for its technology, a player's medals, the
// reward of a mission. Any amount may be negative.
struct GeneralCurrency
{
    int32_t survival = 0, prosperity = 0, culture = 0;

    static const GeneralCurrency zero;

    void Reset() { *this = {}; }

    int32_t GetValue(CurrencyCategory category) const
    {
        switch (category)
        {
            case CurrencyCategory::Survival: return survival;
            case CurrencyCategory::Prosperity: return prosperity;
            case CurrencyCategory::Culture: return culture;
        }
        throw std::out_of_range(fmt::format("unhandled category {}", int(category)));
    }

    template <typename Fields>
    void Describe(Fields& fields)
    {
        fields(NAMED(survival, prosperity, culture));
    }

    bool operator==(const GeneralCurrency&) const = default;

    // Whether every amount is. Of two values, neither need be the smaller one.
    bool operator<=(const GeneralCurrency& other) const
    {
        return survival <= other.survival && prosperity <= other.prosperity && culture <= other.culture;
    }
    bool operator>=(const GeneralCurrency& other) const { return other <= *this; }

    GeneralCurrency operator-(const GeneralCurrency& other) const
    {
        auto subtract = [](int32_t a, int32_t b) { return int32_t(uint32_t(a) - uint32_t(b)); }; // may wrap
        return {subtract(survival, other.survival), subtract(prosperity, other.prosperity),
            subtract(culture, other.culture)};
    }
};

inline const GeneralCurrency GeneralCurrency::zero;

} // namespace Data
