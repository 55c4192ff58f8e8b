/*
 * Holds the objects of the world in two chunked grids: fixed ones in the four places of a tile,
 * moving ones in a loose list for each chunk. UpdateTile sorts an object into one of them and
 * makes it a child of the map's scene object, which is also how the map recognises its own. Chunks
 * that the player is no longer aware of are purged, and their objects go to the recycler. Changes
 * to fixed places are announced through mapTileChangeEvent.
 */
#include "client/map/WorldMap.h"

#include "client/contracts/IObjectRecycler.h"
#include "client/contracts/ITraveller.h"
#include "client/protocol/broker/MessageBroker.h"
#include "client/protocol/changes/TerrainUpdate.h"
#include "engine/scene/Runtime.h"

using engine::Lease;

static bool IsMoving(const IObject& obj) { return obj.layer() == "creature" || obj.layer() == "passmap"; }

// A layer that is none of the walls or the floor falls through to the item place.
Lease<IObject>& WorldMap::TileData::Place(std::string_view layer)
{
    if (layer == "wall_h")
        return wall_horisontal;
    if (layer == "wall_v")
        return wall_vertical;
    return layer == "floor" ? floor : item;
}

// Creates nothing: null means that the tile's chunk does not exist.
WorldMap::TileData* WorldMap::Find(TilePosition tile) const
{
    TileChunk* chunk = tiles.Find(tile);
    return chunk ? &(*chunk)[tiles.ChunkRelative(tile)] : nullptr;
}

// Answers the object that was pushed out of its place, or null. Moving objects push nothing out,
// as many can share a tile.
IObject* WorldMap::UpdateTile(TilePosition tile, IObject& obj)
{
    if (IsMoving(obj))
    {
        // A traveller already on the map walks by itself, so its position is left alone; other
        // moving objects are set on the tile.
        UpdateItem(tile, obj, obj.As<ITraveller>() ? Position::KeepWhenHere : Position::Set);
        UpdateNonGridObject(tile, obj);
        return nullptr;
    }
    // The old place is found through the object's own grid position, so it must be emptied before
    // UpdateGridTile overwrites that position.
    TilePosition before = obj.gridPosition();
    if (!obj.parent() && before != tile && IsAwareOfTile(before))
        RemoveObject(obj);
    return UpdateGridTile(tile, obj);
}

IObject* WorldMap::UpdateGridTile(TilePosition tile, IObject& obj)
{
    Lease<IObject>& place = tiles.FindOrCreate(tile)[tiles.ChunkRelative(tile)].Place(obj.layer());
    IObject* last = place.get();
    if (last != &obj)
    {
        place = &obj;
        UpdateItem(tile, obj, Position::Set);
    }
    else if (obj.layer() == "wall_h" || obj.layer() == "wall_v" || obj.layer() == "floor")
        return nullptr; // only what lies on a tile is announced again, as its contents may have changed
    // Comes after the place and the object are up to date, so listeners that look at the map find
    // the new state.
    if (auto* selectable = obj.As<ISelectableObject>())
        mapTileChangeEvent(selectable, tile);
    return last == &obj ? nullptr : last;
}

void WorldMap::UpdateItem(TilePosition tile, IObject& obj, Position position)
{
    // An object coming from elsewhere, such as a container, brings its old offset, rotation and
    // scale, which are reset here. Clearing its parent marks it as lying on the map, which
    // UpdateTile relies on for the next move.
    if (!OwnObject(obj))
    {
        engine::SceneObject& placed = *obj.gameObject();
        placed.SetParent(&object(), engine::Placement::KeepLocal);
        placed.position({0, 0, 0});
        placed.rotation({1, 0, 0, 0});
        placed.scale({1, 1, 1});
        obj.gridPosition(tile);
        obj.parent(nullptr);
    }
    else if (position == Position::Set)
        obj.gridPosition(tile);
    obj.visualisationMode(VisualisationMode::GROUND);
}

bool WorldMap::OwnObject(const IObject& obj) const { return obj.gameObject()->parent() == &object(); }

// Looks only on the tile that the object names as its own, and compares identity, so a place since
// taken by another object stays untouched. False means that nothing was removed or announced.
bool WorldMap::RemoveObject(IObject& obj)
{
    TilePosition tile = obj.gridPosition();
    if (TileData* data = Find(tile))
        for (Lease<IObject>* place : data->All())
            if (place->get() == &obj)
            {
                *place = nullptr;
                mapTileChangeEvent(nullptr, tile);
                return true;
            }
    return false;
}

// Leaves the former chunk first, so that an object is never listed in two chunks and recycled
// twice.
void WorldMap::UpdateNonGridObject(TilePosition tile, IObject& obj)
{
    RemoveNonGridObject(obj);
    moving.FindOrCreate(tile).Add(obj);
}

void WorldMap::RemoveNonGridObject(IObject& obj)
{
    if (auto* chunk = obj.mapChunk())
        chunk->Remove(obj);
}

IObject* WorldMap::GetObject(TilePosition tile, std::string_view layer) const
{
    // Place would quietly answer with the item for a misspelt layer, so the name is checked first.
    if (layer != "object" && layer != "wall_h" && layer != "wall_v" && layer != "floor")
        throw std::invalid_argument(fmt::format("a tile has no place for '{}'", layer));
    TileData* data = Find(tile);
    return data ? data->Place(layer).get() : nullptr;
}

// Visits a square, not a circle: radius 1 means 9 tiles, row by row from the south. Empty tiles
// and items that cannot be selected are passed over.
void WorldMap::IterateGridsAround(
    TilePosition center, int radius, const std::function<void(TilePosition, ISelectableObject&)>& processor) const
{
    for (int y = center.y - radius; y <= center.y + radius; y++)
        for (int x = center.x - radius; x <= center.x + radius; x++)
            if (IObject* item = GetObject({x, y}, "object"))
                if (auto* selectable = item->As<ISelectableObject>())
                    processor({x, y}, *selectable);
}

void WorldMap::SubscribeToChanges(MessageBroker& broker)
{
    passMapUpdates = broker.Subscribe(this, &WorldMap::OnPassMapUpdate);
}

void WorldMap::OnPassMapUpdate(const MessagePayload<Protocol::Changes::PassMapUpdate>& payload)
{
    const Protocol::Changes::PassMapUpdate& update = payload.What;
    passability.UpdateBlock(update.position, update.landBits, update.leftBits, update.downBits, update.waterBits);
}

void WorldMap::CleanUnawaredChunks()
{
    // The flag is lowered as it is read, so the grids are searched only once after chunks were
    // dropped from the awared set.
    if (std::exchange(awaredChunksRemoved, false))
    {
        auto isAwared = [&](TilePosition origin) { return awared.contains(origin); };
        Purge(isAwared);
        passability.PurgeStaleData(isAwared);
    }
}

// Counts no chunk as awared, so all objects go; passability and the awared set itself stay as they
// are.
void WorldMap::Clear()
{
    Purge([](TilePosition) { return false; });
}

template <typename Test>
void WorldMap::Purge(Test&& isAwared)
{
    // Both grids are judged by the origin of the chunk, and the second callback empties a chunk
    // that is about to go.
    auto isOld = [&](const auto& chunk) { return !isAwared(chunk.position()); };
    moving.RemoveOldChunks(isOld,
        [&](MovingChunk& chunk)
        {
            for (const Lease<IObject>& obj : chunk.TakeAll())
                Recycle(obj);
        });
    tiles.RemoveOldChunks(isOld,
        [&](TileChunk& chunk)
        {
            for (TileData& tile : chunk)
                for (const Lease<IObject>& obj : {tile.item, tile.floor, tile.wall_horisontal, tile.wall_vertical})
                    Recycle(obj);
        });
}

void WorldMap::Recycle(const Lease<IObject>& obj)
{
    if (!obj)
        return;
    // Looked up at the first need and then kept. As long as none is found, each call looks again.
    if (!recycler)
        recycler = engine::Runtime::Current().Find<IObjectRecycler>();
    if (recycler)
        recycler->RecycleObject(*obj);
}

void WorldMap::OnViewingCenterChanged(TilePosition southWest, TilePosition northEast)
{
    auto refresh = [](const Lease<IObject>& obj)
    {
        if (obj)
            obj->RefreshSortingControllers();
    };
    // Rounds down to the origin of a chunk, for negative coordinates too: with chunks of 16, 21
    // becomes 16 and -5 becomes -16.
    TilePosition first = southWest & -chunkSize;
    for (int chunkY = first.y; chunkY <= northEast.y; chunkY += chunkSize)
        for (int chunkX = first.x; chunkX <= northEast.x; chunkX += chunkSize)
        {
            // Moving objects are listed by chunk and not by tile, so those outside the view are
            // refreshed as well.
            if (MovingChunk* chunk = moving.Find({chunkX, chunkY}))
                std::ranges::for_each(chunk->objs(), refresh);
            // Also guarantees that Find below does not answer null.
            if (!tiles.Find({chunkX, chunkY}))
                continue;
            // Cuts the chunk to the view, whose north-eastern tile is included. With chunks of 16
            // and a view from 20 to 40, the first covers 20 to 31 and the last 32 to 40.
            for (int y = std::max(chunkY, southWest.y); y < std::min(chunkY + chunkSize, northEast.y + 1); y++)
                for (int x = std::max(chunkX, southWest.x); x < std::min(chunkX + chunkSize, northEast.x + 1); x++)
                    for (Lease<IObject>* place : Find({x, y})->All())
                        refresh(*place);
        }
}
