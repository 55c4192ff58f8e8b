#pragma once

#include "client/protocol/changes/TravellerUpdate.h"

// The updates of all kinds of world objects but characters, whose update is a HumanoidUpdate.
namespace Protocol::Changes
{

// A plain thing: a stone, a bush, an axe.
struct GenericObjectUpdate : InstanceUpdate
{
    int currCountAsSource = 0; // how often something can still be taken from it
    int currCountInStack = 0;
    int durability = 0;
    uint32_t colorSequence = 0; // eight 4-bit colour codes, the first lowest, ended by 0
};

struct GenericContainerUpdate : InstanceUpdate
{
    std::vector<uint64_t> containedIds;
    int currCountAsSource = 0;
    int durability = 0;
    uint32_t colorSequence = 0;
};

// An amount of liquid or grain.
struct GenericFluidUpdate : InstanceUpdate
{
    int currVolume = 0;
};

struct GenericHeatStationUpdate : InstanceUpdate
{
    uint64_t heatSourceId = 0;
    uint64_t targetId = 0; // what is heated
};

struct GenericHolderUpdate : InstanceUpdate
{
    uint64_t heldObject = 0;
};

// A place of the tribe that players may name.
struct TribeAccessorUpdate : InstanceUpdate
{
    int currSourceCount = 0;
    std::string geoName; // empty: not named yet
};

struct ObjectTeleporterUpdate : InstanceUpdate
{
    uint64_t attachedObject = 0;
};

// A thing that players make together, step by step, at a host object.
struct ProgressiveCreationContextUpdate : InstanceUpdate
{
    uint64_t hostObject = 0;
    std::string result; // a full name
    float totalCost = 0;
    float progress = 0; // 0 to 1
};

struct AnimalUpdate : TravellerUpdate
{
    float speed = 0;                // tiles a second
    std::vector<uint64_t> riderIds; // the driver first
    std::vector<uint64_t> containedIds;
};

struct ObjectRemoved
{
    uint64_t instanceId = 0;
};

struct SelfPositionUpdate
{
    TilePosition position{0, 0};
};

} // namespace Protocol::Changes
