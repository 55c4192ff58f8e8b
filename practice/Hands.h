#pragma once

#include "practice/World.h"

namespace practice
{

// What hands do without a recipe: take things up, put them down or into others, fill and pour, feed, dress, ride.
class Hands
{
public:
    using Error = zell::servermsg::EActionError;

    explicit Hands(World& world) : world(world) {}

    Error PickUp(Thing& self, Thing& thing);  // all of it, against what the hand has when both are full
    Error TakeOut(Thing& self, Thing& thing); // one of a stack, something out of a container, a fluid into a held one
    Error Drop(Thing& self, Thing& thing, TilePosition tile);
    Error PutInto(Thing& self, Thing& thing, Thing& target); // or onto a stack
    Error Feed(Thing& food, Thing& eater);                   // or bandage
    Error Wear(Thing& self, Thing& piece);
    Error SwapClothes(Thing& self, Thing& wardrobe);
    Error Mount(Thing& self, Thing& mount);

    // Onto the same in a hand, into an empty hand or into what a hand holds. False when there is no room.
    bool Take(Thing& self, Thing& thing);
    // The thing itself, or its only content: a bowl of soup is meant as soup.
    Thing& Content(Thing& thing);
    void Use(Thing& thing, int count = 1);

private:
    Id* FreeHand(Person& person, const Thing& thing);
    bool Join(Thing& thing, Thing& stack);
    bool Pour(Thing& from, Thing& into);

    World& world;
};

} // namespace practice
