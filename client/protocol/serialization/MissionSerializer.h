#pragma once

#include "client/protocol/changes/MissionUpdates.h"

namespace zell::mission
{
struct MissionDefinitions;
struct MissionUpdate;
enum class EMissionCarrierAction : uint16_t;
enum class EMissionCancellation : uint16_t;
} // namespace zell::mission
namespace zell::servermsg
{
struct AssignedMissions;
}

namespace Protocol::Serialization
{

// Decodes the missions there are, which ones the player has taken on, and how each is going.
struct MissionSerializer
{
    static Changes::MissionDefinitions Deserialize(const zell::mission::MissionDefinitions& dto);
    static Changes::AssignedMissionsUpdate Deserialize(const zell::servermsg::AssignedMissions& dto);
    static Changes::MissionUpdate Deserialize(const zell::mission::MissionUpdate& dto);

    // Both throw std::out_of_range for a value without a counterpart.
    static Game::MissionSystem::CarrierAction ToCarrierAction(zell::mission::EMissionCarrierAction dtoAction);
    static Game::MissionSystem::CancelReason ToCancelReason(zell::mission::EMissionCancellation dtoReason);
};

} // namespace Protocol::Serialization
