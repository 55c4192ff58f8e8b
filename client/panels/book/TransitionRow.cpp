/*
 * Translates an action into an ordered list of things and signs that can be drawn or told in
 * words. Build picks a layout by the action's class and kind, and the layout appends parts from
 * left to right. Things pass through Add, which resolves categories and filters by knowledge, and
 * AddThing, which drops a thing with nothing left to show; ground goes to AddThing directly. The
 * order matters beyond looks, since SimpleDescription finds animal, vessel contents and results by
 * their place.
 */
#include "client/panels/book/TransitionRow.h"

#include "client/core/actions/ActionManager.h"
#include "client/core/definitions/DataObjectManager.h"
#include "client/core/definitions/IContainerData.h"
#include "client/core/text/CultureManager.h"
#include "client/core/text/StringManager.h"
#include "engine/base/Log.h"
#include "schema/Messages.h"

using namespace Data::Actions;
using Data::StringManager;

namespace HintBook
{

std::string TransitionRow::Thing::name() const
{
    return id() ? CultureManager::GetLocalizedObjectName(StringManager::GetString(id()))
                : CultureManager::Tr::ui("Bare hand");
}

std::vector<TransitionRow::Thing> TransitionRow::things() const
{
    // Gives copies, so a later change of the chosen alternative shows only in a new call.
    std::vector<Thing> found;
    for (const Part& part : parts)
        if (auto* thing = std::get_if<Thing>(&part))
            found.push_back(*thing);
    return found;
}

TransitionRow::TransitionRow(const IAction& action, const IKnowledge& player, uint32_t onlyObject, bool currentTech)
    : player(player), onlyObject(onlyObject), currentTech(currentTech)
{
    Build(action);
}

void TransitionRow::Build(const IAction& action)
{
    if (auto* combination = dynamic_cast<const MultiPartCombineAction*>(&action))
        return AddCombination(combination->values());
    auto* single = dynamic_cast<const SingleTargetAction*>(&action);
    // An action of neither class leaves the row empty apart from the warning, which in turn gives
    // an empty description.
    if (!single)
        return engine::Log::Warning("Unsupported action of type {}", ToText(action.action()));
    const Single& values = single->values();
    switch (values.action)
    {
        case UserAction::HeatUp:
        case UserAction::DepositHeldHeatSource: return AddHeating(values);
        case UserAction::BiomeFetch: return AddFetching(values);
        case UserAction::BiomeUse:
        case UserAction::BiomeUseAsPour: return AddUseOfGround(values);
        case UserAction::AnimalHint: return AddAnimal(values);
        default: return AddAction(values);
    }
}

// --- The kinds of rows

static std::string CapacityOf(uint32_t id)
{
    auto data = DataObjectManager::Current().getObjectData(id);
    auto* container = dynamic_cast<IContainerData*>(data.get());
    // A volumeCapacity of 250 becomes 2.5; dividing by 100.0 keeps the fraction. An id without
    // data, or one that is no container, gives an empty amount.
    return container ? FormatNumber(container->volumeCapacity() / 100.0, "0.0#") : "";
}

void TransitionRow::AddAction(const Single& action)
{
    // A plain action with a tool, a target and a product gives: tool, Tool sign, target, Produces
    // sign, product.
    AddTools(action);
    if (!action.toolId && !action.secToolId && action.action == UserAction::Tool)
        AddSign(Sign::Collect);
    if (action.resultEnvId)
        Add(action.resultEnvId, ButtonType::Tech);
    AddIcon(action);
    // For HintOnlyVolume the first part carries the capacity of the target as its amount.
    AddParts(action, action.action == UserAction::HintOnlyVolume ? CapacityOf(action.targetId) : "");
    if (action.action == UserAction::HintOnlyCollect)
        AddSign(Sign::Deposit);
    if (action.action == UserAction::HintOnlyVolume)
        AddSign(Sign::Pour);
    if (action.targetId)
    {
        if (action.action == UserAction::Feed || action.action == UserAction::Merge)
            AddSign(Sign::Merge);
        // AddIcon gives Convert no sign when there is no tool, so it gets one here.
        if (action.action == UserAction::Convert && !action.toolId)
            AddSign(Sign::Collect);
        Add(action.targetId, ButtonType::Resource);
    }
    AddEquals(action);
    // What remains stands before the product, which makes the product the last result, the one
    // that waiting texts name.
    if (action.remainId)
        Add(action.remainId, ButtonType::Result);
    AddProduct(action);
}

void TransitionRow::AddHeating(const Single& action)
{
    // Unlike in AddParts, a partId of 0 isn't left out here but goes on to Add.
    Add(action.partId, ButtonType::Resource, Held::Yes);
    AddSign(Sign::Deposit);
    if (action.targetId)
        Add(action.targetId, ButtonType::Tech);
    AddEquals(action);
    AddProduct(action);
}

void TransitionRow::AddFetching(const Single& action)
{
    if (!action.biomes.empty())
    {
        AddGround(action);
        AddSign(Sign::Deposit);
    }
    AddTools(action);
    AddEquals(action);
    AddProduct(action);
}

void TransitionRow::AddUseOfGround(const Single& action)
{
    AddTools(action);
    if (action.toolId)
        AddSign(Sign::Tool);
    AddParts(action);
    if (action.partId)
        AddSign(action.action == UserAction::BiomeUseAsPour ? Sign::Pour : Sign::Merge);
    if (!action.biomes.empty())
        AddGround(action);
    AddEquals(action);
    AddProduct(action);
}

void TransitionRow::AddAnimal(const Single& action)
{
    // The animal has to be the first thing, because SimpleDescription recognises such a row by its
    // front.
    if (action.resultEnvId)
        Add(action.resultEnvId, ButtonType::Animal);
    AddSign(Sign::Merge);
    if (action.targetId)
        Add(action.targetId, ButtonType::Resource);
    AddEquals(action);
    AddProduct(action);
}

void TransitionRow::AddCombination(const MultiPartValues& action)
{
    const bool colors = action.action == UserAction::ColorObject;
    if (action.toolId)
    {
        Add(action.toolId, ButtonType::Tech, Held::Yes);
        AddSign(Sign::Tool);
    }
    Add(action.part1, ButtonType::Resource, Held::Yes);
    // The sign between the parts needs both; the one after them needs either.
    if (action.part1 && action.part2)
        AddSign(Sign::Merge);
    Add(action.part2, ButtonType::Resource, Held::Yes);
    if (action.part1 || action.part2)
        AddSign(colors ? Sign::Paint : Sign::Merge);
    size_t before = parts.size();
    if (action.targetId)
        Add(action.targetId, ButtonType::Multi);
    // Compares sizes rather than testing targetId, because Add may drop the target. Without a
    // target in the row, the ingredients stand in the row itself instead of in the box.
    const bool inside = parts.size() > before;
    for (const Ingredient& ingredient : *action.ingredients)
    {
        before = parts.size();
        Add(ingredient, ButtonType::Resource, Held::No);
        // If Add dropped the ingredient, back() would be the part before it, possibly a sign, for
        // which std::get throws.
        if (parts.size() > before)
            std::get<Thing>(parts.back()).inside = inside;
    }
    // With a product id of 0 the row ends without sign or result.
    if (uint32_t product = MultiPartCombineAction(action).icbProductId())
    {
        AddSign(Sign::Produces);
        Add(product, colors ? ButtonType::ColorResult : ButtonType::Result);
    }
}

// --- Their parts

void TransitionRow::AddTools(const Single& action)
{
    // The second tool comes first, so that toolId stands nearest to what follows. Both count as
    // held.
    for (uint32_t tool : {action.secToolId, action.toolId})
        if (tool)
            Add(tool, ButtonType::Tech, Held::Yes);
}

void TransitionRow::AddParts(const Single& action, const std::string& firstAmount)
{
    if (action.partId)
        Add(action.partId, ButtonType::Resource, Held::Yes, firstAmount);
    if (action.part2Id)
        Add(action.part2Id, ButtonType::Resource, Held::Yes);
}

void TransitionRow::AddIcon(const Single& action)
{
    static const std::map<UserAction, Sign> own{
        {UserAction::Collect, Sign::Collect},
        {UserAction::PartialCollect, Sign::Collect},
        {UserAction::Harvest, Sign::Harvest},
        {UserAction::PartialHarvest, Sign::Harvest},
        {UserAction::Holder, Sign::Holder},
        {UserAction::ForceSplit, Sign::Collect},
    };
    // An action's own sign takes precedence over the tool's: harvesting with a tool shows Harvest,
    // not Tool.
    if (auto found = own.find(action.action); found != own.end())
        AddSign(found->second);
    else if (action.toolId)
        AddSign(Sign::Tool);
}

void TransitionRow::AddEquals(const Single& action)
{
    if (action.productId || action.remainId)
        AddSign(action.action == UserAction::HintOnlyTime ? Sign::ProducesWithTime : Sign::Produces);
}

void TransitionRow::AddProduct(const Single& action)
{
    if (!action.productId)
        return;
    std::string amount;
    // A single piece goes without an amount.
    if (action.resultInStack > 1)
        amount = DataObjectManager::Current().FormatAmount(
            StringManager::GetString(action.productId), action.resultInStack, true);
    Add(action.productId, ButtonType::Result, Held::No, amount);
}

void TransitionRow::AddGround(const Single& action)
{
    // All biomes form one thing with several alternatives, not one thing each. They skip the
    // knowledge filter in Add, and their prefix is what SimpleDescription knows ground by.
    Thing ground{ButtonType::Tech};
    for (auto biome : action.biomes)
        ground.alternatives.push_back(
            StringManager::StringId(fmt::format("biome_{}", zell::data::EnumNameBiomeId(biome))));
    AddThing(std::move(ground));
}

void TransitionRow::Add(const std::optional<Ingredient>& part, ButtonType type, Held held)
{
    if (part)
        Add(StringManager::StringId(part->type), type, held,
            DataObjectManager::Current().FormatAmount(part->type, part->amount, true));
}

// Of a category, what the player can use.
void TransitionRow::Add(uint32_t id, ButtonType type, Held held, std::string amount)
{
    if (DataObjectManager::isNothing(id))
        return;
    Thing thing{type, {}, std::move(amount), held == Held::Yes};
    Game::ActionManager::GetClassNames(id, DataObjectManager::Current().CategoriesByName(), thing.alternatives);
    // Say a category holds A, B and C. With onlyObject B just B remains, known or not. Otherwise,
    // a player who knows A and C gets those two, or all three if currentTech is false. Id 0, the
    // bare hand, isn't tested for knowledge.
    if (onlyObject && std::ranges::count(thing.alternatives, onlyObject))
        thing.alternatives = {onlyObject};
    else if (currentTech && id)
        std::erase_if(thing.alternatives, [this](uint32_t one) { return !player.HasKnowledgeOf(one); });
    AddThing(std::move(thing));
}

void TransitionRow::AddThing(Thing thing)
{
    std::vector<uint32_t> shown;
    // Different ids can share a state id; only the first is kept, in the given order. If 7 and 8
    // both lead to 7, then 7, 8, 9 becomes 7, 9.
    for (uint32_t id : thing.alternatives)
        if (uint32_t state = Data::Utils::ToStateNameId(id); !std::ranges::count(shown, state))
            shown.push_back(state);
    // Nothing is added when no alternative is left, so callers can't assume that parts has grown.
    if (shown.empty())
        return;
    thing.alternatives = std::move(shown);
    parts.emplace_back(std::move(thing));
}

} // namespace HintBook
