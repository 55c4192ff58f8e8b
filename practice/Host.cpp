/*
 * Runs the practice server's world and joins it to the connections. Time comes in through Tick,
 * commands through Hear; after either has changed the world, Tell shows the changes to the visits
 * and clears the records of them. A connection gets a Visit in Welcome, and a character once Join
 * accepts it. Characters are remembered by tribe and account, apart from the visits, so they
 * outlast a lost connection.
 */
#include "practice/Host.h"

#include "engine/base/Log.h"
#include "schema/Build.h"

namespace practice
{

// Members are initialised in the order the class declares them, not in the order here. The
// catalogue and accounts have to be declared before the world and tribe that are built from them.
Host::Host(const Settings& settings, Mischief& mischief)
    : mischief(mischief),
      catalogue(settings.content),
      world(catalogue, {settings.secondsAYear, settings.secondsAMeal}),
      accounts(settings.accounts ? *settings.accounts : anybody),
      tribe(catalogue, accounts, settings.now),
      wishes(settings.wishes)
{
}

void Host::Tick()
{
    // A fixed step, not measured time: a late tick still passes one interval.
    constexpr double seconds = std::chrono::duration<double>(interval).count();
    world.Pass(seconds);
    // The list is taken out and left empty first, so a death added while lives are ended waits for
    // the next tick instead of disturbing this loop.
    for (Id dead : std::exchange(world.dead, {}))
        tribe.EndLife(*world.Find(dead));
    for (auto& visit : visits)
        visit->Pass(seconds);
    tribe.blessings.End();
    for (auto& visit : visits)
        if (Thing* person = world.Find(visit->character); person && tribe.blessings.Strengthen(*person))
            world.Touch(*person);
    for (const Missions::Mission& mission : tribe.missions.End()) // who has carried it begins anew
        for (Id carrier : mission.carriers)
            if (Thing* person = world.Find(carrier); person && person->person->alive())
                tribe.missions.TakeOn(*person, mission.definition->name);
    // Looking up accounts is left to every hundredth tick.
    if (++ticks % 100 == 0)
        CheckAccounts();
    Tell(nullptr);
}

void Host::Welcome(std::shared_ptr<Link> link)
{
    auto visit = std::make_shared<Visit>(world, tribe, link, mischief);
    // Skips the leading character of the path: "/12" wants tribe 12, and "/" gives 0. The path
    // must not be empty.
    visit->wantedTribe = std::atoi(link->path.substr(1).c_str());
    visits.push_back(visit);
    // Plain pointers, because a link holding a shared pointer to itself in its own callback would
    // never be freed. The visit stays alive in visits until the link closes.
    link->onMessage = [this, link = link.get(), visit = visit.get()](const schema::Bytes& bytes)
    { Hear(*link, *visit, bytes); };
    link->onClosed = [this, visit = visit.get()]
    {
        // Leave must come before the erasing, which may destroy the visit.
        visit->Leave();
        std::erase_if(visits, [&](auto& each) { return each.get() == visit; });
    };
}

void Host::Hear(Link& link, Visit& visit, const schema::Bytes& bytes)
{
    using zell::clientmsg::Message;
    auto message = schema::OpenClientMessage(bytes);
    if (!message || !message->msg())
        return engine::Log::Warning("Practice server: {} bytes that are no message", bytes.size());
    // The answer is the message type alone, a single byte. It is given before joining too, and
    // without a Tell.
    if (message->msg_type() == Message::zell_KeepAlive)
        return link.Send({uint8_t(zell::servermsg::Message::zell_KeepAlive)});
    if (auto* join = message->msg_as_Join())
        return Join(visit, *join);
    if (!visit.character) // nobody speaks before joining, or after the end
        return link.Close();
    // The cause outlives the call, so everybody's news can name the command behind it.
    auto cause = visit.Obey(*message);
    Tell(&cause);
}

// Others may have promoted or banned somebody meanwhile.
void Host::CheckAccounts()
{
    for (auto& visit : visits)
        if (Thing* character = world.Find(visit->character))
        {
            // The role is passed on at each check, changed or not. An account that is no longer
            // found ends the character's life.
            if (auto player = accounts.Find(visit->token, visit->joinToken, visit->wantedTribe))
                tribe.Promote(character->id, player->role);
            else
                world.Die(*character, zell::objdef::EDeathReason::banned);
        }
}

void Host::Join(Visit& visit, const zell::clientmsg::Join& join)
{
    using Reason = zell::servermsg::ERejectionReason;
    using zell::clientmsg::Message;
    // A missing text counts as empty.
    auto text = [](const flatbuffers::String* text) { return text ? text->str() : ""; };
    visit.token = text(join.token());
    visit.joinToken = text(join.extra());
    auto player = accounts.Find(visit.token, visit.joinToken, visit.wantedTribe);
    if (mischief.refuse)
        return visit.Refuse(*mischief.refuse);
    constexpr int64_t tolerance = 300; // seconds between the clocks
    const auto now = int64_t(tribe.blessings.Now() / 1000);
    // With the server at 1000 seconds, timestamps from 700 to 1300 are accepted.
    if (join.timestamp() < now - tolerance || join.timestamp() > now + tolerance)
        return visit.Refuse(int(Reason::invalid_timestamp));
    if (!player)
        return visit.Refuse(int(Reason::banned));
    // Visits without a character do not count, so a refused attempt does not block the next one.
    // The account alone is compared, whichever tribe the other visit plays in.
    if (std::any_of(visits.begin(), visits.end(),
            [&](auto& other) { return other->character && other->account == player->account; }))
        return visit.Refuse(int(Reason::conflict_session));

    // Whoever lost the connection finds the character again, unless its life has ended meanwhile.
    Thing* character = world.Find(characters[{player->tribe, player->account}]);
    // The newborn starts at the tribe's home, or at (0, 0) while there is none.
    if (!character || !character->person->alive())
    {
        Thing* home = world.Find(tribe.home);
        character = &world.Birth(home ? world.PlaceOf(*home) : TilePosition(0, 0));
    }
    characters[{player->tribe, player->account}] = character->id;
    Tell(nullptr); // the others first, for whom it is news
    visit.Join(*character, *player);
    visit.WishAll(wishes);
    zell::servermsg::ActionMetaT cause;
    cause.actor_id = character->id;
    cause.type = int(Message::Join);
    Tell(&cause);
}

// Shows everybody what has changed. The cause is the command that changed it, if there was one.
void Host::Tell(const zell::servermsg::ActionMetaT* cause)
{
    // All visits must be shown the changes before anything below is cleared, or the later ones
    // would miss them.
    for (auto& visit : visits)
        visit->Show(cause);
    // What was said goes out once; left standing, it would be sent again with the next change to
    // the speaker.
    world.ForEach(
        [](Thing& thing)
        {
            if (thing.person)
                thing.person->saying.clear();
        });
    // From here on, changes are collected for the next Tell.
    tribe.news.all.clear();
    world.changed.clear();
    world.removed.clear();
    world.changedGround.clear();
}

} // namespace practice
