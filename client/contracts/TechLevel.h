#pragma once

#include "engine/base/Standard.h"

// The ages of technology that a tribe goes through. The bonus age follows the last one and has stages of its own.
enum class TechLevel
{
    None = 0,
    stone_age_1 = 1,
    stone_age_2,
    stone_age_3,
    stone_age_4,
    stone_age_5,
    stone_age_6,
    stone_age_7,
    stone_age_8,
    stone_age_9,
    stone_age_10,
    bronze_age_1 = 11,
    bronze_age_2,
    bronze_age_3,
    bronze_age_4,
    bronze_age_5,
    bronze_age_6,
    bronze_age_7,
    bronze_age_8,
    bronze_age_9,
    bronze_age_10,
    iron_age_1 = 21,
    iron_age_2,
    iron_age_3,
    iron_age_4,
    iron_age_5,
    iron_age_6,
    iron_age_7,
    iron_age_8,
    iron_age_9,
    iron_age_10,
    bonus_age = 31,
};

// "stone_age_3"; the number for a level that there is not.
inline std::string ToText(TechLevel level)
{
    constexpr std::array ages{"stone_age", "bronze_age", "iron_age"};
    int number = int(level);
    if (level == TechLevel::None)
        return "None";
    if (level == TechLevel::bonus_age)
        return "bonus_age";
    return number > 0 && number <= 30 ? fmt::format("{}_{}", ages[size_t(number - 1) / 10], (number - 1) % 10 + 1)
                                      : std::to_string(number);
}
