/*
 * Plays small state machines on a figure with one arm and checks the fields they set after a known
 * number of frames. Play reads the XML and hands the machine to the animator on the root, whose
 * tracks and marks reach the arm and its Lamp by path. Frames then advances the runtime in fixed
 * steps, a quarter second unless told otherwise, so each expected value can be worked out by hand.
 * Further tests count the log lines that damaged animations cause and load the animations of the
 * game.
 */
#include "engine/motion/Animator.h"
#include "engine/base/Log.h"
#include "engine/content/Resources.h"
#include "engine/scene/Runtime.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

// Offers a color, a number and a text for tracks to set, and operations that marks call by name.
// In "arm Hear left" the words are the object, the operation and its argument.
struct Lamp : Component
{
    Color color{0, 0, 0, 1};
    int level = 0;
    std::string look = "off", heard;
    int changes = 0;

    void Describe(Fields& fields) override
    {
        fields(NAMED(color, level, look));
        fields.Operation("Hear", &Lamp::Hear);
        fields.Operation("Fail", &Lamp::Fail);
    }
    void Hear(const std::string& text) { heard += text + " "; }
    void Fail() { throw std::runtime_error("dark"); }
    void OnFieldsChanged() override { changes++; }
};

struct AnimatorTest : testing::Test
{
    Resources resources;
    Runtime runtime;
    // The order of these members counts: the arm is made under the root, and the components are
    // added to objects that must exist by then.
    SceneObject& root = NewObject("figure");
    SceneObject& arm = NewObject("arm", &root);
    Lamp& lamp = arm.Add<Lamp>();
    Animator& animator = root.Add<Animator>();

    void Play(std::string_view inside)
    {
        animator.machine(ReadStateMachine("test", fmt::format("<animation>{}</animation>", inside)));
        // A failed ASSERT leaves just this function, and the test that called it goes on.
        ASSERT_TRUE(animator.machine());
    }
    void Frames(int count, double seconds = 0.25)
    {
        for (int i = 0; i < count; i++)
            runtime.Frame(seconds);
    }
};

// Idle has no track for the position and walk has one, so a blend between them also shows how a
// field returns to rest. The number in after counts clip lengths: eat is left after 0.5 s.
const char* const walking = R"(
    <parameter name="isMoving" kind="bool"/>
    <parameter name="Speed" kind="float" value="1"/>
    <parameter name="Eat" kind="trigger"/>
    <clip name="idle" length="1" loop="true"><track path="arm" field="angles.z" keys="0 10"/></clip>
    <clip name="walk" length="1" loop="true">
      <track path="arm" field="angles.z" ease="linear" keys="0 0, 1 40"/>
      <track path="arm" field="position.y" keys="0 0.5"/>
      <mark time="0" call="arm Hear left"/><mark time="0.5" call="arm Hear right"/>
    </clip>
    <clip name="eat" length="0.5"><track path="arm" field="angles.z" keys="0 90"/><mark time="0.5" call="arm Hear yum"/></clip>
    <layer>
      <any><to state="Eat" when="Eat"/></any>
      <state name="Idle" clip="idle"><to state="Walk" when="isMoving, Speed &gt; 0" blend="0.5"/></state>
      <state name="Walk" clip="walk" speedBy="Speed"><to state="Idle" when="!isMoving" blend="1"/></state>
      <state name="Eat" clip="eat"><to state="Idle" after="1"/></state>
    </layer>)";

} // namespace

TEST_F(AnimatorTest, BlendsFromStateToStateAndBackToRest)
{
    arm.position({1, 2, 3});
    Play(walking);
    Frames(1);
    EXPECT_NEAR(arm.angles().z, 10, 1e-3);
    // No track of idle sets the position, so it stays where the test put it.
    EXPECT_EQ(arm.position(), Vector3(1, 2, 3));

    animator.SetBool("isMoving", true);
    Frames(1);
    EXPECT_EQ(animator.state(), "Walk");
    Frames(1); // half way, a quarter of the walk
    EXPECT_NEAR(arm.angles().z, 10, 1e-3);
    // Position keys are added to the rest value: 2 plus half of 0.5 in the middle of the blend,
    // and 2.5 at its end.
    EXPECT_NEAR(arm.position().y, 2.25, 1e-3);
    Frames(1);
    EXPECT_NEAR(arm.angles().z, 20, 1e-3);
    EXPECT_NEAR(arm.position().y, 2.5, 1e-3);

    // Turning round in the middle of a blend doesn't jump.
    animator.SetBool("isMoving", false);
    // The frame that changes the state doesn't advance the new one, so a very short frame begins
    // the blend and the next moves a quarter into it.
    Frames(1, 0.001);
    Frames(1);
    float before = arm.position().y;
    animator.SetBool("isMoving", true);
    Frames(1, 0.001);
    EXPECT_NEAR(arm.position().y, before, 0.01);
    animator.SetBool("isMoving", false);
    // Nine frames make 2.25 s, enough for the blend of 1 s to finish and give back the exact rest
    // position.
    Frames(9);
    EXPECT_EQ(arm.position(), Vector3(1, 2, 3));
}

TEST_F(AnimatorTest, TriggersWorkOnceAndMarksCallInOrder)
{
    Play(walking);
    animator.SetBool("isMoving", true);
    Frames(6);
    // Once Walk is entered, up to 1.25 s remain: left at 0, right at 0.5 and left again when the
    // clip wraps at 1.
    EXPECT_EQ(lamp.heard, "left right left ");
    animator.SetTrigger("Eat");
    Frames(1);
    lamp.heard.clear();
    EXPECT_EQ(animator.state(), "Eat");
    EXPECT_NEAR(arm.angles().z, 90, 1e-3);
    // Two frames finish the clip of 0.5 s, and the third leads from Idle to Walk because isMoving
    // is still set. A trigger that wasn't used up would lead back to Eat from any state.
    Frames(3);
    EXPECT_EQ(animator.state(), "Walk");
    // Walk has just been entered, and its mark at 0 waits for the first step of the clip.
    EXPECT_EQ(lamp.heard, "yum ");
}

TEST_F(AnimatorTest, KeepsItsStateWhileSwitchedOffAndIgnoresUnknownParameters)
{
    Play(walking);
    animator.SetBool("isMoving", true);
    animator.SetFloat("Speed", 2);
    animator.SetBool("isFlying", true);
    EXPECT_EQ(animator.FindParameter("isFlying"), -1);
    Frames(4);
    root.active(false);
    Frames(3);
    root.active(true);
    EXPECT_EQ(animator.state(), "Walk");
    EXPECT_TRUE(animator.GetBool("isMoving"));
    EXPECT_EQ(animator.GetFloat("Speed"), 2);

    // Without a machine, setting parameters and running frames does nothing, and the state has an
    // empty name.
    animator.machine(nullptr);
    animator.SetBool("isMoving", true);
    Frames(1);
    EXPECT_EQ(animator.state(), "");
}

TEST_F(AnimatorTest, SetsDescribedFieldsOfEveryKind)
{
    Play(R"(<parameter name="on" kind="bool"/>
        <clip name="shine" length="2">
          <track path="arm" field="Lamp.color" keys="0 #000000, 2 #ff0000"/>
          <track path="arm" field="Lamp.level" keys="0 0, 2 10"/>
          <track path="arm" field="Lamp.look" keys="0 low, 1 high light, 1.7 rest"/>
          <track path="arm" field="active" keys="0 true, 2 false"/>
        </clip>
        <layer><state name="Off"><to state="On" when="on"/></state>
               <state name="On" clip="shine"><to state="Off" when="!on"/></state></layer>)");
    Frames(3);
    // A state without a clip writes no fields, so the lamp hears of no change.
    EXPECT_EQ(lamp.changes, 0);
    animator.SetBool("on", true);
    Frames(5);
    // One of the five frames enters the state and four play it, which makes 1 s of 2: half the
    // color and level 5. Text can't be blended and keeps the last key passed.
    EXPECT_NEAR(lamp.color.r, 0.5, 1e-3);
    EXPECT_EQ(lamp.level, 5);
    EXPECT_EQ(lamp.look, "high light");
    EXPECT_TRUE(arm.active());
    Frames(4);
    // The key "rest" at 1.7 gives the field back the value it had before the animation.
    EXPECT_EQ(lamp.look, "off");
    // The animator sits on the root, so it goes on running and can switch the arm back on later.
    EXPECT_FALSE(arm.active());
    animator.SetBool("on", false);
    Frames(1);
    EXPECT_TRUE(arm.active());
    EXPECT_EQ(lamp.look, "off");
    EXPECT_EQ(lamp.level, 0);
    EXPECT_EQ(lamp.color.r, 0);
}

TEST_F(AnimatorTest, DamagedAnimationsAreNamedInTheLogAndTheRestPlays)
{
    LogCapture log;
    Play(R"(<clip name="c" length="1" loop="true">
          <track path="leg" field="angles.z" keys="0 0"/>
          <track path="arm" field="Lamp.smell" keys="0 0"/>
          <track path="arm" field="angles.z" keys="1 0, 0 0"/>
          <track path="arm" field="position.x" keys="0 7"/>
          <mark time="0" call="arm Fail"/><mark time="0" call="arm Sing"/>
        </clip>
        <layer><state name="A" clip="c"><to state="B" after="1"/></state></layer>)");
    // Reading finds the keys that are out of order and the unknown state B. The missing object,
    // field and operation and the failing call are logged with the first frame, which makes six.
    EXPECT_EQ(log.lines().size(), 2u);
    Frames(1);
    EXPECT_TRUE(log.Has("'leg'") && log.Has("no field 'smell'") && log.Has("failed: dark") && log.Has("'Sing'"));
    EXPECT_EQ(log.lines().size(), 6u);
    EXPECT_EQ(arm.position().x, 7);

    EXPECT_FALSE(ReadStateMachine("broken", "<animation><layer>"));
    EXPECT_FALSE(ReadStateMachine("empty", ""));
    EXPECT_FALSE(StateMachine::Load("../../secret"));
}

TEST(Animations, OfTheGameAreSound)
{
    LogCapture log;
    Resources resources;
    resources.AddFolder("content");
    constexpr std::string_view folder = "animations/", ending = ".xml";
    for (std::string key : resources.Keys(folder))
        if (key.ends_with(ending))
            EXPECT_TRUE(StateMachine::Load(key.substr(folder.size(), key.size() - folder.size() - ending.size())))
                << key;
    EXPECT_EQ(log.lines().size(), 0u) << (log.lines().empty() ? "" : log.lines()[0].text);
}

TEST_F(AnimatorTest, AStateStartsWhereItsParameterSays)
{
    Play(R"(<parameter name="Offset" kind="float"/>
            <clip name="turn" length="4" loop="true"><track path="arm" field="angles.z" ease="linear" keys="0 0, 4 80"/></clip>
            <layer><state name="Turn" clip="turn" startAt="Offset"/></layer>)");
    animator.SetFloat("Offset", 0.5f);
    Frames(1);
    // Half of the 4 s clip is 2 s, and the frame adds 0.25 s. At 20 degrees a second that makes
    // 45.
    EXPECT_NEAR(arm.angles().z, 45, 0.1f) << "also the first one, with a parameter set after the machine";
}
