#pragma once

#include "practice/Listener.h"
#include "practice/Tribe.h"
#include "practice/Workshop.h"

namespace practice
{

// One guest: what it is shown of the world, and what its player does there.
class Visit
{
public:
    Visit(World& world, Tribe& tribe, std::shared_ptr<Link> link, Mischief& mischief)
        : world(world), tribe(tribe), link(std::move(link)), mischief(mischief)
    {
    }

    // Lets the player in as the given character and shows everything around it.
    void Join(Thing& character, const Accounts::Player& player);
    void Refuse(int reason);

    void WishAll(const std::string& wishes); // separated by ";"

    // Does what the player wants and says what came of it.
    zell::servermsg::ActionMetaT Obey(const zell::ClientMsg& message);

    // Shows what has changed, as far as it can be seen from here, and commits it.
    void Show(const zell::servermsg::ActionMetaT* cause);
    void Pass(double seconds); // small news of the own character, and the end of its life
    void Leave();              // the character stays, in case the player comes back

    Id character = 0; // none before the join and after the end
    int account = 0;
    std::string token, joinToken;
    int wantedTribe = 0;

private:
    using Error = zell::servermsg::EActionError;

    void End();
    void LookAround(); // when the character has come to another block
    void ShowGround(TilePosition block);
    void ShowThings(const std::vector<Thing*>& things);
    bool Sees(const Thing& thing) { return blocks.contains(Key(BlockOf(world.PlaceOf(thing)))); }
    static std::pair<int, int> Key(TilePosition block) { return {block.x, block.y}; }

    template <typename Record>
    void TellWhenNew(const Record& record);
    void TellSurroundings(const Thing& self);

    // In Commands.cpp
    Error Obey(const zell::ClientMsg& message, Thing& self, zell::servermsg::ActionMetaT& meta);
    Error Reaches(const Thing& self, const Thing& thing);
    Error Walk(Thing& self, const zell::clientmsg::FollowPath& command);
    Error Travel(Thing& self, const zell::clientmsg::Teleport& command);
    Error Make(Thing& self, const zell::clientmsg::PlayerAction& command, zell::servermsg::ActionMetaT& meta);
    Error Eat(Thing& self, const zell::clientmsg::PlayerEat& command, zell::servermsg::ActionMetaT& meta);
    Error Pay(Thing& self, zell::clientmsg::ERequestCostType cost, int soulPoints);
    Error Revive(Thing& self, zell::clientmsg::ERequestCostType cost);
    Error ClaimReward(Thing& self, const zell::clientmsg::ClaimReward& command);
    Error Bless(Thing& self, const zell::clientmsg::RequestBlessing& command);
    Error Ban(const zell::clientmsg::BanPlayer& command);
    Error Name(Thing& self, const zell::clientmsg::PlayerName& command);
    Error Mark(Thing& place, const std::string& mark);
    Error Say(Thing& self, const std::string& text);
    Error Receive(const zell::clientmsg::PlayerReport& report);
    Error Wish(Thing& self, const std::string& text); // in Wishes.cpp
    void Teach(zell::clientmsg::Message done);

    World& world;
    Hands hands{world};
    Workshop workshop{world, hands};
    Tribe& tribe;
    std::shared_ptr<Link> link;
    Mischief& mischief;                   // everybody's
    TilePosition centre{1, 1};            // the block in the middle of what it sees; at first none
    std::set<std::pair<int, int>> blocks; // the ground that the guest knows
    std::set<Id> known;                   // what it knows of what is there
    std::map<int, schema::Bytes> told;    // the last of each kind of news that is told when it is new
    double sinceStats = 0;
    std::optional<double> sinceLastPart;       // of the tutorial, in seconds
    Id guidepost = 0;                          // for whoever is in the first part
    std::set<zell::clientmsg::Message> learnt; // what it has done there
    bool dying = false;                        // and has been asked whether to come back
    bool news = false;                         // something is waiting for its commit
};

} // namespace practice
