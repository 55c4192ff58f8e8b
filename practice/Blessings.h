#pragma once

#include "practice/Catalogue.h"
#include "practice/News.h"

namespace practice
{

// What makes life easier for a while, for the whole tribe or for one.
class Blessings
{
public:
    using Clock = std::function<std::chrono::system_clock::time_point()>;

    Blessings(const Catalogue& catalogue, News& news, const Clock& clock)
        : catalogue(catalogue), news(news), clock(clock)
    {
    }

    void TellAll(Id newcomer);
    const zell::blessing::BlessingDefT* Find(Id character, int id); // none when it can't have it now
    void Give(Id character, const zell::blessing::BlessingDefT& blessing);
    void End();               // those whose time is over
    void Hasten(int seconds); // as if so much time had passed

    uint64_t Now() const; // in milliseconds, as the messages tell time

private:
    using Active = std::vector<zell::blessing::BlessingObj>;
    void Tell(Id to, zell::blessing::EBlessingType type);
    Active& ActiveFor(Id character, zell::blessing::EBlessingType type);
    bool IsOffered(Id character, const zell::blessing::BlessingDefT& blessing);
    template <typename Change>
    void ForEach(const Change& change);

    const Catalogue& catalogue;
    News& news;
    const Clock clock;
    Active common;
    std::map<Id, Active> own;
};

} // namespace practice
