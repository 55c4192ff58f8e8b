#pragma once

#include "client/core/text/StringManager.h"
#include "client/protocol/serialization/FlatBuffersSerializer.h"
#include "schema/Build.h"
#include "schema/InstanceRecord.h"

// Feeds messages to a decoder and keeps the records that it publishes, by type.
struct Decoded
{
    MessageBroker broker;
    MessageQueue queue{broker, [](uint64_t) {}};
    Protocol::Serialization::FlatBuffersSerializer serializer{queue};
    std::vector<std::string> order; // of publishing

    template <typename Record>
    struct Keeper
    {
        std::string name;
        Decoded& all;
        std::vector<Record> records;
        engine::Connection subscription = all.broker.Subscribe(this, &Keeper::Keep);
        Keeper(Decoded& all, std::string name = "") : name(std::move(name)), all(all) {}
        void Keep(const MessagePayload<Record>& message)
        {
            records.push_back(message.What);
            all.order.push_back(name);
        }
    };

    template <typename Payload>
    void Receive(const Payload& payload)
    {
        serializer.Deserialize(*schema::OpenServerMessage(schema::ServerMessage(payload)));
    }
    void Commit() { Receive(zell::servermsg::CommitT{}); }

    // The one record that comes of a message.
    template <typename Record, typename Payload>
    Record Only(const Payload& payload)
    {
        Keeper<Record> keeper(*this);
        Receive(payload);
        Commit();
        return keeper.records.at(0);
    }
};

// The server's name for an object, and its record.
inline zell::servermsg::Instance InstanceOf(std::string_view fullName, uint64_t id = 1, uint64_t parentId = 0)
{
    return schema::InstanceRecord{uint16_t(Data::StringManager::StringId(fullName)), id, parentId}.ToWire();
}
