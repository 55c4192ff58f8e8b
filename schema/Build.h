#pragma once

#include "schema/Message.h"
#include "schema/Messages.h"

// Builds whole messages. Include it in source files only.
//
// From a record, the short way. Every text and list is written, even an empty one:
//     zell::servermsg::GenericFluidT fluid;
//     fluid.instance = schema::InstanceRecord{.nameId = 5, .id = 77, .parentId = 12}.ToWire();
//     fluid.curr_volume = 150;
//     Send(schema::ServerMessage(fluid));
//
// With a builder, where it matters which fields are there, or to use its memory again:
//     builder.Clear();
//     auto token = builder.CreateString("...");
//     schema::FinishClientMessage(builder, zell::clientmsg::CreateJoin(builder, token));
//     Send(schema::Finished(builder));
namespace schema
{

// The offset of a struct names a pointer to it, that of a table the table.
template <typename Payload>
using PayloadType = std::remove_const_t<std::remove_pointer_t<Payload>>;

template <typename Payload>
void FinishServerMessage(flatbuffers::FlatBufferBuilder& builder, flatbuffers::Offset<Payload> payload)
{
    constexpr auto tag = zell::servermsg::MessageTraits<PayloadType<Payload>>::enum_value;
    static_assert(tag != zell::servermsg::Message::NONE, "not a message of its own");
    builder.Finish(zell::CreateServerMsg(builder, tag, payload.Union()));
}

template <typename Payload>
void FinishClientMessage(flatbuffers::FlatBufferBuilder& builder, flatbuffers::Offset<Payload> payload)
{
    constexpr auto tag = zell::clientmsg::MessageTraits<PayloadType<Payload>>::enum_value;
    static_assert(tag != zell::clientmsg::Message::NONE, "not a message of its own");
    builder.Finish(zell::CreateClientMsg(builder, tag, payload.Union()));
}

// A copy of the finished message, free of the builder.
inline Bytes Finished(flatbuffers::FlatBufferBuilder& builder)
{
    return {builder.GetBufferPointer(), builder.GetBufferPointer() + builder.GetSize()};
}

// Writes a record (HumanoidT, JoinT, ...) or a struct (KeepAlive, PlayerAction, ...).
template <typename Record>
auto Write(flatbuffers::FlatBufferBuilder& builder, const Record& record)
{
    if constexpr (std::is_base_of_v<flatbuffers::NativeTable, Record>)
        return Record::TableType::Pack(builder, &record);
    else
        return builder.CreateStruct(record);
}

template <typename Record>
Bytes ServerMessage(const Record& record)
{
    flatbuffers::FlatBufferBuilder builder;
    FinishServerMessage(builder, Write(builder, record));
    return Finished(builder);
}

template <typename Record>
Bytes ClientMessage(const Record& record)
{
    flatbuffers::FlatBufferBuilder builder;
    FinishClientMessage(builder, Write(builder, record));
    return Finished(builder);
}

} // namespace schema
