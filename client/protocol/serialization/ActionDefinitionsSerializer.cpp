/*
 * Walks the two parallel vectors of the catalogue, one with the kind of each action and one with
 * its table, and builds one definition per entry. ReadAny picks the table type that belongs to the
 * kind and calls the Read overload for it. Those overloads share Make, MakeOnTarget and MakeHint
 * for common fields and then add their own. A null definition means the entry could not be used,
 * and its slot stays empty, so ids remain the positions in the server's list.
 */
#include "client/protocol/serialization/ActionDefinitionsSerializer.h"

#include "client/core/actions/MultiCombineActionDefinition.h"
#include "client/core/actions/SingleTargetActionDefinition.h"
#include "client/core/wire/WireText.h"
#include "client/protocol/serialization/TypeConversion.h"
#include "engine/base/Log.h"
#include "schema/Messages.h"

using namespace Data::Actions;
using namespace zell::action;
using zell::data::BiomeId;

namespace Protocol::Serialization
{

using Single = SingleTargetActionDefinition;
using Definition = std::shared_ptr<IActionDefinition>;

// FlatBuffers gives null for a vector that was not sent, which becomes an empty list here.
static std::vector<BiomeId> ToBiomes(const flatbuffers::Vector<BiomeId>* biomes)
{
    return biomes ? std::vector<BiomeId>(biomes->begin(), biomes->end()) : std::vector<BiomeId>();
}

// --- What a player does: all have a skill, a cost and a sound

template <typename Built, typename Table>
static std::shared_ptr<Built> Make(const Table& from, UserAction kind)
{
    // Built decides which fields exist: productName is filled for Single and what derives from it,
    // while the reader for MultiCombineActionDefinition fills its own product field. An unknown
    // skill throws out of the conversion below and ends the whole Deserialize, not just this
    // entry.
    auto to = std::make_shared<Built>();
    to->userAction = kind;
    to->skill = TypeConversion::Convert(from.skill());
    to->skillLevel = from.skill_level();
    to->cost = from.cost();
    to->sound = ToText(from.sound());
    to->hintResult = from.hint_result();
    if constexpr (std::is_base_of_v<Single, Built>)
        to->productName = ToText(from.result());
    return to;
}

// Those who also work on a target that is near enough.
template <typename Built, typename Table>
static std::shared_ptr<Built> MakeOnTarget(const Table& from, UserAction kind)
{
    // Needs a table with target, result_in_stack and range; readers of tables that are filled
    // differently call Make directly.
    auto to = Make<Built>(from, kind);
    to->targetName = ToText(from.target());
    to->resultInStack = from.result_in_stack();
    to->range = from.range();
    return to;
}

// A name that GetHarvestAction doesn't know gives None, which is turned into Tool, so a harvest
// keeps a usable kind. The other name lookups in the readers have no such fallback.
static UserAction ToHarvestAction(const flatbuffers::String* name)
{
    UserAction kind = Single::GetHarvestAction(ToText(name));
    return kind == UserAction::None ? UserAction::Tool : kind;
}

static Definition Read(const UseHandToolAgainstBiome& from)
{
    auto to = Make<Single>(from, Single::GetBiomeUseAction(ToText(from.name())));
    to->toolName = ToText(from.tool());
    to->partName = ToText(from.part1());
    to->biomes = ToBiomes(from.biomes());
    return to;
}

static Definition Read(const UseHandToolConvertObject& from)
{
    auto to = MakeOnTarget<Single>(from, Single::GetConvertAction(ToText(from.name())));
    to->toolName = ToText(from.tool());
    return to;
}

static Definition Read(const UseHandToolCollectObject& from)
{
    auto to = MakeOnTarget<Single>(from, ToHarvestAction(from.name()));
    to->toolName = ToText(from.tool());
    return to;
}

static Definition Read(const UseHandToolCombineObject& from)
{
    auto to = MakeOnTarget<MergeActionDefinition>(from, Single::GetCombineAction(ToText(from.name())));
    to->toolName = ToText(from.tool());
    to->partName = ToText(from.part1());
    to->part2Name = ToText(from.part2());
    return to;
}

static Definition Read(const ConvertAndCollectObject& from)
{
    auto to = MakeOnTarget<MergeActionDefinition>(from, Single::GetConvertAndCollectAction(ToText(from.name())));
    to->toolName = ToText(from.tool());
    to->resultEnvName = ToText(from.result_env());
    return to;
}

static Definition Read(const UseHandToolDecomposeObject& from)
{
    auto to = MakeOnTarget<DecomposeActionDefinition>(from, ToHarvestAction(from.name()));
    // Replaces the range that MakeOnTarget has just copied, so it has to come after that call.
    to->range = -1;
    to->toolName = ToText(from.tool());
    to->remainName = ToText(from.remain());
    to->hintRemain = from.hint_remain();
    to->resultEnvName = ToText(from.result_env());
    return to;
}

static Definition Read(const UseDualToolConvertObject& from)
{
    // The kind is fixed here; the name of the action isn't consulted.
    auto to = MakeOnTarget<Single>(from, UserAction::Tool);
    to->toolName = ToText(from.tool_primary());
    to->secToolName = ToText(from.tool_secondary());
    return to;
}

static Definition Read(const DepositAndHeatUpOverTime& from)
{
    // The name decides which side becomes the part and which the target. With source "torch" and
    // target "meat", DepositHeldHeatSource gives part torch and target meat; any other name gives
    // HeatUp with part meat and target torch. That swap is why Make is used and the range is
    // copied by hand.
    bool holdsSource = ToText(from.name()) == "DepositHeldHeatSource";
    auto to = Make<Single>(from, holdsSource ? UserAction::DepositHeldHeatSource : UserAction::HeatUp);
    to->partName = ToText(holdsSource ? from.source() : from.target());
    to->targetName = ToText(holdsSource ? from.target() : from.source());
    to->range = from.range();
    return to;
}

static Definition Read(const FetchObjectFromBiome& from)
{
    auto to = Make<Single>(from, UserAction::BiomeFetch);
    to->biomes = ToBiomes(from.biomes());
    return to;
}

static Definition Read(const UseHandToolCombineMultiple& from)
{
    auto to = Make<MultiCombineActionDefinition>(
        from, ToText(from.name()) == "ColorObject" ? UserAction::ColorObject : UserAction::Merge);
    std::vector<std::string> targets = ToTexts(from.targets());
    size_t counts = from.target_counts() ? from.target_counts()->size() : 0;
    // Each target needs a count at the same position, or the loop would read past the end of the
    // counts. Three targets with two counts give null, which Deserialize logs; two targets with
    // three counts pass and the third count is ignored. With no targets the loop never touches
    // target_counts, which may be null then.
    if (counts < targets.size())
        return nullptr;
    for (size_t i = 0; i < targets.size(); i++)
        to->targets.push_back({targets[i], from.target_counts()->Get(uint32_t(i))});

    to->product = ToText(from.result());
    to->tool = ToText(from.tool());
    to->targetCategory = ToText(from.target_env());
    to->part1 = {ToText(from.part1()), from.part1_count()};
    to->part2 = {ToText(from.part2()), from.part2_count()};
    to->resultEnv = ToText(from.result_env());
    return to;
}

// --- What happens by itself

template <typename Table>
static std::shared_ptr<Single> MakeHint(const Table& from, UserAction kind)
{
    // Hints get no skill, cost or sound, so those keep the defaults of a new definition. What the
    // table calls source is stored as the target.
    auto to = std::make_shared<Single>();
    to->userAction = kind;
    to->targetName = ToText(from.source());
    to->productName = ToText(from.result());
    return to;
}

static Definition Read(const HintOnlyCoolDownOverTime& from) { return MakeHint(from, UserAction::HintOnlyTime); }
static Definition Read(const HintOnlyOnTimeElapsed& from) { return MakeHint(from, UserAction::HintOnlyTime); }
static Definition Read(const HintOnlyCollectFromOther& from) { return MakeHint(from, UserAction::HintOnlyCollect); }

static Definition Read(const HintOnlyLuaTriggered& from)
{
    auto to = MakeHint(from, UserAction::AnimalHint);
    to->resultEnvName = ToText(from.result_env());
    return to;
}

static Definition Read(const HintOnlyOnVolumeExceed& from)
{
    auto to = MakeHint(from, UserAction::HintOnlyVolume);
    to->partName = ToText(from.part1());
    return to;
}

// --- The catalogue

template <typename... Tables>
static Definition ReadAny(ActionType type, const void* table)
{
    // The fold below tries each table type in turn, but only the one whose enum value equals type
    // is dereferenced, since the untyped pointer fits no other. If none matches, or Read gives
    // null, the result is null.
    Definition definition;
    auto read = [&]<typename Table>(const Table* typed)
    {
        if (ActionTypeTraits<Table>::enum_value != type)
            return;
        definition = Read(*typed);
        // Any type other than create makes the action a disassembly; for create the category keeps
        // its default.
        if (definition && typed->type() != EActionType::create)
            definition->category = ActionCategory::Disassemble;
    };
    (read(static_cast<const Tables*>(table)), ...);
    return definition;
}

Game::ActionsContainer ActionDefinitionsSerializer::Deserialize(const ActionDefinitions& dto)
{
    // The shorter vector sets the limit: ten kinds with nine tables give nine entries. If either
    // vector is absent there are none.
    size_t count = dto.definitions_type() && dto.definitions()
                       ? std::min(dto.definitions_type()->size(), dto.definitions()->size())
                       : 0;
    Game::ActionsContainer actions(count);
    for (uint32_t i = 0; i < count; i++)
    {
        auto type = dto.definitions_type()->GetEnum<ActionType>(i);
        // Checked before ReadAny, so a kind from a newer schema is logged with its number and
        // skipped.
        if (type <= ActionType::NONE || type > ActionType::MAX)
        {
            engine::Log::Error(
                "Unhandled action type: {}", type == ActionType::NONE ? "NONE" : std::to_string(int(type)));
            continue;
        }
        // A kind added to the schema needs both a Read overload and a place in this list; without
        // the latter its definition stays null and its slot empty.
        Definition definition = ReadAny<UseHandToolAgainstBiome, UseHandToolConvertObject, UseHandToolCollectObject,
            UseHandToolCombineObject, ConvertAndCollectObject, UseHandToolDecomposeObject, UseDualToolConvertObject,
            DepositAndHeatUpOverTime, FetchObjectFromBiome, HintOnlyCoolDownOverTime, HintOnlyLuaTriggered,
            HintOnlyOnVolumeExceed, HintOnlyOnTimeElapsed, UseHandToolCombineMultiple, HintOnlyCollectFromOther>(
            type, dto.definitions()->Get(i));
        if (!definition)
        {
            engine::Log::Error("The action {} has fewer counts than ingredients", i);
            continue;
        }
        // Set before Add, which files the definition by its id. Skipped entries still use up a
        // number: if entry 2 fails, the next one is still 3.
        definition->id = int(i);
        actions.Add(definition);
    }
    return actions;
}

} // namespace Protocol::Serialization
