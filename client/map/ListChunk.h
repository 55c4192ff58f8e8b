#pragma once

#include "client/contracts/IChunk.h"
#include "engine/base/Living.h"

namespace Map
{

// The moving objects of one chunk, in the order of their coming. Each of them knows its chunk.
template <typename T>
class ListChunk final : public IChunk<T>
{
public:
    ListChunk(TilePosition origin, int side) : origin(origin), side(side) {}

    TilePosition position() const override { return origin; }
    bool Contains(TilePosition tile) const override
    {
        TilePosition inside = tile - origin;
        return inside.x >= 0 && inside.x < side && inside.y >= 0 && inside.y < side;
    }
    void Add(T& obj) override
    {
        items.emplace_back(&obj);
        obj.mapChunk(this);
    }
    void Remove(T& obj) override
    {
        std::erase_if(items, [&](const engine::Lease<T>& item) { return !item || item.get() == &obj; });
        obj.mapChunk(nullptr);
    }

    // Some may have gone back to their pools meanwhile.
    const std::vector<engine::Lease<T>>& objs() const { return items; }
    std::vector<engine::Lease<T>> TakeAll()
    {
        for (auto& item : items)
            if (item)
                item->mapChunk(nullptr);
        return std::exchange(items, {});
    }

private:
    TilePosition origin;
    int side;
    std::vector<engine::Lease<T>> items;
};

} // namespace Map
