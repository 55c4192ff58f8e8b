#pragma once

#include "schema/Messages.h"

namespace practice
{

// One of the packaged actions, whatever its kind. What an action doesn't name stays empty.
struct Recipe
{
    zell::action::ActionType kind{};
    std::string tool, tool2;  // used, each in a hand
    std::string part1, part2; // used up
    int count1 = 1, count2 = 1;
    std::string target; // a thing; without one, the ground
    int targetCount = 1;
    std::vector<zell::data::BiomeId> biomes;
    std::string result, remain;
    std::string container; // held, takes the result
    int resultStack = 1, remainStack = 1;
    int resultVolume = 0; // of a fluid; 0: as much as there is room for
    int wear = 1;
    zell::objdef::ESkillType skill{};
    float cost = 0;
    int range = 1;
    bool dyes = false;
    bool makes() const; // what wasn't there before, rather than taking it from something

    static std::vector<Recipe> ReadAll(const zell::action::ActionDefinitionsT& definitions); // by their ids
};

} // namespace practice
