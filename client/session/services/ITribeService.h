#pragma once

#include "client/protocol/changes/TribeUpdates.h"
#include "client/services/ServiceLocator.h"
#include "engine/event/Event.h"

namespace Game::Services
{

// The tribe in whose world the player is.
struct ITribeService
{
    using Time = std::chrono::system_clock::time_point;

    virtual ~ITribeService() = default;

    virtual const std::string& TribeName() const = 0;
    virtual Time TimeUntil() const = 0; // its world runs until then
    virtual bool IsOwnerless() const = 0;
    virtual const std::vector<PortalInfo>& portals() const = 0;
    virtual uint64_t spawnMarkerId() const = 0;

    engine::Event<Time> onTimeUntilChanged;
    engine::Event<const std::string&> onNameChanged;
    engine::Event<bool> onIsOwnerlessChanged;
    engine::Event<> onPortalListChanged;
};

} // namespace Game::Services
