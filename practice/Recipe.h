#pragma once

#include "practice/World.h"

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
    int resultStack = 1;
    int wear = 1;
    float cost = 0;
    int range = 1;

    static std::vector<Recipe> ReadAll(const zell::action::ActionDefinitionsT& definitions); // by their ids
};

// Lets people make things by the recipes.
class Workshop
{
public:
    explicit Workshop(World& world) : world(world), recipes(Recipe::ReadAll(world.catalogue.actions)) {}

    // The target is a thing or a tile within reach. What came of it is in "made".
    zell::servermsg::EActionError Make(Thing& self, int recipe, Id target);
    const Type* made = nullptr;
    int madeCount = 0;

    // Onto the same in a hand, into an empty hand, or onto the ground.
    void Give(Thing& self, const std::string& name, int stack);

private:
    // What the hands hold for a recipe.
    struct Held
    {
        Thing *tool = nullptr, *tool2 = nullptr, *part1 = nullptr, *part2 = nullptr, *container = nullptr;
    };
    Thing* WhatIsMeant(Thing* thing, const std::string& name);
    std::optional<Held> FindHeld(const Thing& self, const Recipe& recipe, const Thing* target);
    void Carry(const Recipe& recipe, Thing& self, Held held, Thing* target, TilePosition tile);
    void Leave(Thing& target, const std::string& remain); // nothing, when there is no remain
    void Fill(Thing& container, const Type& content);
    void Use(Thing* thing, int count = 1);
    void Wear(Thing* tool, int wear);

    World& world;
    const std::vector<Recipe> recipes;
};

} // namespace practice
