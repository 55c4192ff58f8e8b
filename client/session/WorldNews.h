#pragma once

#include "client/map/WorldMap.h"
#include "client/objects/changes/WorldChanges.h"
#include "client/protocol/broker/MessageBroker.h"
#include "client/protocol/changes/TerrainUpdate.h"

// Takes in what the server tells of the world: the objects and characters go to their views, the ground to the map, and
// what people say and how they are doing to PlayerManager, which tells whoever shows it.
class WorldNews
{
public:
    WorldNews(MessageBroker& broker, WorldMap& map);

private:
    template <typename Update>
    void OnObject(const MessagePayload<Update>& message)
    {
        changes.Apply(message.What, message.Context);
    }
    void OnObjectRemoved(const MessagePayload<Protocol::Changes::ObjectRemoved>& message);
    void OnTerrain(const MessagePayload<Protocol::Changes::TerrainUpdate>& message);
    void OnGridChunkChanged(const MessagePayload<Protocol::Changes::SelfPositionUpdate>&) {} // the blocks tell enough
    void OnHumanoid(const MessagePayload<Protocol::Changes::HumanoidUpdate>& message);
    void OnHumanoidSimpleStats(const MessagePayload<Protocol::Changes::HumanoidSimpleStats>& message);

    void Speak(HumanoidController& character, const Protocol::Changes::HumanoidUpdate& update);

    WorldMap& map;
    WorldChanges changes;
    std::vector<engine::Connection> subscriptions;
};
