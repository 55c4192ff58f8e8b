/*
 * Answers questions about the own tribe from the last update received, which the two broker
 * handlers store.
 */
#pragma once

#include "client/protocol/broker/MessageBroker.h"
#include "client/session/services/ITribeService.h"

namespace Game::Services
{

class TribeService : public virtual ITribeService
{
public:
    explicit TribeService(MessageBroker& broker);

    const std::string& TribeName() const override { return known.Name; }
    Time TimeUntil() const override { return known.TimeUntil; }
    bool IsOwnerless() const override { return known.IsOwnerless; }
    const std::vector<PortalInfo>& portals() const override { return ownPortals; }
    // Changes without an event, so read it when it is needed.
    uint64_t spawnMarkerId() const override { return known.SpawnMarkerId; }

private:
    void OnTribeUpdate(const MessagePayload<Protocol::Changes::TribeUpdate>& message);
    void OnPortalListUpdate(const MessagePayload<Protocol::Changes::PortalListUpdate>& message);

    // Its time can lag the latest update by up to 100 ms, as smaller shifts are not stored.
    Protocol::Changes::TribeUpdate known;
    bool hasName = false; // even an empty one
    std::vector<PortalInfo> ownPortals;
    std::vector<engine::Connection> subscriptions;
};

} // namespace Game::Services
