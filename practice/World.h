#pragma once

#include "practice/Thing.h"

#include <random>

namespace practice
{

// Everything on the island, how it moves and lives, and what has changed since the guests were last told.
class World
{
public:
    struct Pace
    {
        double secondsAYear = 12;
        double secondsAMeal = 15; // until a point of food is gone
    };

    World(const Catalogue& catalogue, Pace pace);

    void Pass(double seconds);
    void Age(double seconds); // what changes by itself: crops, fires, what hangs over them

    // --- Things
    Thing& Add(const Type& type, Id parent);
    Thing* Find(Id id);
    void Remove(Thing& thing);                       // with all that it holds
    std::vector<Thing*> HeldBy(const Thing& holder); // in hands, on the body or inside, and what is in there
    Thing& Become(Thing& thing, const Type& type);   // for another object than it was, a new thing in its place
    void Put(Thing& thing, Id parent); // takes it from wherever it was; hands and clothes are the caller's
    bool Fits(const Thing& thing, const Thing& holder);
    void Touch(const Thing& thing) { changed.insert(thing.id); }
    template <typename Call>
    void ForEach(Call call)
    {
        for (auto& [id, thing] : things)
            call(*thing);
    }

    // --- Places
    TilePosition PlaceOf(const Thing& thing);                            // of whoever holds it
    Thing* At(TilePosition tile, const std::string& layer = "object");   // one on each layer
    bool CanWalk(TilePosition tile);                                     // not counting the way there
    bool CanStep(const Type& being, TilePosition from, TilePosition to); // to a neighbour; fish do elsewhere
    bool CanCross(TilePosition tile, const std::string& wall);           // its edge to the south or west
    std::optional<TilePosition> FreeTileNear(TilePosition tile);
    Id GroundNear(TilePosition tile); // where something can be put down: the next free tile, as a parent

    // --- People
    Thing& Birth(TilePosition near);
    std::vector<TilePosition> FindWay(const Thing& walker, TilePosition to); // next to it; none when there is none
    void Go(Thing& walker, std::vector<TilePosition> path, uint16_t clientId = 0); // as far as the way is free
    void Say(Thing& speaker, std::string text);
    void Die(Thing& person, zell::objdef::EDeathReason reason);
    void Dash(Thing& person, bool dashing);
    void Sigh(Thing& person, const std::string& because); // one of content/practice
    void Wound(Thing& person, const std::string& by);
    void Revive(Thing& person);
    static constexpr float tooCold = -20, tooHot = 50;

    struct Mark
    {
        TilePosition place;
        std::string name;
    };
    void MarkHome(const Thing* place); // everybody's compass points there; none: nowhere
    std::optional<Mark> home;

    // What the guests have to be told. Emptied by whoever tells them.
    std::set<Id> changed;
    std::vector<Id> removed;
    std::set<std::pair<int, int>> changedGround; // blocks, by their first tile
    std::vector<Id> dead;                        // people

    const Catalogue& catalogue;
    Pace pace;
    std::mt19937 random{7}; // the same island every time

private:
    void Grow();
    void Populate();
    void Step(Thing& walker, double seconds);
    void Live(Thing& person, double seconds);
    void Feel(Thing& person, double seconds); // warmth and wounds
    void GrowUp(Thing& person);
    static float AgeOf(const Type& person); // at which people begin to look so
    void StepAside(Thing& being);
    void Roam(Thing& animal);
    void Accompany(Thing& companion);
    void Occupy(const Thing& thing, bool there);
    void Unlink(Thing& thing);

    std::map<Id, std::unique_ptr<Thing>> things;
    std::map<std::string, std::unordered_map<TilePosition, Id, TilePositionHash>> occupied; // by layer
    Id lastId = 1000;
    uint32_t lastStamp = 0;
    double sinceThoughts = 0; // animals and companions decide once a second
};

// The eight-by-eight block of a tile, by its first tile. The ground and what is on it travel in such blocks.
inline TilePosition BlockOf(TilePosition tile) { return {tile.x & ~7, tile.y & ~7}; }

// In tiles, a diagonal step counting as one.
inline int Distance(TilePosition a, TilePosition b) { return std::max(std::abs(a.x - b.x), std::abs(a.y - b.y)); }

} // namespace practice
