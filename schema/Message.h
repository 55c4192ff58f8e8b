#pragma once

#include "engine/base/Standard.h"

namespace zell
{
struct ServerMsg;
struct ClientMsg;
} // namespace zell

// Messages from outside are opened here and nowhere else: generated readers trust the offsets in a buffer, so a
// whole message is checked before anyone reads it. What cannot be trusted is answered with none; the caller logs
// what it was and goes on. The pointer keeps the message's own copy of the bytes alive. Its fractional numbers are
// finite and fit into an int.
//     auto message = schema::OpenServerMessage(bytes);
//     if (message && message->msg_type() == zell::servermsg::Message::Humanoid)
//         Show(message->msg_as_Humanoid()); // may still be null: a tag without its payload
// Take payloads with the msg_as_... accessors only. One with an unknown tag is not checked and must stay untouched.
namespace schema
{

using Bytes = std::vector<uint8_t>;

std::shared_ptr<const zell::ServerMsg> OpenServerMessage(std::span<const uint8_t> bytes); // definition files too
std::shared_ptr<const zell::ClientMsg> OpenClientMessage(std::span<const uint8_t> bytes);

// What the one-byte message 18 stands for: a commit that says nothing.
std::shared_ptr<const zell::ServerMsg> EmptyCommit();

} // namespace schema
