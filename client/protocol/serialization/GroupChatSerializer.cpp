/*
 * Turns the wire messages about the group chat into plain structs of the Changes namespace, one
 * overload for each kind of message. How strict it is depends on the field: a missing name or text
 * is logged and the rest is still decoded, while a missing member list refuses the whole message.
 */
#include "client/protocol/serialization/GroupChatSerializer.h"

#include "client/protocol/serialization/TypeConversion.h"
#include "client/protocol/serialization/Wire.h"
#include "engine/base/Log.h"

namespace Protocol::Serialization
{

using namespace Changes;

// The names come in this order, and those after a missing one are not to be trusted.
static void DecodeNames(const zell::servermsg::groupchat::OwnerUpdated& dto, GroupChatOwnerUpdate& update)
{
    const std::pair<const Bytes*, std::string*> names[] = {{dto.first_name(), &update.firstName},
        {dto.last_name(), &update.lastName}, {dto.account_name(), &update.accountName}};
    // The return leaves the function, not just this turn of the loop: with the last name missing,
    // firstName is filled while lastName and accountName keep their defaults, even if an account
    // name was sent.
    for (auto [bytes, name] : names)
    {
        if (!bytes)
            return engine::Log::Error("fail to decode chat owner's first name");
        *name = ToText(bytes);
    }
}

GroupChatOwnerUpdate GroupChatSerializer::Deserialize(const zell::servermsg::groupchat::OwnerUpdated& dto)
{
    GroupChatOwnerUpdate update;
    DecodeNames(dto, update);
    update.accountId = dto.account_id();
    update.role = TypeConversion::Convert(dto.role());
    update.ownerId = dto.owner_id();
    update.playerId = dto.player_id();
    update.hairCode = dto.hair_code();
    update.state = ToText(dto.state());
    update.isMuted = dto.muted();
    return update;
}

GroupChatRecordAdded GroupChatSerializer::Deserialize(const zell::servermsg::groupchat::RecordAdded& dto)
{
    if (!dto.said_text())
        engine::Log::Error("fail to decode text in the chat record");
    return {dto.owner_id(), ToText(dto.said_text())};
}

GroupChatRemoved GroupChatSerializer::Deserialize(const zell::servermsg::groupchat::RecordRemoved& dto)
{
    return {dto.removed_owner_id(), dto.remove_oldest_chat()};
}

GroupChatMembersUpdated GroupChatSerializer::Deserialize(const zell::servermsg::groupchat::MembersUpdated& dto)
{
    // Required comes first so that a missing list isn't mistaken for a chat without members.
    return {ToList(&Required(dto.live_owner_ids(), "its members"))};
}

} // namespace Protocol::Serialization
