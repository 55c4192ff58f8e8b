#pragma once

#include "practice/Hands.h"

namespace practice
{

// Lets people make things by the recipes. Great works grow on a building site, one go after another.
class Workshop
{
public:
    using Error = zell::servermsg::EActionError;

    Workshop(World& world, Hands& hands) : world(world), hands(hands), recipes(world.catalogue.recipes) {}

    // The target is a thing or a tile within reach. What came of it is in "made".
    Error Make(Thing& self, int recipe, Id target);
    const Type* made = nullptr;
    int madeCount = 0;
    bool broke = false; // the tool, at last

private:
    // What the hands hold for a recipe.
    struct Held
    {
        Thing *tool = nullptr, *tool2 = nullptr, *part1 = nullptr, *part2 = nullptr, *container = nullptr;
    };
    Thing* WhatIsMeant(Thing* thing, const std::string& name);
    std::optional<Held> FindHeld(const Thing& self, const Recipe& recipe, const Thing* target);
    bool HasRoom(const Recipe& recipe, const Thing* target, TilePosition tile);
    bool FinishSite(int recipe, Id target, TilePosition tile);

    // Everything is there: carries the recipe out.
    void Carry(const Recipe& recipe, Thing& self, Held held, Thing* target, TilePosition tile);
    Error Heat(const Recipe& recipe, Thing& part, Thing& fire);
    Error Dye(Thing& target, Thing& dye);
    void Fill(Thing& container, const Type& content, int volume);
    void Give(Thing& self, const Type& type, int stack);
    void Leave(Thing& target, const Recipe& recipe); // nothing, when there is no remain
    void Wear(Thing* tool, int wear);

    World& world;
    Hands& hands;
    const std::vector<Recipe>& recipes;
};

} // namespace practice
