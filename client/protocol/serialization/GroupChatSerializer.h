#pragma once

#include "client/protocol/changes/GroupChatUpdates.h"

namespace zell::servermsg::groupchat
{
struct OwnerUpdated;
struct RecordAdded;
struct RecordRemoved;
struct MembersUpdated;
} // namespace zell::servermsg::groupchat

namespace Protocol::Serialization
{

// Decodes the news of the tribe's chat. A missing name or text is logged and reads as empty.
struct GroupChatSerializer
{
    static Changes::GroupChatOwnerUpdate Deserialize(const zell::servermsg::groupchat::OwnerUpdated& dto);
    static Changes::GroupChatRecordAdded Deserialize(const zell::servermsg::groupchat::RecordAdded& dto);
    static Changes::GroupChatRemoved Deserialize(const zell::servermsg::groupchat::RecordRemoved& dto);
    static Changes::GroupChatMembersUpdated Deserialize(const zell::servermsg::groupchat::MembersUpdated& dto);
};

} // namespace Protocol::Serialization
