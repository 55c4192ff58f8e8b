#pragma once

#include "client/contracts/IObject.h"
#include "client/contracts/ISelectableObject.h"
#include "client/map/DenseChunk.h"
#include "client/map/ListChunk.h"
#include "client/map/NavigationGrid.h"
#include "client/map/Terrain.h"
#include "engine/scene/Component.h"

struct IObjectRecycler;
class MessageBroker;
template <typename T>
struct MessagePayload;
class WorldViewer;
namespace Protocol::Changes
{
struct PassMapUpdate;
}

// The part of the world that the server has told of: what stands on each tile, what moves about, what the ground is
// and where one can walk. The server announces the ground in blocks of 8 x 8 tiles and withdraws what the player has
// left behind; everything in such a block then goes, the objects to their pools.
class WorldMap : public engine::Component
{
public:
    // --- Objects
    // Puts an object on a tile and returns the one that it displaces there. Call it only for known tiles.
    IObject* UpdateTile(TilePosition tile, IObject& obj);
    bool RemoveObject(IObject& obj); // from the place that it has on its tile; false when it has none
    void UpdateNonGridObject(TilePosition tile, IObject& obj); // lists what moves with the others around the tile
    void RemoveNonGridObject(IObject& obj);

    // What stands on a tile in one of its four places: "object", "wall_h", "wall_v" or "floor".
    IObject* GetObject(TilePosition tile, std::string_view layer) const;
    IObject* GetFloor(TilePosition tile) const { return GetObject(tile, "floor"); }
    // Visits what can be selected on the tiles of a square, the southernmost row first.
    void IterateGridsAround(
        TilePosition center, int radius, const std::function<void(TilePosition, ISelectableObject&)>& processor) const;
    bool OwnObject(const IObject& obj) const; // whether it lies on this map, not in a hand or a basket

    // The tile, and what can be selected there now: none when a place was emptied.
    engine::Event<ISelectableObject*, TilePosition> mapTileChangeEvent;

    // --- Ground
    // Whether that changed anything: a block that doesn't fit in is refused.
    bool UpdateTerrainSamples(TilePosition position, glm::ivec2 size, std::span<const Map::TerrainSample> samples,
        std::span<const uint8_t> indices)
    {
        bool changed = terrain.UpdateSamples(position, size, samples, indices);
        if (changed)
            terrainChangedEvent(position, size);
        return changed;
    }
    engine::Event<TilePosition, glm::ivec2> terrainChangedEvent; // the block's south-western tile and its size
    void SubscribeToChanges(MessageBroker& broker); // for where one can walk; the rest comes through the session
    void OnPassMapUpdate(const MessagePayload<Protocol::Changes::PassMapUpdate>& payload);
    Map::PassGrid& passGrid() { return passability; }
    const Map::PassGrid& passGrid() const { return passability; }
    bool IsTilePassable(TilePosition tile) const { return passability.IsLandPassable(tile); }
    const Map::IMapSource* mapSource() const { return &terrain; }
    const Map::IWeightedGraph* landNavigationGrid() const { return &land; }
    const Map::IWeightedGraph* waterNavigationGrid() const { return &water; }
    const Map::IWeightedGraph* airNavigationGrid() const { return &air; }

    // --- What the server keeps announced, by the origins of the blocks
    void AddAwaredChunk(TilePosition origin) { awared.insert(origin); }
    void RmvAwaredChunk(TilePosition origin) { awaredChunksRemoved |= awared.erase(origin) > 0; }
    bool IsAwareOfTile(TilePosition tile) const { return awared.contains(tile & -chunkSize); }
    void CleanUnawaredChunks(); // after each commit: drops what was withdrawn in it
    void Clear();               // gives all objects back; the ground stays

    // The visible part has moved: everything in it finds its drawing order again. Both ends are included.
    void OnViewingCenterChanged(TilePosition southWest, TilePosition northEast);

    bool gotAnyUpdate = false; // the first character has been placed, so there is something to show
    engine::Ref<WorldViewer> viewer;

    struct Sizes // for the debug overlay and for benchmarks
    {
        int tileChunks, movingChunks, terrainChunks, passBlocks;
    };
    Sizes sizes() const
    {
        return {tiles.ChunkCount(), moving.ChunkCount(), terrain.chunkCount(), passability.blockCount()};
    }

private:
    static constexpr int chunkSize = 8;

    struct TileData
    {
        engine::Lease<IObject> item, wall_horisontal, wall_vertical, floor;

        engine::Lease<IObject>& Place(std::string_view layer);
        std::array<engine::Lease<IObject>*, 4> All() { return {&item, &wall_horisontal, &wall_vertical, &floor}; }
    };
    using TileChunk = Map::DenseChunk<TileData>;
    using MovingChunk = Map::ListChunk<IObject>;

    IObject* UpdateGridTile(TilePosition tile, IObject& obj);
    enum class Position
    {
        Set,
        KeepWhenHere // of travellers, which their paths move
    };
    void UpdateItem(TilePosition tile, IObject& obj, Position position);
    TileData* Find(TilePosition tile) const;
    template <typename Test>
    void Purge(Test&& isAwared);
    void Recycle(const engine::Lease<IObject>& obj);

    Map::Grid<TileChunk> tiles{chunkSize};
    Map::Grid<MovingChunk> moving{chunkSize};
    Map::Terrain terrain;
    Map::PassGrid passability;
    Map::LandNavigationGrid land{passability};
    Map::WaterNavigationGrid water{passability};
    Map::AirNavigationGrid air{passability};
    std::unordered_set<TilePosition, TilePositionHash> awared;
    bool awaredChunksRemoved = false;
    engine::Ref<IObjectRecycler> recycler;
    engine::Connection passMapUpdates;
};
