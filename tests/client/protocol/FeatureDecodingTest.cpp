/*
 * Decodes messages about missions, profiles, technology, blessings and chat, and checks what
 * becomes of missing, special and out-of-range values. Decoded().Only sends one message through
 * and returns the single record it yields. Where a field has to be absent and not just empty, the
 * test builds the message by hand, keeps the record with a Keeper and commits it itself.
 */
#include "Records.h"

#include "client/core/player/LifeStatisticsUpdate.h"
#include "client/protocol/changes/BlessingUpdates.h"
#include "client/protocol/changes/GroupChatUpdates.h"
#include "client/protocol/changes/MissionUpdates.h"
#include "client/protocol/changes/PlayerUpdates.h"
#include "client/protocol/changes/TechnologyUpdates.h"
#include "client/protocol/serialization/TypeConversion.h"
#include "engine/base/Log.h"

#include <gtest/gtest.h>

using namespace Protocol::Changes;
using Protocol::Serialization::TypeConversion;

static std::string Lower(std::string_view text)
{
    std::string lower(text);
    // The cast matters, as std::tolower is undefined for negative values, which a plain char can
    // have.
    for (char& c : lower)
        c = char(std::tolower(uint8_t(c)));
    return lower;
}

// Both sides have the same names, whatever the numbers.
TEST(TypeConversion, MembersMeetByName)
{
    // Walks through all members on the wire, so one that is added there without a counterpart
    // makes the conversion throw and the test fail. Case is ignored, as the wire names are in
    // lower case.
    for (auto wire : zell::objdef::EnumValuesERelationship())
        EXPECT_EQ(Lower(Game::relationshipNames.at(size_t(TypeConversion::Convert(wire)))),
            zell::objdef::EnumNameERelationship(wire));
    for (auto wire : zell::objdef::EnumValuesESkillType())
        EXPECT_EQ(Lower(ToText(TypeConversion::Convert(wire))), zell::objdef::EnumNameESkillType(wire));
}

TEST(TypeConversion, RefusesWhatHasNoCounterpart)
{
    // Numbers without a counterpart must throw; a plain cast would let them through as members
    // that don't exist.
    for (int skill : {-1, 6, 8, 9, 18, 22})
        EXPECT_THROW(TypeConversion::Convert(zell::objdef::ESkillType(skill)), std::out_of_range) << skill;
    EXPECT_THROW(TypeConversion::Convert(zell::objdef::ERelationship(30)), std::out_of_range);
    EXPECT_THROW(TypeConversion::Convert(zell::objdef::ERelationship(-1)), std::out_of_range);
    // Unlike the bare numbers around it, obj is a proper member on the wire, yet the client has
    // nothing to match it.
    EXPECT_THROW(TypeConversion::Convert(zell::blessing::EBlessingType::obj), std::out_of_range);
    EXPECT_THROW(TypeConversion::Convert(zell::servermsg::EPlayerRole(4)), std::out_of_range);
    EXPECT_THROW(TypeConversion::Convert(zell::ERoomType(7)), std::out_of_range);
}

TEST(FeatureDecoding, ACancelledMissionNeitherExpiresNorCounts)
{
    zell::mission::MissionUpdateT mission;
    mission.accomplished = true;
    // Milliseconds, so 5000 become the 5 seconds expected below.
    mission.expire_time = 5000;
    mission.last_carrier_first_name = "Ada"; // without an id, nobody
    auto done = Decoded().Only<MissionUpdate>(mission);
    EXPECT_TRUE(done.Completed);
    EXPECT_EQ(done.expireTime->time_since_epoch(), std::chrono::seconds(5));
    EXPECT_EQ(done.CarrierGivenName, "");

    // The mission is still marked as accomplished and still has its expiry time; the cancellation
    // alone must override both.
    mission.cancel = zell::mission::EMissionCancellation::carrier_gaveup;
    auto cancelled = Decoded().Only<MissionUpdate>(mission);
    EXPECT_EQ(cancelled.CancelReason, Game::MissionSystem::CancelReason::Abandoned);
    EXPECT_FALSE(cancelled.Completed);
    EXPECT_FALSE(cancelled.expireTime);
}

TEST(FeatureDecoding, NoListOfMissionsIsNotAnEmptyOne)
{
    // A list without entries still arrives as a list, which is what tells the client that no
    // missions are assigned.
    zell::servermsg::AssignedMissionsT assigned;
    EXPECT_TRUE(Decoded().Only<AssignedMissionsUpdate>(assigned).MissionIds);

    flatbuffers::FlatBufferBuilder builder;
    // Created without arguments, the table leaves the field out altogether, and MissionIds must
    // then have no value.
    schema::FinishServerMessage(builder, zell::servermsg::CreateAssignedMissions(builder));
    Decoded decoded;
    Decoded::Keeper<AssignedMissionsUpdate> keeper(decoded);
    decoded.serializer.Deserialize(*schema::OpenServerMessage(schema::Finished(builder)));
    decoded.Commit();
    EXPECT_FALSE(keeper.records.at(0).MissionIds);
}

TEST(FeatureDecoding, AMuteEndsOrLastsForGood)
{
    zell::servermsg::PlayerProfileT profile;
    auto unmuteTime = [&](int64_t seconds)
    {
        profile.unmute_time = seconds;
        return Decoded().Only<PlayerProfileUpdate>(profile).unmuteTime;
    };
    // -1 stands for a mute without an end, which is given as no time at all.
    EXPECT_FALSE(unmuteTime(-1));
    EXPECT_EQ(unmuteTime(60)->time_since_epoch(), std::chrono::seconds(60));
    // So many seconds overflow when converted to the finer ticks of the clock and could wrap into
    // the past, which would lift the mute. They have to be limited to a time still ahead.
    EXPECT_GT(*unmuteTime(INT64_MAX), std::chrono::system_clock::now()) << "beyond what a clock holds";
}

TEST(FeatureDecoding, TheDivisorOfProgressIsAlwaysUsable)
{
    auto decode = [](float scaler)
    {
        zell::tech::TechNodeProgressScalerUpdate update(scaler);
        return Decoded().Only<TechNodeProgressScalerUpdate>(update).scaler;
    };
    // None of these can divide progress sensibly, so 1 replaces them and leaves the figures
    // unscaled. NaN needs care, because it compares false with everything and slips past a simple
    // test for values below or equal to zero.
    for (float scaler : {0.f, -1.f, std::numeric_limits<float>::infinity(), std::nanf("")})
        EXPECT_EQ(decode(scaler), 1) << scaler;
    EXPECT_EQ(decode(2), 2);
}

TEST(FeatureDecoding, BlessingsKeepTheirTimes)
{
    zell::blessing::BlessableUpdateT update;
    update.type = zell::blessing::EBlessingType::player;
    // Deliberately unsorted, as the order of the options must survive.
    update.options = {3, 1};
    update.activated.emplace_back(7, true, 60'000);
    auto blessings = Decoded().Only<BlessableUpdate>(update);
    EXPECT_EQ(blessings.type, Game::Blessing::BlessingType::Player);
    EXPECT_EQ(blessings.options, (std::vector<int32_t>{3, 1}));
    ASSERT_EQ(blessings.activated.size(), 1u);
    EXPECT_EQ(blessings.activated[0].defId, 7);
    EXPECT_TRUE(blessings.activated[0].paused);
    EXPECT_EQ(blessings.activated[0].durMillis, 60'000u);
}

TEST(FeatureDecoding, ChatNamesEndAtTheFirstMissingOne)
{
    flatbuffers::FlatBufferBuilder builder;
    const uint8_t name[] = {'A', 'd', 'a'};
    auto first = builder.CreateVector(name, 3), account = builder.CreateVector(name, 3);
    // The 0 after the first name leaves the next name out. Decoding of names stops there, so the
    // account name stays empty although it was sent, while the account id, being no name, is still
    // read. The gap is logged once and the record is published all the same.
    schema::FinishServerMessage(
        builder, zell::servermsg::groupchat::CreateOwnerUpdated(builder, 1, 2, 0, 0, first, 0, {}, 4, account));
    Decoded decoded;
    Decoded::Keeper<GroupChatOwnerUpdate> keeper(decoded);
    engine::LogCapture log;
    decoded.serializer.Deserialize(*schema::OpenServerMessage(schema::Finished(builder)));
    decoded.Commit();
    EXPECT_EQ(keeper.records.at(0).firstName, "Ada");
    EXPECT_EQ(keeper.records.at(0).accountName, "");
    EXPECT_EQ(keeper.records.at(0).accountId, 4);
    EXPECT_EQ(log.Count("fail to decode chat owner's first name"), 1);
}
