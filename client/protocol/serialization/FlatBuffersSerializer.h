#pragma once

#include "client/protocol/broker/MessageQueue.h"

namespace zell
{
struct ServerMsg;
}
namespace Data
{
struct IObjectDataDependencies;
}

namespace Protocol::Serialization
{

// Turns every message of the game server into a change record of its own and hands that to the connection's queue,
// which publishes it with the server's next commit. Which record comes of which message: see the source file. The
// names of objects are looked up at once, so the server's table of names takes effect within the batch.
class FlatBuffersSerializer
{
public:
    explicit FlatBuffersSerializer(MessageQueue& processor) : processor(processor) {}

    // Throws when the message lacks something or has a value that this program doesn't know. Only that message is
    // lost then; the caller logs it and goes on. Main thread only.
    void Deserialize(const zell::ServerMsg& message, const Data::IObjectDataDependencies* context = nullptr);

    // For the packaged messages, too. Logs and answers none when the message has no payload of this type.
    template <typename Payload>
    static const Payload* GetMessagePayload(const zell::ServerMsg& message);

private:
    template <typename Serializer, typename... Payloads>
    bool QueueAny(const zell::ServerMsg& message);
    bool DeserializeSpecial(const zell::ServerMsg& message, const Data::IObjectDataDependencies* context);

    MessageQueue& processor;
};

} // namespace Protocol::Serialization
