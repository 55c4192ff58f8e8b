#pragma once

#include "client/contracts/TilePosition.h"

namespace Map
{

// Square chunks of tiles, made when something is written to them and found by any of their tiles. What is known
// of the world moves with the player, so every store of the map keeps its values in one of these.
//
// A chunk type is constructed from its origin (the south-west tile) and its side. Chunks stay where they are in
// memory until they are removed. Not for several threads: even a look-up remembers the chunk it found.
template <typename Chunk>
class Grid
{
public:
    explicit Grid(int chunkSize) : size(chunkSize)
    {
        if (chunkSize <= 0 || (chunkSize & (chunkSize - 1)) != 0)
            throw std::invalid_argument("Chunk-size must be greater than zero and a power of two");
        while (1 << power < chunkSize)
            power++;
    }

    int ChunkSize() const { return size; }
    int ChunkCount() const { return int(chunks.size()); }
    TilePosition ChunkRelative(TilePosition tile) const { return tile & (size - 1); }

    Chunk* Find(TilePosition tile) const
    {
        uint32_t key = Key(tile);
        if (!lastChunk || key != lastKey)
        {
            auto found = chunks.find(key);
            if (found == chunks.end())
                return nullptr;
            Remember(key, found->second);
        }
        return lastChunk;
    }

    Chunk& FindOrCreate(TilePosition tile)
    {
        if (Chunk* found = Find(tile))
            return *found;
        uint32_t key = Key(tile);
        TilePosition origin{int16_t(tile.x >> power) * size, int16_t(tile.y >> power) * size};
        Remember(key, chunks.try_emplace(key, origin, size).first->second);
        return *lastChunk;
    }

    // Removes the chunks for which the test holds and returns their number. All of them are handed to `beforehand`
    // before the first one goes, which may look at the table and add to it.
    template <typename Test, typename Visitor>
    int RemoveOldChunks(Test&& isOld, Visitor&& beforehand)
    {
        std::vector<std::pair<const uint32_t, Chunk>*> old;
        for (auto& entry : chunks)
            if (isOld(std::as_const(entry.second)))
                old.push_back(&entry);
        for (auto* entry : old)
            beforehand(entry->second);
        lastChunk = nullptr;
        for (auto* entry : old)
            chunks.erase(uint32_t(entry->first));
        return int(old.size());
    }
    template <typename Test>
    int RemoveOldChunks(Test&& isOld)
    {
        return RemoveOldChunks(isOld, [](Chunk&) {});
    }

private:
    // The low 16 bits of both chunk coordinates. The world is far smaller than that.
    uint32_t Key(TilePosition tile) const
    {
        return uint32_t(tile.x >> power) << 16 | (uint32_t(tile.y >> power) & 0xFFFF);
    }

    void Remember(uint32_t key, const Chunk& chunk) const
    {
        lastKey = key;
        lastChunk = const_cast<Chunk*>(&chunk);
    }

    int size;
    int power = 0;
    std::unordered_map<uint32_t, Chunk> chunks;

    // Neighbouring tiles are mostly asked for one after the other.
    mutable uint32_t lastKey = 0;
    mutable Chunk* lastChunk = nullptr;
};

} // namespace Map
