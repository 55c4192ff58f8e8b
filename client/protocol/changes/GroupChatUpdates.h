#pragma once

#include "client/contracts/EPlayerRole.h"
#include "engine/base/Standard.h"

// News of the tribe's chat. Its lines belong to owners: characters as they were when they spoke.
namespace Protocol::Changes
{

struct GroupChatOwnerUpdate
{
    int accountId = 0;
    std::string accountName;
    EPlayerRole role{};
    int ownerId = 0;
    uint64_t playerId = 0; // the character's instance id
    int hairCode = 0;
    std::string state; // the character's full name
    std::string firstName;
    std::string lastName;
    bool isMuted = false;
};

struct GroupChatRecordAdded
{
    int ownerId = 0;
    std::string saidText;
};

struct GroupChatRemoved
{
    int removedOwnerId = 0; // -1: nobody
    bool removeOldestChat = false;
};

struct GroupChatMembersUpdated
{
    std::vector<int32_t> liveOwnerIds;
};

} // namespace Protocol::Changes
