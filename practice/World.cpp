#include "practice/World.h"

#include "practice/Island.h"

namespace practice
{

World::World(const Catalogue& catalogue, Pace pace) : catalogue(catalogue), pace(pace)
{
    Grow();
    Populate();
}

// --- Things

Thing& World::Add(const Type& type, Id parent)
{
    Id id = ++lastId;
    Thing& thing = *things.emplace(id, std::make_unique<Thing>()).first->second;
    thing = {.id = id, .type = &type, .source = type.source, .stack = type.stack, .durability = type.durability};
    if (type.kind == Kind::AnimalDef || type.kind == Kind::HumanoidDef)
        thing.walk.emplace();
    if (type.kind == Kind::HumanoidDef)
        thing.person.emplace();
    Put(thing, parent);
    return thing;
}

Thing* World::Find(Id id)
{
    auto found = things.find(id);
    return found == things.end() ? nullptr : found->second.get();
}

void World::Remove(Thing& thing)
{
    Unlink(thing);
    for (Thing* held : HeldBy(thing))
    {
        changed.erase(held->id);
        removed.push_back(held->id);
        things.erase(held->id);
    }
    changed.erase(thing.id);
    removed.push_back(thing.id);
    things.erase(thing.id);
}

std::vector<Thing*> World::HeldBy(const Thing& holder)
{
    std::vector<Thing*> held;
    for (auto& [id, thing] : things)
        if (thing->parent == holder.id)
        {
            held.push_back(thing.get());
            for (Thing* inside : HeldBy(*thing))
                held.push_back(inside);
        }
    return held;
}

Thing& World::Become(Thing& thing, const Type& type)
{
    auto object = [](const Type& type) { return type.name.substr(0, type.name.find('.')); };
    if (object(*thing.type) != object(type))
    {
        Id place = thing.parent;
        Remove(thing);
        return Add(type, place);
    }
    Occupy(thing, false);
    thing.type = &type;
    thing.source = type.source;
    thing.stack = type.stack;
    thing.durability = type.durability;
    thing.age = 0;
    if (thing.walk)
        thing.walk->path.clear();
    Occupy(thing, true);
    Touch(thing);
    return thing;
}

void World::Put(Thing& thing, Id parent)
{
    Unlink(thing);
    thing.parent = parent;
    Occupy(thing, true);
    Touch(thing);
}

// Out of the hands, clothes, contents or tile where it is.
void World::Unlink(Thing& thing)
{
    Occupy(thing, false);
    Thing* holder = Find(thing.parent);
    if (!holder)
        return;
    std::erase(holder->contents, thing.id);
    std::erase(holder->riders, thing.id);
    if (holder->person)
    {
        std::replace(holder->person->hands.begin(), holder->person->hands.end(), thing.id, Id(0));
        std::replace(holder->person->clothes.begin(), holder->person->clothes.end(), thing.id, Id(0));
    }
    Touch(*holder);
}

// --- Places

// Whether a thing lies in others' way. Floors lie under everything, and whoever walks is nowhere for long.
static bool FillsTile(const Thing& thing) { return !thing.walk && thing.type->layer == "object"; }

void World::Occupy(const Thing& thing, bool there)
{
    auto tile = IdentifierUtils::Decode(thing.parent);
    if (!tile || !FillsTile(thing))
        return;
    if (there)
        occupied[*tile] = thing.id;
    else if (auto found = occupied.find(*tile); found != occupied.end() && found->second == thing.id)
        occupied.erase(found);
    if (thing.type->blocks)
        changedGround.insert({BlockOf(*tile).x, BlockOf(*tile).y});
}

TilePosition World::PlaceOf(const Thing& thing)
{
    if (auto tile = IdentifierUtils::Decode(thing.parent))
        return *tile;
    Thing* holder = Find(thing.parent);
    return holder ? PlaceOf(*holder) : TilePosition(0, 0);
}

Thing* World::At(TilePosition tile)
{
    auto found = occupied.find(tile);
    return found == occupied.end() ? nullptr : Find(found->second);
}

bool World::CanWalk(TilePosition tile)
{
    Thing* there = At(tile);
    return Island::CanWalk(tile) && (!there || !there->type->blocks);
}

bool World::CanLive(const Type& animal, TilePosition tile)
{
    return animal.swims ? Island::CanSwim(tile) : CanWalk(tile);
}

// Rings around the tile, the nearest first.
std::optional<TilePosition> World::FreeTileNear(TilePosition tile)
{
    for (int ring = 0; ring < 12; ring++)
        for (int y = -ring; y <= ring; y++)
            for (int x = -ring; x <= ring; x++)
                if (TilePosition place = tile + TilePosition(x, y);
                    std::max(std::abs(x), std::abs(y)) == ring && !At(place) && CanWalk(place))
                    return place;
    return std::nullopt;
}

Id World::GroundNear(TilePosition tile) { return IdentifierUtils::Encode(FreeTileNear(tile).value_or(tile)); }

// --- The island's growth

void World::Grow()
{
    std::uniform_real_distribution<double> chance(0, 1);
    size_t plant = 0;
    for (const Nature::Growth& growth : catalogue.nature.growths)
    {
        plant++;
        for (int y = -Island::radius; y < Island::radius; y++)
            for (int x = -Island::radius; x < Island::radius; x++)
                if (TilePosition tile(x, y);
                    chance(random) < growth.density * Island::Growth(tile, plant) && !At(tile) && Island::CanWalk(tile))
                    if (std::count(growth.biomes.begin(), growth.biomes.end(), Island::BiomeAt(tile)))
                        Add(*catalogue.Find(growth.object), IdentifierUtils::Encode(tile));
    }
}

void World::Populate()
{
    std::uniform_int_distribution<int> nearby(-7, 7), anywhere(-45, 45);
    for (auto& [name, count] : catalogue.nature.camp)
        for (int i = 0; i < count; i++)
            if (auto tile = FreeTileNear({nearby(random), nearby(random)}))
                Add(*catalogue.Find(name), IdentifierUtils::Encode(*tile));
    for (auto& [name, count] : catalogue.nature.animals)
        for (int i = 0; i < count;)
            if (TilePosition tile(anywhere(random), anywhere(random)); CanLive(*catalogue.Find(name), tile))
            {
                Add(*catalogue.Find(name), IdentifierUtils::Encode(tile)).walk->speed = 1.5f;
                i++;
            }
    for (const char* name : {"Ada", "Bo"})
    {
        Thing& companion = Birth({3, 0});
        companion.person->firstName = name;
        companion.person->companion = true;
    }
}

// --- Time

void World::Pass(double seconds)
{
    sinceThoughts += seconds;
    bool thinking = sinceThoughts >= 1;
    if (thinking)
        Age(std::exchange(sinceThoughts, 0));

    std::vector<Thing*> beings;
    for (auto& [id, thing] : things)
        if (thing->walk)
            beings.push_back(thing.get());
    for (Thing* being : beings)
    {
        Step(*being, seconds);
        if (being->person && !being->person->companion)
            Live(*being, seconds);
        else if (thinking)
            being->person ? Accompany(*being) : Roam(*being);
    }
}

void World::Go(Thing& walker, std::vector<TilePosition> path, uint16_t clientId)
{
    Walk& walk = *walker.walk;
    auto blocked =
        std::find_if(path.begin() + 1, path.end(), [&](TilePosition tile) { return !CanLive(*walker.type, tile); });
    walk.interrupted = blocked != path.end();
    path.erase(blocked, path.end());
    walk.clientId = clientId;
    walk.stamp = ++lastStamp;
    walk.wayDone = 0;
    if (path.empty() || path.size() == 1)
        path.clear();
    walk.path = std::move(path);
    Touch(walker);
}

void World::Step(Thing& walker, double seconds)
{
    Walk& walk = *walker.walk;
    if (walk.path.empty())
        return;
    walk.wayDone += seconds;
    while (walk.path.size() > 1)
    {
        TilePosition step = walk.path[1] - walk.path[0];
        double time = (step.x && step.y ? std::sqrt(2.0) : 1.0) / walk.speed;
        if (walk.wayDone < time)
            return;
        walk.wayDone -= time;
        walk.path.erase(walk.path.begin());

        // Guests file whoever walks under a block: they are told when it is another one, and at the end.
        bool news = BlockOf(walk.path[0]) != BlockOf(PlaceOf(walker));
        walker.parent = IdentifierUtils::Encode(walk.path[0]);
        if (news)
            Touch(walker);
    }
    walk.path.clear();
    Touch(walker);
}

} // namespace practice
