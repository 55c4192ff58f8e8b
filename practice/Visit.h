#pragma once

#include "practice/Listener.h"
#include "practice/Recipe.h"

namespace practice
{

// One guest: what it is shown of the world, and what its player does there.
class Visit
{
public:
    Visit(World& world, Workshop& workshop, std::shared_ptr<Link> link)
        : world(world), workshop(workshop), link(std::move(link))
    {
    }

    // Lets the player in as the given character and shows everything around it.
    void Join(Thing& character);
    void Refuse(int reason);

    // Does what the player wants and says what came of it.
    zell::servermsg::ActionMetaT Obey(const zell::ClientMsg& message);

    // Shows what has changed, as far as it can be seen from here, and commits it.
    void Show(const zell::servermsg::ActionMetaT* cause);
    void Pass(double seconds); // small news of the own character, and the end of its life
    void End();

    Id character = 0; // none before the join and after the end
    std::string token;

private:
    using Error = zell::servermsg::EActionError;

    void LookAround();
    void ShowGround(TilePosition block);
    void ShowThings(const std::vector<Thing*>& things);
    bool Sees(const Thing& thing) { return blocks.contains(Key(BlockOf(world.PlaceOf(thing)))); }
    static std::pair<int, int> Key(TilePosition block) { return {block.x, block.y}; }

    Error Walk(Thing& self, const zell::clientmsg::FollowPath& command);
    Error PickUp(Thing& self, Id id);
    Error Drop(Thing& self, Id id, TilePosition tile);
    Error Deposit(Thing& self, Id container, Id item);
    Error Eat(Thing& self, Id food);
    Error Wear(Thing& self, Id clothing);
    bool Reaches(const Thing& self, Id target);

    World& world;
    Workshop& workshop;
    std::shared_ptr<Link> link;
    std::set<std::pair<int, int>> blocks; // the ground that the guest knows
    std::set<Id> known;                   // what it knows of what is there
    double sinceStats = 0;
    bool news = false; // something is waiting for its commit
};

} // namespace practice
