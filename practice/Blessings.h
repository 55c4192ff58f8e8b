#pragma once

#include "practice/Catalogue.h"
#include "practice/Clock.h"
#include "practice/News.h"

namespace practice
{

// What makes life easier for a while, for the whole tribe or for one.
class Blessings
{
public:
    Blessings(const Catalogue& catalogue, News& news, const Clock& clock)
        : catalogue(catalogue), news(news), clock(clock)
    {
    }

    void TellAll(Id newcomer);
    const zell::blessing::BlessingDefT* Find(Id character, int id); // none when it can't have it now
    void Give(Id character, const zell::blessing::BlessingDefT& blessing);
    void End();                        // those whose time is over
    bool Strengthen(Thing& character); // as its blessings say; whether that has changed it
    void Hasten(int seconds);          // as if so much time had passed

    // What is left of its own when a character dies waits, paused, for whoever inherits it and goes on with it for
    // nothing.
    void Pause(Id dead);
    void Inherit(Id heir, Id dead);
    bool IsPaused(Id character, const zell::blessing::BlessingDefT& blessing);

    uint64_t Now() const { return Milliseconds(clock); }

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
