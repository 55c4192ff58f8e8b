#pragma once

#include "engine/draw/Renderer.h"
#include "engine/draw/SortingGroup.h"

namespace engine
{

// All active renderers from back to front. The nested groups are flattened into one list, and only when
// something in it has changed.
class DrawingOrder
{
public:
    static DrawingOrder& Current();

    // Brings the order up to date with what has moved or changed since.
    void Update();
    void Update(Sorted& sorted);

    const std::vector<Renderer*>& renderers() const { return flat; }
    // The first one that doesn't lie flat on the ground: before it, shadows are drawn.
    size_t firstUpright() const { return upright; }
    // The masks that cut a renderer: those of the nearest group around it that has any.
    std::span<SpriteMask* const> MasksOf(const Renderer& renderer) const;

    // Cameras say what they have drawn; after the last one everybody hears whether he is seen.
    void Seen(Renderer& renderer) { renderer.lastDrawn = frame; }
    void EndFrame();

    // For the components themselves, when they are switched on or off.
    void Add(Renderer& renderer);
    void Remove(Renderer& renderer);
    void Add(SortingGroup& group);
    void Remove(SortingGroup& group);
    void Add(SpriteMask& mask);
    void Remove(SpriteMask& mask);

private:
    using Member = SortingGroup::Member;
    using Members = SortingGroup::Members;

    void Join(Sorted& sorted, SortingGroup* group);
    void Leave(Sorted& sorted);
    uint64_t KeyOf(const Sorted& sorted) const;
    Members& MembersOf(SortingGroup* group) { return group ? group->members : top; }
    void Flatten(Members& members);
    size_t CountOf(const Sorted& sorted) const;
    void PlaceMasks();

    std::vector<Renderer*> all;
    std::vector<SortingGroup*> groups;
    std::vector<SpriteMask*> masks;
    Members top;
    std::vector<Member> spare; // room for sorting
    std::vector<Renderer*> flat;
    size_t upright = 0;
    bool groupsChanged = false; // everybody looks for his group again
    bool orderChanged = false;
    uint64_t frame = 1;
};

} // namespace engine
