#pragma once

#include "client/core/text/StringManager.h"
#include "client/map/WorldMap.h"
#include "client/objects/changes/WorldChanges.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/protocol/changes/TerrainUpdate.h"
#include "client/protocol/serialization/FlatBuffersSerializer.h"
#include "engine/content/Resources.h"
#include "engine/content/Templates.h"
#include "engine/scene/Runtime.h"

// Everything that messages of the server tell of, as the game holds it: who has and wears what, who rides whom, what
// lies where. Nothing is drawn.
//     ReceivedThings things("content", "build/release/content");
//     things.Receive(bytes);      things.Commit();      fmt::print("{}", things.Print());
class ReceivedThings
{
public:
    ReceivedThings(const std::filesystem::path& content, const std::filesystem::path& builtContent);

    void Receive(std::span<const uint8_t> message); // throws std::runtime_error for one that is damaged
    void Commit();
    std::string Print() const; // a thing a line, below what holds it

    WorldChanges& changes() { return worldChanges; }
    WorldMap& worldMap() { return map; }

private:
    template <typename Update>
    void OnUpdate(const MessagePayload<Update>& message);
    void OnNames(const MessagePayload<Data::UniqueNameIds>& message);
    void OnTerrain(const MessagePayload<Protocol::Changes::TerrainUpdate>& message);
    void PrintThing(std::string& text, const IObject& thing, const std::string& role, int depth) const;

    engine::Resources resources;
    engine::Templates templates;
    engine::Runtime runtime;
    WorldMap& map;
    WorldChanges worldChanges;
    MessageBroker broker;
    MessageQueue queue;
    Protocol::Serialization::FlatBuffersSerializer serializer{queue};
    std::vector<engine::Connection> subscriptions;
};
