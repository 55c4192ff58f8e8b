/*
 * Routes each server message by its kind to the serializer that understands it and puts the
 * resulting record in the queue. Deserialize tries groups of payload types through QueueAny, where
 * one message makes one record that waits for a commit, and leaves the rest to DeserializeSpecial.
 * Both build on On, which compares the kind, fetches the payload and calls a handler. The answer
 * true means the kind was recognized, not that a record was made, and it stops the search.
 * Exceptions from the serializers pass through to the caller.
 */
#include "client/protocol/serialization/FlatBuffersSerializer.h"

#include "client/core/wire/ObjectDefinitionsSerializer.h"
#include "client/protocol/serialization/ActionDefinitionsSerializer.h"
#include "client/protocol/serialization/BlessingSerializer.h"
#include "client/protocol/serialization/CommitSerializer.h"
#include "client/protocol/serialization/GroupChatSerializer.h"
#include "client/protocol/serialization/HumanoidSerializer.h"
#include "client/protocol/serialization/MissionSerializer.h"
#include "client/protocol/serialization/NotificationSerializer.h"
#include "client/protocol/serialization/ObjectSerializer.h"
#include "client/protocol/serialization/PlayerSerializer.h"
#include "client/protocol/serialization/TechnologySerializer.h"
#include "client/protocol/serialization/TerrainSerializer.h"
#include "client/protocol/serialization/TribeSerializer.h"
#include "engine/base/Log.h"
#include "schema/Messages.h"

namespace Protocol::Serialization
{

using namespace zell::servermsg;
using engine::Log;

// The generated function gives an empty string for a number outside the enumeration; the log then
// shows the number itself, such as "250".
static std::string NameOf(Message kind)
{
    const char* name = EnumNameMessage(kind);
    return *name ? name : std::to_string(int(kind));
}

template <typename Payload>
const Payload* FlatBuffersSerializer::GetMessagePayload(const zell::ServerMsg& message)
{
    // Null both when the message is of another kind and when the kind fits but the payload is
    // absent, so the logged type is what tells the two apart.
    const Payload* payload = message.msg_as<Payload>();
    if (!payload)
        Log::Error("Error getting payload from server message of type {}", NameOf(message.msg_type()));
    return payload;
}

// The template's body is in this source file, so other source files can link only to the types
// instantiated here. A further payload type used elsewhere needs its own line.
template const zell::objdef::ObjectDefinitions* FlatBuffersSerializer::GetMessagePayload(const zell::ServerMsg&);
template const SkillsAndProducts* FlatBuffersSerializer::GetMessagePayload(const zell::ServerMsg&);

// Whether the message is of this kind. Its payload then goes to the handler; one without a payload is logged.
template <typename Payload, typename Handler>
static bool On(const zell::ServerMsg& message, Handler handle)
{
    // Compared first, because GetMessagePayload logs an error on a mismatch, and most attempts in
    // the search are mismatches.
    if (message.msg_type() != MessageTraits<Payload>::enum_value)
        return false;
    if (auto* payload = FlatBuffersSerializer::GetMessagePayload<Payload>(message))
        handle(*payload);
    // Also true when the payload was absent: that has been logged already and must not be reported
    // as an unknown type as well.
    return true;
}

// Whether the message was one of these. Its record then waits for the commit.
template <typename Serializer, typename... Payloads>
bool FlatBuffersSerializer::QueueAny(const zell::ServerMsg& message)
{
    // The fold stops at the first payload type that fits, so a message is decoded once at most.
    // Serializer needs a Deserialize overload for each type listed.
    return (On<Payloads>(
                message, [&](const Payloads& payload) { processor.AddChange(Serializer::Deserialize(payload)); }) ||
            ...);
}

void FlatBuffersSerializer::Deserialize(const zell::ServerMsg& message, const Data::IObjectDataDependencies* context)
{
    // A message without content is dropped silently rather than logged as unknown.
    if (message.msg_type() == Message::NONE)
        return;

    using namespace zell;
    // The chain stops at the first group that recognizes the message. Kinds exclude one another,
    // so the order of the groups doesn't change the outcome. A new kind has to be added to a group
    // here or to DeserializeSpecial, or it ends in the error below. Only DeserializeSpecial gets
    // the context, for the definitions of objects.
    bool known =
        QueueAny<ObjectSerializer, GenericObject, GenericContainer, GenericFluid, GenericHeatStation, GenericHolder,
            Animal, TribeAccessor, ObjectTeleporter, ProgressiveCreationContext, ObjectRemoved, SelfPosition>(
            message) ||
        QueueAny<HumanoidSerializer, Humanoid, HumanoidSimpleStats>(message) ||
        QueueAny<TerrainSerializer, AreaOfSamples, PassMap>(message) ||
        QueueAny<CommitSerializer, Connected>(message) ||
        QueueAny<PlayerSerializer, PlayerProfile, LifeStatistics, PlayerRelationships, PlayerEnvironment,
            FoodCollections, AgeRewards, ReviveOption, BeginnerPartComplete>(message) ||
        QueueAny<TechnologySerializer, tech::TechAgeUpdate, tech::TechNodesComplete, tech::TechNodeUpdate,
            tech::TechNodeSelection, tech::BonusStageIsOnUpdate, tech::BonusStageValueUpdate, tech::UnusedScoreUpdate,
            tech::TechNodeProgressScalerUpdate>(message) ||
        QueueAny<MissionSerializer, mission::MissionDefinitions, mission::MissionUpdate, AssignedMissions>(message) ||
        QueueAny<BlessingSerializer, blessing::BlessingDefinitions, blessing::BlessableUpdate>(message) ||
        QueueAny<GroupChatSerializer, groupchat::OwnerUpdated, groupchat::RecordAdded, groupchat::RecordRemoved,
            groupchat::MembersUpdated>(message) ||
        QueueAny<PortalListSerializer, PortalList>(message) ||
        QueueAny<ActionDefinitionsSerializer, action::ActionDefinitions>(message) ||
        DeserializeSpecial(message, context);
    if (!known)
        Log::Error("Unknown message type received from server: '{}'", NameOf(message.msg_type()));
}

// The messages of which more or less comes than one record with the commit.
bool FlatBuffersSerializer::DeserializeSpecial(
    const zell::ServerMsg& message, const Data::IObjectDataDependencies* context)
{
    if (message.msg_type() == Message::SamplePatches)
    {
        Log::Warning("To be supported...");
        return true;
    }
    return On<Commit>(message,
               [&](const Commit& commit)
               {
                   // The order matters. The final record is made while the opening is intact and
                   // is queued behind the changes already waiting, so it closes the batch; only
                   // then is the opening moved into CommitChanges.
                   Changes::InitializeCommit opening = CommitSerializer::DeserializeInitialization(commit);
                   processor.AddChange(CommitSerializer::DeserializeFinalization(opening));
                   processor.CommitChanges(std::move(opening));
               }) ||
           On<JoinRejected>(message,
               [&](const JoinRejected& rejection)
               {
                   // A rejection is committed here at once, without waiting for a commit from the
                   // server.
                   processor.AddChange(CommitSerializer::Deserialize(rejection));
                   processor.CommitChanges();
               }) ||
           On<zell::UniqueNameIds>(message, [&](const zell::UniqueNameIds& names)
               { processor.AddChange(UniqueNameIdsSerializer::Deserialize(names), Delivery::AtOnce); }) ||
           On<zell::tech::TechNodeDefinitions>(message, // the definitions of objects refer to them
               [&](const zell::tech::TechNodeDefinitions& nodes)
               { processor.AddChange(TechnologySerializer::Deserialize(nodes), Delivery::AtOnce); }) ||
           On<zell::objdef::ObjectDefinitions>(message, [&](const zell::objdef::ObjectDefinitions& definitions)
               { processor.AddChange(ObjectDefinitionsSerializer::Deserialize(definitions, context)); }) ||
           On<Village>(message,
               [&](const Village& village)
               {
                   // A village can give two records, its own and then that of its blessings, which
                   // are optional in the message.
                   processor.AddChange(VillageSerializer::Deserialize(village));
                   if (village.blessings())
                       processor.AddChange(BlessingSerializer::Deserialize(*village.blessings()));
               }) ||
           On<Notification>(message,
               [&](const Notification& notification)
               {
                   // The serializer may answer with nothing; then no record is queued, yet the
                   // message still counts as known.
                   if (auto record = NotificationSerializer::Deserialize(notification))
                       processor.AddChange(std::move(*record));
               });
}

} // namespace Protocol::Serialization
