#pragma once

#include "client/contracts/Relationship.h"
#include "client/core/definitions/IContainer.h"
#include "client/objects/registry/ObjectManager.h"

// What those who work with views often need.
struct ObjectUtils
{
    enum class CreationResult
    {
        Error,
        Cached,
        Created
    };
    // The view that stands for an object of the server, made when there is none yet.
    template <typename TInstance>
    static CreationResult GetOrCreateInstance(uint64_t instanceId, const std::string& typeName, WorldMap* map,
        TInstance*& instance, Pooling pooling = Pooling::Yes)
    {
        if (Game::InstanceManager::Current().TryGetInstance(instanceId, instance))
            return CreationResult::Cached;
        instance = ObjectManager::Current().CreateNewObject<TInstance>(typeName, instanceId, map, pooling);
        return instance ? CreationResult::Created : CreationResult::Error;
    }

    // --- Places
    static TilePosition ToGrid(engine::Vector3 world) { return ToTile(world); }
    static engine::Vector3 ToWorld(TilePosition tile) { return {float(tile.x), 0, float(tile.y)}; }
    static engine::Vector3 ToWorld(engine::Vector2 map) { return {map.x, 0, map.y}; }
    static engine::Vector2 ToMap(engine::Vector3 world) { return {world.x, world.z}; }

    // --- Holding and containing
    static bool IsHoldable(const Data::DataObject* data);
    static bool IsHoldableBySelf(const Data::DataObject& data); // some things only certain people can hold
    static Data::IContainer* EnclosingContainer(IObject* obj);
    static bool InContainer(IObject* obj);
    static void MoveChildren(engine::SceneObject* src, engine::SceneObject& dst);

    // --- Counts. What has none is one.
    static int GetStackCount(IObject& obj);
    static int GetSourceCount(IObject& obj);
    static int GetStackOrSourceCount(IObject& obj);
    static bool GetIsStackOrSourceObject(IObject& obj);

    // --- Names
    static std::string GetLocalizedObjectName(const Data::DataObject& data);
    static std::string NameWithDurability(const std::string& name, int durability, int maxDurability); // "Axe (34%)"
    // heldPreview: asked for a child that the player holds or is about to take up.
    static bool IsNameableBySelf(IObject& obj, bool heldPreview);
    // "Ann Lee, aunt (31)". An age below 0 leaves all but the name away.
    static std::string GetDisplayForPlayer(const std::string& givenName, const std::string& familyName, int age,
        Game::Relationship relationship = Game::Relationship::Unknown, bool isMale = false);
};
