#pragma once

#include "client/contracts/Relationship.h"
#include "client/core/definitions/TechNodeDef.h"
#include "client/protocol/changes/GroupChatUpdates.h"
#include "engine/event/Event.h"

namespace Game::GroupChat
{

// Somebody who takes part in the tribe's chat, as one character. A player who is born again is a new owner.
class ChatOwner
{
public:
    using Record = Protocol::Changes::GroupChatOwnerUpdate;
    using Node = std::shared_ptr<const Data::TechNodeDef>;

    ChatOwner(const Record& record, Relationship relationship, Node selection)
        : accountId(record.accountId),
          ownerId(record.ownerId),
          playerId(record.playerId),
          hairCode(record.hairCode),
          state(record.state),
          relationship(relationship),
          techNodeSelection(std::move(selection))
    {
        Take(record);
    }

    engine::Event<ChatOwner&> onUpdated;
    engine::Event<ChatOwner&> onRelationshipUpdated;
    engine::Event<ChatOwner&> onTechNodeSelectionUpdated;

    const int accountId;
    const int ownerId;       // the server's number for the owner
    const uint64_t playerId; // the character's instance id
    const int hairCode;      // it and the character's full name are for the portrait
    const std::string state;

    EPlayerRole role{};
    std::string accountName;
    std::string firstName, lastName;
    bool isMuted = false;
    Relationship relationship{};
    Node techNodeSelection; // or none

    std::string fullName() const;

    void Update(const Record& record)
    {
        Take(record);
        onUpdated(*this);
    }
    void UpdateRelationship(Relationship value)
    {
        if (std::exchange(relationship, value) != value)
            onRelationshipUpdated(*this);
    }
    void UpdateTechNodeSelection(const Node& node)
    {
        if (std::exchange(techNodeSelection, node) != node)
            onTechNodeSelectionUpdated(*this);
    }

private:
    void Take(const Record& record)
    {
        role = record.role;
        accountName = record.accountName;
        firstName = record.firstName;
        lastName = record.lastName;
        isMuted = record.isMuted;
    }
};

// One line of the chat.
struct ChatRecord
{
    std::shared_ptr<ChatOwner> owner;
    std::string text;
    engine::Event<ChatRecord&> onRemoved;

    void Remove() { onRemoved(*this); }
};

} // namespace Game::GroupChat
