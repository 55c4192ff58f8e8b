#pragma once

#include "practice/Accounts.h"
#include "practice/Blessings.h"
#include "practice/Missions.h"
#include "practice/Technology.h"
#include "practice/World.h"

namespace practice
{

// The players and what they have in common beyond the island: chat, missions, technology and blessings.
class Tribe
{
public:
    Tribe(const Catalogue& catalogue, Accounts& accounts, const Clock& clock);

    void Welcome(const Thing& newcomer, const Accounts::Player& player,
        const std::string& joinToken); // tells it everything, and the others of it
    void Leave(Id character);
    void EndLife(const Thing& dead);
    schema::Bytes LookBack(const Thing& dead); // on its life
    void Promote(Id character, EPlayerRole role);
    void Ban(Id character) { accounts.Ban(members[character].account); }
    bool IsMember(Id character) const { return members.contains(character); }
    EPlayerRole RoleOf(Id member) const { return members.at(member).account.role; }
    zell::servermsg::VillageT Describe() const;
    Id home = 0; // the place where new people appear

    bool Pay(Id character, int soulPoints); // false when it has too few
    static constexpr int travelCost = 5, reviveCost = 10;

    // Tells one, or everybody, a notice of content/practice or a text, filled with the name of a thing.
    void Notice(Id to, const std::string& notice, const std::string& thing = "");

    void Adopt(Id parent, const Thing& child); // who takes up a baby may name it
    void Mute(Id character);                   // or lets it write again
    bool IsMuted(Id character) const { return members.at(character).muted; }
    void Rename(const Thing& person); // the others read its names

    // --- What players do
    void Say(const Thing& speaker, const std::string& text);
    void Make(const Thing& maker, const Type& type, int count);
    void Gain(const Thing& worker, const Type& type, int count); // made or only taken: counts for missions
    void Train(const Thing& worker, const Recipe& recipe);       // counts for skills and technology
    void Eat(Id eater, const Type& food);
    void Accomplish(const Thing& carrier);                          // its missions, at once
    bool FinishPart(const Thing& learner, const std::string& part); // of the tutorial, which takes one mission
    void Bless(Id character, const zell::blessing::BlessingDefT& blessing);
    bool HasReward(const Thing& person) const; // for its age
    void GiveReward(Id character, bool boosted);

    Technology& TechnologyOf(Id character); // of the tribe on whose behalf it came

    News news;
    Missions missions;
    Blessings blessings;

private:
    struct Member
    {
        Accounts::Player account;
        zell::servermsg::groupchat::OwnerUpdatedT speaker; // as the others know it: each life is another speaker
        bool present = true, muted = false;
        int rewards = 0;              // claimed so far
        Data::GeneralCurrency medals; // of this life, as all that follows
        std::map<zell::objdef::ESkillType, int> experience;
        bool accomplished = false; // a mission, and not yet rewarded with the end of a part
        std::string part;          // of the tutorial, done
        std::map<std::string, int> foods, creations;
    };
    void Reward(const Missions::Mission& mission);
    void TellProfile(Id to);
    void TellRewards(Id to);
    void TellSpeaker(Id to, const Member& member);
    void TellPresent();

    int LevelOf(int experience) const;
    std::vector<Accounts::Skill> SkillsOf(const Member& member) const; // with those of former lives
    static int Progress(const Member& member, const Thing& self, const std::string& quest);

    const Catalogue& catalogue;
    Accounts& accounts;
    std::map<Id, Member> members;
    std::map<int, Technology> technologies;                    // by tribe
    std::deque<zell::servermsg::groupchat::RecordAddedT> chat; // the newest lines
    std::set<std::string> known;                               // what it has made
    uint64_t end = blessings.Now() + 30 * 86'400'000ull;       // of its time
};

} // namespace practice
