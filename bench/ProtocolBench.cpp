// News of the world from the bytes on the wire to published records, beside what FlatBuffers alone takes to check
// and read the same bytes.

#include "client/core/text/StringManager.h"
#include "client/protocol/changes/HumanoidUpdate.h"
#include "client/protocol/changes/ObjectUpdates.h"
#include "client/protocol/serialization/FlatBuffersSerializer.h"
#include "schema/Build.h"
#include "schema/InstanceRecord.h"

#include <benchmark/benchmark.h>

using namespace zell::servermsg;

// The wire holds a numeric id for the name, narrowed to 16 bits here.
static zell::servermsg::Instance InstanceOf(std::string_view fullName, uint64_t id)
{
    return schema::InstanceRecord{uint16_t(Data::StringManager::StringId(fullName)), id, 1}.ToWire();
}

static std::vector<schema::Bytes> ObjectUpdates()
{
    std::vector<schema::Bytes> messages;
    // Odd ids are stones and even ones bushes, 500 of each, so that neighbouring messages differ
    // in kind. Each message gets a buffer of its own.
    for (uint64_t id = 1; id <= 1000; id++)
    {
        GenericObjectT object;
        object.instance = InstanceOf(id % 2 ? "stone" : "berry_bush.ripe", id);
        object.curr_count_in_stack = 1;
        object.durability = 100;
        messages.push_back(schema::ServerMessage(object));
    }
    return messages;
}

static schema::Bytes Character()
{
    HumanoidT human;
    human.instance = InstanceOf("human_female.adult", 5);
    human.first_name = {'A', 'd', 'a'};
    human.last_name = {'L', 'i'};
    human.path = std::make_unique<zell::PathT>();
    human.path->size = 9;
    human.path->deltas = {0xDB, 0xB6, 0x6D};
    human.curr_food = human.curr_health = human.curr_stamina = 10;
    // An entry with default values, so that the list of debuffs is not empty.
    human.debuffs.push_back(std::make_unique<DebuffT>());
    return schema::ServerMessage(human);
}

// Checked where it lies and read field by field, without the copy that the client keeps.
template <typename Read>
static void CheckAndRead(const schema::Bytes& bytes, Read read)
{
    // The verifier walks the whole buffer before a field is touched. When it refuses, the callback
    // is not called and only the check is timed. What the callback gets points into the bytes, so
    // nothing of it may be kept longer than they are.
    flatbuffers::Verifier verifier(bytes.data(), bytes.size());
    if (verifier.VerifyBuffer<zell::ServerMsg>(nullptr))
        read(*flatbuffers::GetRoot<zell::ServerMsg>(bytes.data()));
}

// The client's path for one type of record: bytes go through the serializer into the queue, and
// the broker hands the published records to On. The order of the members matters, since the queue
// needs the broker and the serializer needs the queue. The subscription comes last and so is
// destroyed first, while all that it refers to still exists. It holds the address of the receiver,
// which therefore must stay where it was built.
template <typename Record>
struct Receiver
{
    MessageBroker broker;
    MessageQueue queue{broker, [](uint64_t) {}};
    Protocol::Serialization::FlatBuffersSerializer serializer{queue};
    uint64_t sum = 0;

    engine::Connection subscription = broker.Subscribe(this, &Receiver::On);

    // Adding up the ids gives each record a visible effect. A pass over the 1000 objects adds
    // 500500 if every one of them arrives.
    void On(const MessagePayload<Record>& message) { sum += message.What.instanceId; }
    void Receive(const schema::Bytes& bytes) { serializer.Deserialize(*schema::OpenServerMessage(bytes)); }
};

static void ObjectUpdates_BytesToPublishedRecords(benchmark::State& state)
{
    auto messages = ObjectUpdates();
    Receiver<Protocol::Changes::GenericObjectUpdate> receiver;
    for (auto _ : state)
    {
        for (const schema::Bytes& bytes : messages)
            receiver.Receive(bytes);
        // One commit for the whole batch of 1000, inside the timed loop, so what the queue puts
        // off until then is counted. The character benchmark commits after each message instead.
        receiver.queue.CommitChanges();
    }
    benchmark::DoNotOptimize(receiver.sum);
    // Counts messages, not passes, so that the rate can be compared with that of the bare reading
    // below.
    state.SetItemsProcessed(int64_t(state.iterations() * messages.size()));
}
BENCHMARK(ObjectUpdates_BytesToPublishedRecords);

static void ObjectUpdates_BareCheckAndRead(benchmark::State& state)
{
    auto messages = ObjectUpdates();
    for (auto _ : state)
        for (const schema::Bytes& bytes : messages)
            CheckAndRead(bytes,
                [](const zell::ServerMsg& message)
                {
                    // Null for a message of another type; all of these are objects, so it is used
                    // unchecked.
                    auto* object = message.msg_as_GenericObject();
                    benchmark::DoNotOptimize(schema::InstanceRecord::FromWire(*object->instance()));
                    // The sum forces all four fields to be read, as an unused value could be
                    // dropped by the compiler.
                    benchmark::DoNotOptimize(object->curr_count_as_source() + object->curr_count_in_stack() +
                                             object->durability() + int(object->color_sequence()));
                });
    state.SetItemsProcessed(int64_t(state.iterations() * messages.size()));
}
BENCHMARK(ObjectUpdates_BareCheckAndRead);

static void Character_OpenAndDecode(benchmark::State& state)
{
    schema::Bytes bytes = Character();
    Receiver<Protocol::Changes::HumanoidUpdate> receiver;
    for (auto _ : state)
    {
        receiver.Receive(bytes);
        receiver.queue.CommitChanges();
    }
    benchmark::DoNotOptimize(receiver.sum);
}
BENCHMARK(Character_OpenAndDecode);

static void Character_BareCheckAndRead(benchmark::State& state)
{
    schema::Bytes bytes = Character();
    for (auto _ : state)
        CheckAndRead(bytes,
            [](const zell::ServerMsg& message)
            {
                auto* human = message.msg_as_Humanoid();
                benchmark::DoNotOptimize(human->curr_food() + human->curr_health() + human->curr_stamina());
                // Takes only the lengths, so neither the name nor the path is copied.
                benchmark::DoNotOptimize(human->first_name()->size() + human->path()->deltas()->size());
            });
}
BENCHMARK(Character_BareCheckAndRead);
