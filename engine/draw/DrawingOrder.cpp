/*
 * Keeps every renderer in one flat list in the order in which it is drawn. Renderers and groups
 * are members of the closest active group around them, or of top, and each has a 64-bit key made
 * of layer, order and depth. Update renews the keys of what has changed or moved, and only if that
 * alters the order are the lists sorted and flattened again; it has to run before the list is
 * read. EndFrame then tells renderers whether they have come into view or left it.
 */
#include "engine/draw/DrawingOrder.h"

#include "engine/draw/SpriteMask.h"
#include "engine/scene/SceneObject.h"

namespace engine
{

namespace
{

// Distances are counted along the line on which the player looks at the ground, whatever camera draws.
const Vector3 away(0, -0.70710677f, 0.70710677f);
constexpr float stepsPerUnit = 256; // coarse enough that rounding errors never swap two things side by side

SortingGroup* GroupAround(const SceneObject* object)
{
    // The search begins at the object itself and passes over groups that are switched off. Update
    // starts a group at its parent, or it would find itself.
    for (; object; object = object->parent())
        if (auto* group = object->Get<SortingGroup>(); group && group->activeAndEnabled())
            return group;
    return nullptr;
}

template <typename T>
void Erase(std::vector<T*>& list, T& item)
{
    // The last one fills the gap, so the list doesn't keep its order.
    auto place = std::find(list.begin(), list.end(), &item);
    if (place == list.end())
        return;
    *place = list.back();
    list.pop_back();
}

// By byte, the lowest first, leaving out those in which all agree. Unlike std::sort it doesn't mind lists that are
// nearly in order, which is what moving things leave behind.
template <typename Member>
void Sort(std::vector<Member>& list, std::vector<Member>& spare)
{
    if (std::is_sorted(list.begin(), list.end()))
        return;
    if (list.size() < 200)
        return std::sort(list.begin(), list.end());
    spare.resize(list.size());
    // Each round keeps the order of equal bytes, so later rounds outweigh earlier ones: first the
    // four bytes of the tie, then the eight of the key.
    for (int byte = 0; byte < 12; byte++)
    {
        auto part = [&](const Member& member)
        { return byte < 4 ? member.tie >> byte * 8 & 0xff : member.key >> (byte - 4) * 8 & 0xff; };
        std::array<size_t, 256> starts{};
        for (const Member& member : list)
            starts[part(member)]++;
        if (starts[part(list[0])] == list.size())
            continue;
        // Turns counts into the places where each byte value begins: 3, 0, 2 become 0, 3, 3.
        for (size_t sum = 0; size_t & start : starts)
            sum += std::exchange(start, sum);
        for (const Member& member : list)
            spare[starts[part(member)]++] = member;
        std::swap(list, spare);
    }
}

} // namespace

DrawingOrder& DrawingOrder::Current()
{
    static DrawingOrder order;
    return order;
}

void DrawingOrder::Add(Renderer& renderer)
{
    all.push_back(&renderer);
    renderer.changed = true;
    renderer.lastDrawn = 0;
}

void DrawingOrder::Remove(Renderer& renderer)
{
    Erase(all, renderer);
    Leave(renderer);
    flat.clear(); // a camera that is drawing stops here
    orderChanged = true;
    // The handler is called last, when the renderer has already left all lists.
    if (std::exchange(renderer.wasVisible, false))
        renderer.visibleChanged(false);
}

void DrawingOrder::Add(SortingGroup& group)
{
    groups.push_back(&group);
    groupsChanged = true;
}

void DrawingOrder::Remove(SortingGroup& group)
{
    Erase(groups, group);
    Leave(group);
    // Join takes the member out of this group first, so the list shrinks until it is empty. They
    // wait in top until the next Update finds the group that is now closest.
    while (!group.members.list.empty())
        Join(*group.members.list.back().sorted, nullptr);
    group.members.masks.clear();
    groupsChanged = true;
}

void DrawingOrder::Add(SpriteMask& mask)
{
    masks.push_back(&mask);
    groupsChanged = true;
}

void DrawingOrder::Remove(SpriteMask& mask)
{
    Erase(masks, mask);
    Erase(top.masks, mask);
    for (SortingGroup* group : groups)
        Erase(group->members.masks, mask);
}

void DrawingOrder::Update()
{
    if (groupsChanged)
    {
        // A group that came or went may have changed the closest group of anything, so all are
        // looked up again.
        for (SortingGroup* group : groups)
            group->changed = true;
        for (Renderer* renderer : all)
            renderer->changed = true;
        PlaceMasks();
        groupsChanged = false;
    }
    for (SortingGroup* group : groups)
        Update(*group);
    for (size_t i = 0; i < all.size(); i++)
        Update(*all[i]);
    if (orderChanged)
    {
        flat.clear();
        Flatten(top);
        // Lists are sorted by layer first, so all that lies below the default layer stands at the
        // front of flat. A group counts with everything in it.
        upright = 0;
        for (const Member& member : top.list)
            if (member.sorted->layer < SortingLayer())
                upright += CountOf(*member.sorted);
        orderChanged = false;
    }
}

void DrawingOrder::Update(Sorted& sorted)
{
    uint32_t placement = sorted.object().placementVersion();
    if (!sorted.changed && placement == sorted.seenPlacement)
        return;
    sorted.changed = false;
    sorted.seenPlacement = placement;

    bool isGroup = sorted.kind == Sorted::Kind::Group;
    SortingGroup* group = GroupAround(isGroup ? sorted.object().parent() : &sorted.object());
    if (group != sorted.group || sorted.place == SIZE_MAX)
        Join(sorted, group);

    Members& members = MembersOf(group);
    uint64_t key = KeyOf(sorted);
    // A move too small to change the key costs no sorting; the box is renewed below all the same.
    if (members.list[sorted.place].key != key)
    {
        members.list[sorted.place].key = key;
        members.inOrder = false;
        orderChanged = true;
    }
    if (!isGroup)
    {
        auto& renderer = static_cast<Renderer&>(sorted);
        renderer.box = renderer.Place();
    }
}

void DrawingOrder::Join(Sorted& sorted, SortingGroup* group)
{
    Leave(sorted);
    Members& members = MembersOf(group);
    sorted.group = group;
    sorted.place = members.list.size();
    // The instance number decides between equal keys, so they don't swap from frame to frame.
    // Update replaces the key of 0 straight away.
    members.list.push_back({0, sorted.object().instanceNumber(), &sorted});
    members.inOrder = false;
    orderChanged = true;
}

void DrawingOrder::Leave(Sorted& sorted)
{
    if (sorted.place == SIZE_MAX)
        return;
    Members& members = MembersOf(sorted.group);
    // The last member fills the gap and learns its new place. It may be the leaving one itself, so
    // that one's place is reset only afterwards.
    members.list[sorted.place] = members.list.back();
    members.list[sorted.place].sorted->place = sorted.place;
    members.list.pop_back();
    members.inOrder = false;
    orderChanged = true;
    sorted.place = SIZE_MAX;
    sorted.group = nullptr;
}

uint64_t DrawingOrder::KeyOf(const Sorted& sorted) const
{
    uint32_t third = sorted.BatchNumber();
    // A batch number stands in for the depth, which brings renderers that share one next to each
    // other within their layer and order.
    if (!third)
    {
        Vector3 position = sorted.object().worldPosition();
        // Measured from the group, so moving the whole group leaves the order within it alone.
        if (sorted.group)
            position -= sorted.group->object().worldPosition();
        // What is farther away gets the smaller number and is drawn first: one unit to the north
        // is 0.707 * 256, or 181 steps, less. The clamp keeps the result within 32 bits.
        float steps = std::clamp(std::round(glm::dot(position, away) * stepsPerUnit), -2e9f, 2e9f);
        third = uint32_t(0x7fffffff - int64_t(steps));
    }
    // Adding 0x8000 lets negative orders sort as unsigned: -1 becomes 0x7fff, just below the
    // 0x8000 of 0. This holds from -32768 to 32767.
    return uint64_t(sorted.layer.index) << 48 | uint64_t(uint16_t(sorted.order + 0x8000)) << 32 | third;
}

void DrawingOrder::Flatten(Members& members)
{
    if (!members.inOrder)
    {
        Sort(members.list, spare);
        // Update and Leave find members by their place, so sorting has to renew it.
        for (size_t i = 0; i < members.list.size(); i++)
            members.list[i].sorted->place = i;
        members.inOrder = true;
    }
    for (const Member& member : members.list)
        if (member.sorted->kind == Sorted::Kind::Group)
            Flatten(static_cast<SortingGroup*>(member.sorted)->members);
        else
            flat.push_back(static_cast<Renderer*>(member.sorted));
}

size_t DrawingOrder::CountOf(const Sorted& sorted) const
{
    if (sorted.kind == Sorted::Kind::Renderer)
        return 1;
    size_t count = 0;
    for (const Member& member : static_cast<const SortingGroup&>(sorted).members.list)
        count += CountOf(*member.sorted);
    return count;
}

void DrawingOrder::PlaceMasks()
{
    top.masks.clear();
    for (SortingGroup* group : groups)
        group->members.masks.clear();
    for (SpriteMask* mask : masks)
        MembersOf(GroupAround(&mask->object())).masks.push_back(mask);
}

std::span<SpriteMask* const> DrawingOrder::MasksOf(const Renderer& renderer) const
{
    // The closest group that has masks wins; its masks alone apply, not those of groups farther
    // out.
    for (const SortingGroup* group = renderer.group; group; group = group->group)
        if (!group->members.masks.empty())
            return group->members.masks;
    return top.masks;
}

void DrawingOrder::EndFrame()
{
    for (size_t i = 0; i < all.size(); i++)
    {
        Renderer& renderer = *all[i];
        bool visible = renderer.lastDrawn == frame;
        if (renderer.wasVisible != visible)
        {
            // Set before the handler is called, which happens only when the visibility changes.
            renderer.wasVisible = visible;
            renderer.visibleChanged(visible);
        }
    }
    frame++;
}

} // namespace engine
