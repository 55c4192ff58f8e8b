#pragma once

#include "practice/Listener.h"
#include "practice/Recipe.h"
#include "practice/Tribe.h"

namespace practice
{

// One guest: what it is shown of the world, and what its player does there.
class Visit
{
public:
    Visit(World& world, Workshop& workshop, Tribe& tribe, std::shared_ptr<Link> link)
        : world(world), workshop(workshop), tribe(tribe), link(std::move(link))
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
    void Leave();              // the character stays, in case the player comes back

    Id character = 0; // none before the join and after the end
    std::string token;

private:
    using Error = zell::servermsg::EActionError;

    void End();
    void LookAround(); // when the character has come to another block
    void ShowGround(TilePosition block);
    void ShowThings(const std::vector<Thing*>& things);
    bool Sees(const Thing& thing) { return blocks.contains(Key(BlockOf(world.PlaceOf(thing)))); }
    static std::pair<int, int> Key(TilePosition block) { return {block.x, block.y}; }

    Error Walk(Thing& self, const zell::clientmsg::FollowPath& command);
    void Make(Thing& self, const zell::clientmsg::PlayerAction& command, zell::servermsg::ActionMetaT& meta);
    void Say(Thing& self, const std::string& text);
    void Name(Thing& self, const zell::clientmsg::PlayerName& command);
    Error PickUp(Thing& self, Id id);
    Error Drop(Thing& self, Id id, TilePosition tile);
    Error Deposit(Thing& self, Id container, Id item);
    Error Eat(Thing& self, Id food);
    Error Wear(Thing& self, Id clothing);
    Error Mount(Thing& self, Id mount);
    void Wish(Thing& self, const std::string& text);
    bool Reaches(const Thing& self, Id target);

    World& world;
    Workshop& workshop;
    Tribe& tribe;
    std::shared_ptr<Link> link;
    TilePosition centre{1, 1};            // the block in the middle of what it sees; at first none
    std::set<std::pair<int, int>> blocks; // the ground that the guest knows
    std::set<Id> known;                   // what it knows of what is there
    double sinceStats = 0;
    bool news = false; // something is waiting for its commit
};

} // namespace practice
