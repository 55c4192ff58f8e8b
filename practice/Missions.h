#pragma once

#include "practice/Catalogue.h"
#include "practice/Clock.h"
#include "practice/News.h"

namespace practice
{

// What some of the tribe have set out to make together.
class Missions
{
public:
    using Error = zell::servermsg::EActionError;

    struct Mission
    {
        const zell::mission::MissionDefT* definition;
        std::vector<int> counts;
        std::set<Id> carriers;
        uint64_t end; // in milliseconds of Unix time
    };

    Missions(const Catalogue& catalogue, News& news, const Clock& clock)
        : catalogue(catalogue), news(news), clock(clock)
    {
    }

    void TellAll(Id newcomer);
    Error TakeOn(const Thing& carrier, const std::string& name);
    void TakeOnFirst(const Thing& carrier);
    Error Abandon(const Thing& carrier, int id);
    std::vector<Mission> End(); // those whose time is over
    void Hasten(int seconds);

    // Both return the missions that this has accomplished.
    std::vector<Mission> Count(const Thing& maker, const Type& type, int count);
    std::vector<Mission> Accomplish(const Thing& carrier); // all of its own, at once

private:
    using CarrierAction = zell::mission::EMissionCarrierAction;
    void Tell(Id to, int id, const Thing* carrier, CarrierAction action, bool accomplished = false);
    void Cancel(int id, zell::mission::EMissionCancellation reason);
    std::vector<Mission> TakeOut(const std::vector<int>& ids);

    const Catalogue& catalogue;
    News& news;
    const Clock clock;
    std::map<int, Mission> missions;
    int last = 0;
};

} // namespace practice
