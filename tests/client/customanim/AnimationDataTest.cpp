/*
 * Follows recorded movement from its stored bytes to its playback. Tracks consist of spans whose
 * offset, length and key times are whole ticks, here 60 to a second, so many expectations are
 * fractions of 60. The recorders are fed samples, then trimmed, stored, reloaded or extended, and
 * asked for the angle at a given time. The last test leaves recordings aside and checks how a
 * joint is held within its range.
 */
#include "client/customanim/JointConstraints.h"
#include "client/customanim/data/AnimDataPack.h"
#include "client/customanim/recorders/AngleAnimRecorder.h"
#include "client/customanim/recorders/FlipAnimRecorder.h"
#include "client/customanim/recorders/SpeechAnimRecorder.h"
#include "engine/scene/Runtime.h"

#include <gtest/gtest.h>

using namespace CustomAnimData;
using namespace std::string_literals;
using Trim = AngleAnimRecorder::Trim;

TEST(AnimationData, ReadsAndWritesTheStoredForms)
{
    // An array of one map: t = "LeftLeg", d = two bytes.
    const std::string tracks = "\x91\x82\xa1t\xa7LeftLeg\xa1"s + "d\xc4\x02\x01\x02"s;
    // The literals are cut before a "d" or another hex digit, because the escape in front would
    // take that letter as part of its number. The s suffix keeps zero bytes within a text.
    const std::string pack = "\x82\xa6tracks"s + tracks + "\xa4kind\xa4Jump"s;
    const AnimDataPack expected{.tracks = {{ECustomAnimatable::LeftLeg, {"\x01\x02"}}}, .kind = ECustomAnimKind::Jump};
    EXPECT_EQ(expected.SerializeToBytes(), pack);

    // The same track with its type as the number 3 in place of the name; both must be understood.
    const std::string numbered = "\x91\x82\xa1t\x03\xa1"s + "d\xc4\x02\x01\x02"s;
    // v1 is the bare list of tracks and has no kind. The pack to read into starts as Jump, so a
    // Normal afterwards shows that the kind was reset and not just left alone.
    for (auto& [bytes, version, kind] : {std::tuple(pack, "v2", ECustomAnimKind::Jump),
             {tracks, "v1", ECustomAnimKind::Normal}, {numbered, "v1", ECustomAnimKind::Normal}})
    {
        AnimDataPack read{.kind = ECustomAnimKind::Jump};
        ASSERT_TRUE(read.DeserializeFromBytes(bytes, version));
        EXPECT_EQ(read.kind, kind);
        ASSERT_EQ(read.tracks.size(), 1u);
        EXPECT_EQ(read.tracks[0].type, ECustomAnimatable::LeftLeg);
        EXPECT_EQ(read.tracks[0].data.content, "\x01\x02");
    }
    AnimDataPack kept = expected;
    // Form and version must fit together: a v2 pack isn't read as v1 nor the other way round, v3
    // is unknown, and the last pack is cut short. A failed read has to leave the old content
    // whole.
    for (auto& [bytes, version] : {std::pair(pack, "v1"), {tracks, "v2"}, {pack, "v3"}, {pack.substr(0, 20), "v2"}})
        EXPECT_FALSE(kept.DeserializeFromBytes(bytes, version)) << version;
    EXPECT_EQ(kept.SerializeToBytes(), pack);

    SpeechAnimRecorder speech;
    speech.TakeSnapshot(0, 1, "!", {0.1f, 0.5f, 2, 1}, 2);
    // One second is stored as 60 ticks (0x3c). Colours become bytes: 0.1 gives 26, 0.5 gives 128,
    // and 2 is limited to 255.
    EXPECT_EQ(engine::ToMessagePack(speech.recordings()), "\x91\x86\xa1"s + "d\x3c\xa1l\x3c\xa1o\x00\xa1t\xa1!\xa1"s +
                                                              "c\x84\xa1r\x1a\xa1g\xcc\x80\xa1"s + "b\xcc\xff\xa1"s +
                                                              "a\xcc\xff\xa1s\x02"s);
    std::string noTicks = "\x91\x81\xa1"s + "d\x00"s;
    EXPECT_FALSE(ReadTrack<std::vector<FlipAnimData>>(noTicks)) << "its times would be infinite";
}

TEST(AnimationData, ATimeMadeFromATickGivesThatTickAgain)
{
    // A tick divided by 60 can land a hair below its true value as a float. Plain truncation would
    // then give the tick before, and times would creep backwards with every conversion.
    for (int tick = 0; tick < 32767; tick++)
    {
        AngleAnimData span;
        span.timeDiv = 60;
        ASSERT_EQ(span.ToIntTime(span.ToFloatTime(tick)), tick);
    }
    // 59.94 ticks still round down to 59, so the tolerance for float errors must stay small.
    EXPECT_EQ(DiscreteTimeSpan::ToIntTime(0.999f, 60), 59);
    EXPECT_EQ(DiscreteTimeSpan::ToIntTime(std::numeric_limits<float>::infinity(), 60), 0);
}

// A joint that turns by 60 degrees a second from the start on.
static AngleAnimRecorder Recorded(float start, float end)
{
    AngleAnimRecorder recorder;
    recorder.StartRecording(start);
    // The extra millisecond keeps the last sample, which the summed steps might otherwise push
    // past the end.
    for (float time = start; time < end + 0.001f; time += 1 / 30.f)
        recorder.RecordAngleDegree(time, (time - start) * 60);
    // Stopping answers the first tick behind the recording, where the next one can begin without
    // touching it.
    EXPECT_FLOAT_EQ(recorder.StopRecording(end), end + 1 / 60.f);
    return recorder;
}

TEST(AnimationData, ARecordingPlaysTheSameOnceItIsStored)
{
    AngleAnimRecorder recorder = Recorded(1, 3), loaded;
    // Two seconds at 30 samples each would be about 60 keys, but a steady turn needs few of them.
    EXPECT_LT(recorder.recordings()[0].keys.size(), 10u) << "what isn't missed is left out";
    loaded.ResetData(
        *engine::FromMessagePack<std::vector<AngleAnimData>>(engine::ToMessagePack(recorder.recordings())));
    for (float time = 0; time < 4; time += 0.05f)
    {
        // Before the start the first angle holds, and after the end the last one: 0 up to second
        // 1, 120 from second 3.
        float expected = std::clamp((time - 1) * 60, 0.f, 120.f);
        EXPECT_NEAR(recorder.PlaybackAngleDegree(time), expected, 1.5f) << time;
        EXPECT_NEAR(loaded.PlaybackAngleDegree(time), expected, 2.5f) << time;
    }
}

TEST(AnimationData, TwoTrimsOfAHeadAreLikeOne)
{
    // The three copies take different ways to the same cut: one step, several steps that wait for
    // TrimPendings, and several done at once. Repeated cuts must not add up their errors or cut
    // twice.
    AngleAnimRecorder once = Recorded(0, 2), twice = once, atOnce = once;
    once.TrimHead(0, 1, Trim::Later);
    for (float time : {0.25f, 0.5f, 1.f})
        twice.TrimHead(0, time, Trim::Later);
    for (float time : {0.5f, 1.f})
        atOnce.TrimHead(0, time, Trim::AtOnce);
    for (AngleAnimRecorder* recorder : {&once, &twice, &atOnce})
    {
        recorder->TrimTail(0, 1.5f, Trim::Later);
        recorder->TrimPendings();
        const AngleAnimData& span = recorder->recordings()[0];
        // What is left runs from second 1 to 1.5, so it begins at tick 60 and lasts 30. Key times
        // count from the start of the span and have to be moved along with it.
        EXPECT_EQ(span.timeOffset, 60);
        EXPECT_EQ(span.length, 30);
        EXPECT_EQ(span.keys.front().time, 0);
        EXPECT_EQ(span.keys.back().time, 30);
        EXPECT_NEAR(recorder->PlaybackAngleDegree(1), 60, 3);
        EXPECT_NEAR(recorder->PlaybackAngleDegree(1.5f), 90, 3);
    }
}

TEST(AnimationData, RecordingsKnowWhatIsCurrent)
{
    FlipAnimRecorder flips;
    EXPECT_TRUE(std::isinf(flips.globalStartTime()));
    bool hit;
    EXPECT_TRUE(flips.PlaybackFlip(1, true, hit));
    // The flip covers ticks 60 to 90, but the time handed back is the tick after its start. Words,
    // further down, hand back the tick after their end: 120 + 30 + 1 = 151.
    EXPECT_FLOAT_EQ(flips.TakeSnapshot(1, 0.5f, true), 61 / 60.f);
    // The last tick still belongs to the span: 1.5 is tick 90, while 1.52 falls on 91 and is past
    // it. Moving out of the span therefore leads to 91 or 59.
    EXPECT_TRUE(flips.FindCurrent(1.5f));
    EXPECT_FALSE(flips.FindCurrent(1.52f));
    EXPECT_TRUE(flips.FindPrevious(1.52f));
    EXPECT_TRUE(flips.OverlapAnyAnimation(1.5f, 3));
    EXPECT_FALSE(flips.OverlapAnyAnimation(1.52f, 3));
    EXPECT_FLOAT_EQ(flips.MoveTimeAfterEnd(1.2f), 91 / 60.f);
    EXPECT_FLOAT_EQ(flips.MoveTimeBeforeStart(1.2f), 59 / 60.f);
    SpeechAnimRecorder speech;
    EXPECT_FLOAT_EQ(speech.TakeSnapshot(2, 0.5f, "", {}, 0), 151 / 60.f);
}

TEST(AnimationData, ARecordingCanBeginInAPoseAndEndInOne)
{
    AngleAnimRecorder recorder = Recorded(0.1f, 1.1f);
    recorder.AddSmoothIn(0.4f, -30);
    EXPECT_EQ(recorder.recordings()[0].timeOffset, 0);
    EXPECT_NEAR(recorder.PlaybackAngleDegree(0), -30, 0.1f);
    // Left where it was, the recording would be at 18 degrees here, (0.4 - 0.1) * 60. It has been
    // moved back to make room for the way up from -30.
    EXPECT_NEAR(recorder.PlaybackAngleDegree(0.4f), 0, 1);
    recorder.AddSmoothOut(2, 0.5f, 10);
    // The recording's last angle is held until the way out begins at 2, which then takes half a
    // second.
    EXPECT_NEAR(recorder.PlaybackAngleDegree(2), 60, 1.5f);
    EXPECT_NEAR(recorder.PlaybackAngleDegree(2.5f), 10, 0.1f);
}

TEST(JointConstraints, KeepTheJointInItsRange)
{
    engine::Runtime runtime;
    auto& joint = engine::NewObject("joint").Add<JointConstraints>();
    auto angle = [&] { return JointConstraints::WrapAngle(joint.eulerZ()); };
    // The limit goes by number and not by the shorter way round: -170 ends at -30, though 60 is
    // ten degrees nearer on the circle. A shift of 350 counts as -10 and turns the range into -40
    // to 50, so 90 becomes 50.
    const struct
    {
        float min, max, shift, wanted, expected;
    } cases[] = {{-30, 60, 0, 90, 60}, {-30, 60, 0, -170, -30}, {-30, 60, 350, 90, 50}, {-200, 0, 0, -90, -90}};
    for (auto& [min, max, shift, wanted, expected] : cases)
    {
        joint.minRotationDegrees = min;
        joint.maxRotationDegrees = max;
        joint.angleRangeShift(shift);
        joint.eulerZ(wanted);
        EXPECT_NEAR(angle(), expected, 0.01f);
    }
    // The range is still -200 to 0 from the last case.
    joint.angleRangeShift(0);
    joint.eulerZ(-170);
    joint.SetContinousEulerZ(175);
    for (int frame = 0; frame < 3; frame++)
        runtime.Frame(0.1);
    EXPECT_NEAR(angle(), 175, 0.01f) << "which is -185, and in its range";
    // This turns the object behind the joint's back; the next frame brings it to the nearest
    // number in the range, 0.
    joint.object().angles({0, 0, 90});
    runtime.Frame(0.1);
    EXPECT_NEAR(angle(), 0, 0.01f);
}
