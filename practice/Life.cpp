/*
 * Moves people, animals and decaying things on by the seconds that have passed. Live takes one
 * person through hunger, warmth, growth and death, or hands a companion to Accompany; Roam moves
 * an animal and lets it bite; Age runs down the timers of things. Wounds and hunger do not kill at
 * once: they bring health to 0, Feel then counts how long the person has been dying, and Live
 * calls Die when that has lasted too long. Changes that others should see end in a call of Touch.
 */
#include "practice/Island.h"
#include "practice/World.h"

// How people and animals of the world spend their time.
namespace practice
{

using zell::objdef::EDeathReason;

static constexpr double secondsToCallBack = 15; // whoever dies; a little longer than the player has to decide

// Null leaves the world without a home. Every person is touched either way, not just those near
// the place.
void World::MarkHome(const Thing* place)
{
    home.reset();
    if (place)
        home = {PlaceOf(*place), place->name};
    for (auto& [id, thing] : things)
        if (thing->person)
            Touch(*thing);
}

Thing& World::Birth(TilePosition near)
{
    bool male = random() % 2;
    const Type* type = catalogue.FirstOf(
        Kind::HumanoidDef, [&](const Type& type) { return type.male == male && type.name.ends_with(".adult"); });
    // Without an adult of the drawn sex, any person of the definitions will do.
    if (!type)
        type = catalogue.FirstOf(Kind::HumanoidDef);
    if (!type)
        throw std::runtime_error("the definitions know no people");
    std::set<Id> taken; // two in one place look like one
    ForEach(
        [&](Thing& other)
        {
            if (other.person)
                taken.insert(IdentifierUtils::Encode(PlaceOf(other)));
        });
    Id place = GroundNear(near);
    // Tries 2, 4 and so on up to 18 tiles to one side. If all of these are taken, the newcomer
    // shares the last place tried.
    for (int aside = 2; taken.contains(place) && aside < 20; aside += 2)
        place = GroundNear(near + TilePosition(aside, 0));
    Thing& born = Add(*type, place);
    born.person->hair = int16_t(random() % 5);
    return born;
}

void World::Say(Thing& speaker, std::string text)
{
    speaker.person->saying = std::move(text);
    speaker.person->isSigh = false;
    Touch(speaker);
}

void World::Sigh(Thing& person, const std::string& because)
{
    Say(person, catalogue.nature.sighs.at(because));
    // Has to come after Say, which clears the mark.
    person.person->isSigh = true;
}

// A second call does nothing once the person is no longer alive, so the first reason stays and the
// id enters the list of the dead once. The body remains until Live removes it.
void World::Die(Thing& thing, EDeathReason reason)
{
    Person& person = *thing.person;
    if (!person.alive())
        return;
    person.death = reason;
    dead.push_back(thing.id);
    thing.walk->path.clear();
    for (Id held : person.hands) // what it held lies where it fell
        if (Thing* left = Find(held))
            Put(*left, GroundNear(PlaceOf(thing)));
    Touch(thing);
}

// Calls back somebody who is dying; a death already recorded is not undone. The wounds have to go
// as well, or Feel would at once drain the health given here.
void World::Revive(Thing& thing)
{
    Person& person = *thing.person;
    person.health = person.maxHealth / 2;
    person.food = std::max(person.food, person.maxFood / 2);
    person.wounds.clear();
    person.dying = 0;
    person.suspended = false;
    Touch(thing);
}

// The order of the cases matters: the dead only wait to be removed, the suspended only gather
// rest, and companions neither age nor suffer here. Only the others go through a full life.
void World::Live(Thing& thing, double seconds)
{
    Person& person = *thing.person;
    if (!person.alive())
    {
        person.deadFor += seconds;
        if (person.deadFor <= 20)
            return;
        if (thing.type->yields)
            Add(*thing.type->yields, GroundNear(PlaceOf(thing)));
        // The thing must not be used after this, hence the return.
        return Remove(thing);
    }
    if (person.suspended)
    {
        person.resting += seconds;
        return;
    }
    if (person.companion)
    {
        // Never below 10, so a companion does not starve.
        person.food = std::max(person.food - float(seconds / pace.secondsAMeal), 10.0f);
        return Accompany(thing);
    }

    // Rounded on purpose, so that slow changes do not cause a Touch at every call: warmth going
    // from 39 to 31 makes no difference, from 31 to 29 it does.
    auto looks = [&]
    {
        return std::tuple(int(person.age), person.food > 0, person.wounds.size(), person.bandages, person.dying > 0,
            int(person.warmth / 10), int(person.surroundings / 10), thing.type);
    };
    auto before = looks();
    // Remembered from before the change, so that a person sighs when hunger or cold sets in and
    // not again at every call while it lasts.
    const bool wasFed = person.food > 0, wasWarm = person.warmth >= tooCold;
    person.age = std::min(person.age + float(seconds / pace.secondsAYear), person.maxAge);
    person.food = std::max(0.0f, person.food - float(seconds / pace.secondsAMeal));
    bool running = person.dashing && !thing.walk->path.empty();
    // Running costs 5 a second; otherwise stamina comes back at 1 a second less the exhaustion. At
    // 0 the dash ends by itself.
    person.stamina = std::clamp(
        person.stamina + float(seconds) * (running ? -5.0f : 1 - person.exhaustion()), 0.0f, person.maxStamina);
    person.staminaUsed += running ? 5 * seconds : 0;
    if (person.stamina == 0 && person.dashing)
        Dash(thing, false);
    Feel(thing, seconds);
    if (wasFed && person.food == 0)
        Sigh(thing, "hungry");
    else if (wasWarm && person.warmth < tooCold)
        Sigh(thing, "cold");
    GrowUp(thing);
    // Old age goes first. For the rest the first cause that fits counts: a wounded person who also
    // starves dies of the wound.
    if (person.age >= person.maxAge)
        Die(thing, EDeathReason::old_age);
    else if (person.dying > secondsToCallBack)
        Die(thing, !person.wounds.empty() ? EDeathReason::wound
                   : person.food == 0     ? EDeathReason::hunger
                   : person.warmth > 0    ? EDeathReason::heat_stroke
                                          : EDeathReason::frostbite);
    else if (before != looks())
        Touch(thing);
}

void World::Dash(Thing& thing, bool dashing)
{
    thing.person->dashing = dashing;
    thing.walk->speed = dashing ? 5 : 3;
    Touch(thing);
}

// Hunger, wounds and cold take health; else it comes back.
void World::Feel(Thing& thing, double seconds)
{
    Person& person = *thing.person;
    TilePosition here = PlaceOf(thing);
    auto climate = catalogue.nature.warmth.find(Island::BiomeAt(here));
    person.surroundings = climate == catalogue.nature.warmth.end() ? 0 : float(climate->second);
    ForEach(
        [&](Thing& fire)
        {
            // Several fires within reach add up.
            if (fire.type->radiation > 0 && Distance(PlaceOf(fire), here) <= 3)
                person.surroundings += float(fire.type->radiation);
        });
    float clothes = 0;
    for (Id id : person.clothes)
        if (Thing* piece = Find(id))
            clothes += float(piece->type->warmth);
    // Clothes only make up for cold and never heat: at -30, clothes of 20 leave -10 and clothes of
    // 50 leave 0, while at +10 they change nothing.
    float feels = person.surroundings < 0 ? std::min(person.surroundings + clothes, 0.0f) : person.surroundings;
    // Closes a twentieth of the gap each second. The limit of 1 keeps a long step from
    // overshooting.
    person.warmth += (feels - person.warmth) * std::min(float(seconds) * 0.05f, 1.0f);

    const bool suffers = person.warmth < tooCold || person.warmth > tooHot;
    float change = 1; // a second
    // Any one trouble stops the healing, and troubles add up: two wounds and an empty stomach take
    // 2 + 2.5 = 4.5 a second.
    if (person.food == 0 || suffers || !person.wounds.empty())
        change = -float(person.wounds.size()) - (person.food == 0 ? 2.5f : 0) - (suffers ? 1.5f : 0);
    person.health = std::clamp(person.health + float(seconds) * change, 0.0f, person.maxHealth);
    // Any health above 0 starts the count afresh, so only an unbroken time at 0 leads to death.
    person.dying = person.health > 0 ? 0 : person.dying + seconds;
}

// From which age on people look so, the oldest first.
static constexpr std::array<std::pair<const char*, float>, 4> looks{
    {{".elderly", 55}, {".adult", 14}, {".child", 4}, {".baby", 0}}};

// The list runs from the oldest look down, so the first age reached is the right one: 20 passes
// over 55 and stops at 14, the adult. The age must not be negative, or nothing would be found.
// Where the definitions lack that look, the present type stays.
void World::GrowUp(Thing& thing)
{
    const float age = thing.person->age;
    const char* look = std::ranges::find_if(looks, [&](auto& look) { return look.second <= age; })->first;
    if (const Type* type = catalogue.Find(std::string(thing.type->object()) + look))
        thing.type = type;
}

// The reverse of GrowUp: the youngest age for a look. A type without such an ending gets the age a
// new Person has.
float World::AgeOf(const Type& type)
{
    auto found = std::ranges::find_if(looks, [&](auto& look) { return type.name.ends_with(look.first); });
    return found == looks.end() ? Person().age : found->second;
}

void World::Age(double seconds)
{
    // Collected first, because adding and removing things would disturb the walk through them.
    // Each id is looked up again below, as an earlier one may have taken it away.
    std::vector<Id> due;
    ForEach(
        [&](Thing& thing)
        {
            if (thing.secondsLeft && (*thing.secondsLeft -= seconds) <= 0)
                due.push_back(thing.id);
        });
    for (Id id : due)
        if (Thing* thing = Find(id); thing && thing->next)
        {
            if (thing->type->yields)
                Add(*thing->type->yields, GroundNear(PlaceOf(*thing)));
            Become(*thing, *thing->next);
        }
        else if (thing)
        {
            // The passenger has to get off before its carrier is removed.
            if (Thing* passenger = Find(thing->attached); passenger && thing->type->kind == Kind::ObjectTeleporterDef)
                Put(*passenger, thing->destination);
            Remove(*thing);
        }
}

void World::Roam(Thing& animal)
{
    // Three calls in four do nothing, so animals pause between walks.
    if (!IdentifierUtils::Decode(animal.parent) || animal.type->name.ends_with(".dead") || !animal.walk->path.empty() ||
        animal.type->ridingSlots > 0 || random() % 4) // mounts wait
        return;
    TilePosition here = PlaceOf(animal), step(int(random() % 3) - 1, int(random() % 3) - 1);
    if (catalogue.nature.biting.contains(animal.type->name))
        ForEach(
            [&](Thing& other)
            {
                if (other.person && other.person->alive() && !other.person->companion &&
                    Distance(PlaceOf(other), here) <= 1)
                    Wound(other, animal.type->name);
            });
    std::vector<TilePosition> path{here};
    // One to four steps in a straight line, ending early at the first tile it cannot enter. A
    // drawn step of (0, 0) means it stays.
    for (int i = int(random() % 4) + 1;
         i > 0 && step != TilePosition(0, 0) && CanStep(*animal.type, path.back(), path.back() + step); i--)
        path.push_back(path.back() + step);
    if (path.size() > 1)
        Go(animal, path);
}

// The list stops at three wounds, but every further one still costs 15 health. Death is left to
// Live, even when health reaches 0.
void World::Wound(Thing& thing, const std::string& by)
{
    constexpr size_t most = 3;
    if (thing.person->wounds.size() < most)
        thing.person->wounds.push_back(by);
    thing.person->health = std::max(thing.person->health - 15, 0.0f);
    Touch(thing);
}

// Follows the nearest player, picks up what lies by the way and puts it down at the player's feet.
void World::Accompany(Thing& companion)
{
    if (!companion.walk->path.empty() || companion.type->holdable) // a baby waits to be carried
        return;
    TilePosition here = PlaceOf(companion);
    auto distance = [&](TilePosition tile) { return Distance(tile, here); };
    Thing* player = nullptr;
    ForEach(
        [&](Thing& other)
        {
            if (other.person && !other.person->companion && other.person->alive())
                if (!player || distance(PlaceOf(other)) < distance(PlaceOf(*player)))
                    player = &other;
        });
    if (!player)
        return;

    // Somebody walking counts where the path ends, so that two do not head for the same tile.
    auto isTaken = [&](TilePosition tile) // two in one place look like one
    {
        bool taken = false;
        ForEach(
            [&](Thing& other)
            {
                if (other.person && &other != &companion)
                    taken |= tile == (other.walk->path.empty() ? PlaceOf(other) : other.walk->path.back());
            });
        return taken;
    };
    TilePosition aside = here + TilePosition(int(random() % 3) - 1, int(random() % 3) - 1);
    if (isTaken(here) && !isTaken(aside) && CanStep(*companion.type, here, aside))
        return Go(companion, {here, aside});

    Thing* carried = Find(companion.person->hands[0]);
    if (distance(PlaceOf(*player)) > 3)
    {
        if (auto way = FindWay(companion, PlaceOf(*player)); !way.empty())
        {
            // Stops short of a tile that is taken, but keeps the start and at least one step.
            while (way.size() > 2 && isTaken(way.back()))
                way.pop_back();
            Go(companion, way);
        }
        else if (distance(PlaceOf(*player)) > 20) // lost: it turns up again
            Put(companion, GroundNear(PlaceOf(*player)));
    }
    else if (carried && random() % 4 == 0)
        Put(*carried, GroundNear(here));
    else if (!carried && random() % 8 == 0)
    {
        // Takes the first holdable thing on the nine tiles around; once carried is set, the rest
        // are passed over.
        for (int y = -1; y <= 1; y++)
            for (int x = -1; x <= 1; x++)
                if (Thing* found = At(here + TilePosition(x, y)); found && found->type->holdable && !carried)
                {
                    Put(*found, companion.id);
                    companion.person->hands[0] = found->id;
                    carried = found;
                }
    }
}

// The shortest way in steps, searched outwards in a circle of 20 tiles.
std::vector<TilePosition> World::FindWay(const Thing& walker, TilePosition to)
{
    TilePosition from = PlaceOf(walker);
    // Also marks the tiles already seen. The start points to itself, which is where the way back
    // ends.
    std::unordered_map<TilePosition, TilePosition, TilePositionHash> cameFrom{{from, from}};
    std::deque<TilePosition> next{from};
    while (!next.empty())
    {
        TilePosition tile = next.front();
        next.pop_front();
        // Next to the goal is enough, since the goal itself may be occupied. The way includes the
        // start, and is empty if nothing is found.
        if (Distance(tile, to) <= 1)
        {
            std::vector<TilePosition> way{tile};
            while (way.back() != from)
                way.push_back(cameFrom[way.back()]);
            std::reverse(way.begin(), way.end());
            return way;
        }
        // A tile is marked only after the step to it proves possible; one blocked from here may
        // still be entered from another side.
        for (int y = -1; y <= 1; y++)
            for (int x = -1; x <= 1; x++)
                if (TilePosition step = tile + TilePosition(x, y); Distance(step, from) <= 20 &&
                                                                   CanStep(*walker.type, tile, step) &&
                                                                   cameFrom.emplace(step, tile).second)
                    next.push_back(step);
    }
    return {};
}

} // namespace practice
