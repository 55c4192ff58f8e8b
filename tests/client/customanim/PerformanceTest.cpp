/*
 * Lets a body on the stage perform the animations that come with the game and looks at what
 * remains afterwards. The wrapper plays an animation by its guid frame by frame, moves the parts
 * through the playback core and passes words to a speaker, here the Listener. Most tests note the
 * pose or the facing first, since a performance borrows the body and has to give it back unchanged
 * however it ends. Others call the core directly to check the limits of age and the loading of
 * tracks.
 */
#include "client/customanim/RegisterCustomanim.h"
#include "client/customanim/playback/CustomAnimPlaybackWrapper.h"
#include "client/customanim/playback/ICustomAnimSpeaker.h"
#include "client/customanim/store/CustomAnimManager.h"
#include "client/objects/RegisterObjects.h"
#include "client/puppet/ClothingController.h"
#include "client/puppet/ObjectPartController.h"
#include "client/puppet/PersonLook.h"
#include "client/puppet/RegisterPuppet.h"
#include "tests/client/kit/KitFixture.h"

using namespace engine;
using CustomAnimData::AnimDataPack;
using Core = CustomAnimPlaybackCore;

namespace
{

// Stands in for the speech bubble. The bar after each text makes a repeated word visible.
struct Listener : Component, virtual ICustomAnimSpeaker
{
    std::string heard;
    void Say(const std::string& text, const Color&, int) override { heard += text + "|"; }
};

// A body on the stage, with the animations that come with the game.
struct Performance : KitTest
{
    DeprecatedObjectController* body = nullptr;
    CustomAnimPlaybackWrapper* wrapper = nullptr;
    Listener* listener = nullptr;

    Performance()
    {
        RegisterObjects();
        RegisterPuppet();
        RegisterCustomanim();
        resources.AddFolder(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../content");
        // The look is drawn by chance and the jump depends on the shoes, which have to exist to be
        // changed. A body without them is destroyed before the next is made.
        do // until somebody has shoes
        {
            if (body)
                Destroy(&body->object());
            PersonLook::DrawAnew();
            body = Copy(*templates.Get("puppet/Model")).Get<DeprecatedObjectController>();
            Frame();
        } while (!body->Get<ClothingController>()->HasWearable(EClothing::Shoe));
        listener = &body->object().Add<Listener>();
        // Added once the body is settled, because a wrapper on a discarded body would be lost with
        // it.
        wrapper = &body->object().Add<CustomAnimPlaybackWrapper>();
    }

    static std::string Guid(std::string_view name)
    {
        auto& store = CustomAnimManager::Current();
        for (const std::string& guid : store.animGuids())
            if (store.LoadAnimation(guid)->name == name)
                return guid;
        // An unknown name gives an empty guid, which leads to no performance and not to a crash in
        // the test.
        return {};
    }
    float Angle(SceneObject& part) { return Core::GetAngle(part); }
    float Lift() { return body->currentBody().Get<ObjectPartController>()->localPosOffset().y; }
    // Writes the angles of head, body and limbs as whole degrees, so that two poses compare as
    // text. The small addition keeps an angle of minus zero from being written as "-0", which
    // would differ from "0". The joints lie at different depths, hence the different number of
    // parents.
    std::string Pose()
    {
        std::string pose;
        for (SceneObject* part : {&body->currentHead(), &body->currentBody(), body->currentFrontHand().parent(),
                 body->currentBackHand().parent()->parent(), body->currentFrontFoot().parent()->parent(),
                 body->currentBackFoot().parent()})
            pose += fmt::format("{:.0f} ", Angle(*part) + 0.001f);
        return pose;
    }
    // Until it is over; answers how high the body was.
    float Perform(std::string_view name, float step = 0.02f)
    {
        wrapper->PlayCustomAnimation(Guid(name));
        float highest = 0;
        // The limit of 1000 frames turns an animation that doesn't end into a failed test in place
        // of one that hangs.
        for (int frame = 0; frame < 1000 && wrapper->isPlaying(); frame++)
        {
            Frame(step);
            highest = std::max(highest, Lift());
        }
        EXPECT_FALSE(wrapper->isPlaying());
        return highest;
    }
};

} // namespace

TEST_F(Performance, AnAnimationMovesTheBodySpeaksOnceAndEnds)
{
    std::string standing = Pose();
    wrapper->PlayCustomAnimation(Guid("挥手"));
    Frame(0.02);
    // By now about 0.8 seconds have passed and the arm is up. The performance is left unfinished
    // on purpose for the next step.
    for (int i = 0; i < 40; i++)
        Frame(0.02);
    EXPECT_GT(Angle(*body->currentBackHand().parent()->parent()), 90);
    // Starting again in the middle begins anew, so the greeting is heard a second time, and the
    // pose must come back to the one before the first start. Waving doesn't lift the body.
    EXPECT_EQ(Perform("挥手"), 0);
    EXPECT_EQ(Pose(), standing);
    EXPECT_EQ(listener->heard, "你好！|你好！|") << "once each time";

    wrapper->PlayCustomAnimation("unknown");
    EXPECT_FALSE(wrapper->isPlaying());
    body->SetCurrentAge(2);
    wrapper->PlayCustomAnimation(Guid("挥手"));
    EXPECT_FALSE(wrapper->isPlaying()) << "too small";
}

TEST_F(Performance, AJumpRisesLandsAndLeavesTheBodyInPlace)
{
    std::string standing = Pose();
    // A small child jumps half as high as a grown-up. One special shoe raises 0.8 to 1.5, and two
    // raise it to 2.9.
    const struct
    {
        float age;
        int shoes;
        float height;
    } cases[] = {{20, 0, 0.8f}, {3, 0, 0.4f}, {60, 0, 0.8f}, {20, 1, 1.5f}, {20, 2, 2.9f}};
    for (auto& [age, shoes, height] : cases)
    {
        body->SetCurrentAge(age);
        // The first of the two shoes, or both, get the id that changes the jump; the others are
        // set to -1, so no case inherits shoes from the one before.
        for (int shoe = 0; shoe < 2; shoe++)
            body->Get<ClothingController>()->GetWearable(EClothing::Shoe, shoe)->overridenId =
                shoe < shoes ? 10400 : -1;
        EXPECT_NEAR(Perform("跳跃"), height, 0.01f) << age;
        EXPECT_EQ(Pose(), standing);
        // The jump shifts these parts and not just their angles, so the pose alone would not show
        // a leftover shift.
        for (SceneObject* part : {&body->currentBody(), body->currentFrontFoot().parent()->parent(),
                 body->currentBackFoot().parent()->parent()})
            EXPECT_EQ(part->Get<ObjectPartController>()->localPosOffset(), Vector2(0, 0));
    }
    body->SetCurrentAge(20);
    Perform("跳跃", 0.7f); // passes whole stages in a frame
    EXPECT_EQ(Pose(), standing);
}

TEST_F(Performance, WhatTheDanceHasTurnedIsTurnedBack)
{
    // Three ways for a dance to be cut short: from outside, by another kind of movement, and by
    // the next animation.
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"stopped", [&] { wrapper->StopAnimation(); }},
        {"eats", [&] { body->SetAnimationType(EAnimType::eating); }},
        {"bows", [&] { wrapper->PlayCustomAnimation(Guid("鞠躬")); }},
    };
    for (bool flipped : {false, true})
        for (auto& [what, end] : ends)
        {
            body->SetAnimationType(EAnimType::ground);
            body->SetVisualFlipped(flipped);
            wrapper->PlayCustomAnimation(Guid("跳舞"));
            // The dance turns at set moments, and these are times when it faces away from either
            // start. The assertion after it matters: without a turn there would be nothing to turn
            // back.
            Frame(flipped ? 1 : 2.5);
            ASSERT_NE(body->visualFlipped(), flipped);
            end();
            EXPECT_EQ(body->visualFlipped(), flipped) << what;
        }
    wrapper->StopAnimation();
    body->SetVisualFlipped(false);
    wrapper->PlayCustomAnimation(Guid("跳舞"));
    Frame(1);
    // Walking decides the facing by itself. The dance ends with it, but must not put back the
    // false it had noted at the start.
    body->SetGridPosition({1, 0}, {0, 0});
    body->SetMoveSpeed(1);
    EXPECT_TRUE(body->visualFlipped()) << "it faces where it walks";
}

TEST_F(Performance, AgeLimitsThePose)
{
    // Head and arm are set to 40 and 150 before each case, and the table tells what the age leaves
    // of them. The arm gains with the years until 16. The head is freest at 30 and can't be turned
    // at all at 60.
    const struct
    {
        float age, head, arm;
    } cases[] = {{5, 20, 30}, {8, 20, 60}, {12, 20, 69}, {16, 20, 150}, {30, 40, 150}, {42, 30, 150}, {47, 20, 150},
        {60, 0, 150}};
    for (auto& [age, head, arm] : cases)
    {
        SceneObject& upperArm = *body->currentFrontHand().parent()->parent();
        body->SetCurrentAge(age);
        // Set anew each time, because the limits overwrite the angles.
        Core::SetAngle(body->currentHead(), 40);
        Core::SetAngle(upperArm, 150);
        Core::ApplyAgeBasedContraints(*body);
        EXPECT_NEAR(Angle(body->currentHead()), head, 0.01f) << age;
        EXPECT_NEAR(Angle(upperArm), arm, 0.01f) << age;
    }
}

TEST_F(Performance, WhatIsMissingInAnAnimationIsNotTakenFromTheLastOne)
{
    auto& store = CustomAnimManager::Current();
    Core core;
    ASSERT_TRUE(core.LoadTracksFromAnimDataPack(*store.LoadPack(Guid("跳舞"))));
    AnimDataPack head = *store.LoadPack(Guid("跳舞"));
    // Just the head's track stays. The same core is loaded a second time, so the body would still
    // dance if the old tracks weren't cleared first.
    head.tracks.resize(1);
    ASSERT_TRUE(core.LoadTracksFromAnimDataPack(head));
    std::string said;
    core.PlaybackRecordings(0.25f, *body, listener, said);
    EXPECT_EQ(Angle(body->currentBody()), 0);
    EXPECT_NE(Angle(body->currentHead()), 0);
    // Neither a track that can't be read nor a pack without tracks counts as loaded.
    head.tracks[0].data.content = "broken";
    EXPECT_FALSE(core.LoadTracksFromAnimDataPack(head));
    EXPECT_FALSE(core.LoadTracksFromAnimDataPack(AnimDataPack()));
}

TEST_F(Performance, WhatHasNothingToMoveEndsToo)
{
    int cleared = 0;
    Connection heard = wrapper->animClearEvent.Add([&] { cleared++; });
    wrapper->PlayAnimationTracks({}, ECustomAnimKind::Normal);
    // Starting may clear too, as it ends whatever ran before, so the count begins here. The second
    // frame shows that the end is reported once and not with each frame.
    cleared = 0;
    Frame();
    Frame();
    EXPECT_EQ(cleared, 1) << "whoever has lent the body gets it back";

    SpeechAnimRecorder speech;
    // A pack with words and no movement. Its kind is Jump, and that alone must raise the body to
    // the usual 0.8 and set it down again.
    speech.TakeSnapshot(0, 1, "!", {}, 0);
    AnimDataPack word{
        .tracks = {{ECustomAnimatable::Speech, {ToMessagePack(speech.recordings())}}}, .kind = ECustomAnimKind::Jump};
    ASSERT_TRUE(CustomAnimManager::Current().SaveAnimation("", word.SerializeToBytes(), AnimDataPack::version, "hop"));
    EXPECT_NEAR(Perform("hop"), 0.8f, 0.01f);
    EXPECT_EQ(Lift(), 0);
    EXPECT_EQ(listener->heard, "!|");
}
