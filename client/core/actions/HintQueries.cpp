// How things are made and what they are good for: the questions of the hint book.

#include "client/core/actions/ActionManager.h"
#include "client/core/definitions/DataObjectManager.h"
#include "client/core/definitions/IContainerData.h"
#include "client/core/text/StringManager.h"

using namespace Data::Actions;
using Data::ParseUtils;
using Data::StringManager;

namespace Game
{

using Ids = ActionManager::Ids;

static uint32_t Shown(uint32_t id) { return Data::Utils::ToStateNameId(id); }

// 0 means that there is no object, and must not turn up as an entry in the hint book.
static void AddUnlessNone(Ids& ids, uint32_t id)
{
    if (id)
        ids.Add(id);
}

uint32_t ActionManager::ShownProduct(const Expanded& entry) const
{
    // The product comes from the origin, as an entry doesn't store one: all expansions of an
    // action share it.
    return Shown(createdActions[entry.origin]->icbProductId());
}
uint32_t ActionManager::ShownRemain(const Expanded& entry) const
{
    // The origin decides whether a remainder is shown at all, the entry which one it is, since
    // that can differ between the members of a category.
    return createdActions[entry.origin]->icbRemainId() ? Shown(entry.remainId) : 0;
}

// --- Recipes

bool ActionManager::IsOrHas(uint32_t category, uint32_t objId) const
{
    // GetClassNames gives the members of a category or the id itself, so callers needn't know
    // which of the two they pass.
    std::vector<uint32_t> members;
    GetClassNames(category, catalogue.CategoriesByName(), members);
    return std::find(members.begin(), members.end(), objId) != members.end();
}

bool ActionManager::Involves(const IAction& action, uint32_t id) const
{
    if (IsOrHas(action.toolId(), id) || IsOrHas(action.targetId(), id))
        return true;
    if (auto* multi = dynamic_cast<const MultiPartCombineAction*>(&action))
    {
        auto all = multi->IngredientsList();
        return std::any_of(all.begin(), all.end(), [&](auto& i) { return IsOrHas(StringManager::Id(i.type), id); });
    }
    // The cast to a reference throws std::bad_cast for any other type, so a new kind of action
    // needs its own branch here and in GetDisassembleActionsToShow.
    auto& v = dynamic_cast<const Data::Actions::SingleTargetAction&>(action).values();
    // The last two kinds pass with any filter. The containers they need are not named in the
    // action; GetTools gets them from the catalogue.
    return IsOrHas(v.secToolId, id) || IsOrHas(v.partId, id) || IsOrHas(v.part2Id, id) || IsOrHas(v.resultEnvId, id) ||
           v.action == UserAction::HintOnlyCollect || v.action == UserAction::BiomeFetch;
}

std::vector<ActionManager::Action> ActionManager::GetCreateActionsToShow(uint32_t id, uint32_t filter) const
{
    std::vector<Action> actions;
    // An id of 0 finds nothing, while a filter of 0 lets every recipe for the id through. The ids
    // are compared directly because these actions are already in the states to show.
    for (const Action& action : oriShownActions)
        if (id && action->hintResult() && (id == action->icbProductId() || id == action->icbRemainId()) &&
            (!filter || Involves(*action, filter)))
            actions.push_back(action);
    return actions;
}

std::optional<SkillType> ActionManager::HasCreateActionsToShow(uint32_t id) const
{
    auto found = creatableStates.find(id);
    return found == creatableStates.end() ? std::nullopt : std::optional(found->second);
}

std::vector<ActionManager::Action> ActionManager::GetDisassembleActionsToShow(uint32_t id) const
{
    auto takesApart = [&](const IAction& action)
    {
        if (auto* multi = dynamic_cast<const MultiPartCombineAction*>(&action))
            return std::any_of(multi->ingredients().begin(), multi->ingredients().end(),
                [&](auto& i) { return IsOrHas(StringManager::Id(i.type), id); });
        auto& v = dynamic_cast<const Data::Actions::SingleTargetAction&>(action).values();
        // On one target, the thing taken apart is the target, except when it is poured out on the
        // ground: then it is the part.
        return v.targetId == id || (v.action == UserAction::BiomeUseAsPour && v.partId == id);
    };
    std::vector<Action> actions;
    for (const Action& action : oriShownActions)
        if (action->category() == ActionCategory::Disassemble && takesApart(*action))
            actions.push_back(action);
    return actions;
}

// --- What it is good for

Ids ActionManager::GetProductsMadeToShow(uint32_t id) const
{
    Ids products;
    for (const Expanded& entry : singleActions)
    {
        // The names follow the order of SearchKey, as in ToAction. A change of the key has to be
        // repeated in each of these bindings, since the compiler can't notice swapped ids.
        auto [tool, kind, secTool, part, part2, target, env, biome] = std::tuple_cat(entry.key);
        std::array inputs{target, part, part2, tool, secTool, env};
        if (createdActions[entry.origin]->hintResult() &&
            std::any_of(inputs.begin(), inputs.end(), [&](uint32_t input) { return Shown(input) == id; }))
        {
            AddUnlessNone(products, ShownProduct(entry));
            AddUnlessNone(products, ShownRemain(entry));
        }
    }

    // A container is no input of the actions that fill it, so the loop above can't find them. Here
    // each collected product is tested against what the container can hold. For other objects data
    // is null, the cast gives null and the loop is skipped.
    auto data = catalogue.IsContainer(id) ? catalogue.getObjectData(id) : nullptr;
    if (auto* container = dynamic_cast<IContainerData*>(data.get()))
        for (const Expanded& entry : singleActions) // what it can be filled with
            if (const SingleTargetAction& action = createdActions[entry.origin];
                action->action() == UserAction::HintOnlyCollect || action->action() == UserAction::BiomeFetch)
            {
                uint32_t product = ShownProduct(entry);
                if (auto content = catalogue.getObjectData(product); content && container->canHold(*content))
                    products.Add(product);
            }

    const std::string& name = StringManager::GetString(id);
    // With id as the filter, a ranked category that contains it is replaced by the object itself,
    // so the comparison by name below can find it.
    for (const MultiPartAction& action : multiTargetActions)
        for (const MultiPartAction& resolved : ResolveRankedIngredients(ChangeToShowStates(action), id))
        {
            if (!resolved->hintResult() || resolved->action() == UserAction::ColorObject)
                continue;
            auto all = resolved->IngredientsList();
            if (resolved->toolId() == id || resolved->targetId() == id ||
                std::any_of(all.begin(), all.end(), [&](auto& ingredient) { return ingredient.type == name; }))
                AddUnlessNone(products, resolved->icbProductId());
        }
    // An object that is still there after its own use, as a product or remainder, is not listed as
    // made from itself.
    products.Remove(id);
    return products;
}

// With several ingredients, the index leaves categories as they are. Here ranked ones become objects.
std::vector<ActionManager::MultiPartAction> ActionManager::ResolveRankedIngredients(
    const MultiPartAction& action, uint32_t filter) const
{
    std::vector<MultiPartAction> resolved;
    auto resolve = [&](std::string_view text, auto put)
    {
        // Only a text with a rank that names a known category is expanded; a plain object or a
        // category without rank stays as it is.
        auto [name, rank] = ParseUtils::GetNameAndRank(text);
        auto* category = rank == ParseUtils::noRank ? nullptr : catalogue.CategoriesByName().Find(name);
        if (!category)
            return;
        // Each call multiplies the variants made so far: an ingredient with 2 members and a target
        // with 3 give 2 and then 6 actions. The first call starts from the action itself.
        std::vector<MultiPartAction> before = resolved.empty() ? std::vector{action} : std::move(resolved);
        // A vector that was moved from has no guaranteed content, so it is emptied before it is
        // filled again.
        resolved.clear();
        std::vector<std::string> members = expandRank(filter, **category, rank);
        for (const MultiPartAction& one : before)
            for (const std::string& member : members)
            {
                MultiPartValues values = one->values();
                put(values, member);
                resolved.push_back(std::make_shared<MultiPartCombineAction>(std::move(values)));
            }
    };
    for (size_t i = 0; i < action->ingredients().size(); i++)
        resolve(action->ingredients()[i].type,
            [&](MultiPartValues& values, const std::string& member)
            {
                // The copied values still share their list of ingredients with the action they
                // came from. The list is therefore copied before the change, or the other variants
                // and the indexed action would change too.
                auto ingredients = *values.ingredients;
                ingredients[i].type = member;
                values.ingredients = std::make_shared<std::vector<Ingredient>>(std::move(ingredients));
            });
    resolve(StringManager::GetString(action->targetId()),
        [](MultiPartValues& values, const std::string& member) { values.targetId = StringManager::Id(member); });
    // Nothing was put in if no text had a rank, and the action then stands for itself.
    return resolved.empty() ? std::vector{action} : resolved;
}

std::vector<std::string> ActionManager::expandRank(uint32_t filter, const Data::Category& category, int minRank) const
{
    std::vector<std::string> names;
    auto add = [&](uint32_t id)
    {
        // An id without data adds no name, so the result can be empty.
        if (auto data = catalogue.getObjectData(id))
            names.push_back(data->fullname());
    };
    // Without a filter, one object stands for the category. With a filter from the category, only
    // that object is taken. Otherwise all members known to the player are listed, from the highest
    // rank down: with 3 ranks, 2, 1, 0. The answer depends on the player's knowledge at the time
    // of the call and shouldn't be kept.
    if (!filter)
        add(Utils::GetOneOfHighestKnownId(minRank, category, ownPlayerService));
    else if (Utils::ContainsItem(filter, category, ownPlayerService))
        add(filter);
    else
        for (int i = category.RankCount() - 1; i >= 0; i--)
            for (uint32_t member : category.Get(i).first)
                if (ownPlayerService.HasKnowledgeOf(member))
                    add(member);
    return names;
}

// --- What it takes

static void AddHolders(const DataObjectManager& catalogue, uint32_t id, Ids& holders)
{
    if (catalogue.NeedsHolder(id))
        for (uint32_t holder : catalogue.GetPossibleHolders(id))
            holders.Add(holder);
}

Ids ActionManager::GetTools(uint32_t id) const
{
    Ids tools;
    std::set<uint32_t> carried; // asked already
    auto addHolders = [&](uint32_t item)
    {
        // Many entries share a tool, and insert reports true only for the first, so the catalogue
        // is asked once per item.
        if (carried.insert(item).second)
            AddHolders(catalogue, item, tools);
    };
    for (const Expanded& entry : singleActions)
    {
        const Data::Actions::SingleTargetAction& origin = *createdActions[entry.origin];
        const uint32_t product = origin.icbProductId(), remain = origin.icbRemainId() ? entry.remainId : 0;
        // remain is 0 if the origin shows none; the test of id keeps a question about 0 from
        // matching all of those.
        if (!id || !origin.hintResult() || (product != id && remain != id))
            continue;
        auto [tool, kind, secTool, part, part2, target, env, biome] = std::tuple_cat(entry.key);
        // Both tools are added even if they are 0, which is the bare hand, so callers have to
        // expect a 0 in the result. For env, 0 only means that there is none.
        tools.Add(tool);
        tools.Add(secTool);
        AddUnlessNone(tools, env);
        // For these two kinds the target does the heating and counts as a tool. GetResourcesToShow
        // leaves it out by the same test, so the two have to change together.
        if (origin.action() == UserAction::HeatUp || origin.action() == UserAction::DepositHeldHeatSource)
            tools.Add(target);
        // What is collected has to go into something, so the containers that can take the product
        // count as tools.
        if (origin.action() == UserAction::HintOnlyCollect || origin.action() == UserAction::BiomeFetch)
            for (uint32_t container : catalogue.GetPossibleContainers(product, false))
                tools.Add(container);
        for (uint32_t item : {tool, secTool, part, part2})
            addHolders(item);
    }
    for (const MultiPartAction& action : multiTargetActions)
        if (id && action->hintResult() && action->action() != UserAction::ColorObject && action->icbProductId() == id)
        {
            tools.Add(action->toolId());
            addHolders(action->toolId());
        }
    return tools;
}

Ids ActionManager::GetResourcesToShow(uint32_t id) const
{
    // 0 is refused because ShownRemain returns it for entries without a remainder, and all of
    // those would match.
    if (!id)
        throw std::invalid_argument("Identifier must be greater than zero (id)");
    Ids resources;
    for (const Expanded& entry : singleActions)
    {
        const Data::Actions::SingleTargetAction& origin = *createdActions[entry.origin];
        if (!origin.hintResult() || (ShownProduct(entry) != id && ShownRemain(entry) != id))
            continue;
        auto [tool, kind, secTool, part, part2, target, env, biome] = std::tuple_cat(entry.key);
        if (origin.action() != UserAction::HeatUp && origin.action() != UserAction::DepositHeldHeatSource)
            AddUnlessNone(resources, Shown(target));
        AddUnlessNone(resources, Shown(part));
        AddUnlessNone(resources, Shown(part2));
    }
    // Ingredients are not resolved here as they are in GetProductsMadeToShow, so a category can
    // appear among the resources.
    for (const MultiPartAction& action : multiTargetActions)
        if (action->hintResult() && action->action() != UserAction::ColorObject && Shown(action->icbProductId()) == id)
            for (const Ingredient& ingredient : action->IngredientsList())
                resources.Add(Shown(StringManager::Id(ingredient.type)));
    return resources;
}

Ids ActionManager::GetStorageOptions(uint32_t id) const
{
    Ids containers;
    for (uint32_t container : catalogue.GetPossibleContainers(id, true))
        containers.Add(container);
    return containers;
}

Ids ActionManager::GetHoldables(uint32_t id) const
{
    Ids holders;
    AddHolders(catalogue, id, holders);
    return holders;
}

std::vector<uint32_t> ActionManager::GetWhitelist(uint32_t target_id, const Categories& categoryMembers)
{
    std::vector<uint32_t> ids;
    auto data = DataObjectManager::Current().getObjectData(target_id);
    if (auto* container = dynamic_cast<IContainerData*>(data.get()))
        for (const std::string& name : container->AllowedContentObjects())
        {
            auto* category = categoryMembers.Find(name);
            // A name that is no category is taken as the name of one object. An object allowed
            // both by name and through a category is listed twice.
            std::vector<uint32_t> members = category ? (*category)->Items() : std::vector{StringManager::Id(name)};
            ids.insert(ids.end(), members.begin(), members.end());
        }
    // A single 0 is returned for a container without restrictions, and also for a target that is
    // no container.
    return ids.empty() ? std::vector{0u} : ids;
}

} // namespace Game
