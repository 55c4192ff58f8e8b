/*
 * Reads the packaged definitions once, at construction, and answers questions about them by name,
 * category or kind. The objects come first, since name ids, changes over time and lookups all rest
 * on the finished list of types and its index by name. What the guests need is packed along the
 * way, in an order that differs from the order of reading. A missing or unreadable package ends
 * the construction with an exception.
 */
#include "practice/Catalogue.h"

#include "schema/Build.h"

#include <fstream>

namespace practice
{

// Each kind of object has some of these fields and not others.
#define READ(field, target)                                                                                            \
    if constexpr (requires { state.field(); })                                                                         \
    type.target = static_cast<decltype(type.target)>(state.field())

// Works for every kind of definition: a field that the kind lacks is dropped when this is
// compiled, and the type keeps its default for it.
template <typename State>
static Type ReadState(Kind kind, const std::string& layer, const State& state)
{
    Type type{.kind = kind, .name = state.name()->str(), .layer = layer};
    if (state.categories())
        for (auto* category : *state.categories())
            type.categories.push_back(category->str());
    READ(max_count_as_source, source);
    READ(curr_count_in_stack, stack);
    READ(max_count_in_stack, maxStack);
    READ(unit_volume, volume);
    READ(durability, durability);
    READ(move_in_water, swims);
    READ(holdable, holdable);
    READ(hold_mode, twoHanded);
    READ(is_wall, isWall);
    READ(is_portal, isPortal);
    READ(insulation, insulation);
    READ(radiation_heat, radiation);
    READ(riding_slots, ridingSlots);
    READ(eatable, eatable);
    READ(baby_food, babyFood);
    READ(heals_wounds, healsWounds);
    READ(food_value, food);
    READ(wear_mode, wear);
    READ(warmth, warmth);
    READ(male, male);
    READ(contained_type, content);
    READ(max_contained_count, maxContents);
    READ(max_contained_volume, capacity);
    READ(max_allowed_unit_vol, slotVolume);
    if constexpr (requires { state.allowed_contained_types(); })
        if (state.allowed_contained_types())
            for (auto content : *state.allowed_contained_types())
                type.contents.push_back(zell::objdef::EContainable(content));
    if constexpr (requires { state.allowed_held_types(); })
        if (state.allowed_held_types())
            for (auto* name : *state.allowed_held_types())
                type.holds.push_back(name->str());
    // A definition that gives a count of 0 or less still makes one thing.
    type.stack = std::max(type.stack, 1);
    if (kind == Kind::GenericHeatStationDef) // one thing at a time, whatever it is
    {
        type.contents = {zell::objdef::EContainable::item};
        type.maxContents = 1;
        // With both limits at the maximum, no volume is too large; only the count of 1 limits what
        // goes in.
        type.slotVolume = type.capacity = std::numeric_limits<int>::max();
    }
    return type;
}

#undef READ

// A packaged message, which is also read here.
template <typename Read>
static schema::Bytes Load(const std::filesystem::path& file, Read read)
{
    // A stream that fails to open raises nothing here and just gives no bytes. The check of the
    // message below is the only one.
    std::ifstream stream(file, std::ios::binary);
    schema::Bytes bytes{std::istreambuf_iterator<char>(stream), {}};
    auto message = schema::OpenServerMessage(bytes);
    if (!message)
        throw std::runtime_error("no " + file.string() + ": build the target content_definitions");
    // The message lies within the bytes, so the reader has to copy whatever it wants to keep.
    read(*message);
    return bytes;
}

Catalogue::Catalogue(const std::filesystem::path& content) : nature(Nature::Read(content))
{
    std::filesystem::path folder = content / "Flatbuffer";
    // Read first but packed third, after the technology and the names. The bytes wait here until
    // then.
    auto objects = Load(folder / "objectDefintions.bin", // the name that the client looks for
        [&](auto& message) { ReadObjects(*message.msg_as_zell_objdef_ObjectDefinitions()); });
    zell::UniqueNameIdsT names;
    for (const Type& type : types)
    {
        names.names.push_back(type.name);
        // Ids count from 1 in the order of the types: the type at place 2 gets id 3, which is also
        // what NameId computes from the place. Both have to change together.
        names.ids.push_back(int32_t(names.names.size()));
    }

    packed.push_back(Load(folder / "techNodeDefinitions.bin",
        [&](auto& message) { message.msg_as_zell_tech_TechNodeDefinitions()->UnPackTo(&technology); }));
    packed.push_back(schema::ServerMessage(names));
    packed.push_back(std::move(objects));
    zell::action::ActionDefinitionsT actions;
    packed.push_back(Load(folder / "actionDefinitions.bin",
        [&](auto& message) { message.msg_as_zell_action_ActionDefinitions()->UnPackTo(&actions); }));
    recipes = Recipe::ReadAll(actions);
    // Only after ReadObjects, because this stores pointers into the list of types. If the list
    // grew afterwards, they would dangle.
    ReadChanges(actions);
    packed.push_back(Load(folder / "missionDefinitions.bin",
        [&](auto& message) { message.msg_as_zell_mission_MissionDefinitions()->UnPackTo(&missions); }));
    packed.push_back(Load(folder / "blessingDefinitions.bin",
        [&](auto& message) { message.msg_as_zell_blessing_BlessingDefinitions()->UnPackTo(&blessings); }));
    // Read for the server's own use only: the returned bytes are dropped and not packed.
    Load(folder / "skillProducts.bin", // the guests have their own
        [&](auto& message) { message.msg_as_SkillsAndProducts()->UnPackTo(&skills); });
}

// Crops ripen, bushes bear again, fires burn down.
void Catalogue::ReadChanges(const zell::action::ActionDefinitionsT& actions)
{
    static constexpr double secondsOfAFire = 240, secondsOfAnAnimal = 60;
    // The two names are treated differently. An unknown source throws, while an unknown result
    // leaves no next type.
    auto change = [&](const std::string& from, const std::string& to, double seconds)
    {
        Type& type = types[places.at(from)];
        type.next = Find(to);
        type.secondsToNext = seconds;
    };
    for (const zell::action::ActionTypeUnion& action : actions.definitions)
        if (auto* elapsed = action.AsHintOnlyOnTimeElapsed())
            change(elapsed->source, elapsed->result, double(elapsed->milliseconds) / 1000);
        else if (auto* cooling = action.AsHintOnlyCoolDownOverTime())
            change(cooling->source, cooling->result, secondsOfAFire);
        else if (auto* does = action.AsHintOnlyLuaTriggered())
        {
            Type& type = types[places.at(does->source)];
            type.yields = Find(does->result);
            // An animal goes back to its plain state after it has yielded. For a type named
            // "hen.laying" the object is "hen", which Find completes to "hen.default".
            if (type.kind == Kind::AnimalDef)
                change(does->source, std::string(type.object()), secondsOfAnAnimal);
        }
}

void Catalogue::ReadObjects(const zell::objdef::ObjectDefinitions& definitions)
{
    // Each state of a definition becomes a type of its own, with the kind and layer that the whole
    // definition shares.
    auto read = [&]<typename Definition>(const Definition* definition)
    {
        Kind kind = zell::objdef::ObjectTypeTraits<Definition>::enum_value;
        for (auto* state : *definition->states())
        {
            types.push_back(ReadState(kind, definition->layer() ? definition->layer()->str() : "", *state));
            // Valid only until the next type is added, which may move the whole list.
            Type& type = types.back();
            // What can be held never blocks. Anything else does, unless nature lists either the
            // object with all its states or this one state as soft.
            type.blocks = !type.holdable && !nature.soft.contains(type.object()) && !nature.soft.contains(type.name);
            // If a name comes twice, the later type is the one that is found by it.
            places[type.name] = types.size() - 1;
        }
    };
    for (uint32_t i = 0; i < definitions.definitions_type()->size(); i++)
    {
        // Types and definitions are two parallel lists. The kind at the same index tells what the
        // untyped pointer really is, so each case has to cast to the class of its own kind.
        const void* definition = definitions.definitions()->Get(i);
        switch (definitions.definitions_type()->GetEnum<Kind>(i))
        {
            using namespace zell::objdef;
            case Kind::GenericObjectDef: read(static_cast<const GenericObjectDef*>(definition)); break;
            case Kind::GenericContainerDef: read(static_cast<const GenericContainerDef*>(definition)); break;
            case Kind::GenericHeatStationDef: read(static_cast<const GenericHeatStationDef*>(definition)); break;
            case Kind::GenericFluidDef: read(static_cast<const GenericFluidDef*>(definition)); break;
            case Kind::GenericHolderDef: read(static_cast<const GenericHolderDef*>(definition)); break;
            case Kind::HumanoidDef: read(static_cast<const HumanoidDef*>(definition)); break;
            case Kind::AnimalDef: read(static_cast<const AnimalDef*>(definition)); break;
            case Kind::TribeAccessorDef: read(static_cast<const TribeAccessorDef*>(definition)); break;
            case Kind::ObjectTeleporterDef: read(static_cast<const ObjectTeleporterDef*>(definition)); break;
            case Kind::ProgressiveCreationContextDef:
                read(static_cast<const ProgressiveCreationContextDef*>(definition));
                break;
            // Other kinds get no type, so their names can't be found or have an id.
            default: break;
        }
    }
}

const Type* Catalogue::Find(std::string_view fullName) const
{
    std::string name(fullName);
    auto found = places.find(name);
    // Only a name without a state falls back to the default one. "tree.burnt" is never taken for
    // "tree.default".
    if (found == places.end() && name.find('.') == name.npos)
        found = places.find(name + ".default");
    return found == places.end() ? nullptr : &types[found->second];
}

// The first in the order of the definitions, or null if none is wanted.
const Type* Catalogue::FirstOf(Kind kind, std::function<bool(const Type&)> wanted) const
{
    auto found =
        std::find_if(types.begin(), types.end(), [&](const Type& type) { return type.kind == kind && wanted(type); });
    return found == types.end() ? nullptr : &*found;
}

// "axe$2" gives "axe" and 2, and "axe" gives "axe" and -1. The view has to end where its string
// ends, since atoi reads on from the "$" without knowing the view's length.
static std::pair<std::string_view, int> SplitRank(std::string_view category)
{
    size_t at = category.rfind('$');
    return at == category.npos ? std::pair(category, -1)
                               : std::pair(category.substr(0, at), atoi(category.data() + at + 1));
}

bool Catalogue::Matches(const Type& type, std::string_view nameOrCategory) const
{
    if (Find(nameOrCategory) == &type)
        return true;
    // Without a rank the least is -1, so "axe" accepts any axe. "axe$2" accepts "axe$3", but
    // neither "axe$1" nor a category without a rank, which counts as -1.
    auto [wanted, least] = SplitRank(nameOrCategory);
    for (const std::string& category : type.categories)
        if (auto [name, rank] = SplitRank(category); name == wanted && rank >= least)
            return true;
    return false;
}

// Throws for a name that isn't known, and unlike Find it doesn't add the default state.
uint16_t Catalogue::NameId(const std::string& fullName) const { return uint16_t(places.at(fullName) + 1); }

std::vector<std::string> Catalogue::FaultsOfActions() const
{
    // One matching type that leaves a hand free is enough to make the action possible. A name that
    // nothing matches counts as taking both hands, as there is no such type.
    auto takesBothHands = [&](const std::string& name) // whichever of a category one takes
    {
        return std::none_of(
            types.begin(), types.end(), [&](const Type& type) { return Matches(type, name) && !type.twoHanded; });
    };
    std::vector<std::string> faults;
    for (size_t number = 0; number < recipes.size(); number++)
    {
        const Recipe& recipe = recipes[number];
        std::vector<std::string> held{recipe.tool, recipe.tool2, recipe.part1, recipe.part2, recipe.container};
        std::erase(held, "");
        auto large = std::find_if(held.begin(), held.end(), takesBothHands);
        // A large thing alone is no fault. It becomes one only beside a second thing that has to
        // be held.
        if (held.size() > 1 && large != held.end())
            faults.push_back(
                fmt::format("action {}, which makes {}, can't be done: {} takes both hands, but it wants {}", number,
                    recipe.result, *large, fmt::join(held, " and ")));
    }
    return faults;
}

} // namespace practice
