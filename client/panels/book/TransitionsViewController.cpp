/*
 * Builds the list of recipes as rows copied from a prefab. AddTransition, AddSimpleTransition and
 * the two helpers for containers and holders all end in AddEntry, which hands each row the player,
 * the click handler and the present state of the text toggle. One call of AddTransition may give
 * several rows or none, while AddSimpleTransition gives exactly one. Init has to come first, since
 * AddEntry dereferences the player that it stores.
 */
#include "client/panels/book/TransitionsViewController.h"

#include "client/core/definitions/DataObjectManager.h"
#include "client/core/definitions/IContainerData.h"
#include "client/core/text/CultureManager.h"
#include "client/core/text/StringManager.h"
#include "engine/scene/Runtime.h"

using namespace Data::Actions;
using Tr = CultureManager::Tr;

void TransitionsViewController::Describe(engine::Fields& fields)
{
    fields(NAMED(transitionsView, separatorPrefab, transitionViewPrefab, simpleDescriptionToggle));
}

// Only the address of the player is kept, so the player has to outlive its use here. The refresh
// at the end gives the toggle its first label.
void TransitionsViewController::Init(const Player& knowingPlayer, HintBookPreviewButton::Clicked onClick)
{
    player = &knowingPlayer;
    onObjectClick = std::move(onClick);
    Listen(simpleDescriptionToggle->onClick, &TransitionsViewController::ToggleSimpleDescription);
    RefreshSimpleDescription();
}

// Both have to go together: AddEntry and count() go by `entries`, so a list that kept old ones
// would start with a separator.
void TransitionsViewController::Clear()
{
    engine::DestroyChildren(*transitionsView);
    entries.clear();
}

// --- What is in it

static bool IsFetching(const IAction& action)
{
    return action.action() == UserAction::BiomeFetch || action.action() == UserAction::HintOnlyCollect;
}

void TransitionsViewController::AddTransition(const Action& transition)
{
    // Fetching gets no row of its own here. AddContainerTransitions makes one for each container
    // that the player knows, so with none known only holder rows can come of it.
    if (!IsFetching(*transition))
        AddEntry(transition);
    if (auto* single = dynamic_cast<const SingleTargetAction*>(transition.get()))
    {
        AddContainerTransitions(*single);
        for (uint32_t item : {single->toolId(), single->secToolId(), single->partId(), single->part2Id()})
            AddHolderTransition(item);
    }
    else
        AddHolderTransition(transition->toolId());
}

// Fetched with this container, which comes back full.
static SingleTargetValues WithContainer(SingleTargetValues values, uint32_t container)
{
    // `values` is a copy, so the transition it came from stays as it is. A container with a volume
    // capacity of 5 becomes the second tool and the result shows 5; for a thing without container
    // data the values come back unchanged.
    auto data = DataObjectManager::Current().getObjectData(container);
    if (auto* capacity = dynamic_cast<IContainerData*>(data.get()))
    {
        values.secToolId = container;
        values.resultInStack = capacity->volumeCapacity();
    }
    return values;
}

void TransitionsViewController::AddContainerTransitions(const SingleTargetAction& transition)
{
    if (!IsFetching(transition) || !transition.icbProductId())
        return;
    for (uint32_t container : DataObjectManager::Current().GetPossibleContainers(transition.icbProductId(), false))
        if (player->HasKnowledgeOf(container))
            AddEntry(transition.Clone(WithContainer(transition.values(), container)));
}

// Adds a row for the first possible holder, and only if the player knows that one. Nothing is
// added for a category or for what needs no holder.
void TransitionsViewController::AddHolderTransition(uint32_t item)
{
    const DataObjectManager& catalogue = DataObjectManager::Current();
    const bool isThing = catalogue.hasObjectData(Data::StringManager::GetString(item)); // and no category
    if (!isThing || !catalogue.NeedsHolder(item))
        return;
    auto holders = catalogue.GetPossibleHolders(item);
    if (holders.empty() || !player->HasKnowledgeOf(holders.front()))
        return;
    // This action is made up for display: the item is target and product at once, since holding
    // changes nothing about it.
    SingleTargetValues holding;
    holding.action = UserAction::Holder;
    holding.toolId = holders.front();
    holding.targetId = holding.productId = item;
    AddEntry(std::make_shared<SingleTargetAction>(holding));
}

// The item has two uses: for fetching it is the container that is filled in, and in either case it
// is the one alternative that the row shows.
void TransitionsViewController::AddSimpleTransition(const Action& transition, uint32_t item, bool currentTech)
{
    auto* single = dynamic_cast<const SingleTargetAction*>(transition.get());
    const bool fetched = single && IsFetching(*single);
    AddEntry(fetched ? single->Clone(WithContainer(single->values(), item)) : transition, item, currentTech);
}

void TransitionsViewController::AddEntry(const Action& transition, uint32_t onlyObject, bool currentTech)
{
    // Asked before the new row is stored, so three rows get two separators and none stands at the
    // top.
    if (!entries.empty())
        engine::Copy(*separatorPrefab, transitionsView.get());
    FullTransitionView& entry = engine::Copy(*transitionViewPrefab, transitionsView.get());
    entry.Init(transition, *player, onObjectClick, onlyObject, currentTech);
    entry.ShowSimpleDescription(showSimpleDescriptionText);
    entries.emplace_back(&entry);
}

// --- Descriptions

void TransitionsViewController::ToggleSimpleDescription()
{
    showSimpleDescriptionText = !showSimpleDescriptionText;
    RefreshSimpleDescription();
}

// The label names what the next click does: while the text is shown it reads "hide text". Rows
// that are added later take the state in AddEntry.
void TransitionsViewController::RefreshSimpleDescription()
{
    simpleDescriptionToggle->object()
        .GetInChildren<engine::Text>(engine::Inactive::Include)
        ->text(Tr::ui(showSimpleDescriptionText ? "hide text" : "show text"));
    for (auto& entry : entries)
        entry->ShowSimpleDescription(showSimpleDescriptionText);
}
