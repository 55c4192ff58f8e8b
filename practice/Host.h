#pragma once

#include "practice/Anybody.h"
#include "practice/Settings.h"
#include "practice/Visit.h"

namespace practice
{

// The world with all its visits, whatever carries the messages. Whoever has it turns its clock.
class Host
{
public:
    Host(const Settings& settings, Mischief& mischief);

    static constexpr std::chrono::milliseconds interval{50};
    void Tick(); // so much time has passed
    void Welcome(std::shared_ptr<Link> link);

private:
    void Hear(Link& link, Visit& visit, const schema::Bytes& bytes);
    void CheckAccounts();
    void Join(Visit& visit, const zell::clientmsg::Join& join);
    void Tell(const zell::servermsg::ActionMetaT* cause);

    Mischief& mischief;
    Catalogue catalogue;
    World world;
    Anybody anybody;
    Accounts& accounts;
    Tribe tribe;
    std::string wishes;
    int ticks = 0;
    std::vector<std::shared_ptr<Visit>> visits;
    std::map<std::pair<int, int>, Id> characters; // by tribe and account
};

} // namespace practice
