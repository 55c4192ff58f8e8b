/*
 * Works out in which order a thing and its parts have to be made. Find first makes sure that the
 * thing itself leaves no choice, then FindWayToCreate walks down the recipes and collects what is
 * needed, and MoveBranch walks the same parts again to put them in order. Parts that leave a
 * choice, or that the player doesn't know, are left out. KnownActions stands apart from this and
 * only filters recipes.
 */
#include "client/panels/book/WayToCreate.h"

#include "client/core/actions/ActionManager.h"
#include "client/core/definitions/DataObjectManager.h"
#include "client/core/text/StringManager.h"
#include "engine/base/Log.h"

using namespace Data::Actions;
using Data::StringManager;

namespace HintBook
{

std::vector<uint32_t> WayToCreate::Find(uint32_t id) const
{
    std::vector<uint32_t> sorted;
    if (!HasNoAlternativeInCreationResource(id))
        return sorted;
    OrderedSet<uint32_t> needed;
    FindWayToCreate(id, needed);
    MoveBranch(id, needed, sorted);
    return sorted;
}

std::vector<Game::IActionProvider::Action> WayToCreate::KnownActions(uint32_t id) const
{
    auto known = actions.GetCreateActionsToShow(id);
    std::erase_if(known, [this](auto& action) { return action->HasAnyUnknown(player); });
    return known;
}

// A category with a single member leaves nothing to choose, so it takes two members to count as
// several.
static bool StandsForSeveral(uint32_t id)
{
    std::vector<uint32_t> members;
    Game::ActionManager::GetClassNames(id, DataObjectManager::Current().CategoriesByName(), members);
    return members.size() > 1;
}

bool WayToCreate::HasNoAlternativeInCreationResource(uint32_t id) const
{
    auto ways = actions.GetCreateActionsToShow(id);
    // No way at all also counts as no alternative, so a thing that can't be made may still be a
    // step. Two or more ways are a choice.
    if (ways.size() != 1)
        return ways.empty();
    const IAction& way = *ways.front();
    // Only the target and the parts are asked about. A tool that may be any of a category doesn't
    // count as a choice.
    if (auto* single = dynamic_cast<const SingleTargetAction*>(&way))
        return !StandsForSeveral(single->targetId()) && !StandsForSeveral(single->partId()) &&
               !StandsForSeveral(single->part2Id());
    if (auto* multi = dynamic_cast<const MultiPartCombineAction*>(&way))
        return std::ranges::none_of(multi->IngredientsList(),
            [](const Ingredient& part) { return StandsForSeveral(StringManager::StringId(part.type)); });
    engine::Log::Error("fail to cast type");
    return false;
}

// Things, also where any of a category will do.
std::vector<uint32_t> WayToCreate::PartsOf(uint32_t id) const
{
    std::vector<uint32_t> parts;
    for (uint32_t resource : actions.GetResourcesToShow(id))
        if (auto object = DataObjectManager::Current().resolveResourceId(resource, player))
            parts.push_back(StringManager::StringId(object->fullname()));
    return parts;
}

void WayToCreate::FindWayToCreate(uint32_t id, OrderedSet<uint32_t>& needed) const
{
    // What is already in the set isn't followed again, which ends the recursion when two things
    // are made of each other.
    if (!needed.Add(id))
        return;
    for (uint32_t part : PartsOf(id))
    {
        auto object = DataObjectManager::Current().getObjectData(part);
        if (object && object->showSteps() && HasNoAlternativeInCreationResource(part) &&
            player.HasKnowledgeOf(object.get()))
            FindWayToCreate(part, needed);
    }
}

// Puts everything behind what it is made of. Things that are made of each other come in the order in which they are
// met.
void WayToCreate::MoveBranch(uint32_t id, const OrderedSet<uint32_t>& needed, std::vector<uint32_t>& sorted) const
{
    // The thing is entered before its parts, so that a circle ends here, and moved to the end
    // after them. For a plank made of a log the list goes from [plank] to [plank, log] to [log,
    // plank].
    if (std::ranges::count(sorted, id))
        return;
    sorted.push_back(id);
    for (uint32_t part : PartsOf(id))
        if (needed.Has(part))
            MoveBranch(part, needed, sorted);
    std::erase(sorted, id);
    sorted.push_back(id);
}

} // namespace HintBook
