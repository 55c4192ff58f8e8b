/*
 * Feeds keys, buttons, touches, scrolling and text into an Input and checks what its actions
 * report. The fixture loads one map, attaches a listener to the three phases of each action and
 * writes what happens into a string, which the tests take out piece by piece. Time is handed in
 * through BeginFrame, so durations are tested without waiting. Other tests load maps with faults,
 * the game's own file and private copies of a map, or press keys while text is being typed.
 */
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/input/ScreenKeyboard.h"

#include <fstream>
#include <gtest/gtest.h>

using namespace engine;

namespace
{

// One map of each kind of binding, and a record of what its actions report.
struct InputActions : testing::Test
{
    // Members are destroyed from the last to the first, so the connections go before the string
    // their listeners write to and before the input they listen on.
    Input input;
    InputActionMap* map;
    std::string calls;
    std::vector<Connection> connections;
    // The letters count up from a at 4, which is how a test below reaches the d key as 4 + 'd' -
    // 'a', or 7.
    static constexpr int w = 26, s = 22, one = 30, enter = 40, up = 82, shift = 225, rightShift = 229;

    InputActions()
    {
        // Key 1 serves both plain and chord, and the pointer's press serves both tap and hold, so
        // the tests can see how actions get along on a shared control.
        EXPECT_TRUE(input.LoadActions(R"(<input><map name="test">
            <action name="plain"><binding path="keyboard/1"/></action>
            <action name="chord"><chord button="keyboard/1" modifier="keyboard/shift"/></action>
            <action name="tap"><binding path="pointer/press" interaction="Tap" duration="0.2"/></action>
            <action name="hold"><binding path="pointer/press" interaction="HoldWithCancel" duration="0.5"/></action>
            <action name="move" kind="value">
              <directions up="keyboard/w" down="keyboard/s" left="keyboard/a" right="keyboard/d"/>
              <directions up="keyboard/up" down="keyboard/down" left="keyboard/left" right="keyboard/right"/>
            </action>
            <action name="zoom" kind="value"><binding path="mouse/scroll"/></action>
            <action name="finger" kind="report"><binding path="touch/1"/></action>
        </map></input>)"));
        map = input.FindMap("test");
        for (const InputAction& constant : map->actions())
        {
            // The loop hands out constant actions, so each is looked up again by name to get one
            // that listeners can be added to.
            InputAction& action = *map->Find(constant.name());
            auto note = [this](const InputContext& context)
            {
                // A press and release of key 1 is written as "plain? plain! plain. ": started,
                // performed, canceled.
                static const std::map<InputPhase, char> signs = {
                    {InputPhase::Started, '?'}, {InputPhase::Performed, '!'}, {InputPhase::Canceled, '.'}};
                calls += context.action.name() + signs.at(context.phase) + " ";
            };
            connections.push_back(action.started.Add(note));
            connections.push_back(action.performed.Add(note));
            connections.push_back(action.canceled.Add(note));
        }
        map->Enable();
    }

    // Empties the record as it returns it, so each check sees just what happened since the one
    // before. Tests also call it to throw away what they don't care about.
    std::string Calls() { return std::exchange(calls, ""); }
};

} // namespace

TEST_F(InputActions, AChordHidesThePlainKey)
{
    input.Key(one, true);
    input.Key(shift, true); // too late to make a chord
    input.Key(one, false);
    EXPECT_EQ(Calls(), "plain? plain! plain. ");

    // The shift is still down from before, so this press completes the chord and plain stays
    // silent.
    input.Key(one, true);
    EXPECT_EQ(Calls(), "chord? chord! ");
    input.Key(rightShift, true);
    input.Key(shift, false); // the other shift still holds it
    EXPECT_EQ(Calls(), "");
    input.Key(rightShift, false);
    input.Key(one, false);
    // Letting go of both parts gives one cancel, not two.
    EXPECT_EQ(Calls(), "chord. ");
}

TEST_F(InputActions, TapsAndHoldsShareAButton)
{
    input.BeginFrame(1);
    input.MouseButton(PointerButton::Left, true);
    input.BeginFrame(1.1);
    input.MouseButton(PointerButton::Left, false);
    // Pressed at 1 and let go at 1.1: those 0.1 s are within the 0.2 s of a tap but short of the
    // 0.5 s of a hold.
    EXPECT_EQ(Calls(), "tap? hold? tap! hold. ");

    input.MouseButton(PointerButton::Left, true);
    input.BeginFrame(1.35);
    // This press came at 1.1, so after 0.25 s the tap is given up with the button still down. At
    // 1.6 the hold reaches its 0.5 s.
    EXPECT_EQ(Calls(), "tap? hold? tap. ");
    input.BeginFrame(1.6);
    EXPECT_EQ(Calls(), "hold! ");
    input.BeginFrame(9);
    input.MouseButton(PointerButton::Left, false);
    EXPECT_EQ(Calls(), "hold. ");
}

TEST_F(InputActions, DirectionsMakeAVectorAndAnotherHeldKeyTakesOver)
{
    Vector2 direction{0, 0};
    Connection connection =
        map->Find("move")->performed.Add([&](const InputContext& context) { direction = context.Value<Vector2>(); });
    input.Key(w, true);
    input.Key(up, true);
    EXPECT_EQ(direction, Vector2(0, 1));
    // The arrow adds nothing while w leads. Once w is up, move is canceled and started anew by the
    // arrow, which is still held.
    EXPECT_EQ(Calls(), "move? move! ");
    input.Key(w, false);
    EXPECT_EQ(Calls(), "move. move? move! ");
    input.Key(up, false);
    EXPECT_EQ(Calls(), "move. ");

    input.Key(4 + 'd' - 'a', true);
    input.Key(s, true);
    // Right and down together give (1, -1), which is scaled to length 1, and 1 divided by the root
    // of 2 is 0.7071.
    EXPECT_NEAR(direction.x, 0.7071f, 1e-4f);
    EXPECT_NEAR(direction.y, -0.7071f, 1e-4f);
}

TEST_F(InputActions, SwitchingOffAndLosingTheFocusCancelWhatIsHeld)
{
    input.Key(w, true);
    input.MouseButton(PointerButton::Left, true);
    Calls();
    map->Disable();
    EXPECT_EQ(Calls(), "tap. hold. move. ");
    // The key goes down again while the map is off. Enabling doesn't start an action for a key
    // that is already held, so move is also missing from the cancels further on.
    input.Key(w, false);
    input.Key(w, true);
    map->Enable();
    EXPECT_EQ(Calls(), "");
    input.MouseButton(PointerButton::Left, false);
    input.Key(one, true);
    input.MouseButton(PointerButton::Left, true);
    input.TouchChanged(70, TouchPhase::Began, {1, 1});
    input.TouchChanged(71, TouchPhase::Began, {2, 2});
    Calls();

    std::string pointers;
    Connection connection = input.pointerEvent.Add(
        [&](const PointerEvent& event) {
            pointers += fmt::format("{}{} ", event.pointer, event.action == PointerAction::Canceled ? " canceled" : "");
        });
    input.FocusChanged(false);
    // The action of kind report performs once more where the others are canceled. Among the
    // pointers, the two touches are 0 and 1 and the mouse is -1.
    EXPECT_EQ(Calls(), "plain. tap. hold. finger! ");
    EXPECT_EQ(pointers, "0 canceled 1 canceled -1 canceled ");
    // Losing the focus lets go of the keys, so the next press of 1 counts as a new one without a
    // release in between.
    EXPECT_FALSE(input.FindControl("keyboard/1")->pressed());
    input.FocusChanged(true);
    input.Key(one, true);
    EXPECT_EQ(Calls(), "plain? plain! ");
}

TEST_F(InputActions, ACallbackMaySwitchTheMapOffOrFail)
{
    Connection connection = map->Find("plain")->started.Add([&](const InputContext&) { map->Disable(); });
    input.Key(one, true);
    // The fixture's listener was added first and notes the start before this one disables the map.
    // Disabling cancels the action, so performed never comes.
    EXPECT_EQ(Calls(), "plain? plain. ");

    connection.Disconnect();
    map->Enable();
    input.Key(one, false);
    LogCapture log;
    connection = map->Find("plain")->started.Add([&](const InputContext&) { throw std::runtime_error("no hands"); });
    input.Key(one, true);
    // The exception ends in the log under the action's name, and the action still goes on to
    // performed.
    EXPECT_EQ(Calls(), "plain? plain! ");
    EXPECT_TRUE(log.Has("'plain' failed: no hands"));
}

TEST_F(InputActions, EachTurnOfTheWheelCounts)
{
    float sum = 0;
    Connection connection =
        map->Find("zoom")->performed.Add([&](const InputContext& context) { sum += context.Value<Vector2>().y; });
    input.BeginFrame(1);
    input.Scrolled({0, 1});
    input.Scrolled({0, 1});
    input.BeginFrame(2);
    // One step of the wheel counts 120, so two make 240. The second step performs again without a
    // new start, and the cancel has come once the next frame has begun.
    EXPECT_EQ(sum, 240);
    EXPECT_EQ(Calls(), "zoom? zoom! zoom! zoom. ");
}

TEST_F(InputActions, FingersKeepTheirPlacesAndTheFirstIsThePointer)
{
    input.TouchChanged(900, TouchPhase::Began, {10, 10});
    input.TouchChanged(901, TouchPhase::Began, {50, 50});
    input.TouchChanged(900, TouchPhase::Ended, {12, 10});
    input.TouchChanged(901, TouchPhase::Moved, {60, 50}); // does not become the pointer
    EXPECT_TRUE(input.touchscreenPresent);
    EXPECT_EQ(input.pointerPosition(), Vector2(12, 10));
    EXPECT_EQ(input.touch(1), (Touch{TouchPhase::Moved, {60, 50}}));
    // The first finger's place is free again and goes to this one. Still, it starts no second tap
    // or hold, as the calls at the end show.
    input.TouchChanged(902, TouchPhase::Began, {1, 2});
    EXPECT_EQ(input.touch(0), (Touch{TouchPhase::Began, {1, 2}}));
    input.TouchChanged(12345, TouchPhase::Ended, {1, 2}); // never began
    EXPECT_EQ(Calls(), "tap? hold? finger! tap! hold. finger! ");
}

TEST_F(InputActions, ControlsKnowWhatHappenedThisFrame)
{
    const InputControl& key = *input.FindControl("keyboard/enter");
    input.BeginFrame(1);
    input.Key(enter, true);
    input.Key(enter, false);
    // Both edges fall within one frame, so a quick press is noticed although the key is up again
    // when asked. The next BeginFrame clears them.
    EXPECT_TRUE(key.pressedThisFrame() && key.releasedThisFrame() && !key.pressed());
    input.BeginFrame(2);
    EXPECT_FALSE(key.pressedThisFrame() || key.releasedThisFrame());
    EXPECT_EQ(input.FindControl("keyboard/leftShift")->displayName(), "Left Shift");
    EXPECT_EQ(input.FindControl("keyboard/nothing"), nullptr);
}

TEST_F(InputActions, AKeyboardLineTakesTextUntilItIsDone)
{
    auto keyboard = std::make_unique<ScreenKeyboard>(input, "Say something");
    EXPECT_TRUE(input.textWanted());
    input.Typed("a鹿é");
    input.Key(42, true);
    // Key 42 takes off a whole character, not a byte: é is longer than one byte in UTF-8 and
    // nothing of it is left.
    EXPECT_EQ(keyboard->text(), "a鹿");
    input.Composed({"lu", 0, 2});
    input.Key(enter, true); // belongs to the input method
    EXPECT_EQ(keyboard->status(), ScreenKeyboardStatus::Visible);
    input.Composed({});
    // Enter goes down again without a release in between, and now that the composition is empty it
    // finishes the line.
    input.Key(enter, true, true);
    EXPECT_EQ(keyboard->status(), ScreenKeyboardStatus::Done);
    EXPECT_FALSE(input.textWanted());

    // The new keyboard is made before the assignment destroys the old one, so the end of the old
    // one must not take the text input away from its successor.
    keyboard = std::make_unique<ScreenKeyboard>(input, "");
    input.FocusChanged(false);
    EXPECT_EQ(keyboard->status(), ScreenKeyboardStatus::LostFocus);
}

TEST(InputActionReader, LeavesOutWhatIsWrongAndSaysWhere)
{
    LogCapture log;
    Input input;
    EXPECT_FALSE(input.LoadActions(R"(<input><map name="m">
        <action name="a"><binding path="keyboard/nowhere"/><binding path="keyboard/b"/></action>
        <action name="b"><binding path="keyboard/b" interaction="Stroke"/></action>
        <action name="c" kind="dream"/><action name="a"/></map><map name="m"/></input>)"));
    // Five faults, one line each: the unknown control, the interaction, the kind, the second
    // action "a" and the second map "m".
    EXPECT_EQ(log.lines().size(), 5u);
    EXPECT_TRUE(log.Has("'a' names the unknown control 'keyboard/nowhere' as its path"));
    // A fault costs just the part it is in: "a" loses one binding and keeps the other.
    EXPECT_EQ(input.FindMap("m")->Find("a")->controls().size(), 1u);
    EXPECT_FALSE(input.LoadActions("<input><map"));
}

TEST(InputActionReader, TheGamesOwnActionsAreSound)
{
    std::ifstream file("content/input/actions.xml");
    // The path is relative, so the test has to run from the folder that holds content.
    std::string xml{std::istreambuf_iterator<char>(file), {}};
    Input input;
    EXPECT_TRUE(input.LoadActions(xml));
    for (const char* map : {"player actions", "ui actions", "editing actions"})
        for (const InputAction& action : input.FindMap(map)->actions())
            EXPECT_FALSE(action.controls().empty()) << action.name();
    EXPECT_EQ(input.FindMap("player actions")->Find("analog_move")->controls()[0]->displayName(), "W");
}

TEST_F(InputActions, HoldersOfOneMapDoNotSwitchEachOtherOff)
{
    // Each holder gets a copy with a switch of its own, so disabling the first leaves the second
    // listening.
    auto first = input.CopyMap("test"), second = input.CopyMap("test");
    EXPECT_EQ(input.CopyMap("unknown"), nullptr);
    int heard = 0;
    auto connection = second->Find("plain")->performed.Add([&](const InputContext&) { heard++; });
    first->Enable();
    second->Enable();
    first->Disable();
    input.Key(one, true);
    EXPECT_EQ(heard, 1);
    input.Key(one, false);
    connection.Disconnect();
    // The copy is destroyed while it is still enabled, so the next press also shows that the input
    // no longer calls it.
    second.reset();
    input.Key(one, true); // nobody is left to hear it
}

TEST_F(InputActions, WhileTypingKeysBelongToTheText)
{
    // A second load adds its map beside "test", and the actions recorded by the fixture go on
    // working.
    ASSERT_TRUE(input.LoadActions(R"(<input><map name="ui">
        <action name="send"><binding path="keyboard/enter" whileTyping="true"/></action></map></input>)"));
    InputActionMap& ui = *input.FindMap("ui");
    ui.Enable();
    std::string keys;
    auto key = input.keyPressed.Add([&](const KeyEvent& event) { keys += event.key.path() + " "; });
    // One key toggles typing: send begins the text when none is wanted and ends it otherwise. It
    // can do the latter because whileTyping lets it through when other key bindings are silent.
    auto opens = ui.Find("send")->performed.Add(
        [&](const InputContext&) { input.textWanted() ? input.EndText() : input.BeginText({}); });

    input.Key(w, true);
    EXPECT_EQ(Calls(), "move? move! ");
    keys.clear();
    input.Key(enter, true);
    EXPECT_EQ(Calls(), "move. ") << "walking ends where writing begins";
    EXPECT_EQ(keys, "") << "the key that opens a field doesn't submit it";
    input.Key(enter, false);
    input.Key(w, false);
    input.Key(w, true);
    input.Key(one, true);
    EXPECT_EQ(Calls(), "");
    EXPECT_EQ(keys, "keyboard/w keyboard/1 ");
    input.MouseButton(PointerButton::Left, true);
    EXPECT_EQ(Calls(), "tap? hold? ") << "the mouse still plays";
    // With w up, typing ends on enter, and s can then start move from nothing.
    input.Key(w, false);
    input.Key(enter, true);
    input.Key(s, true);
    EXPECT_EQ(Calls(), "move? move! ");
}
