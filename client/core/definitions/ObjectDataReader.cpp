// Reads the definitions of all ten kinds from their tables.

#include "client/core/definitions/Kinds.h"
#include "client/core/wire/WireText.h"
#include "client/core/wire/WireUtils.h"
#include "schema/Messages.h"

using namespace zell::objdef;

namespace Data
{

// A vector that is absent from the table comes as null and gives an empty list.
static std::vector<EContainable> List(const flatbuffers::Vector<EContainable>* values)
{
    return values ? std::vector<EContainable>(values->begin(), values->end()) : std::vector<EContainable>();
}

// --- The groups. The tables that have one name its fields alike; a few lack a field.

template <typename Table>
static void Read(StowParameters& to, const Table& from)
{
    // The requires test is made at compile time for each table type. A table without unit_volume
    // leaves the default of the parameter group in place instead of failing to compile.
    to.containable = from.containable();
    if constexpr (requires { from.unit_volume(); })
        to.unit_volume = from.unit_volume();
    to.unit_weight = from.unit_weight();
    to.allowed_containers = ToTexts(from.allowed_containers());
}

template <typename Table>
static void Read(HoldParameters& to, const Table& from)
{
    to.holdable = from.holdable();
    to.hold_mode = from.hold_mode();
    to.allowed_holding_playables = ToTexts(from.allowed_holding_playables());
}

template <typename Table>
static void Read(BarrierParameters& to, const Table& from)
{
    to.is_wall = from.is_wall();
    to.insulation = from.insulation();
    // A table type that has no protection field keeps the group's default, as with unit_volume
    // above.
    if constexpr (requires { from.protection(); })
        to.protection = from.protection();
}

template <typename Table>
static void Read(HeatParameters& to, const Table& from)
{
    to.radiation_heat = from.radiation_heat();
}

template <typename Table>
static void Read(FoodParameters& to, const Table& from)
{
    to.eatable = from.eatable();
    to.baby_food = from.baby_food();
    to.heals_wounds = from.heals_wounds();
    to.food_value = from.food_value();
    to.food_heat = from.food_heat();
    to.worn_bonus = ToTexts(from.worn_bonus());
    to.held_bonus = ToTexts(from.held_bonus());
    to.food_bonus = ToTexts(from.food_bonus());
}

template <typename Table>
static void Read(ContainerParameters& to, const Table& from)
{
    to.allowed_contained_types = List(from.allowed_contained_types());
    to.allowed_contained_objects = ToTexts(from.allowed_contained_objects());
    to.max_allowed_unit_vol = from.max_allowed_unit_vol();
    to.max_contained_volume = from.max_contained_volume();
    to.max_contained_weight = from.max_contained_weight();
    to.max_contained_count = from.max_contained_count();
    to.allow_deposit = from.allow_deposit();
    to.allow_withdraw = from.allow_withdraw();
    to.allow_swap_clothes = from.allow_swap_clothes();
}

// Fills only what is shared by all objects in the state. The current source count and durability
// of a fresh object are read by the ReadOwn of the kind.
template <typename Table>
static void Read(ItemParameters& to, const Table& from)
{
    to.max_count_as_source = from.max_count_as_source();
    to.wearable = from.wearable();
    to.wear_mode = from.wear_mode();
    to.isRemovableFromBody = from.removable_from_body();
    to.warmth = from.warmth();
    to.carry_efficiency = from.carry_efficiency();
    // The one durability in the table serves twice: here as the largest value, and in ReadOwn as
    // the starting value. With 50 in the table, a fresh object starts at 50 of 50.
    to.max_durability = from.durability();
}

// Groups is deduced from the ParameterGroups base of the kind's shared parameters. The fold then
// calls Read once for each group, from left to right, and the cast picks the overload. A group
// added to a kind therefore needs a Read overload, but no change here.
template <typename... Groups, typename Table>
static void ReadGroups(ParameterGroups<Groups...>& to, const Table& from)
{
    (Read(static_cast<Groups&>(to), from), ...);
}

// --- What each kind has besides

static void ReadOwn(GenericObjectState& state, const zell::objdef::GenericObjectState& from)
{
    auto& to = state.sharedParams;
    to.max_count_in_stack = from.max_count_in_stack();
    to.stack_holdable = from.stack_holdable();
    to.stack_hold_mode = from.stack_hold_mode();
    to.range = from.range();
    to.quality = from.quality();
    // The inner braces fill the ItemInstanceParameters base and the last value fills
    // curr_count_in_stack. Values go by position, so a field put in between would shift them.
    state.instanceParams = {{from.curr_count_as_source(), from.durability()}, from.curr_count_in_stack()};
}

static void ReadOwn(GenericContainerState& state, const zell::objdef::GenericContainerState& from)
{
    state.sharedParams.organizer = from.organizer();
    // The same two values as for a plain object, but with no stack count after them.
    state.instanceParams = {from.curr_count_as_source(), from.durability()};
}

static void ReadOwn(GenericFluidState& state, const zell::objdef::GenericFluidState& from)
{
    state.sharedParams.contained_type = from.contained_type();
}

static void ReadOwn(GenericHolderState& state, const zell::objdef::GenericHolderState& from)
{
    state.sharedParams.allowed_held_types = ToTexts(from.allowed_held_types());
    state.sharedParams.carry_efficiency = from.carry_efficiency();
}

static void ReadOwn(HumanoidState& state, const zell::objdef::HumanoidState& from)
{
    state.sharedParams.hairCount = from.hair_count();
    state.sharedParams.isMale = from.male();
}

static void ReadOwn(AnimalState& state, const zell::objdef::AnimalState& from)
{
    auto& to = state.sharedParams;
    to.moveInWater = from.move_in_water();
    to.moveInLowAir = from.move_in_low_air();
    to.ridable = from.ridable();
    to.riding_slots = from.riding_slots();
}

static void ReadOwn(TribeAccessorState& state, const zell::objdef::TribeAccessorState& from)
{
    auto& to = state.sharedParams;
    to.geo_range = from.geo_range();
    to.max_count_as_source = from.max_count_as_source();
    to.is_portal = from.is_portal();
    state.instanceParams.curr_count_as_source = from.curr_count_as_source();
}

// Taken by kinds that have nothing besides their groups, such as ObjectTeleporter. An overload for
// the exact state type wins over this one. Because this accepts every state, a kind with new
// fields but no overload of its own compiles and leaves those fields at their defaults.
template <typename Table>
static void ReadOwn(ObjectState&, const Table&)
{
}

// --- All of a definition

// People are listed with no technology node: nobody invents them.
template <typename State>
constexpr bool listedWithNode = !std::is_same_v<State, HumanoidState>;

template <typename Kind>
ObjectDataOf<Kind>::ObjectDataOf(const typename Kind::Table& table, const IObjectDataDependencies* dependencies)
{
    using State = typename Kind::State;
    layer = ToText(table.layer());
    name = ToText(table.name());
    // Both the dependencies and their bank may be none; the states are then read in full, but get
    // no technology node.
    const TechNodeDefBank* bank = dependencies ? dependencies->techNodeDefBank() : nullptr;

    std::vector<std::unique_ptr<ObjectState>> states;
    // The order of the table is kept, which matters because the first state is that of a fresh
    // object.
    for (const auto* from : Each(table.states()))
    {
        auto state = std::make_unique<State>();
        state->name = ToText(from->name());
        state->showSteps = from->show_steps();
        state->showState = ToText(from->show_state());
        state->techLevel = Protocol::Serialization::Utils::ToTechLevel(from->tech_age());
        // A provisional value for the link below, which lists the state's name with its node only
        // if showTech is set. For people it is false here, so they get their node without being
        // listed in it.
        state->showTech = listedWithNode<State> && from->show_tech();
        if (bank)
            InitTechNodeDefInObjectState(*bank, *state, ToText(from->tech_node_id()));
        // Now the table's own value, for people too. Set before the link, it would list them with
        // the node.
        state->showTech = from->show_tech();
        for (const auto* category : Each(from->categories()))
            state->categories.emplace_back(ToText(category));
        // A kind that uses plain ObjectState has no sharedParams, and this step drops out at
        // compile time.
        if constexpr (requires { state->sharedParams; })
            ReadGroups(state->sharedParams, *from);
        // The static type of the state chooses the overload, so state has to be a pointer to State
        // here and becomes one to ObjectState only when it is stored.
        ReadOwn(*state, *from);
        states.push_back(std::move(state));
    }
    // Comes after the loop because it removes "+" tags, which need the categories complete, and
    // makes the states const.
    SetStates(std::move(states));
}

// The constructor template is defined in this source file, so other files can link to it only for
// the kinds instantiated here. A new kind needs a line here as well as an entry in Kinds.
template class ObjectDataOf<GenericObject>;
template class ObjectDataOf<GenericContainer>;
template class ObjectDataOf<GenericHeatStation>;
template class ObjectDataOf<GenericFluid>;
template class ObjectDataOf<GenericHolder>;
template class ObjectDataOf<Humanoid>;
template class ObjectDataOf<Animal>;
template class ObjectDataOf<TribeAccessor>;
template class ObjectDataOf<ObjectTeleporter>;
template class ObjectDataOf<ProgressiveCreationContext>;

} // namespace Data
