#pragma once

// The ages of a tribe, each with the number of its first TechLevel.
enum class Age
{
    None = 0,
    StoneAge = 1,
    BronzeAge = 11,
    IronAge = 21,
    BonusAge = 31,
};
