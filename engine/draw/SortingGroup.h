#pragma once

#include "engine/draw/Sorted.h"

namespace engine
{

class SpriteMask;

// Draws its object and all below as one thing: nothing from outside comes between. Groups nest.
class SortingGroup final : public Sorted
{
public:
    SortingGroup() : Sorted(Kind::Group) {}
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class DrawingOrder;

    struct Member
    {
        uint64_t key;
        uint32_t tie; // the object's number, so that equals never change places
        Sorted* sorted;
        bool operator<(const Member& other) const { return key != other.key ? key < other.key : tie < other.tie; }
    };
    struct Members
    {
        std::vector<Member> list;
        std::vector<SpriteMask*> masks;
        bool inOrder = true;
    };
    Members members;
};

} // namespace engine
