/*
 * Plays a user of the two animation editors, the one for single poses and the one with a time
 * line. The fixture registers the components, and Open copies a layout, its puppet and its file
 * list and connects them. Tests then choose a file, hold and turn parts, press buttons and let
 * frames pass. What they check is read from the puppet, the time cursor, or the stored file.
 * Holding a part is what makes time run and what ends in a recording, so the order of press, frame
 * and release matters throughout.
 */
#include "client/customanim/RegisterCustomanim.h"
#include "client/customanim/editor/CustomAnimEditingUIController.h"
#include "client/customanim/editor/RegisterAnimationEditor.h"
#include "client/customanim/editor/tracks/LimbAnimationTrackController.h"
#include "client/customanim/editor/tracks/SpeechAnimationTrackController.h"
#include "client/customanim/store/CustomAnimManager.h"
#include "client/hud/RegisterHud.h"
#include "client/objects/RegisterObjects.h"
#include "client/puppet/DeprecatedObjectController.h"
#include "client/puppet/RegisterPuppet.h"
#include "engine/store/Preferences.h"
#include "tests/client/kit/KitFixture.h"

using namespace engine;

namespace
{

// The editor as its scene sets it up, with nothing but empty files.
struct EditorTest : KitTest
{
    // Both are null until Open is called, and a second Open points them at new copies.
    RagdollUIController* puppet = nullptr;
    CustomAnimSelectionUIController* files = nullptr;

    EditorTest() : KitTest({720, 1558})
    {
        RegisterHud();
        RegisterObjects();
        RegisterPuppet();
        RegisterCustomanim();
        RegisterAnimationEditor();
        // Found from the program's own place, so the tests run from any working directory.
        resources.AddFolder(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../content");
        Preferences::Player().SetBool("DefaultAnimationInstalled", true); // and deleted since
        NewObject("eye").Add<Camera>();
    }
    void Open(std::string_view layout)
    {
        canvas = &Copy(*templates.Get(layout));
        auto& editor = *canvas->Get<CustomAnimEditingUIController>();
        puppet = Copy(*templates.Get("customanim/Puppet"), &editor.ragdollPanel()).Get<RagdollUIController>();
        puppet->SetCharacterObject(*Copy(*templates.Get("customanim/Character")).Get<DeprecatedObjectController>());
        files = Copy(*templates.Get("customanim/FileList"), canvas).Get<CustomAnimSelectionUIController>();
        // The copies get a frame to come to life before they are connected, and the list is filled
        // before the editor asks it for a selection.
        Frame();
        files->Initialize();
        editor.Initialize(*puppet, *files);
        Frame();
    }
    void Choose(int file)
    {
        files->open(true);
        auto rows = files->object().GetAllInChildren<AnimationFileRowController>();
        // This goes the way of a tap, so the editor has its say and may refuse.
        files->TrySelectAnimation(rows[size_t(file)]);
        Frame();
    }
    void Press(std::string_view button) { Get<Button>(button).Click(); }
    float Time() { return Get<Slider>("timeline/cursor").value(); }
    // Turns a part as a finger does. The press before and the release after tell the editor that
    // somebody moved it, which turning the joint alone would not show to be a user's change.
    static void Pose(RagdollPart& part, float degree)
    {
        part.pressChangeEvent(true);
        part.joints().front()->eulerZ(degree);
        part.pressChangeEvent(false);
    }
};

} // namespace

TEST_F(EditorTest, APoseIsStoredAtOnceAndComesBack)
{
    Open("customanim/Editor");
    Choose(0);
    Pose(*puppet->rightArm, 90);
    puppet->speechCtrl->text("hello");
    Pose(*puppet->head, 20);
    // Nobody typed a name; the file takes it from the words.
    EXPECT_EQ(files->selectedName(), "hello");
    // An untouched file must show the puppet at rest, without the arm or the words of the file
    // before.
    Choose(3);
    EXPECT_NEAR(puppet->rightArm->upperAngleDegree(), 0, 0.1f);
    EXPECT_EQ(puppet->speechCtrl->text(), "");
    Choose(0);
    EXPECT_NEAR(puppet->rightArm->upperAngleDegree(), 90, 1);
    EXPECT_NEAR(puppet->head->hingeAngleDegree(), 20, 1);
    EXPECT_EQ(puppet->speechCtrl->text(), "hello");
}

TEST_F(EditorTest, TimeRunsWhileAnyPartIsHeld)
{
    Open("customanim/TimeLineEditor");
    Press("timeline/buttons/recordMode");
    // The arm is held from 0 to 1 and the leg from 0.5 to 1.5. Time has to go on when the first is
    // let go and stop with the second.
    puppet->leftArm->pressChangeEvent(true);
    Frame(0.5);
    puppet->rightLeg->pressChangeEvent(true);
    Frame(0.5);
    puppet->leftArm->pressChangeEvent(false);
    Frame(0.5);
    EXPECT_NEAR(Time(), 1.5f, 0.03f);
    puppet->rightLeg->pressChangeEvent(false);
    float stopped = Time();
    Frame(0.5);
    EXPECT_EQ(Time(), stopped);
    EXPECT_NEAR(stopped, 1.5f + 1 / 60.f, 0.03f) << "behind what was recorded";

    auto& words = Get<InputField>("words");
    // The text is set quietly, so that the end of typing is what the editor reacts to, as with a
    // keyboard.
    words.text("hello", Notify::No);
    words.ended("hello");
    // The words were put where time had stopped, so the beginning stays silent and a second later
    // they can be seen.
    Press("timeline/buttons/resetTime");
    EXPECT_EQ(puppet->speechCtrl->text(), "");
    Get<Slider>("timeline/cursor").value(stopped + 1);
    EXPECT_EQ(puppet->speechCtrl->text(), "hello");
}

TEST_F(EditorTest, AnotherFingerEndsWhatOneStillHolds)
{
    Open("customanim/TimeLineEditor");
    Choose(0);
    for (const char* button : {"timeline/buttons/save", "timeline/buttons/recordMode"})
    {
        // The first round turns recording on and ends the hold by saving, which leaves recording
        // on. The second round ends it with the record button itself.
        if (std::string_view(button).ends_with("save"))
            Press("timeline/buttons/recordMode");
        puppet->leftArm->pressChangeEvent(true);
        Frame(0.5);
        Press(button);
        float stopped = Time();
        Frame(0.5);
        // Letting go comes too late to matter: it must neither move time nor add another span,
        // which the count of two below confirms.
        puppet->leftArm->pressChangeEvent(false);
        EXPECT_EQ(Time(), stopped) << button;
    }
    Press("timeline/buttons/save");
    auto pack = files->GetSelectedDataPack();
    auto arm = CustomAnimData::ReadTrack<CustomAnimData::LimbSpans>(pack->tracks[2].data.content);
    ASSERT_EQ(arm->upper.size(), 2);
    for (const AngleAnimData& span : arm->upper)
        EXPECT_NEAR(span.fLength(), 0.5f, 0.03f);
}

TEST_F(EditorTest, AFileKeepsItsNameWhereNothingIsSaid)
{
    Open("customanim/TimeLineEditor");
    Choose(0);
    Get<Slider>("timeline/cursor").value(2);
    puppet->speechCtrl->text("hello");
    Press("timeline/buttons/snapshot");
    // Saved with the cursor at 0, where nothing is said. The name has to come from the words at
    // second 2 and not from what the puppet shows now.
    Press("timeline/buttons/resetTime");
    Press("timeline/buttons/save");
    EXPECT_EQ(files->selectedName(), "hello");
}

TEST_F(EditorTest, TheTimeLineEndsWordsThatLastLonger)
{
    Open("customanim/TimeLineEditor");
    Choose(0);
    auto& cursor = Get<Slider>("timeline/cursor");
    cursor.value(9);
    puppet->speechCtrl->text("hello");
    Press("timeline/buttons/snapshot");
    Press("timeline/buttons/save");
    // The second round loads the file again, so the same must hold for what was stored as for what
    // was just made.
    for (bool reopened : {false, true})
    {
        if (reopened)
            Choose(0);
        // The cursor stands at the end, and playing from there begins at 0.
        cursor.value(10);
        Press("bench/play");
        Frame(0.5);
        EXPECT_NEAR(Time(), 0.5f, 0.03f) << "it starts anew";
        cursor.value(9.8f);
        // It still plays from before, so the first press stops it and the second starts it at 9.8.
        // Half a second later it has passed the end and lies at 0.
        Press("bench/play");
        Press("bench/play");
        Frame(0.5);
        EXPECT_EQ(Time(), 0);
        Frame(0.5);
        EXPECT_EQ(Time(), 0) << "and ends";
    }

    auto& track = *canvas->child("timeline/rows")->GetInChildren<SpeechAnimationTrackController>();
    SpeechAnimData endless;
    // Far longer than the time line, so the bar has to stop at the width of its row.
    endless.length = 30000;
    ASSERT_TRUE(track.DeserializeFromBytes(ToMessagePack(std::vector{endless})));
    Frame();
    auto& bar = Element::Of(*track.GetNext(nullptr));
    EXPECT_EQ(bar.size().x, bar.outer()->size().x);
}

TEST_F(EditorTest, ARecordingIsNotReplacedWithoutAQuestion)
{
    Open("customanim/TimeLineEditor");
    Choose(0);
    Press("timeline/buttons/recordMode");
    puppet->leftArm->pressChangeEvent(true);
    Frame(2);
    puppet->leftArm->pressChangeEvent(false);
    Press("timeline/buttons/save");
    // Copied now, because the list goes away with the canvas.
    const std::string guid = files->selectedGuid();
    Destroy(canvas);
    Frame();

    Open("customanim/Editor");
    // The simple editor would replace the whole recording by one pose, so it doesn't begin on that
    // file by itself.
    EXPECT_NE(files->selectedGuid(), guid) << "the first touch would raise a question";
    Choose(0);
    Pose(*puppet->rightArm, 90);
    auto& popUp = Get<PopUpController>("popUps");
    ASSERT_TRUE(popUp.isShowing());
    popUp.OnReject();
    Frame();
    EXPECT_EQ(files->selectedGuid(), guid);
    EXPECT_NEAR(puppet->rightArm->upperAngleDegree(), 0, 0.1f) << "the pose is undone";
}

TEST_F(EditorTest, WhoCannotStoreIsToldAndCanLeave)
{
    Open("customanim/Editor");
    runtime->buildScene = [](const std::string&, SceneObject&) {};
    // Without its folder nothing can be written, and the pose below fails to be stored.
    std::filesystem::remove_all(DataFolder());
    LogCapture expected;
    Pose(*puppet->rightArm, 90);
    auto& popUp = Get<PopUpController>("popUps");
    ASSERT_TRUE(popUp.isShowing());
    popUp.OnAccept();
    // Leaving tries to store once more and fails, so the user stays and is told again. The second
    // attempt to leave succeeds, so nobody is locked in.
    Press("return");
    Frame();
    EXPECT_EQ(runtime->sceneName(), "") << "it tries again first";
    popUp.OnAccept();
    Press("return");
    Frame();
    EXPECT_EQ(runtime->sceneName(), "gateRoom");
}

TEST_F(EditorTest, JointsThatDoNotBelongTogetherAreRefused)
{
    Open("customanim/TimeLineEditor");
    auto& track = *canvas->child("timeline/rows")->GetInChildren<LimbAnimationTrackController>();
    AngleAnimData span;
    span.timeDiv = 60;
    span.length = 30;
    span.keys = {{0, 10}, {30, 40}};
    EXPECT_TRUE(track.DeserializeFromBytes(ToMessagePack(CustomAnimData::LimbSpans{{span}, {span}})));
    const std::string before = track.SerializeToBytes();
    LogCapture expected;
    // Upper and lower joint are paired span by span, and two against one leaves a span without its
    // partner. The refusal must not touch what the track held before.
    EXPECT_FALSE(track.DeserializeFromBytes(ToMessagePack(CustomAnimData::LimbSpans{{span, span}, {span}})));
    EXPECT_TRUE(expected.Has("upper and lower animation does not have the same size"));
    EXPECT_EQ(track.SerializeToBytes(), before);
    // JSON has to carry the same content as the bytes, which the comparison after it proves.
    EXPECT_TRUE(track.DeserializeFromJsonString(track.SerializeToJsonString()));
    EXPECT_EQ(track.SerializeToBytes(), before);
}
