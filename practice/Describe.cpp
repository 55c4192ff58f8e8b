/*
 * Turns the present state of a thing or a block of ground into the bytes of one server message.
 * Describe chooses the message by the kind of the thing: people go through DescribePerson, all
 * other kinds through one generic lambda that fills whichever of its fields the message has.
 * Ground travels in blocks of 8 by 8 tiles, its looks apart from where one can pass. Each call
 * builds its message afresh and remembers nothing, so deciding what is worth sending, and when, is
 * up to the caller.
 */
#include "practice/Describe.h"

#include "practice/Island.h"
#include "schema/BitPacker.h"
#include "schema/Build.h"
#include "schema/InstanceRecord.h"

namespace practice
{

using namespace zell::servermsg;

// Heads the messages about things. The type goes as the id the catalogue has for its name, and the
// parent as a plain id, so what lies in something else refers to it rather than being nested in
// it.
static Instance ToInstance(const World& world, const Thing& thing)
{
    return schema::InstanceRecord{
        .nameId = world.catalogue.NameId(thing.type->name), .id = thing.id, .parentId = thing.parent}
        .ToWire();
}

static zell::math::Vec2i ToWire(TilePosition tile) { return {tile.x, tile.y}; }
// The bytes go without a closing zero; an empty text becomes an empty vector.
static std::vector<uint8_t> ToWire(const std::string& text) { return {text.begin(), text.end()}; }

// Null for somebody without a path, which leaves the field out of the message. Otherwise the first
// tile goes whole and the packer makes the deltas from the path.
static std::unique_ptr<zell::PathT> ToWire(const Walk& walk)
{
    if (walk.path.empty())
        return nullptr;
    auto path = std::make_unique<zell::PathT>();
    path->start = ToWire(walk.path[0]);
    // Counts the tiles with the start among them, in 16 bits: a path of 5 tiles has size 5.
    path->size = uint16_t(walk.path.size());
    path->deltas = schema::BitPacker::PackPathDeltas(walk.path);
    path->stamp = walk.stamp;
    return path;
}

// Both thing.person and thing.walk must be set, since they are dereferenced unchecked.
static schema::Bytes DescribePerson(const World& world, const Thing& thing)
{
    const Person& person = *thing.person;
    HumanoidT message;
    message.instance = ToInstance(world, thing);
    message.path = ToWire(*thing.walk);
    message.path_id = thing.walk->clientId;
    message.path_interrupted = thing.walk->interrupted;
    message.curr_speed = thing.walk->speed;
    // Hands and clothes go as ids, with 0 for an empty hand.
    message.primary_held = person.hands[0];
    message.secondary_held = person.hands[1];
    // The order must match Hands::Wear, which puts a piece at its wear value less one: a piece
    // with wear value 1 lands in clothes[0] and so goes out as the head's.
    message.clothing_head = person.clothes[0];
    message.clothing_body = person.clothes[1];
    message.clothing_bottom = person.clothes[2];
    message.clothing_bag = person.clothes[3];
    message.clothing_feet = person.clothes[4];
    message.clothing_arm = person.clothes[5];
    message.curr_age = int(person.age);
    message.max_age = int(person.maxAge);
    message.death_reason = person.death;
    message.death_time = float(person.deadFor);
    message.curr_food = person.food;
    message.max_food = person.maxFood;
    message.curr_stamina = person.stamina;
    message.max_stamina = person.maxStamina;
    // The rest that exhaustion leaves: an exhaustion of 0.25 gives a rate of 0.75. DescribeStats
    // reckons the same way, and the two must agree.
    message.stamina_regen_rate = 1 - person.exhaustion();
    message.curr_health = person.health;
    message.max_health = person.maxHealth;
    message.dashing = person.dashing;
    message.suspended = person.suspended;
    message.hair_code = person.hair;
    message.first_name = ToWire(person.firstName);
    // A missing last name is sent as two zero bytes, unlike the other texts, which go out empty.
    message.last_name = person.lastName.empty() ? std::vector<uint8_t>{0, 0} : ToWire(person.lastName);
    message.said_text = ToWire(person.saying);
    message.said_text_from_server = person.isSigh;
    message.wound_level = uint16_t(person.wounds.size());
    message.body_heat = int16_t(person.warmth);
    message.env_heat = int16_t(person.surroundings);
    // Without a home the compass stays empty.
    if (world.home)
    {
        message.compass.push_back(std::make_unique<CompassInfoT>());
        message.compass[0]->pos = ToWire(world.home->place);
        message.compass[0]->name = ToWire(world.home->name);
    }
    // Adds a debuff if its condition holds and the person lives; the dead get none, though their
    // food may be 0 and their wounds remain.
    auto suffer = [&](bool does, zell::objdef::EDebuff from, float damage)
    {
        if (!does || !person.alive())
            return;
        message.debuffs.push_back(std::make_unique<DebuffT>());
        message.debuffs.back()->type = from;
        message.debuffs.back()->damage_per_second = damage;
    };
    suffer(person.food == 0, zell::objdef::EDebuff::hunger, 2.5f);
    // One point a second for each wound, so three wounds cost 3.
    suffer(!person.wounds.empty(), zell::objdef::EDebuff::wound, float(person.wounds.size()));
    suffer(person.warmth < World::tooCold, zell::objdef::EDebuff::freeze, 1.5f);
    // An exhaustion of 0.6 gives 0.6 * 100 / 60, so 1 a second.
    suffer(person.exhaustion() > 0, zell::objdef::EDebuff::overheat, person.exhaustion() * 100 / 60); // in percent
    suffer(person.warmth > World::tooHot, zell::objdef::EDebuff::heat_stroke, 1.5f);
    // Age shows in the ending of the type's name, not in person.age. It is listed with no damage
    // of its own.
    suffer(thing.type->name.ends_with(".elderly"), zell::objdef::EDebuff::old_age, 0);
    // One buff for each bandage, ranked from 1: two bandages give ranks 1 and 2. Hands::Feed stops
    // at three, which keeps the rank well within its byte.
    for (int i = 1; i <= person.bandages; i++)
    {
        message.buffs.push_back(std::make_unique<BuffT>());
        message.buffs.back()->type = zell::objdef::EBuff::recently_bandaged;
        message.buffs.back()->rank = uint8_t(i);
    }
    return schema::ServerMessage(message);
}

schema::Bytes Describe(const World& world, const Thing& thing)
{
    // Most kinds have some of these fields.
    auto describe = [&](auto message)
    {
        message.instance = ToInstance(world, thing);
        // Each test is made at compile time for the message type at hand, and a block whose field
        // is missing is dropped. A field renamed in the schema therefore stops being filled
        // without any compile error.
        if constexpr (requires { message.curr_count_as_source; })
            message.curr_count_as_source = thing.source;
        if constexpr (requires { message.curr_count_in_stack; })
            message.curr_count_in_stack = thing.stack;
        if constexpr (requires { message.durability; })
            message.durability = thing.durability;
        if constexpr (requires { message.contained; })
            message.contained = thing.contents;
        if constexpr (requires { message.geo_name; })
            message.geo_name = ToWire(thing.name);
        if constexpr (requires { message.color_sequence; })
            message.color_sequence = thing.colours;
        // Holders and heat stations show just the first content, or 0 when there is none.
        if constexpr (requires { message.held_object; })
            message.held_object = thing.contents.empty() ? 0 : thing.contents[0];
        if constexpr (requires { message.contained_heat_target; })
            message.contained_heat_target = thing.contents.empty() ? 0 : thing.contents[0];
        // A fluid's stack is its volume, the same number that Hands::Pour moves about.
        if constexpr (requires { message.curr_volume; })
            message.curr_volume = thing.stack;
        if constexpr (requires { message.attached; })
            message.attached = thing.attached;
        // The presence of progress stands for the whole group, so such a message must have result
        // and total_cost too. The recipe is used as an index unchecked and must be valid before
        // the thing is described.
        if constexpr (requires { message.progress; })
        {
            const Recipe& work = world.catalogue.recipes[size_t(thing.recipe)];
            message.result = work.result;
            message.total_cost = work.cost;
            message.progress = thing.progress;
        }
        // Again one field stands for its group. A kind whose message has it needs thing.walk set.
        if constexpr (requires { message.path_interrupted; })
        {
            message.riders = thing.riders;
            message.path = ToWire(*thing.walk);
            message.path_id = thing.walk->clientId;
            message.path_interrupted = thing.walk->interrupted;
            message.curr_speed = thing.walk->speed;
        }
        return schema::ServerMessage(message);
    };
    // The empty message passed in serves to choose the type the lambda is compiled for. Kinds not
    // listed go out as generic objects, so a new kind needs a case here just when it has a message
    // of its own.
    switch (thing.type->kind)
    {
        case Kind::HumanoidDef: return DescribePerson(world, thing);
        case Kind::AnimalDef: return describe(AnimalT{});
        case Kind::GenericContainerDef: return describe(GenericContainerT{});
        case Kind::GenericHeatStationDef: return describe(GenericHeatStationT{});
        case Kind::GenericFluidDef: return describe(GenericFluidT{});
        case Kind::GenericHolderDef: return describe(GenericHolderT{});
        case Kind::TribeAccessorDef: return describe(TribeAccessorT{});
        case Kind::ObjectTeleporterDef: return describe(ObjectTeleporterT{});
        case Kind::ProgressiveCreationContextDef: return describe(ProgressiveCreationContextT{});
        default: return describe(GenericObjectT{});
    }
}

// Takes the values from the same fields as DescribePerson, without names, path, clothes or
// debuffs. The thing must be a person.
schema::Bytes DescribeStats(const Thing& thing)
{
    const Person& person = *thing.person;
    return schema::ServerMessage(HumanoidSimpleStats(
        thing.id, int16_t(person.warmth), person.food, person.health, person.stamina, 1 - person.exhaustion()));
}

schema::Bytes DescribeGround(TilePosition block)
{
    // Two samples a tile, row by row, make 128. Tile (3, 1) is the 11th counted from 0, so its
    // samples are at 22 and 23.
    AreaOfSamplesT message;
    message.pos = ToWire(block);
    message.size = {8, 8};
    for (int y = 0; y < 8; y++)
        for (int x = 0; x < 8; x++)
        {
            engine::Vector2 centre(block + TilePosition(x, y));
            message.samples.push_back(Island::At(centre));
            message.samples.push_back(Island::At(centre + 0.5f)); // the corner to the north-east
        }
    // A block that is the same all over needs but one sample.
    bool same = std::all_of(message.samples.begin(), message.samples.end(),
        [&](auto& sample) { return memcmp(&sample, &message.samples[0], sizeof(sample)) == 0; });
    // All 128 indices then point at sample 0. They must be assigned before the samples shrink,
    // because their number comes from the samples' size. In a mixed block the indices stay empty.
    if (same)
    {
        message.indices.assign(message.samples.size(), 0);
        message.samples.resize(1);
    }
    return schema::ServerMessage(message);
}

// The same message as for the looks of the block, but with size 0 by 0 and no samples.
schema::Bytes ForgetGround(TilePosition block)
{
    AreaOfSamplesT message;
    message.pos = ToWire(block);
    message.size = {0, 0};
    return schema::ServerMessage(message);
}

// Four maps of 64 bits, each with one byte a row and the lowest bit for x = 0.
schema::Bytes DescribePassage(World& world, TilePosition block)
{
    PassMapT message;
    message.start_pos = ToWire(block);
    for (auto* bits : {&message.land_bits, &message.water_bits, &message.left_bits, &message.down_bits})
        bits->assign(8, 0);
    // Tile 19 is at x = 19 % 8 = 3 and y = 19 / 8 = 2, so it sets bit 3, worth 8, in byte 2. The %
    // binds tighter than the shift, so no brackets are needed below.
    for (int i = 0; i < 64; i++)
    {
        TilePosition tile = block + TilePosition(i % 8, i / 8);
        size_t row = size_t(i / 8);
        message.land_bits[row] |= uint8_t(world.CanWalk(tile) << i % 8);
        message.water_bits[row] |= uint8_t(Island::CanSwim(tile) << i % 8);
        // Sideways and downward passage are asked apart, by the kind of wall that would stand
        // there: "wall_v" for left, "wall_h" for down.
        message.left_bits[row] |= uint8_t(world.CanCross(tile, "wall_v") << i % 8);
        message.down_bits[row] |= uint8_t(world.CanCross(tile, "wall_h") << i % 8);
    }
    return schema::ServerMessage(message);
}

} // namespace practice
