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

static std::string NameOf(Message kind)
{
    const char* name = EnumNameMessage(kind);
    return *name ? name : std::to_string(int(kind));
}

template <typename Payload>
const Payload* FlatBuffersSerializer::GetMessagePayload(const zell::ServerMsg& message)
{
    const Payload* payload = message.msg_as<Payload>();
    if (!payload)
        Log::Error("Error getting payload from server message of type {}", NameOf(message.msg_type()));
    return payload;
}

template const zell::objdef::ObjectDefinitions* FlatBuffersSerializer::GetMessagePayload(const zell::ServerMsg&);
template const SkillsAndProducts* FlatBuffersSerializer::GetMessagePayload(const zell::ServerMsg&);

template <typename Payload>
static bool Is(const zell::ServerMsg& message)
{
    return message.msg_type() == MessageTraits<Payload>::enum_value;
}

// Whether the message was one of these. Its record then waits for the commit.
template <typename Serializer, typename... Payloads>
bool FlatBuffersSerializer::QueueAny(const zell::ServerMsg& message)
{
    auto queue = [&]<typename Payload>(const Payload*)
    {
        if (!Is<Payload>(message))
            return false;
        if (auto* payload = GetMessagePayload<Payload>(message))
            processor.AddChange(Serializer::Deserialize(*payload));
        return true;
    };
    return (queue(static_cast<const Payloads*>(nullptr)) || ...);
}

void FlatBuffersSerializer::Deserialize(const zell::ServerMsg& message, const Data::IObjectDataDependencies* context)
{
    if (message.msg_type() == Message::NONE)
        return;

    using namespace zell;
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
    if (Is<SamplePatches>(message))
        Log::Warning("To be supported...");
    else if (Is<Commit>(message))
    {
        if (auto* commit = GetMessagePayload<Commit>(message))
        {
            Changes::InitializeCommit opening = CommitSerializer::DeserializeInitialization(*commit);
            processor.AddChange(CommitSerializer::DeserializeFinalization(opening));
            processor.CommitChanges(std::move(opening));
        }
    }
    else if (Is<JoinRejected>(message))
    {
        if (auto* rejection = GetMessagePayload<JoinRejected>(message))
        {
            processor.AddChange(CommitSerializer::Deserialize(*rejection));
            processor.CommitChanges();
        }
    }
    else if (Is<zell::UniqueNameIds>(message))
    {
        if (auto* names = GetMessagePayload<zell::UniqueNameIds>(message))
            processor.AddChange(UniqueNameIdsSerializer::Deserialize(*names), Delivery::AtOnce);
    }
    else if (Is<zell::tech::TechNodeDefinitions>(message)) // the definitions of objects refer to them
    {
        if (auto* nodes = GetMessagePayload<zell::tech::TechNodeDefinitions>(message))
            processor.AddChange(TechnologySerializer::Deserialize(*nodes), Delivery::AtOnce);
    }
    else if (Is<zell::objdef::ObjectDefinitions>(message))
    {
        if (auto* definitions = GetMessagePayload<zell::objdef::ObjectDefinitions>(message))
            processor.AddChange(ObjectDefinitionsSerializer::Deserialize(*definitions, context));
    }
    else if (Is<Village>(message))
    {
        if (auto* village = GetMessagePayload<Village>(message))
        {
            processor.AddChange(VillageSerializer::Deserialize(*village));
            if (village->blessings())
                processor.AddChange(BlessingSerializer::Deserialize(*village->blessings()));
        }
    }
    else if (Is<Notification>(message))
    {
        if (auto* notification = GetMessagePayload<Notification>(message))
            if (auto record = NotificationSerializer::Deserialize(*notification))
                processor.AddChange(std::move(*record));
    }
    else
        return false;
    return true;
}

} // namespace Protocol::Serialization
