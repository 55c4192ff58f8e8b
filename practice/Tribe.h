#pragma once

#include "practice/Accounts.h"
#include "practice/World.h"

namespace practice
{

// What the players have in common beyond the island: chat, missions, technology and blessings; and what the server
// keeps of each player.
class Tribe
{
public:
    using Error = zell::servermsg::EActionError;

    Tribe(const Catalogue& catalogue, Accounts& accounts);

    void Welcome(const Thing& newcomer, const Accounts::Player& player); // tells it everything, and the others of it
    void Leave(Id character);
    void EndLife(const Thing& dead);
    schema::Bytes LookBack(const Thing& dead); // on its life
    void Promote(Id character, EPlayerRole role);
    void Ban(Id character) { banned.insert(members[character].account.account); }
    bool IsBanned(const Accounts::Player& player) const { return banned.contains(player.account); }
    EPlayerRole RoleOf(Id character) { return members[character].account.role; }
    zell::servermsg::VillageT Describe() const;
    Id home = 0; // the place where new people appear

    bool Pay(Id character, int soulPoints); // false when it has too few
    static constexpr int travelCost = 5, reviveCost = 10;

    // Tells one, or everybody, a notice of content/practice or a text, filled with the name of a thing.
    void Notice(Id to, const std::string& notice, const std::string& thing = "");

    void Adopt(Id parent, const Thing& child); // who takes up a baby may name it
    void Mute(Id character);                   // or lets it write again
    void Rename(const Thing& person);          // the others read its names

    // --- What players do
    void Say(const Thing& speaker, const std::string& text);
    void Make(const Thing& maker, const Type& type, int count); // counts for missions
    void Train(const Thing& worker, const Recipe& recipe);      // counts for skills and technology
    void Eat(Id eater, const Type& food);
    Error TakeOnMission(const Thing& carrier, const std::string& name);
    Error AbandonMission(const Thing& carrier, int id);
    void Accomplish(const Thing& carrier);                          // its missions, at once
    bool FinishPart(const Thing& learner, const std::string& part); // of the tutorial, which takes one mission
    void Learn(Id maker, int amount);
    Error SelectTechnology(Id character, const zell::tech::TechNodeSelection& selection);
    Error RequestBlessing(Id character, int id);
    void EndBlessings();               // those whose time is over
    void HastenBlessings(int seconds); // as if so much time had passed
    Error ClaimReward(const Thing& claimer);

    // What is to be told, and to whom; 0: everybody. Emptied by whoever tells it.
    std::vector<std::pair<Id, schema::Bytes>> news;

private:
    std::set<int> banned; // accounts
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
        std::string technology;    // what it works on
        std::map<std::string, int> foods, creations;
        std::vector<zell::blessing::BlessingObj> blessings;
    };
    struct Mission
    {
        const zell::mission::MissionDefT* definition;
        std::vector<int> counts;
        std::set<Id> carriers;
    };
    void Reward(const Mission& mission);
    using CarrierAction = zell::mission::EMissionCarrierAction;

    template <typename Record>
    void Tell(Id to, const Record& record);
    void TellProfile(Id to);
    void TellRewards(Id to);
    void TellBlessings(Id to, zell::blessing::EBlessingType type);
    template <typename Change>
    void ChangeBlessings(const Change& change);
    void TellMission(Id to, int id, const Thing* carrier, CarrierAction action, bool accomplished = false);
    void TellSpeaker(Id to, const Member& member);
    void TellPresent();
    void TellTechnology(Id to);
    void TellSelection(Id to, Id character);
    bool IsLearnt(const zell::tech::TechNodeDefT& node) const;
    std::vector<const zell::tech::TechNodeDefT*> OpenTechnology() const;

    int LevelOf(int experience) const;
    std::vector<Accounts::Skill> SkillsOf(const Member& member) const; // with those of former lives
    static int Progress(const Member& member, const Thing& self, const std::string& quest);

    const Catalogue& catalogue;
    Accounts& accounts;
    std::map<Id, Member> members;
    std::map<int, Mission> missions;
    int lastMission = 0;
    zell::objdef::ETechAge age;
    std::map<std::string, int> learnt; // of this age, so far
    std::vector<zell::blessing::BlessingObj> blessings;
    std::set<std::string> known; // what it has made
    uint64_t end;                // of its time
};

} // namespace practice
