/*
 * Spreads single things over the rows of a template and reads the contents back from the children
 * of those rows. SetContents rebuilds the layout from scratch: it clears the rows, puts clothes in
 * the rows kept for them, sorts the rest by size, deals them out by policy or row weight, and
 * spaces them evenly. Taking one thing out runs the same layout again for those left.
 */
#include "client/objects/containers/ItemContainer.h"

#include "client/objects/IWearable.h"
#include "client/objects/InstancedObject.h"
#include "client/objects/containers/ContainerRowController.h"
#include "client/objects/containers/VolumeVisualMaskController.h"
#include "engine/base/Text.h"

using Data::IContainable;

ItemContainer::ItemContainer(const IContainerData& dataObject, InstancedObject& mainObject)
    : ContainerImpl(dataObject, mainObject)
{
    // The order in which rows are found matters: it decides which count of the policy belongs to
    // which row, and which row gets the larger things.
    mainObject.object().ForEach<ContainerRowController>(
        engine::Inactive::Include, [&](ContainerRowController& row) { rows.push_back(&row); });
}

// --- What is in it

template <typename Call>
void ItemContainer::ForEachItem(Call&& call) const
{
    for (auto& row : rows)
        if (row && row->contained)
            for (auto& child : row->contained->children())
                if (IContainable* item = ContainableOf(*child))
                    call(*item);
}

// Counts children as they hang in the rows, even one with no IContainable, which contained_items
// would skip.
int ItemContainer::count() const
{
    int count = 0;
    for (auto& row : rows)
        if (row && row->contained)
            count += int(row->contained->children().size());
    return count;
}

ContainerImpl::Sum ItemContainer::SumContents() const
{
    Sum sum;
    ForEachItem(
        [&](IContainable& item)
        {
            sum.volume += item.volume();
            sum.weight += item.weight();
        });
    return sum;
}

bool ItemContainer::full() const
{
    Sum sum = SumContents();
    return sum.volume == dataObject.volumeCapacity() || sum.weight == dataObject.weightCapacity();
}

Data::ContentType ItemContainer::CurrentContentType() const
{
    return empty() ? Data::ContentType::Empty : Data::ContentType::Item;
}

// Prefers the first thing the player's own character can hold if holdable is set, and falls back
// to the first of all. With a stone that can't be held before a stick that can, true gives the
// stick and false the stone.
IContainable* ItemContainer::FirstItem(bool holdable) const
{
    IContainable *first = nullptr, *firstHoldable = nullptr;
    ForEachItem(
        [&](IContainable& item)
        {
            if (!first)
                first = &item;
            if (holdable && !firstHoldable && ViewOf(&item)->holdableBySelfPlayer())
                firstHoldable = &item;
        });
    return firstHoldable ? firstHoldable : first;
}

ContainerImpl::Contents ItemContainer::items() const
{
    Contents items;
    for (auto& row : rows)
        if (row && row->contained)
            row->contained->ForEach<IContainable>(
                engine::Inactive::Leave, [&](IContainable& item) { items.push_back(&item); });
    return items;
}

ContainerImpl::Contents ItemContainer::contained_items() const
{
    Contents items;
    ForEachItem([&](IContainable& item) { items.push_back(&item); });
    return items;
}

// --- Laying it out

void ItemContainer::Clear()
{
    for (auto& row : rows)
        if (row)
            row->Clear();
}

void ItemContainer::RemoveChild(InstancedObject& child)
{
    // Moving views during SetContents may report removals; answering them would start a second
    // layout inside the first.
    if (isFilling)
        return;
    Contents left = contained_items();
    // A child that isn't in the rows causes no new layout. The policy is handed over as a copy
    // because SetContents writes to that same member.
    if (std::erase_if(left, [&](IContainable* item) { return ViewOf(item) == &child; }) > 0)
        SetContents(left, std::string(sortingPolicy));
}

void ItemContainer::SetContents(const Contents& contents, const std::string& rowSorting)
{
    isFilling = true;
    Clear();
    sortingPolicy = rowSorting;

    // Work on a copy, since clothes are taken out of the list and the rest is reordered.
    Contents left = contents;
    PutOnClothes(left);
    auto isLarger = [](IContainable* a, IContainable* b)
    {
        // Entries that are none sort behind all others, which lets FillRows stop at the first one.
        // The test also keeps the ordering strict when both are none.
        if (!a || !b)
            return a && !b;
        return std::pair(a->volume(), a->weight()) > std::pair(b->volume(), b->weight());
    };
    // Larger volume comes first, then larger weight; a stable sort keeps equal things in the order
    // they were given, so they don't change places between layouts.
    std::stable_sort(left.begin(), left.end(), isLarger);
    Rows open;
    std::copy_if(rows.begin(), rows.end(), std::back_inserter(open),
        [](auto& row) { return row && row->onlyForWearable == Data::WearMode::NONE; });
    FillRows(open, left);

    for (auto& row : rows)
        if (row)
            row->updateContainedPositions();
    if (maskController)
        maskController->ActivateItemType();
    isFilling = false;
}

void ItemContainer::PutOnClothes(Contents& contents)
{
    // What finds its row is erased from the list so that it isn't dealt out again. Clothes with no
    // matching row stay in and are treated like other things, as are entries that are none.
    std::erase_if(contents,
        [&](IContainable* item)
        {
            auto* wearable = dynamic_cast<Data::IWearable*>(item);
            if (!wearable || wearable->wearMode() == Data::WearMode::NONE)
                return false;
            auto row = std::ranges::find_if(
                rows, [&](auto& row) { return row && row->onlyForWearable == wearable->wearMode(); });
            if (row == rows.end())
                return false;
            Put(*item, **row);
            return true;
        });
}

void ItemContainer::FillRows(const Rows& open, const Contents& contents)
{
    // Entries that are none are counted too, so the shares are those of the full contents even
    // while some things aren't known.
    Distribute(open, int(contents.size()));
    auto next = contents.begin();
    for (auto& row : open)
        for (int i = 0; i < row->targetChildCount; i++)
        {
            // The targets may add up to more than there is to place, so running out of things ends
            // the filling.
            if (next == contents.end() || !*next) // what is none comes last
                return;
            Put(**next++, *row);
        }
}

// Sets targetChildCount for the open rows, first from the policy and then by weight for what is
// left over. Without a policy, weights 2 and 1 with 4 things give ideal shares of 2.67 and 1.33;
// dealt one by one to the row furthest below its share, they end as 3 and 1.
void ItemContainer::Distribute(const Rows& open, int items) const
{
    // With 0 things the policy index below would wrap around. Old targets may remain, but FillRows
    // then has nothing to place.
    if (items == 0)
        return;
    float allWeights = 0;
    for (auto& row : open)
    {
        row->targetChildCount = 0;
        allWeights += row->weight;
    }

    int given = 0;
    if (!sortingPolicy.empty())
    {
        auto cases = engine::Split(sortingPolicy, ';');
        // Cases stand for 1, 2, 3 things and so on, and the last one serves for all larger
        // numbers. With "1;1,1;2,1", 2 things use "1,1"; 5 things use "2,1", and the other 2 are
        // dealt by weight.
        auto counts = engine::Split(cases[std::min(cases.size(), size_t(items)) - 1], ',');
        for (size_t i = 0; i < std::min(open.size(), counts.size()); i++)
        {
            // An unreadable or negative count becomes 0, and the upper bound keeps the sum of the
            // counts small.
            open[i]->targetChildCount = int(std::clamp<int64_t>(
                engine::ParseInteger(engine::Trim(counts[i])).value_or(0), 0, std::numeric_limits<int16_t>::max()));
            given += open[i]->targetChildCount;
        }
    }
    for (; given < items; given++)
    {
        ContainerRowController* neediest = nullptr;
        float highest = -100;
        // Only a strictly higher need wins, so on a tie the earlier row gets the thing.
        for (auto& row : open)
            if (float need = row->weight * float(items) / allWeights - float(row->targetChildCount); need > highest)
            {
                highest = need;
                neediest = row.get();
            }
        // Without an open row nobody can take the rest, and the loop has to end here.
        if (!neediest)
            return;
        neediest->targetChildCount++;
    }
}

void ItemContainer::Put(IContainable& item, ContainerRowController& row)
{
    InstancedObject& view = *ViewOf(&item);
    row.Add(view);
    // The parent is the container's view, not the row. CurrentContents::Set compares it to tell
    // the container's own things from those it must take off the map.
    view.parent(&mainObject);
    view.SetSortingOverride(row.sortingOrderOverride);
}
