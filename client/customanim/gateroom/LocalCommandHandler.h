/*
 * Gives the gate room its own handler of commands, tied by Init to the room's map and controller.
 * Init has to run before map or client is used; GateRoomController::OnStart calls it.
 */
#pragma once

#include "client/core/legacy/DataConfiguration.h"
#include "client/customanim/gateroom/GateRoomController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/session/OfflineCommandHandler.h"
#include "engine/base/Log.h"

namespace GateRoom
{

// The commands of this room.
class LocalCommandHandler : public OfflineCommandHandler
{
public:
    void OnCreate() override { id = count++; }
    void Init(WorldMap& worldMap, GateRoomController& controller)
    {
        map = &worldMap;
        client = &controller;
    }

    // Shared by the handlers: the first one made gets id 0, the next 1.
    static inline int count = 0; // made so far
    int id = 0;
    engine::Ref<WorldMap> map;
    engine::Ref<GateRoomController> client;
    HumanoidController* self() const { return Game::PlayerManager::Current().selfPlayer(); }

    static DeprecatedObjectDefinition CreateDecorationObject(int id, float weight); // for this room's floor

    void PlayerDash(bool) override { engine::Log::Warning("Dash not supported in Gate Room"); }
};

} // namespace GateRoom
