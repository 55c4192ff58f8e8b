/*
 * Translates mission messages into the game's own mission types: the definitions, the ids of
 * assigned missions, and the progress of one mission. A progress update is built in steps, with
 * the carrier first, then the counts, then the reason for cancelling, which decides whether expiry
 * and completion are read at all. An enum value that the two translators don't know throws, and
 * the whole update is lost.
 */
#include "client/protocol/serialization/MissionSerializer.h"

#include "client/protocol/serialization/Wire.h"

namespace Protocol::Serialization
{

using Game::MissionSystem::CancelReason;
using Game::MissionSystem::CarrierAction;
using Game::MissionSystem::MissionDefinition;
using Game::MissionSystem::MissionGoalDefinition;
using Game::MissionSystem::MissionType;

Changes::MissionDefinitions MissionSerializer::Deserialize(const zell::mission::MissionDefinitions& dto)
{
    return ToRecords(dto.definitions(),
        [](const zell::mission::MissionDef& mission)
        {
            auto goals = ToRecords(mission.goal(), [](const zell::mission::GoalDef& goal)
                { return MissionGoalDefinition(ToText(goal.target()), goal.count()); });
            // The type is fixed to Tribe and isn't taken from the message. The rewards go in the
            // order survival, prosperity, culture.
            return MissionDefinition{MissionType::Tribe, ToText(mission.name()), std::move(goals),
                {mission.reward_survival(), mission.reward_prosperity(), mission.reward_culture()}};
        });
}

Changes::AssignedMissionsUpdate MissionSerializer::Deserialize(const zell::servermsg::AssignedMissions& dto)
{
    // A missing list gives an empty update and isn't an error.
    if (!dto.mission_ids())
        return {};
    return {ToList(dto.mission_ids())};
}

Changes::MissionUpdate MissionSerializer::Deserialize(const zell::mission::MissionUpdate& dto)
{
    Changes::MissionUpdate update;
    update.Name = ToText(dto.name());
    update.Id = dto.id();
    // Id 0 stands for no carrier: the names and the action are then not read, and the carrier
    // fields keep their defaults.
    if (dto.last_carrier_id() != 0)
    {
        update.CarrierId = dto.last_carrier_id();
        update.CarrierGivenName = ToText(dto.last_carrier_first_name());
        update.CarrierSurname = ToText(dto.last_carrier_last_name());
        update.CarrierAction = ToCarrierAction(dto.last_carrier_action());
    }
    update.Counts = ToList(dto.counts());

    // A cancelled mission neither expires nor counts as completed.
    update.CancelReason = ToCancelReason(dto.cancel());
    if (update.Cancelled())
        return update;
    // Zero means no expiry time, so expireTime keeps its default instead of taking what ToTime
    // makes of 0.
    if (dto.expire_time() != 0)
        update.expireTime = ToTime(dto.expire_time());
    update.Completed = dto.accomplished();
    return update;
}

CarrierAction MissionSerializer::ToCarrierAction(zell::mission::EMissionCarrierAction dtoAction)
{
    // There is no default case: a number off the wire that matches no enumerator falls out of the
    // switch to the throw.
    switch (dtoAction)
    {
        using enum zell::mission::EMissionCarrierAction;
        case none: return CarrierAction::None;
        case create: return CarrierAction::Create;
        case join: return CarrierAction::PickUp;
        case perform: return CarrierAction::Execute;
        case leave: return CarrierAction::Abandon;
    }
    throw std::out_of_range(fmt::format("dtoAction: {}", int(dtoAction)));
}

CancelReason MissionSerializer::ToCancelReason(zell::mission::EMissionCancellation dtoReason)
{
    switch (dtoReason)
    {
        using enum zell::mission::EMissionCancellation;
        case none: return CancelReason::None;
        case timeout: return CancelReason::Timeout;
        // Completed is here a reason for cancelling, when others did the mission; update.Completed
        // comes from accomplished() alone.
        case done_by_others: return CancelReason::Completed;
        case carrier_died: return CancelReason::DeathOfPlayer;
        case issuer_died: return CancelReason::DeathOfIssuer;
        case carrier_gaveup: return CancelReason::Abandoned;
    }
    throw std::out_of_range(fmt::format("dtoReason: {}", int(dtoReason)));
}

} // namespace Protocol::Serialization
