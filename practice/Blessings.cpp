/*
 * Keeps the running blessings in two places, one list shared by the tribe and one list per
 * character, and tells the players when a list changes. Find decides whether a character may have
 * a blessing now, and Give then starts, prolongs or resumes it. End drops what is over, and
 * Strengthen turns the remaining entries into limits on a person. At death Pause converts a
 * character's own entries into remaining time, which Inherit hands to the heir and a later Give
 * sets running again.
 */
#include "practice/Blessings.h"

namespace practice
{

using zell::blessing::BlessingObj;
using zell::blessing::EBlessingEffect;
using zell::blessing::EBlessingType;

// Also serves as a mark: Pause and Hasten compare with it, so no arithmetic may ever touch an
// entry that holds it.
static constexpr uint64_t endOfLife = std::numeric_limits<uint64_t>::max(); // until then one can last

void Blessings::TellAll(Id newcomer)
{
    Tell(newcomer, EBlessingType::tribe);
    Tell(newcomer, EBlessingType::player);
}

void Blessings::Tell(Id to, EBlessingType type)
{
    zell::blessing::BlessableUpdateT update;
    update.type = type;
    for (auto& blessing : catalogue.blessings.definitions)
        if (blessing->type == type && IsOffered(to, *blessing))
            update.options.push_back(blessing->id);
    update.activated = ActiveFor(to, type);
    news.Tell(to, update);
}

// Asking for a character that has no list yet creates an empty one. The tribe's type ignores the
// id, which is why Tell can pass 0 for it.
Blessings::Active& Blessings::ActiveFor(Id character, EBlessingType type)
{
    return type == EBlessingType::tribe ? common : own[character];
}

// Some come from food alone, and what lasts for life can't last longer.
bool Blessings::IsOffered(Id character, const zell::blessing::BlessingDefT& blessing)
{
    const Active& active = ActiveFor(character, blessing.type);
    const bool lasts =
        blessing.last_for_one_life && std::ranges::find(active, blessing.id, &BlessingObj::def_id) != active.end();
    return blessing.soul_point_cost >= 0 && !lasts;
}

const zell::blessing::BlessingDefT* Blessings::Find(Id character, int id)
{
    for (auto& blessing : catalogue.blessings.definitions)
        if (blessing->id == id && (IsOffered(character, *blessing) || IsPaused(character, *blessing)))
            return blessing.get();
    return nullptr;
}

void Blessings::Give(Id character, const zell::blessing::BlessingDefT& blessing)
{
    const bool forAll = blessing.type == EBlessingType::tribe;
    Active& active = ActiveFor(character, blessing.type);
    auto running = std::ranges::find(active, blessing.id, &BlessingObj::def_id);
    const uint64_t now = Now(), length = 1000 * uint64_t(blessing.duration_secs);
    uint64_t end = now + length;
    // With 200 s left of a blessing of 600 s, a running one ends 800 s from now. A paused one
    // holds its remaining 200 s instead of an end, so it resumes for just these.
    if (running != active.end())
    {
        end = running->dur_millis() + (running->paused() ? now : length);
        active.erase(running);
    }
    active.emplace_back(blessing.id, false, blessing.last_for_one_life ? endOfLife : end);
    Tell(forAll ? 0 : character, blessing.type);
}

// Whose list the change touches is told.
template <typename Change>
void Blessings::ForEach(const Change& change)
{
    if (change(common))
        Tell(0, EBlessingType::tribe);
    for (auto& [id, active] : own)
        if (change(active))
            Tell(id, EBlessingType::player);
}

void Blessings::End()
{
    // A paused entry holds a length and not a time. Compared with the clock it would look long
    // over, so it is skipped.
    ForEach([now = Now()](auto& active)
        { return std::erase_if(active, [&](auto& each) { return !each.paused() && each.dur_millis() <= now; }) > 0; });
}

// What raises the most that one can have.
static constexpr std::array raised{std::pair(EBlessingEffect::boost_max_health, &Person::maxHealth),
    std::pair(EBlessingEffect::boost_max_stamina, &Person::maxStamina),
    std::pair(EBlessingEffect::boost_max_age, &Person::maxAge)};

bool Blessings::Strengthen(Thing& character)
{
    bool changed = false;
    for (auto [effect, most] : raised)
    {
        // Each sum starts from the default of a fresh Person, so what an ended or paused blessing
        // had added falls away by itself.
        float value = Person().*most;
        for (const Active* active : {&common, &own[character.id]})
            for (const BlessingObj& each : *active)
                for (auto& definition : catalogue.blessings.definitions)
                    if (definition->id == each.def_id() && definition->effect == effect && !each.paused())
                        value += definition->value;
        changed |= std::exchange((*character.person).*most, value) != value;
    }
    return changed;
}

void Blessings::Pause(Id dead)
{
    Active& active = own[dead];
    std::erase_if(active, [](auto& each) { return each.dur_millis() == endOfLife; });
    // From here on the number means time left: an end at 50000 ms, paused at 20000 ms, becomes
    // 30000. The minimum keeps an end that has already passed at 0, where unsigned subtraction
    // would wrap round.
    for (BlessingObj& each : active)
        if (!each.paused())
            each = BlessingObj(each.def_id(), true, each.dur_millis() - std::min(each.dur_millis(), Now()));
}

void Blessings::Inherit(Id heir, Id dead)
{
    // The dead one's list is taken out even when it is empty, but only a filled one replaces the
    // heir's.
    if (auto left = own.extract(dead); left && !left.mapped().empty())
        own[heir] = std::move(left.mapped());
}

bool Blessings::IsPaused(Id character, const zell::blessing::BlessingDefT& blessing)
{
    return std::ranges::any_of(ActiveFor(character, blessing.type),
        [&](const BlessingObj& each) { return each.def_id() == blessing.id && each.paused(); });
}

void Blessings::Hasten(int seconds)
{
    // Ends move back while the clock stays, so the next End finds them over.
    ForEach(
        [&](auto& active)
        {
            for (BlessingObj& each : active)
                if (!each.paused() && each.dur_millis() != endOfLife)
                    each = BlessingObj(each.def_id(), false, each.dur_millis() - 1000 * uint64_t(seconds));
            return !active.empty();
        });
}

} // namespace practice
