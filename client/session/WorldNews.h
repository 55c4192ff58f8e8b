#pragma once

#include "client/map/WorldMap.h"
#include "client/objects/changes/WorldChanges.h"
#include "client/protocol/changes/TerrainUpdate.h"
#include "client/session/SessionParts.h"
#include "client/session/Subscriptions.h"

// Takes in what the server tells of the world: the objects and characters go to their views, the ground to the map, and
// what people say and how the own character is doing to the parts of the scene that show it.
class WorldNews
{
public:
    WorldNews(MessageBroker& broker, WorldMap& map, const SessionParts& parts);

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

    void ShowOwnStatus(HumanoidController& self, const Protocol::Changes::HumanoidUpdate& update);
    void Speak(HumanoidController& character, const Protocol::Changes::HumanoidUpdate& update);

    WorldMap& map;
    WorldChanges changes;
    const SessionParts& parts;
    engine::Connection created, removed;
    Subscriptions subscriptions;
};
