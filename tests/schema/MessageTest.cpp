/*
 * Checks the messages that client and server exchange, from building the bytes to opening,
 * correcting and printing them. Objects are turned into bytes by the schema helpers, and the Open
 * functions give back either a message to read or something that tests as false. Expected bytes,
 * sizes and kind numbers are written out by hand, so a schema change that peers would not
 * understand fails here.
 */
#include <gtest/gtest.h>

#include "schema/Build.h"
#include "schema/InstanceRecord.h"
#include "schema/Print.h"

using namespace zell;

static schema::Bytes Fluid()
{
    servermsg::GenericFluidT fluid;
    // A parent that is a tile has the top bit set, x = 3 in the upper half and y = -2 in the
    // lower, as 0xFFFFFFFE. Without the cast to 32 bits the sign of -2 would fill the upper half
    // and wipe out x.
    const uint64_t tile = 0x8000'0003'0000'0000u | uint32_t(-2);
    fluid.instance = schema::InstanceRecord{.nameId = 5, .id = 77, .parentId = tile}.ToWire();
    fluid.curr_volume = 150;
    return schema::ServerMessage(fluid);
}

TEST(Message, ARecordComesBackAsItWasBuilt)
{
    // The bytes handed over are a temporary, so the opened message must not depend on them
    // afterwards.
    auto message = schema::OpenServerMessage(Fluid());
    ASSERT_TRUE(message && message->msg_as_GenericFluid());
    EXPECT_EQ(message->msg_as_GenericFluid()->curr_volume(), 150);
    EXPECT_EQ(schema::InstanceRecord::FromWire(*message->msg_as_GenericFluid()->instance()).id, 77u);
    // Asking for a kind the message doesn't have gives null, not the same bytes read as something
    // else.
    EXPECT_EQ(message->msg_as_GenericObject(), nullptr);
}

// Peers know the kinds by number.
TEST(Message, KindsKeepTheirNumbers)
{
    // A kind inserted in the middle would shift those after it. These samples from several places
    // in the lists notice that, while kinds added at the end leave them alone.
    EXPECT_EQ(int(servermsg::Message::Commit), 18);
    EXPECT_EQ(int(servermsg::Message::zell_KeepAlive), 32);
    EXPECT_EQ(int(servermsg::Message::zell_tech_TechNodeDefinitions), 39);
    EXPECT_EQ(int(servermsg::Message::zell_UniqueNameIds), 53);
    EXPECT_EQ(int(clientmsg::Message::zell_KeepAlive), 23);
    EXPECT_EQ(int(clientmsg::Message::zell_tech_TechNodeSelection), 26);
    EXPECT_EQ(int(clientmsg::Message::PlayerMark), 31);
    EXPECT_EQ(int(action::ActionType::UseHandToolCombineMultiple), 14);
    EXPECT_EQ(int(objdef::ObjectType::ProgressiveCreationContextDef), 10);
}

TEST(Message, RecordsInLinePlaceTheirFieldsAsPeersDo)
{
    blessing::BlessingObj blessing(7, true, 500);
    // The flag's byte is followed by three of padding, and 500 is 0x01F4, stored low byte first as
    // F4 01. The bytes not written here are zero, so the padding has to be zero as well.
    const uint8_t expected[16] = {7, 0, 0, 0, 1, 0, 0, 0, 0xF4, 1};
    ASSERT_EQ(sizeof blessing, sizeof expected);
    EXPECT_EQ(std::memcmp(&blessing, expected, sizeof expected), 0);

    EXPECT_EQ(sizeof(clientmsg::PlayerAction), 16u);
    EXPECT_EQ(sizeof(terrain::SampleValue), 36u);
    EXPECT_EQ(sizeof(terrain::SubSample), 48u);
    EXPECT_EQ(sizeof(servermsg::HumanoidSimpleStats), 32u);

    schema::InstanceRecord instance{.nameId = 7, .id = 1, .parentId = 258};
    // No padding here: two bytes of nameId, eight of id and eight of parentId make 18, where an
    // aligned struct would take 24. The parent 258 is 0x0102, so its bytes begin 02 01.
    const uint8_t packed[18] = {7, 0, 1, 0, 0, 0, 0, 0, 0, 0, 2, 1};
    auto wire = instance.ToWire();
    ASSERT_EQ(sizeof wire, sizeof packed);
    EXPECT_EQ(std::memcmp(&wire, packed, sizeof packed), 0);
    EXPECT_EQ(schema::InstanceRecord::FromWire(wire), instance);
}

TEST(Message, AnAbsentTextIsNotAnEmptyOne)
{
    flatbuffers::FlatBufferBuilder builder;
    // An empty text is stored and reads back as a pointer to a text of no length, while one that
    // was not given reads back as null. Readers must therefore check the pointer first.
    auto token = builder.CreateString("");
    schema::FinishClientMessage(builder, clientmsg::CreateJoin(builder, token, 0, 5));
    auto message = schema::OpenClientMessage(schema::Finished(builder));
    ASSERT_TRUE(message && message->msg_as_Join());
    EXPECT_TRUE(message->msg_as_Join()->token());
    EXPECT_FALSE(message->msg_as_Join()->extra());
}

TEST(Message, DamagedBytesAreRefusedOrReadable)
{
    schema::Bytes bytes = Fluid();
    EXPECT_FALSE(schema::OpenServerMessage({}));
    // Lengths that fall short by nine bytes or more must be refused. Those nearer to the full size
    // are left open.
    for (size_t length = 1; length + 8 < bytes.size(); length++)
        EXPECT_FALSE(schema::OpenServerMessage(std::span(bytes).first(length))) << length;

    // Whatever is let through must be safe to read to the last field.
    for (size_t at = 0; at < bytes.size(); at++)
        for (uint8_t change : {0x01, 0x40, 0xFF})
        {
            // Each try starts from the sound bytes, so exactly one byte is wrong at a time. The
            // result may still be a valid message, so refusal isn't demanded; printing then
            // follows the offsets and would stumble over a bad one.
            schema::Bytes damaged = bytes;
            damaged[at] ^= change;
            if (auto message = schema::OpenServerMessage(damaged))
                EXPECT_FALSE(schema::Print(*message).empty());
        }
}

TEST(Message, ANumberInAnOddPlaceIsRefused)
{
    flatbuffers::FlatBufferBuilder builder;
    schema::FinishServerMessage(builder, builder.CreateStruct(servermsg::HumanoidSimpleStats(1, 2, 3, 4, 5, 6)));
    schema::Bytes bytes = schema::Finished(builder);
    // The bytes open before they are shifted, so the refusal below can come from nothing but the
    // shift.
    ASSERT_TRUE(schema::OpenServerMessage(bytes));

    // Four more bytes in front, and the root's place moved by as many.
    schema::Bytes shifted(4);
    // Offsets in FlatBuffers are relative, so once the root's is raised by four they all reach the
    // same data. Only the alignment is broken: what lay at a multiple of eight is now four bytes
    // off.
    shifted.insert(shifted.end(), bytes.begin(), bytes.end());
    flatbuffers::WriteScalar(shifted.data(), flatbuffers::ReadScalar<uint32_t>(bytes.data()) + 4);
    EXPECT_FALSE(schema::OpenServerMessage(shifted));
}

TEST(Message, NumbersCanBeWorkedWith)
{
    constexpr float infinity = std::numeric_limits<float>::infinity(), none = std::numeric_limits<float>::quiet_NaN();
    servermsg::AreaOfSamplesT ground;
    ground.samples.emplace_back(data::BiomeId{}, math::Vec4f(none, 1, -infinity, -3e38f), math::Vec4f(0.5f, 0, 0, 0));
    ground.samples.emplace_back(data::BiomeId{}, math::Vec4f(0, 1, 0, 0), math::Vec4f(0, 0, 0, none));
    auto message = schema::OpenServerMessage(schema::ServerMessage(ground));
    const auto& samples = *message->msg_as_AreaOfSamples()->samples();
    const math::Vec4f& depth = samples[0]->ocean_depth();
    // Opening corrects numbers that can't be reckoned with: NaN and infinity become 0, and -3e38
    // is drawn in to -1e7. The ordinary 1 is untouched.
    EXPECT_EQ(std::tuple(depth.x(), depth.y(), depth.z(), depth.w()), std::tuple(0, 1, 0, -1e7f));
    EXPECT_EQ(samples[0]->flow_vector().x(), 0.5f);
    EXPECT_EQ(samples[1]->flow_vector().w(), 0);

    servermsg::groupchat::OwnerUpdatedT owner;
    // An account id names somebody, so even the largest int must come through unchanged, unlike
    // the volume below, which is limited.
    owner.account_id = std::numeric_limits<int>::max();
    EXPECT_EQ(schema::OpenServerMessage(schema::ServerMessage(owner))->msg_as_groupchat_OwnerUpdated()->account_id(),
        owner.account_id);
    servermsg::GenericFluidT water;
    water.curr_volume = std::numeric_limits<int>::min();
    EXPECT_EQ(
        schema::OpenServerMessage(schema::ServerMessage(water))->msg_as_GenericFluid()->curr_volume(), -1'000'000'000);

    auto stats = schema::OpenServerMessage(schema::ServerMessage(servermsg::HumanoidSimpleStats(1, 2, none, 4, 5, 6)));
    EXPECT_EQ(stats->msg_as_HumanoidSimpleStats()->curr_food(), 0) << "in a payload that is no table";
}

TEST(Message, ANumberOverWhatSaysHowToReadIsNotCorrected)
{
    const schema::Bytes hostile = {// a number too large lies over the kind of a payload
        0x0c, 0x00, 0x00, 0x00, 0x08, 0x00, 0x00, 0x07, 0x0c, 0x00, 0x08, 0x00, 0x08, 0x00, 0x00, 0x00, 0x00, 0x00,
        0x00, 0x2a, 0x0c, 0x00, 0x00, 0x00, 0x30, 0x00, 0x08, 0x27, 0x00, 0x00, 0x04, 0x00, 0x08, 0x00, 0x00, 0x00,
        0x04, 0x00, 0x00, 0x00, 0x00, 0x00, 0x2d, 0xbf, 0xff, 0x5f, 0x00, 0x00, 0x00, 0xba, 0xba, 0xba, 0xba, 0xba,
        0x27, 0xba, 0xba, 0xba, 0xff, 0x5d, 0xff, 0xff, 0x06, 0xff, 0xff, 0xff, 0x57, 0xba, 0xba, 0x00, 0x0c, 0x27,
        0x00, 0x07, 0x00, 0x00};
    // Correcting a number writes over its bytes. Where the same bytes also say what kind the
    // payload is, the write would change how the rest is read, so the whole message is refused.
    EXPECT_FALSE(schema::OpenServerMessage(hostile));
}

TEST(Print, ShowsEveryFieldThatIsThere)
{
    EXPECT_EQ(schema::Print(*schema::OpenServerMessage(Fluid())), "msg_type: GenericFluid\n"
                                                                  "msg:\n"
                                                                  "  instance: {name 5, id 77, parent tile (3, -2)}\n"
                                                                  "  curr_volume: 150\n");

    objdef::GenericObjectDefT stone;
    stone.name = "stone";
    objdef::ObjectDefinitionsT catalogue;
    catalogue.definitions.emplace_back().Set(std::move(stone));
    // The layer was not set above, yet it is printed, as an empty text.
    EXPECT_EQ(schema::Print(*schema::OpenServerMessage(schema::ServerMessage(catalogue))),
        "msg_type: zell_objdef_ObjectDefinitions\n"
        "msg:\n"
        "  definitions[0] GenericObjectDef:\n"
        "    name: \"stone\"\n"
        "    layer: \"\"\n");

    clientmsg::FollowPathT walk;
    walk.path = std::make_unique<PathT>();
    // The size counts tiles, not steps: four tiles have three steps, which at three bits each need
    // nine bits and so two bytes.
    walk.path->size = 4;
    walk.path->deltas = {0x53, 0x01};
    EXPECT_EQ(schema::Print(*schema::OpenClientMessage(schema::ClientMessage(walk))), "msg_type: FollowPath\n"
                                                                                      "msg:\n"
                                                                                      "  path:\n"
                                                                                      "    start: {x 0, y 0}\n"
                                                                                      "    size: 4\n"
                                                                                      "    deltas: 53 01\n");
}
