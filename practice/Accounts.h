#pragma once

#include "client/contracts/EPlayerRole.h"
#include "client/contracts/GeneralCurrency.h"

namespace practice
{

// The players' accounts, as the game server needs them. The practice head server keeps them and hands this to the
// game server, which may ask from its own thread. A game server without accounts takes anybody.
class Accounts
{
public:
    virtual ~Accounts() = default;

    struct Skill
    {
        int type = 0, level = 0, experience = 0;
    };
    struct Quest // of the day
    {
        std::string name; // "years_lived", or a skill whose experience counts
        int goal = 0, progress = 0, soulPoints = 0;
    };

    // A player who comes to the game server, in the tribe that he chose.
    struct Player
    {
        int account = 0;
        std::string name;
        int tribe = 0;
        std::string techAge; // of the tribe; empty: that of the island
        EPlayerRole role = EPlayerRole::guest;
        bool openLife = false; // he has somebody there who still lives
        int lives = 0, soulPoints = 0, karma = 0;
        Data::GeneralCurrency medals;
        std::vector<Skill> skills;
        std::vector<Quest> quests;
    };
    // Who came with these tokens to this tribe, or to the first that they fit when it is 0; none when nobody has them,
    // or when he is banned from the game or from the tribe. What it answers can change while he plays, as others
    // promote, remove or ban him: ask again now and then.
    virtual std::optional<Player> Find(const std::string& token, const std::string& joinToken, int tribe = 0) = 0;

    virtual void BeginLife(const Player& player) = 0; // open until its end

    // What a life has brought, to be added to what the account has.
    struct Life
    {
        int walkSteps = 0, dashSteps = 0, karma = 0;
        double stamina = 0;
        Data::GeneralCurrency medals;
        std::vector<std::pair<std::string, int>> creations; // full names of things, and how many
        std::vector<Skill> skills;                          // their level and experience at the end
        std::vector<std::pair<std::string, int>> quests;    // by name, and how far he came
    };
    virtual void EndLife(const Player& player, const Life& life) = 0;

    // A leader has sent the player away from the tribe for good, or until the ban is lifted.
    virtual void Ban(const Player& player) = 0;

    // The player has done a part of the tutorial. Answers what he gets for it, in soul points: nothing the next time.
    virtual int FinishPart(const Player& player, const std::string& part) = 0;

    // Takes soul points from the account, or adds them when negative. False when it has too few.
    virtual bool Pay(const Player& player, int soulPoints) = 0;
};

} // namespace practice
