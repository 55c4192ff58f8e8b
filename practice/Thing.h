#pragma once

#include "client/contracts/IdentifierUtils.h"
#include "practice/Catalogue.h"

namespace practice
{

using Id = uint64_t; // of a thing or, with the top bit set, of a tile; 0: none

// A way across the island that somebody is going.
struct Walk
{
    std::vector<TilePosition> path; // still to go, from the tile that was reached last; empty while standing
    double wayDone = 0;             // seconds since that tile
    uint32_t stamp = 0;
    uint16_t clientId = 0; // how the player's client calls this walk
    bool interrupted = false;
    float speed = 3; // tiles a second
};

// What only people have. Ages are in years, which pass quickly here.
struct Person
{
    std::string firstName, lastName;
    std::string saying;  // heard once
    bool isSigh = false; // what it is saying, and not what its player has typed
    int16_t hair = 0;
    float age = 14, maxAge = 60;
    float food = 30, health = 100, stamina = 100;
    float maxHealth = 100, maxStamina = 100;
    double staminaUsed = 0;             // in the whole life
    float warmth = 0, surroundings = 0; // how warm it is, and how warm it is around; 0 is pleasant
    std::vector<std::string> wounds;    // the names of who gave them
    int bandages = 0;
    std::array<Id, 2> hands{};   // main hand, other hand
    std::array<Id, 6> clothes{}; // by EWearMode, from head on
    bool dashing = false, suspended = false;
    double resting = 0;         // seconds since it was suspended
    std::array<int, 2> steps{}; // walked, run
    bool companion = false;     // goes with the players, and never ages or hungers
    double dying = 0;           // seconds since it had no health left; it can still be called back
    zell::objdef::EDeathReason death{};
    double deadFor = 0;

    static constexpr float maxFood = 40;
    float exhaustion() const { return std::clamp((warmth - 30) / 100, 0.0f, 1.0f); } // by heat: slower breath
    bool alive() const { return death == zell::objdef::EDeathReason::none; }
};

// Anything on the island: a stone, a tree, a deer, a woman.
struct Thing
{
    Id id = 0;
    const Type* type = nullptr;
    Id parent = 0;             // the tile it is on, or who holds or contains it
    int source = 0, stack = 1; // of a fluid, the stack is its volume
    int durability = 0;
    uint32_t colours = 0;                   // four bits each, the first lowest
    const Type* next = nullptr;             // what time makes of it
    std::optional<double> secondsLeft = {}; // until then; without a next it is gone
    std::vector<Id> contents;
    std::vector<Id> riders;       // of an animal
    std::string name;             // that people have given to a place
    std::optional<Walk> walk;     // animals and people
    std::optional<Person> person; // people

    // Of a building site: what is worked on, by which action, and the share that is done. Of a spirit wind: whom it
    // takes where.
    Id attached = 0;
    int recipe = 0;
    float progress = 0;
    Id destination = 0;
};

} // namespace practice
