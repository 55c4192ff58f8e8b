/*
 * Carries out what people do with things by hand, changing parents, stacks and the person's own
 * slots in the world. Take is the common way into the hands; Join merges equal stacks, Pour moves
 * fluids, and Use consumes and removes what is used up. Actions answer with an error code, and
 * several try one way after another until one works. Since Join and Use may remove a thing from
 * the world, a thing handed to them should not be touched afterwards.
 */
#include "practice/Hands.h"

namespace practice
{

// Just a single content counts: an empty bowl or a basket with two things in it is meant as
// itself.
Thing& Hands::Content(Thing& thing) { return thing.contents.size() == 1 ? *world.Find(thing.contents[0]) : thing; }

// Either reports the smaller stack or removes the thing at 0, so callers do this last.
void Hands::Use(Thing& thing, int count)
{
    thing.stack -= count;
    if (thing.stack > 0)
        world.Touch(thing);
    else
        world.Remove(thing);
}

// --- Into the hands

Id* Hands::FreeHand(Person& person, const Thing& thing)
{
    // The answer points into person.hands, so that Take can fill the slot through it. A two-handed
    // thing on either side needs both hands empty: with one in the first hand, the second counts
    // as taken too.
    auto& [first, second] = person.hands;
    Thing* held = world.Find(first ? first : second);
    if (held && (held->type->twoHanded || thing.type->twoHanded))
        return nullptr;
    return !first ? &first : !second ? &second : nullptr;
}

// All or nothing: with a maxStack of 10, 5 do not join 7, and both stay as they were. On success
// the stack grows and the thing is gone.
bool Hands::Join(Thing& thing, Thing& stack)
{
    if (&thing == &stack || thing.type != stack.type || stack.stack + thing.stack > stack.type->maxStack)
        return false;
    stack.stack += thing.stack;
    world.Touch(stack);
    world.Remove(thing);
    return true;
}

// Joining comes first, so that a berry goes onto the berries in one hand before it takes up the
// other. What a hand holds is tried last, even for things that are not holdable themselves.
bool Hands::Take(Thing& self, Thing& thing)
{
    std::vector<Thing*> held;
    for (Id id : self.person->hands)
        if (Thing* inHand = world.Find(id))
            held.push_back(inHand);
    if (std::any_of(held.begin(), held.end(), [&](Thing* inHand) { return Join(thing, *inHand); }))
        return true;
    if (Id* hand = FreeHand(*self.person, thing); hand && thing.type->holdable)
    {
        world.Put(thing, self.id);
        *hand = thing.id;
        return true;
    }
    auto fitting = std::find_if(held.begin(), held.end(), [&](Thing* inHand) { return world.Fits(thing, *inHand); });
    if (fitting != held.end())
        world.Put(thing, (*fitting)->id);
    return fitting != held.end();
}

Hands::Error Hands::PickUp(Thing& self, Thing& thing)
{
    if (&thing == &self || Take(self, thing))
        return &thing == &self ? Error::general_error : Error::none;
    // Asked before the hands are emptied, or they would lay down their things for one they cannot
    // hold.
    if (!thing.type->holdable)
        return Error::general_error;
    // FreeHand is asked anew for each hand, so nothing more is laid down once there is room. What
    // is laid down goes to where the new thing is.
    for (Id id : self.person->hands)
        if (Thing* held = world.Find(id); held && !FreeHand(*self.person, thing))
            world.Put(*held, world.GroundNear(world.PlaceOf(thing)));
    Take(self, thing);
    return Error::none;
}

Hands::Error Hands::TakeOut(Thing& self, Thing& thing)
{
    Thing* container = world.Find(thing.parent);
    // A fluid cannot lie in a hand, so it is poured into the first held thing that accepts some of
    // it.
    if (thing.type->isFluid())
    {
        for (Id id : self.person->hands)
            if (Thing* held = world.Find(id); held && container && Pour(*container, *held))
                return Error::none;
        return Error::general_error;
    }
    // A stack on the ground gives one piece, made as a new thing. The stack shrinks only after
    // Take has succeeded; otherwise the new piece is removed and the count is unchanged.
    if (!container && thing.stack > 1)
    {
        Thing& one = world.Add(*thing.type, world.GroundNear(world.PlaceOf(self)));
        one.stack = 1;
        if (!Take(self, one))
        {
            world.Remove(one);
            return Error::no_available_tile;
        }
        Use(thing);
        return Error::none;
    }
    if (!Take(self, thing)) // too large or too hot: it lies beside
        world.Put(thing, world.GroundNear(world.PlaceOf(thing)));
    return Error::none;
}

// --- Out of the hands

Hands::Error Hands::Drop(Thing& self, Thing& thing, TilePosition tile)
{
    if (thing.parent != self.id)
        return Error::general_error;
    // A tool that can hold something gives up its single content and stays in the hand; empty, it
    // is dropped itself.
    Thing& dropped = thing.type->holds.empty() ? thing : Content(thing); // from the shovel
    world.Put(dropped, world.GroundNear(tile));
    return Error::none;
}

Hands::Error Hands::PutInto(Thing& self, Thing& thing, Thing& target)
{
    if (thing.parent != self.id)
        return Error::general_error;
    Thing& put = thing.type->holds.empty() ? thing : Content(thing);
    // Merging is tried before placing, so an equal stack or a fluid does not need the target to
    // have room for a separate thing.
    if (Join(put, target) || Pour(put, target))
        return Error::none;
    if (!world.Fits(put, target))
        return Error::no_available_tile;
    world.Put(put, target.id);
    return Error::none;
}

// As much as there is room for.
bool Hands::Pour(Thing& from, Thing& into)
{
    Thing& fluid = Content(from);
    if (!fluid.type->isFluid() ||
        !std::count(into.type->contents.begin(), into.type->contents.end(), fluid.type->content))
        return false;
    Thing* there = &Content(into) == &into ? nullptr : &Content(into);
    // With a capacity of 100, 80 inside and 50 offered, 20 flow and 30 stay behind.
    int amount = std::min(fluid.stack, into.type->capacity - (there ? there->stack : 0));
    // Refuses a full vessel, a different fluid and one with several things in it, for which
    // Content has returned the vessel itself.
    if (amount <= 0 || (there ? there->type != fluid.type : !into.contents.empty()))
        return false;
    if (!there)
    {
        // Starts at 0 so that the addition below serves new and existing fluid alike.
        there = &world.Add(*fluid.type, into.id);
        there->stack = 0;
    }
    there->stack += amount;
    world.Touch(*there);
    Use(fluid, amount);
    return true;
}

// --- On the body

Hands::Error Hands::Feed(Thing& food, Thing& eater)
{
    static constexpr int mouthful = 100; // of a fluid
    // Food and bandages are meant themselves, anything else by its content, so a bowl is not eaten
    // with the soup.
    Thing& meant = food.type->eatable || food.type->healsWounds ? food : Content(food);
    if (!eater.person || !eater.person->alive())
        return Error::general_error;
    Person& person = *eater.person;
    int amount = meant.type->isFluid() ? std::min(meant.stack, mouthful) : 1;
    // Healing goes before eating. On somebody without wounds, a thing that heals but cannot be
    // eaten is refused and not used up.
    if (meant.type->healsWounds && !person.wounds.empty())
    {
        person.wounds.pop_back();
        person.bandages = std::min(person.bandages + 1, 3);
    }
    else if (meant.type->eatable)
        person.food = std::min(person.food + meant.type->food * float(amount), Person::maxFood);
    else
        return Error::general_error;
    world.Touch(eater);
    Use(meant, amount);
    return Error::none;
}

// Wear values count from 1, places from 0; a value of 0 gives -1 and is refused.
Hands::Error Hands::Wear(Thing& self, Thing& piece)
{
    int place = int(piece.type->wear) - 1;
    if (place < 0 || place >= int(self.person->clothes.size()))
        return Error::general_error;
    Id& worn = self.person->clothes[size_t(place)];
    Thing* before = world.Find(worn);
    world.Put(piece, self.id);
    worn = piece.id;
    // The former piece is looked up before its slot is overwritten, then goes to the hands or,
    // failing that, to the ground. Putting on what is already worn leaves it in place.
    if (before && before != &piece && !Take(self, *before))
        world.Put(*before, world.GroundNear(world.PlaceOf(self)));
    return Error::none;
}

Hands::Error Hands::SwapClothes(Thing& self, Thing& wardrobe)
{
    // Both lists are gathered before anything moves, so that moving things does not disturb the
    // ids being read.
    std::vector<Thing*> worn, kept;
    for (Id id : self.person->clothes)
        if (Thing* piece = world.Find(id); piece && piece != &wardrobe)
            worn.push_back(piece);
    for (Id id : wardrobe.contents)
        if (Thing* piece = world.Find(id); piece->type->wear != zell::objdef::EWearMode::none)
            kept.push_back(piece);
    for (Thing* piece : kept)
        world.Put(*piece, world.GroundNear(world.PlaceOf(self))); // makes room
    for (Thing* piece : worn)
        if (world.Fits(*piece, wardrobe))
            world.Put(*piece, wardrobe.id);
    // A worn piece that did not fit into the wardrobe is still in its slot here, and Wear hands it
    // over when a kept piece needs the place.
    for (Thing* piece : kept)
        Wear(self, *piece);
    return Error::none;
}

// A type with no riding slots is always refused. A mount with slots must have a walk, whose old
// path is dropped as the rider gets on.
Hands::Error Hands::Mount(Thing& self, Thing& mount)
{
    if (int(mount.riders.size()) >= mount.type->ridingSlots)
        return Error::general_error;
    world.Put(self, mount.id);
    mount.walk->path.clear();
    mount.walk->speed = 6;
    return Error::none;
}

} // namespace practice
