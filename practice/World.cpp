/*
 * Keeps all things in one map by id, each with a parent that is a tile or another thing. Add, Put,
 * Remove and Become keep that parent, the holder's lists and the table of occupied tiles in step,
 * and note in changed and removed what the guests must hear of. The constructor lets the island
 * grow and then settles camp, animals and companions on it. Pass moves the walkers at every call,
 * but lets beings decide and things age only when a second has gathered.
 */
#include "practice/World.h"

#include "practice/Island.h"

namespace practice
{

// Grow comes first, because Populate looks for tiles that are still free.
World::World(const Catalogue& catalogue, Pace pace) : catalogue(catalogue), pace(pace)
{
    Grow();
    Populate();
}

// --- Things

static void Restart(Thing& thing)
{
    thing.next = thing.type->next;
    thing.secondsLeft = thing.next ? std::optional(thing.type->secondsToNext) : std::nullopt;
}

// Fresh, in another state.
static void Renew(Thing& thing, const Type& type)
{
    thing.type = &type;
    thing.source = type.source;
    if (!type.isFluid()) // which stays as much as it was
        thing.stack = type.stack;
    thing.durability = type.durability;
    Restart(thing);
}

Thing& World::Add(const Type& type, Id parent)
{
    Id id = ++lastId;
    Thing& thing = *things.emplace(id, std::make_unique<Thing>()).first->second;
    thing.id = id;
    Renew(thing, type);
    if (type.kind == Kind::AnimalDef || type.kind == Kind::HumanoidDef)
        thing.walk.emplace();
    if (type.kind == Kind::HumanoidDef)
        thing.person.emplace().age = AgeOf(type);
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
    // Unlinked while its parent can still be found, and what it holds is gathered before the first
    // is erased. References to any of them are invalid afterwards.
    Unlink(thing);
    std::vector<Thing*> gone = HeldBy(thing);
    gone.push_back(&thing);
    for (Thing* each : gone)
    {
        changed.erase(each->id);
        removed.push_back(each->id);
        things.erase(each->id);
    }
}

std::vector<Thing*> World::HeldBy(const Thing& holder)
{
    std::vector<Id> ids = holder.contents;
    ids.insert(ids.end(), holder.riders.begin(), holder.riders.end());
    if (holder.person)
    {
        ids.insert(ids.end(), holder.person->hands.begin(), holder.person->hands.end());
        ids.insert(ids.end(), holder.person->clothes.begin(), holder.person->clothes.end());
    }
    std::vector<Thing*> held;
    for (Id id : ids)
        if (Thing* thing = Find(id))
        {
            held.push_back(thing);
            for (Thing* inside : HeldBy(*thing))
                held.push_back(inside);
        }
    return held;
}

// Within the same object the thing keeps its id and only changes state. For another object it is
// removed and a new one made, so callers have to go on with the returned reference.
Thing& World::Become(Thing& thing, const Type& type)
{
    if (thing.type->object() == type.object())
    {
        // The layer and whether it blocks come from the type, so the place is given up under the
        // old type and taken again under the new one.
        Occupy(thing, false);
        Renew(thing, type);
        if (thing.walk)
            thing.walk->path.clear();
        Occupy(thing, true);
        Touch(thing);
        return thing;
    }

    // Bread doesn't stay in the bowl of its grain, and a caught fish not in the sea.
    Id place = thing.parent, ground = GroundNear(PlaceOf(thing));
    Remove(thing);
    bool onGround = IdentifierUtils::Decode(place).has_value();
    Thing& made = Add(type, onGround && type.layer != "object" ? place : ground);
    // The old thing is removed by now, so its room in the holder counts as free.
    if (Thing* holder = Find(place); holder && Fits(made, *holder))
        Put(made, place);
    return made;
}

void World::Put(Thing& thing, Id parent)
{
    Unlink(thing);
    thing.parent = parent;
    if (Thing* holder = Find(parent); holder && !holder->person)
        (thing.person ? holder->riders : holder->contents).push_back(thing.id);
    // The workshop's fire gives a thing a next state that its type doesn't have. Moving the thing
    // brings back the type's own, and the heating done so far is lost.
    if (thing.next != thing.type->next) // off the fire
        Restart(thing);
    if (thing.walk)
        thing.walk->path.clear();
    Occupy(thing, true);
    Touch(thing);
    if (Thing* holder = Find(parent))
        Touch(*holder);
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
        // The place in the hands or clothes becomes 0 instead of being erased, so the others keep
        // theirs.
        std::replace(holder->person->hands.begin(), holder->person->hands.end(), thing.id, Id(0));
        std::replace(holder->person->clothes.begin(), holder->person->clothes.end(), thing.id, Id(0));
    }
    Touch(*holder);
}

bool World::Fits(const Thing& thing, const Thing& holder)
{
    const Type &type = *thing.type, &into = *holder.type;
    auto inside = HeldBy(thing);
    if (&thing == &holder || std::count(inside.begin(), inside.end(), &holder)) // a basket in its own bowl
        return false;
    if (!into.holds.empty())
        return holder.contents.empty() && std::any_of(into.holds.begin(), into.holds.end(),
                                              [&](auto& name) { return catalogue.Matches(type, name); });
    int volume = 0;
    auto volumeOf = [](const Thing& thing) { return thing.stack * (thing.type->isFluid() ? 1 : thing.type->volume); };
    for (Id id : holder.contents)
        volume += volumeOf(*Find(id));
    return int(holder.contents.size()) < into.maxContents &&
           std::count(into.contents.begin(), into.contents.end(), type.content) &&
           (type.isFluid() || type.volume <= into.slotVolume) && volume + volumeOf(thing) <= into.capacity;
}

// --- Places

// Whoever walks is nowhere for long.
void World::Occupy(const Thing& thing, bool there)
{
    // Creatures aren't entered, which lets Step move them by their parent alone.
    auto tile = IdentifierUtils::Decode(thing.parent);
    if (!tile || thing.type->layer == "creature")
        return;
    auto& layer = occupied[thing.type->layer];
    // The latest thing takes the entry. A thing that leaves erases it only if it is still its own,
    // or it would wipe out what came after it.
    if (there)
        layer[*tile] = thing.id;
    else if (auto found = layer.find(*tile); found != layer.end() && found->second == thing.id)
        layer.erase(found);
    if (thing.type->blocks)
        changedGround.insert({BlockOf(*tile).x, BlockOf(*tile).y});
}

// Climbs from holder to holder until a parent is a tile: an apple in a basket in somebody's hand
// is where he stands. A holder that can't be found gives (0, 0).
TilePosition World::PlaceOf(const Thing& thing)
{
    if (auto tile = IdentifierUtils::Decode(thing.parent))
        return *tile;
    Thing* holder = Find(thing.parent);
    return holder ? PlaceOf(*holder) : TilePosition(0, 0);
}

Thing* World::At(TilePosition tile, const std::string& layer)
{
    auto& places = occupied[layer];
    auto found = places.find(tile);
    return found == places.end() ? nullptr : Find(found->second);
}

bool World::CanWalk(TilePosition tile)
{
    Thing* there = At(tile);
    return Island::CanWalk(tile) && (!there || !there->type->blocks);
}

bool World::CanCross(TilePosition tile, const std::string& wall)
{
    Thing* there = At(tile, wall);
    return !there || !there->type->blocks;
}

bool World::CanStep(const Type& being, TilePosition from, TilePosition to)
{
    if (being.swims)
        return Island::CanSwim(to);
    auto pass = [&](TilePosition a, TilePosition b) // between neighbours that share an edge
    {
        // A wall belongs to the tile with the larger x or y of the two: from (2, 5) to (3, 5) the
        // wall_v of (3, 5) counts. From a tile to itself it passes.
        return a.x != b.x ? CanCross(a.x > b.x ? a : b, "wall_v") : a.y == b.y || CanCross(a.y > b.y ? a : b, "wall_h");
    };
    TilePosition corner(from.x, to.y), other(to.x, from.y); // around which a diagonal step can go
    // A diagonal step needs only one of its two ways free of walls, and what stands on the corner
    // tiles doesn't matter. In a straight step the corners are the two tiles themselves, so just
    // the one edge is tested.
    return CanWalk(to) && ((pass(from, corner) && pass(corner, to)) || (pass(from, other) && pass(other, to)));
}

// Rings around the tile, the nearest first.
std::optional<TilePosition> World::FreeTileNear(TilePosition tile)
{
    // Ring 0 is the tile itself and ring 11 the last, which makes 23 by 23 tiles.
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
    for (auto& [name, tiles] : catalogue.nature.built)
        for (TilePosition tile : tiles)
            Add(*catalogue.Find(name), IdentifierUtils::Encode(tile));
    size_t plant = 0;
    for (const Nature::Growth& growth : catalogue.nature.growths)
    {
        plant++;
        // The chance is drawn first for each tile, whatever stands there. Another order of the
        // conditions would draw different numbers and grow another island from the same seed.
        // Earlier growths keep their tiles.
        for (int y = -Island::radius; y < Island::radius; y++)
            for (int x = -Island::radius; x < Island::radius; x++)
                if (TilePosition tile(x, y); chance(random) < growth.density * Island::Growth(tile, plant) &&
                                             !At(tile) && !At(tile, "floor") && Island::CanWalk(tile))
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
            if (TilePosition tile(anywhere(random), anywhere(random)); CanStep(*catalogue.Find(name), tile, tile))
            {
                Add(*catalogue.Find(name), IdentifierUtils::Encode(tile)).walk->speed = 1.5f;
                i++;
            }
    for (auto& [name, looks] : catalogue.nature.companions)
    {
        Person& companion = *Add(*catalogue.Find(looks), GroundNear({3, 0})).person;
        companion.firstName = name;
        companion.companion = true;
    }
}

// --- Time

void World::Pass(double seconds)
{
    std::vector<Thing*> beings;
    ForEach(
        [&](Thing& thing)
        {
            if (thing.walk)
                beings.push_back(&thing);
        });
    for (Thing* being : beings)
    {
        Step(*being, seconds);
        StepAside(*being);
    }

    // Three calls of 0.4 seconds make 1.2: the third one lets the beings decide, and Live and Age
    // get the whole 1.2 seconds.
    sinceThoughts += seconds;
    if (sinceThoughts < 1)
        return;
    seconds = std::exchange(sinceThoughts, 0);
    for (Thing* being : beings)
        being->person ? Live(*being, seconds) : Roam(*being);
    Age(seconds);
}

// Out of what has been built or has grown where it stands, which nobody could leave.
void World::StepAside(Thing& being)
{
    const auto tile = IdentifierUtils::Decode(being.parent);
    const Thing* there = tile && !being.type->swims && being.walk->path.empty() ? At(*tile) : nullptr;
    if (there && there->type->blocks)
        Put(being, GroundNear(*tile));
}

void World::Go(Thing& walker, std::vector<TilePosition> path, uint16_t clientId)
{
    Walk& walk = *walker.walk;
    size_t free = 1;
    // path[0] has to be the tile where the walker stands, as only the steps after it are tested.
    // If of five tiles the step from the third to the fourth is blocked, free ends at 3, three
    // tiles are kept and the walk is interrupted.
    while (free < path.size() && CanStep(*walker.type, path[free - 1], path[free]))
        free++;
    walk.interrupted = free < path.size();
    path.resize(free);
    walk.clientId = clientId;
    walk.stamp = ++lastStamp;
    walk.wayDone = 0;
    walk.path = path.size() > 1 ? std::move(path) : std::vector<TilePosition>();
    Touch(walker);
}

void World::Step(Thing& walker, double seconds)
{
    Walk& walk = *walker.walk;
    if (walk.path.empty())
        return;
    walk.wayDone += seconds;
    // Time left over is kept for the next step. At speed 1.5 a straight step takes 0.667 seconds
    // and a diagonal one 0.943, so after 1 second one straight step is done and 0.333 remain.
    while (walk.path.size() > 1)
    {
        TilePosition step = walk.path[1] - walk.path[0];
        double time = (step.x && step.y ? std::sqrt(2.0) : 1.0) / walk.speed;
        if (walk.wayDone < time)
            return;
        walk.wayDone -= time;
        walk.path.erase(walk.path.begin());
        if (walker.person)
            walker.person->steps[walker.person->dashing]++;

        // Guests file whoever walks under a block: they are told when it is another one, and at the end.
        bool news = BlockOf(walk.path[0]) != BlockOf(PlaceOf(walker));
        // Set directly, because Put would clear the path. The blocks are compared before this,
        // while PlaceOf still gives the old tile.
        walker.parent = IdentifierUtils::Encode(walk.path[0]);
        if (news)
            Touch(walker);
    }
    walk.path.clear();
    Touch(walker);
}

} // namespace practice
