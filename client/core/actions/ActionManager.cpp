// Builds the index. What it answers is in ActionQueries.cpp and HintQueries.cpp.

#include "client/core/actions/ActionManager.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/core/text/StringManager.h"
#include "engine/base/Log.h"

using namespace Data::Actions;
using Data::StringManager;
using engine::Log;
using zell::data::BiomeId;

namespace Game
{

// Tells whether the id names a category, and fills in the ids it stands for: the members at or
// above the rank in its name, or else the id alone. Id 0 gives a list with just 0, so an unused
// slot still counts as one pass in the nested loops further down. A category without members of
// that rank can give an empty list, and then those loops add nothing.
bool ActionManager::GetClassNames(uint32_t id, const Categories& categoryMembers, std::vector<uint32_t>& result)
{
    auto [name, rank] = Data::ParseUtils::GetNameAndRank(StringManager::GetString(id));
    auto* category = id ? categoryMembers.Find(name) : nullptr;
    result = category ? (*category)->ItemsAtOrAbove(rank) : std::vector{id};
    return category != nullptr;
}

// Remembers the members of each category while the index is built.
class ActionManager::ClassNames
{
public:
    struct Names
    {
        bool category;
        std::vector<uint32_t> ids;
    };

    explicit ClassNames(const Categories& categories) : categories(categories) {}

    // Later lookups may add entries, but the references given out stay valid, since an
    // unordered_map does not move its elements. ExpandMultiActions relies on this when it holds
    // several of them at once.
    const Names& operator[](uint32_t id)
    {
        auto [found, added] = known.try_emplace(id);
        if (added)
            found->second.category = GetClassNames(id, categories, found->second.ids);
        return found->second;
    }

private:
    // Not owned: the categories must outlive this object, which lives only while the constructor
    // of ActionManager runs.
    const Categories& categories;
    std::unordered_map<uint32_t, Names> known;
};

static DataObjectManager& Catalogue()
{
    if (DataObjectManager* catalogue = DataObjectManager::CurrentOrNone())
        return *catalogue;
    throw std::logic_error("the index of actions needs the catalogue of objects");
}

// Builds everything in one go, and the order matters: the shown actions and the expansion need
// createdActions, and the index by held items needs both createdActions and multiTargetActions
// complete, because it stores positions in them. Throws when there is no catalogue.
ActionManager::ActionManager(const ActionsContainer& allActions, const IKnowledge& playerService)
    : catalogue(Catalogue()), ownPlayerService(playerService), definitions(allActions.Definitions())
{
    std::vector<MultiPartAction> multiActions;
    for (auto& definition : definitions)
    {
        // Empty definitions and actions of other kinds are skipped, so a position in
        // createdActions is not a position in definitions. That is why entries keep an origin and
        // ask it for the action's id.
        std::shared_ptr<const IAction> action = definition ? definition->CreateAction() : nullptr;
        if (auto single = std::dynamic_pointer_cast<const Data::Actions::SingleTargetAction>(action))
            createdActions.push_back(single);
        else if (auto multi = std::dynamic_pointer_cast<const MultiPartCombineAction>(action))
            multiActions.push_back(multi);
    }
    CollectShownActions(multiActions);

    ClassNames classNames(catalogue.CategoriesByName());
    ExpandSingleActions(classNames);
    ExpandMultiActions(multiActions, classNames);
    IndexCreateActions(classNames);
    Catalogue().ClearTemporaryObjectConstructionData();
    CollectCreatableStates();
}

// --- What the hint book shows

static bool ChangeToShowState(uint32_t& id)
{
    // exchange hands back the old id, so the comparison tells whether the id was replaced.
    uint32_t before = std::exchange(id, Data::Utils::ToStateNameId(id));
    return id != before;
}

ActionManager::SingleTargetAction ActionManager::ChangeToShowStates(const SingleTargetAction& action)
{
    SingleTargetValues values = action->values();
    bool changed = false;
    auto change = [&](uint32_t& id) { changed |= ChangeToShowState(id); };
    for (auto input : values.inputs)
        change(values.*input);
    change(values.productId);
    // Without a change the created action itself is shared instead of a copy.
    return changed ? action->Clone(std::move(values)) : action;
}

ActionManager::MultiPartAction ActionManager::ChangeToShowStates(const MultiPartAction& action)
{
    MultiPartValues values = action->values();
    // A copy, because the vector behind the pointer is shared with the created action, which has
    // to stay as it is.
    auto ingredients = *values.ingredients;
    bool changed = false;
    auto change = [&](uint32_t& id) { changed |= ChangeToShowState(id); };
    auto changeType = [&](Ingredient& ingredient)
    {
        // Ingredients carry their type as text, so it is turned into an id for the change and back
        // afterwards.
        uint32_t id = StringManager::Id(ingredient.type);
        change(id);
        ingredient.type = StringManager::GetString(id);
    };
    for (uint32_t* id : {&values.toolId, &values.targetId, &values.productId, &values.result_env})
        change(*id);
    for (auto* part : {&values.part1, &values.part2})
        if (*part)
            changeType(**part);
    for (Ingredient& ingredient : ingredients)
        changeType(ingredient);
    if (!changed)
        return action;
    values.ingredients = std::make_shared<std::vector<Ingredient>>(std::move(ingredients));
    return std::make_shared<MultiPartCombineAction>(std::move(values));
}

// Turns an object into itself, as far as one can see.
static bool isDegenerated(const SingleTargetValues& v)
{
    // Checked after the change to show states, when two states of one object can have the same id.
    // A tool does not count: tool 5 on target 7 with product 7 and nothing else is degenerated,
    // but with a remain of 9 it is not.
    return !v.partId && !v.part2Id && !v.resultEnvId && !v.remainId && v.targetId && v.targetId == v.productId;
}

void ActionManager::CollectShownActions(const std::vector<MultiPartAction>& multiActions)
{
    // Actions that look alike after the change are shown once, and the first defined one stays.
    // Those that differ in hintResult are kept apart.
    std::set<std::pair<SingleTargetValues::Instance, bool>> shown;
    for (const SingleTargetAction& created : createdActions)
    {
        SingleTargetAction action = ChangeToShowStates(created);
        if (!isDegenerated(action->values()) && shown.emplace(action->values().instance(), action->hintResult()).second)
            oriShownActions.push_back(action);
    }
    // These are not checked for duplicates.
    for (const MultiPartAction& created : multiActions)
        oriShownActions.push_back(ChangeToShowStates(created));
}

void ActionManager::CollectCreatableStates()
{
    for (const Action& action : oriShownActions)
        for (uint32_t id : {action->icbProductId(), action->icbRemainId()})
        {
            if (!id)
                continue;
            // The first skill other than None stays. If an object is made with None, then skill A,
            // then skill B, the entry goes from None to A, and B only leads to a warning.
            SkillType& skill = creatableStates.try_emplace(id, action->skill()).first->second;
            if (skill == SkillType::None)
                skill = action->skill();
            else if (action->skill() != SkillType::None && action->skill() != skill)
                Log::Warning("making {} uses both {} and {}", StringManager::GetString(id), ToText(skill),
                    ToText(action->skill()));
        }
}

// --- One entry for each object that a category stands for

void ActionManager::ExpandSingleActions(ClassNames& classNames)
{
    // Only a first guess of two entries an action; the vector grows when categories expand to
    // more.
    singleActions.reserve(createdActions.size() * 2);
    for (uint32_t origin = 0; origin < createdActions.size(); origin++)
    {
        const SingleTargetValues& v = createdActions[origin]->values();
        // An action without biomes gets one default biome, as the innermost loop would otherwise
        // add no entry for it.
        std::vector<BiomeId> biomes = v.biomes.empty() ? std::vector{BiomeId()} : v.biomes;
        const uint32_t kind = v.searchKey()[1];
        // The number of entries is the product of all lists: 3 tools, 4 targets and 2 biomes make
        // 24. The remain is not part of the key, so entries that differ only in it have equal keys
        // and end up side by side after the sort. The product is not expanded; it is reached
        // through the origin.
        for (uint32_t tool : classNames[v.toolId].ids)
            for (uint32_t secTool : classNames[v.secToolId].ids)
                for (uint32_t part : classNames[v.partId].ids)
                    for (uint32_t part2 : classNames[v.part2Id].ids)
                        for (uint32_t remain : classNames[v.remainId].ids)
                            for (uint32_t target : classNames[v.targetId].ids)
                                for (uint32_t env : classNames[v.resultEnvId].ids)
                                    for (BiomeId biome : biomes)
                                        singleActions.push_back(
                                            {{tool, kind, secTool, part, part2, target, env, uint32_t(biome)}, remain,
                                                origin});
    }
    // Of actions with equal keys, the one defined first is found first.
    std::stable_sort(singleActions.begin(), singleActions.end(), [](auto& a, auto& b) { return a.key < b.key; });

    // Where the entries of each action begin, by action id; the number of all entries means that
    // it has none. The positions hold only for the sorted order, so this has to follow the sort.
    // With entries at 10 and 25, action 4 gets 10. The ids must be smaller than the number of
    // definitions.
    firstById.assign(definitions.size(), uint32_t(singleActions.size()));
    for (uint32_t i = 0; i < singleActions.size(); i++)
    {
        uint32_t& first = firstById[size_t(createdActions[singleActions[i].origin]->actionId())];
        first = std::min(first, i);
    }
}

static void SetType(std::optional<Ingredient>& part, uint32_t id)
{
    if (!id)
        part.reset();
    else
        part = {StringManager::GetString(id), part ? part->amount : 1};
}

void ActionManager::ExpandMultiActions(const std::vector<MultiPartAction>& multiActions, ClassNames& classNames)
{
    for (const MultiPartAction& action : multiActions)
    {
        // With a tool in one hand, only one part can be held.
        const bool hasTool = action->toolId() != 0;
        // What is held: the tool and part 1, or without a tool both parts.
        auto& first = classNames[hasTool ? action->toolId() : action->part1Id()];
        auto& second = classNames[hasTool ? action->part1Id() : action->part2Id()];
        auto& targets = classNames[action->targetId()];
        bool expands = first.category || second.category || targets.category;

        std::vector<std::shared_ptr<const std::vector<Ingredient>>> sets{action->values().ingredients};
        // Only a single ingredient is expanded, into one set for each object. Several ingredients
        // stay together as one set and keep the names of their categories.
        if (action->ingredients().size() == 1)
        {
            const Ingredient& only = action->ingredients().front();
            auto& names = classNames[StringManager::Id(only.type)];
            expands |= names.category;
            sets.clear();
            for (uint32_t id : names.ids)
                sets.push_back(std::make_shared<std::vector<Ingredient>>(
                    1, Ingredient{StringManager::GetString(id), only.amount}));
        }

        // When nothing stands for a category, the action is shared as it is.
        if (!expands)
        {
            multiTargetActions.push_back(action);
            continue;
        }
        // Each combination becomes an action of its own: 2 first items, 3 second ones, 1 target
        // and 4 sets make 24. Unused slots come as id 0, for which SetType clears the part.
        for (uint32_t firstId : first.ids)
            for (uint32_t secondId : second.ids)
                for (uint32_t target : targets.ids)
                    for (auto& set : sets)
                    {
                        MultiPartValues values = action->values();
                        if (hasTool)
                            values.toolId = firstId;
                        else
                            SetType(values.part1, firstId);
                        // With a tool, part 2 is taken over from the action unexpanded.
                        SetType(hasTool ? values.part1 : values.part2, secondId);
                        values.targetId = target;
                        values.ingredients = set;
                        multiTargetActions.push_back(std::make_shared<MultiPartCombineAction>(std::move(values)));
                    }
    }
    Log::Information("{} Multi Actions expanded to {} entries", multiActions.size(), multiTargetActions.size());
}

// --- By what the hands hold

void ActionManager::IndexHeld(uint32_t action, std::span<const uint32_t> first, std::span<const uint32_t> second,
    std::span<const uint32_t> targets)
{
    // The smaller held id is stored first, so that it does not matter which hand holds what: 9 and
    // 4 become 4 and 9. A search has to order its ids the same way. Without targets nothing is
    // added.
    for (uint32_t f : first)
        for (uint32_t s : second)
            for (uint32_t target : targets)
                actionsByHeld.push_back({std::min(f, s), std::max(f, s), target, action});
}

void ActionManager::IndexCreateActions(ClassNames& classNames)
{
    actionsByHeld.reserve(singleActions.size());
    // The stored number is the position in createdActions. Numbers from its size on mean
    // multiTargetActions: with 100 created actions, 105 is the multi action at position 5.
    for (uint32_t i = 0; i < createdActions.size(); i++)
    {
        const SingleTargetValues& v = createdActions[i]->values();
        // What is done on the ground is found by the biome.
        if (!IsCreateAction(v.action) || v.action == UserAction::BiomeUse || v.action == UserAction::BiomeUseAsPour)
            continue;
        auto index = [&](uint32_t first, uint32_t second, uint32_t target)
        { IndexHeld(i, classNames[first].ids, classNames[second].ids, classNames[target].ids); };
        if (v.resultEnvId) // held while the target lies on the ground, or the other way round
        {
            index(v.toolId ? v.toolId : v.resultEnvId, v.toolId ? v.resultEnvId : 0, v.targetId);
            index(v.toolId ? v.toolId : v.targetId, v.toolId ? v.targetId : 0, v.resultEnvId);
        }
        // Also done for actions with a resultEnvId, in addition to the entries above. The second
        // tool goes before the part: with both given, the part is not in the index.
        if (v.toolId)
            index(v.toolId, v.secToolId ? v.secToolId : v.partId, v.targetId);
        else
            index(v.partId, v.part2Id, v.targetId);
    }

    for (uint32_t i = 0; i < multiTargetActions.size(); i++)
    {
        const MultiPartCombineAction& action = *multiTargetActions[i];
        if (!IsCreateAction(action.action()))
            continue;
        // Stays empty for an action that has neither a target nor exactly one ingredient, which
        // then gets no entry.
        std::vector<uint32_t> targets;
        if (action.targetId())
            targets = classNames[action.targetId()].ids;
        if (action.ingredients().size() == 1) // which can be the target itself
            targets.push_back(StringManager::Id(action.ingredients().front().type));
        const bool hasTool = action.toolId() != 0;
        IndexHeld(uint32_t(createdActions.size()) + i, classNames[hasTool ? action.toolId() : action.part1Id()].ids,
            classNames[hasTool ? action.part1Id() : action.part2Id()].ids, targets);
    }

    // The sort brings equal entries together, as unique needs it. They arise, for example, when
    // both hands can hold members of one category with 4 and 9: 4 with 9 and 9 with 4 are stored
    // alike.
    std::sort(actionsByHeld.begin(), actionsByHeld.end());
    actionsByHeld.erase(std::unique(actionsByHeld.begin(), actionsByHeld.end()), actionsByHeld.end());
    actionsByHeld.shrink_to_fit();
}

} // namespace Game
