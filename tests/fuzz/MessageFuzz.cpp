// Whatever the network delivers is either refused or safe: to print to its last field, to decode and to publish.

#include "client/core/text/StringManager.h"
#include "client/protocol/serialization/FlatBuffersSerializer.h"
#include "engine/base/Log.h"
#include "schema/Build.h"
#include "schema/InstanceRecord.h"
#include "schema/Print.h"

using namespace zell;

// The examples name their objects with this id, and the test gives it a text, so that looking up
// the name succeeds until a mutation changes it.
static constexpr uint16_t knownName = 7;

// The fuzzer would hardly hit upon a whole message by itself, so it begins with one of each kind.
template <typename Record>
static schema::Bytes Example(Record record = {})
{
    // Only records with an instance field get one. An empty instance would leave the code that
    // reads it without a valid object to begin with.
    if constexpr (requires { record.instance; })
        record.instance = schema::InstanceRecord{.nameId = knownName, .id = 5}.ToWire();
    return schema::ServerMessage(record);
}

template <typename... Records>
static std::vector<schema::Bytes> ExamplesOf()
{
    return {Example<Records>()...};
}

static std::vector<schema::Bytes> Examples()
{
    using namespace servermsg;
    auto examples = ExamplesOf<AreaOfSamplesT, ConnectedT, SelfPositionT, ObjectRemovedT, GenericObjectT,
        GenericContainerT, GenericHeatStationT, GenericFluidT, GenericHolderT, PassMapT, CommitT, JoinRejectedT,
        PlayerProfileT, LifeStatisticsT, TribeAccessorT, mission::MissionUpdateT, AssignedMissionsT, FoodCollectionsT,
        ReviveOptionT, BeginnerPartCompleteT, groupchat::OwnerUpdatedT, groupchat::RecordAddedT,
        groupchat::RecordRemovedT, groupchat::MembersUpdatedT, AgeRewardsT, PlayerRelationshipsT,
        tech::TechNodesCompleteT, tech::TechNodeUpdateT, tech::TechNodeSelectionT, ObjectTeleporterT,
        ProgressiveCreationContextT, PortalListT, UniqueNameIdsT, HumanoidSimpleStats, tech::BonusStageValueUpdate>();

    // A default record has empty lists and no path, so the code for their elements would be out of
    // reach. One element of each kind opens that way to the fuzzer.
    HumanoidT human;
    human.path = std::make_unique<PathT>();
    human.path->size = 4;
    human.path->deltas = {0x53, 0x01};
    human.debuffs.push_back(std::make_unique<DebuffT>());
    human.buffs.push_back(std::make_unique<BuffT>());
    human.compass.push_back(std::make_unique<CompassInfoT>());
    examples.push_back(Example(std::move(human)));

    // The format's only placeholder is {0}, which matches the single argument at index 0.
    NotificationT notice;
    notice.format = {'{', '0', '}'};
    notice.args.push_back(std::make_unique<GenericArgumentT>());
    notice.args[0]->type = "PlayerNameDisplayer";
    notice.args[0]->value = {'Q', 'Q', '=', '='};
    examples.push_back(schema::ServerMessage(notice));

    // Definitions are unions, and a new one holds nothing until Set chooses its type. The object
    // definitions below need the same.
    action::ActionDefinitionsT actions;
    actions.definitions.emplace_back().Set(action::UseHandToolCombineMultipleT{});
    actions.definitions.emplace_back().Set(action::FetchObjectFromBiomeT{});
    examples.push_back(schema::ServerMessage(actions));

    objdef::ObjectDefinitionsT objects;
    objdef::GenericContainerDefT basket;
    basket.states.push_back(std::make_unique<objdef::GenericContainerStateT>());
    objects.definitions.emplace_back().Set(std::move(basket));
    objects.definitions.emplace_back().Set(objdef::AnimalDefT{});
    examples.push_back(schema::ServerMessage(objects));

    VillageT village;
    village.blessings = std::make_unique<blessing::BlessableUpdateT>();
    village.blessings->activated.emplace_back();
    examples.push_back(schema::ServerMessage(village));
    return examples;
}

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t maxSize);

// The lowest four bits of the seed decide whether to begin again from an example, the rest decide
// which one. Seed 32 has remainder 0 and 32 / 16 = 2, so it takes the third example, provided
// there is room.
extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t maxSize, unsigned seed)
{
    static const std::vector<schema::Bytes> examples = Examples();
    const schema::Bytes& example = examples[seed / 16 % examples.size()];
    constexpr size_t leastMessage = 16;
    // Inputs too short to be a message begin again at once. The example is copied into the
    // fuzzer's own buffer, which holds maxSize bytes, so a longer one must not be used.
    if ((size < leastMessage || seed % 16 == 0) && example.size() <= maxSize)
    {
        std::copy(example.begin(), example.end(), data);
        size = example.size();
    }
    // Runs in either case, so an example is changed too before it is tried.
    return LLVMFuzzerMutate(data, size, maxSize);
}

static void Decode(const ServerMsg& message)
{
    // The broker is kept for all inputs, while each message has a queue of its own. What a
    // subscriber or the broker remembers can therefore depend on earlier inputs.
    static MessageBroker broker;
    MessageQueue queue(broker, [](uint64_t) {});
    try
    {
        // Exceptions derived from std::exception count as a refusal. Anything else, such as a
        // crash or a sanitizer's report, still reaches the fuzzer.
        Protocol::Serialization::FlatBuffersSerializer(queue).Deserialize(message);
    }
    catch (const std::exception&)
    {
        // The connection logs it and goes on with the next message.
    }
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    engine::LogCapture quiet; // there is much wrong with these messages
    // Done only while the name has no text, so the table isn't built again for each input.
    if (Data::StringManager::GetString(knownName).empty())
        Data::StringManager::Initialize({{"stone.broken"}, {knownName}});

    // The same bytes are tried as a message of either direction. Those that don't open are
    // refused, which is a good result as well.
    std::span bytes(data, size);
    if (auto message = schema::OpenServerMessage(bytes))
    {
        // Printing comes before decoding, so it also covers messages that the decoder then refuses
        // with an exception.
        schema::Print(*message);
        Decode(*message);
    }
    if (auto message = schema::OpenClientMessage(bytes))
        schema::Print(*message);
    return 0;
}
