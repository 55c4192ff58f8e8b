#include "practice/World.h"

// How people and animals of the world spend their time.
namespace practice
{

using zell::objdef::EDeathReason;

Thing& World::Birth(TilePosition near)
{
    bool male = random() % 2;
    const Type* type = catalogue.FirstOf(
        Kind::HumanoidDef, [&](const Type& type) { return type.male == male && type.name.ends_with(".adult"); });
    if (!type)
        type = catalogue.FirstOf(Kind::HumanoidDef);
    if (!type)
        throw std::runtime_error("the definitions know no people");
    Thing& born = Add(*type, GroundNear(near));
    born.person->hair = int16_t(random() % 5);
    return born;
}

void World::Say(Thing& speaker, std::string text)
{
    speaker.person->saying = std::move(text);
    Touch(speaker);
}

void World::Die(Thing& thing, EDeathReason reason)
{
    Person& person = *thing.person;
    if (!person.alive())
        return;
    person.death = reason;
    thing.walk->path.clear();
    for (Id held : person.hands) // what it held lies where it fell
        if (Thing* left = Find(held))
            Put(*left, GroundNear(PlaceOf(thing)));
    Touch(thing);
}

void World::Live(Thing& thing, double seconds)
{
    Person& person = *thing.person;
    if (!person.alive())
    {
        person.deadFor += seconds;
        if (person.deadFor > 20)
            Remove(thing);
        return;
    }
    if (person.suspended)
        return;

    Person before = person;
    person.age += seconds / pace.secondsAYear;
    person.food = std::max(0.0f, person.food - float(seconds / pace.secondsAMeal));
    person.health =
        std::clamp(person.health + float(seconds) * (person.food > 0 ? 0.2f : -0.5f), 0.0f, person.maxHealth);
    bool running = person.dashing && !thing.walk->path.empty();
    person.stamina = std::clamp(person.stamina + float(seconds) * (running ? -1.5f : 1.0f), 0.0f, person.maxStamina);
    if (person.stamina == 0)
        person.dashing = false;
    thing.walk->speed = person.dashing ? 5 : 3;

    const char* looks = person.age < 4 ? ".baby" : person.age < 14 ? ".child" : person.age < 55 ? ".adult" : ".elderly";
    const Type* type = catalogue.Find(thing.type->name.substr(0, thing.type->name.find('.')) + looks);
    if (type && type != thing.type)
    {
        thing.type = type;
        Touch(thing);
    }
    if (person.age >= person.maxAge)
        Die(thing, EDeathReason::old_age);
    else if (person.health <= 0)
        Die(thing, EDeathReason::hunger);
    else if (int(person.age) != int(before.age) || person.dashing != before.dashing ||
             (person.food > 0) != (before.food > 0))
        Touch(thing);
}

void World::Age(double seconds)
{
    std::vector<Thing*> due;
    for (auto& [id, thing] : things)
        if (thing->type->next && (thing->age += seconds) >= thing->type->secondsToNext)
            due.push_back(thing.get());
    for (Thing* thing : due)
        Become(*thing, *thing->type->next);
}

void World::Roam(Thing& animal)
{
    if (animal.type->name.ends_with(".dead") || !animal.walk->path.empty() || !animal.riders.empty() || random() % 4)
        return;
    TilePosition step(int(random() % 3) - 1, int(random() % 3) - 1);
    std::vector<TilePosition> path{PlaceOf(animal)};
    for (int i = int(random() % 4) + 1;
         i > 0 && step != TilePosition(0, 0) && CanLive(*animal.type, path.back() + step); i--)
        path.push_back(path.back() + step);
    if (path.size() > 1)
        Go(animal, path);
}

// Follows the nearest player, picks up what lies by the way and puts it down at the player's feet.
void World::Accompany(Thing& companion)
{
    if (!companion.walk->path.empty())
        return;
    TilePosition here = PlaceOf(companion);
    auto distance = [&](TilePosition tile) { return std::max(std::abs(tile.x - here.x), std::abs(tile.y - here.y)); };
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
    if (isTaken(here) && !isTaken(aside) && CanWalk(aside))
        return Go(companion, {here, aside});

    Thing* carried = Find(companion.person->hands[0]);
    if (distance(PlaceOf(*player)) > 3)
    {
        if (auto way = FindWay(here, PlaceOf(*player)); !way.empty())
        {
            while (way.size() > 2 && isTaken(way.back()))
                way.pop_back();
            Go(companion, way);
        }
        else if (distance(PlaceOf(*player)) > 20) // lost: it turns up again
            Put(companion, GroundNear(PlaceOf(*player)));
    }
    else if (carried && random() % 4 == 0)
    {
        Put(*carried, GroundNear(here));
        Say(companion, "For you!");
    }
    else if (!carried && random() % 8 == 0)
    {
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
std::vector<TilePosition> World::FindWay(TilePosition from, TilePosition to)
{
    std::unordered_map<TilePosition, TilePosition, TilePositionHash> cameFrom{{from, from}};
    std::deque<TilePosition> next{from};
    while (!next.empty())
    {
        TilePosition tile = next.front();
        next.pop_front();
        if (std::max(std::abs(tile.x - to.x), std::abs(tile.y - to.y)) <= 1)
        {
            std::vector<TilePosition> way{tile};
            while (way.back() != from)
                way.push_back(cameFrom[way.back()]);
            std::reverse(way.begin(), way.end());
            return way;
        }
        for (int y = -1; y <= 1; y++)
            for (int x = -1; x <= 1; x++)
                if (TilePosition step = tile + TilePosition(x, y); std::abs(step.x - from.x) <= 20 &&
                                                                   std::abs(step.y - from.y) <= 20 && CanWalk(step) &&
                                                                   cameFrom.emplace(step, tile).second)
                    next.push_back(step);
    }
    return {};
}

} // namespace practice
