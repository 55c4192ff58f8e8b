/*
 * Maps a tech level to the first listed age whose number it reaches, so the list must run from the
 * highest number down; lower levels fall to the Stone Age.
 */
#pragma once

#include "client/contracts/Age.h"
#include "client/contracts/TechLevel.h"

struct AgeUtils
{
    // The age that a level belongs to.
    static Age GetAge(TechLevel techLevel)
    {
        if (techLevel == TechLevel::None)
            return Age::None;
        for (Age age : {Age::BonusAge, Age::IronAge, Age::BronzeAge})
            if (int(techLevel) >= int(age))
                return age;
        return Age::StoneAge;
    }
};
