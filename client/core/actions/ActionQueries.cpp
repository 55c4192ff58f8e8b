// What can be done at the moment: the questions of play.

#include "client/contracts/ICountable.h"
#include "client/contracts/IHolderView.h"
#include "client/core/actions/ActionManager.h"
#include "client/core/actions/BiomeHierarchyInfo.h"
#include "client/core/actions/ObjectTests.h"
#include "client/core/definitions/DataObjectManager.h"
#include "client/core/definitions/GenericFluid.h"
#include "client/core/definitions/IContainable.h"
#include "client/core/definitions/IContainer.h"
#include "client/core/text/StringManager.h"

using namespace Data::Actions;
using Data::ContentType;
using Data::IContainer;
using Data::StringManager;
using zell::data::BiomeId;

namespace Game
{

// 0 stands for an empty hand or a missing target, and the index uses the same 0 in its keys, so an
// absent object can be looked up like a present one.
static uint32_t IdOf(const IObject* object) { return object ? StringManager::StringId(object->fullName()) : 0; }

// --- Finding entries

ActionManager::SingleTargetAction ActionManager::ToAction(const Expanded& entry) const
{
    // Starts from a copy of the origin's values, which supplies whatever the entry doesn't store,
    // and then overwrites the ids with those of the expanded objects. The order in the tie has to
    // be that of SearchKey: two swapped ids would still compile and give a wrong action.
    const SingleTargetAction& origin = createdActions[entry.origin];
    SingleTargetValues values = origin->values();
    uint32_t kind; // the origin knows it better
    uint32_t biome;
    std::tie(values.toolId, kind, values.secToolId, values.partId, values.part2Id, values.targetId, values.resultEnvId,
        biome) = std::tuple_cat(entry.key);
    values.remainId = entry.remainId;
    values.biome = BiomeId(biome);
    return origin->Clone(std::move(values));
}

std::span<const ActionManager::Expanded> ActionManager::FindAll(const SingleTargetValues& searchCondition) const
{
    // equal_range compares entry with key and key with entry, so both overloads are needed.
    struct ByKey
    {
        bool operator()(const Expanded& a, const SingleTargetValues::SearchKey& b) const { return a.key < b; }
        bool operator()(const SingleTargetValues::SearchKey& a, const Expanded& b) const { return a < b.key; }
    };
    // Relies on singleActions being sorted by key, which puts entries with equal keys side by
    // side. The span points into that vector and copies nothing; no match gives an empty span.
    auto [begin, end] =
        std::equal_range(singleActions.begin(), singleActions.end(), searchCondition.searchKey(), ByKey());
    return {begin, end};
}

std::vector<ActionManager::SingleTargetAction> ActionManager::GetActions(
    const SingleTargetValues& searchCondition) const
{
    std::vector<SingleTargetAction> actions;
    for (const Expanded& entry : FindAll(searchCondition))
        actions.push_back(ToAction(entry));
    return actions;
}

ActionManager::SingleTargetAction ActionManager::GetAction(const SingleTargetValues& searchCondition) const
{
    auto found = FindAll(searchCondition);
    return found.empty() ? nullptr : ToAction(found.front());
}

ActionManager::Action ActionManager::GetAction(int actionId) const
{
    // The sign is tested before the cast, because a negative id would turn into a huge size_t.
    if (actionId < 0 || size_t(actionId) >= firstById.size())
        return nullptr;
    // An index past the end of singleActions marks an id without an entry on one target; such an
    // id is then searched among the actions with several ingredients. For an action that names
    // categories, this returns just its first expansion.
    if (uint32_t first = firstById[size_t(actionId)]; first < singleActions.size())
        return ToAction(singleActions[first]);
    for (const MultiPartAction& action : multiTargetActions)
        if (action->actionId() == actionId)
            return action;
    return nullptr;
}

ActionManager::Action ActionManager::Indexed(uint32_t action) const
{
    // One number covers two lists. With 500 createdActions, 499 is the last of them and 503 is
    // multiTargetActions[3]. IndexHeld has to be given numbers by the same rule.
    if (action < createdActions.size())
        return createdActions[action];
    return multiTargetActions[action - createdActions.size()];
}

// --- Making things

const IObject* ActionManager::ResolveHeldObject(const IObject* heldObject, bool biomeAction)
{
    // The holder is opened before the container, so a holder with a bowl in it that contains one
    // thing resolves to that thing. For a biome action the container itself matters and is kept.
    if (auto* holder = dynamic_cast<const IHolderView*>(heldObject))
        if (const IObject* item = holder->HeldItem())
            heldObject = item;
    const IContainer* container = AsContainer(heldObject);
    return container && !biomeAction && container->count() == 1
               ? dynamic_cast<const IObject*>(container->FirstItem(false))
               : heldObject;
}

const IObject* ActionManager::ResolveTargetObject(const IObject* targetObject)
{
    // Only a single liquid or grain takes the place of its container. With a solid object inside,
    // or with several things, the container remains the target.
    const IContainer* container = AsContainer(targetObject);
    const Data::IContainable* item = container && container->count() == 1 ? container->FirstItem(false) : nullptr;
    bool pourable = item && (item->contentType() == ContentType::Liquid || item->contentType() == ContentType::Grain);
    return pourable ? dynamic_cast<const IObject*>(item) : targetObject;
}

bool ActionManager::ValidateAction(
    const IAction& action, const IObject* mainHand, const IObject* offhand, const IObject* target) const
{
    if (IsItemUnknown(ownPlayerService, action.productId()) || !action.Match(mainHand, offhand, target))
        return false;
    // These kinds of action work on one object, so a stack is refused as their target, unless the
    // action has several ingredients.
    bool onOneOnly = action.action() == UserAction::Tool || action.action() == UserAction::Merge ||
                     action.action() == UserAction::Convert;
    return !onOneOnly || !IsStack(target) || dynamic_cast<const MultiPartCombineAction*>(&action);
}

std::vector<ActionManager::Action> ActionManager::GetCreateActions(
    const IObject* mainHand, const IObject* offhand, const IObject* target) const
{
    const IObject *main = ResolveHeldObject(mainHand, false), *off = ResolveHeldObject(offhand, false);
    const uint32_t mainId = IdOf(main), offId = IdOf(off);

    // Each hand counts with what it holds and as an empty one.
    OrderedSet<uint32_t> candidates;
    // A bowl of water as the target is looked up as the bowl and as the water. If the target
    // resolves to itself or a hand is empty, the same lookup comes up again, which is why the
    // candidates are gathered in a set.
    for (uint32_t targetId : {IdOf(target), IdOf(ResolveTargetObject(target))})
        for (auto [first, second] : {std::pair(mainId, offId), {mainId, 0u}, {0u, offId}, {0u, 0u}})
        {
            // Entries have the smaller id first, so ids 9 and 4 in the hands become (4, 9,
            // target), whichever hand holds which. Action 0 is the lowest possible, so lower_bound
            // lands on the first entry of this trio and the loop runs to its last.
            HeldEntry key{std::min(first, second), std::max(first, second), targetId, 0};
            for (auto entry = std::lower_bound(actionsByHeld.begin(), actionsByHeld.end(), key);
                 entry != actionsByHeld.end() && entry->first == key.first && entry->second == key.second &&
                 entry->target == targetId;
                 ++entry)
                candidates.Add(entry->action);
        }

    std::vector<Action> actions;
    // The lookup ignored which hand holds what and also tried each hand as empty. Here the action
    // is checked against the hands as they really are, and against the target itself, not its
    // content.
    for (uint32_t candidate : candidates)
        if (Action action = Indexed(candidate); ValidateAction(*action, main, off, target))
            actions.push_back(action);
    return actions;
}

// --- Collecting

ActionManager::Action ActionManager::FindHarvestAction(uint32_t hand, const IObject* target) const
{
    if (IsStack(target))
        return nullptr;
    auto* countable = dynamic_cast<const ICountable*>(target);
    // A target that can't be counted, or that has no full source left, is offered the partial
    // kinds only.
    bool hasSource = countable && countable->GetCurrSourceCount() >= 1;
    // The order is a preference: Harvest with the held tool, Harvest with the bare hand (0), then
    // Collect in the same way. The first entry found wins.
    for (UserAction kind : hasSource ? std::array{UserAction::Harvest, UserAction::Collect}
                                     : std::array{UserAction::PartialHarvest, UserAction::PartialCollect})
        for (uint32_t tool : {hand, 0u})
            if (auto action = GetAction({.action = kind, .toolId = tool, .targetId = IdOf(target)}))
                return action;
    return nullptr;
}

ActionManager::Action ActionManager::GetPickAction(
    const IObject* mainHeld, const IObject* offhand, const IObject* target) const
{
    const IObject *main = ResolveHeldObject(mainHeld, false), *off = ResolveHeldObject(offhand, false);
    // The main hand goes first. Whichever hand is tried is passed to the validation as the main
    // one, with the other as the offhand.
    for (auto [hand, other] : {std::pair(main, off), {off, main}})
        if (Action action = FindHarvestAction(IdOf(hand), target);
            action && ValidateAction(*action, hand, other, target))
            return action;
    return nullptr;
}

// --- On the ground

std::vector<ActionManager::SingleTargetAction> ActionManager::FetchActions(const IObject* hand, Biomes biomes) const
{
    std::vector<SingleTargetAction> actions;
    const IContainer* container = AsContainer(hand);
    if (!container)
        return actions;
    auto fits = [&](const SingleTargetAction& action)
    {
        // Without data for the product the cast yields null, and the && then stops before product
        // is used.
        auto product = catalogue.getObjectData(action->productId());
        return dynamic_cast<Data::GenericFluid*>(product.get()) &&
               container->SupportsContentType(product->contentType());
    };
    for (BiomeId biome : biomes)
    {
        // The chain runs from the biome up to the most general one and is walked backwards: for
        // savanna_dry_grassy, the actions of savanna come first, then those of savanna_dry, then
        // its own.
        std::vector<BiomeId> chain = BiomeHierarchyInfo::SelfAndParents(biome);
        for (auto level = chain.rbegin(); level != chain.rend(); ++level)
            for (auto& action : GetActions({.action = UserAction::BiomeFetch, .biome = *level}))
                if (fits(action))
                    actions.push_back(action);
    }
    return actions;
}

std::vector<ActionManager::SingleTargetAction> ActionManager::UseActions(
    const IObject* hand, const IObject* other, BiomeId biome) const
{
    // A container in the other hand with exactly one thing in it counts as that thing. The tool in
    // hand is not resolved like this and is looked up by its own id.
    const IContainer* container = AsContainer(other);
    const IObject* part =
        container && container->count() == 1 ? dynamic_cast<const IObject*>(container->FirstItem(false)) : other;

    std::vector<SingleTargetAction> actions;
    std::vector<BiomeId> chain = BiomeHierarchyInfo::SelfAndParents(biome);
    for (auto level = chain.rbegin(); level != chain.rend(); ++level)
        for (auto& action :
            GetActions({.action = UserAction::BiomeUse, .toolId = IdOf(hand), .partId = IdOf(part), .biome = *level}))
            if (!IsItemUnknown(ownPlayerService, action->productId()))
                actions.push_back(action);
    return actions;
}

std::vector<ActionManager::SingleTargetAction> ActionManager::GetActions(
    const IObject* mainHeld, const IObject* offhand, Biomes biomeIds) const
{
    std::vector<SingleTargetAction> actions;
    auto add = [&](std::vector<SingleTargetAction> more) { actions.insert(actions.end(), more.begin(), more.end()); };
    // Using something needs one biome that covers all the given ones; without it, only fetching is
    // left. Each hand is tried as the tool with the other as the part, and then with no part.
    if (std::optional<BiomeId> biome = BiomeHierarchyInfo::FindCommonParent(biomeIds))
        for (auto [hand, other] :
            {std::pair(mainHeld, offhand), {offhand, mainHeld}, {mainHeld, nullptr}, {offhand, nullptr}})
            add(UseActions(hand, other, *biome));
    add(FetchActions(mainHeld, biomeIds));
    add(FetchActions(offhand, biomeIds));

    // The same action can be found from both hands and for several biomes.
    auto instance = [](const SingleTargetAction& action) { return action->values().instance(); };
    // std::unique removes only neighbours, so equal instances must be brought together first. The
    // stable sort keeps them in the order of collection, so the one found first survives.
    std::stable_sort(actions.begin(), actions.end(), [&](auto& a, auto& b) { return instance(a) < instance(b); });
    auto repeated =
        std::unique(actions.begin(), actions.end(), [&](auto& a, auto& b) { return instance(a) == instance(b); });
    actions.erase(repeated, actions.end());
    return actions;
}

bool ActionManager::HasAction(const IObject* mainHeld, const IObject* offhand, Biomes biomeIds) const
{
    return !GetActions(mainHeld, offhand, biomeIds).empty();
}

} // namespace Game
