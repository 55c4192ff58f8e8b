/*
 * Feeds mouse, touch, key and stick input to the game's handlers and checks the walk orders, zoom
 * and menu that result. Some input acts at once and some only when Frame lets time pass, so the
 * order of events and frames is part of each test. What was sent stands in server.messages, while
 * self.way holds the character's latest path. TakePath and TakeGoal read both and use up the
 * messages, so that the next check sees only newer orders.
 */
#include "client/core/settings/GlobalSettingsManager.h"
#include "client/interaction/GameInputEventHandler.h"
#include "client/interaction/IContextMenu.h"
#include "client/interaction/InputShortcutManager.h"
#include "client/interaction/JoystickInput.h"
#include "client/interaction/WalkInput.h"
#include "client/interaction/ZoomInput.h"
#include "client/map/view/WorldViewer.h"
#include "engine/draw/Window.h"
#include "engine/store/DataFolder.h"
#include "engine/store/File.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Ui.h"
#include "tests/client/session/Commands.h"

using engine::PointerButton;
using engine::TouchPhase;
using engine::Vector2;
using Path = std::vector<TilePosition>;

namespace
{

// A joystick whose direction the test sets directly, without any drawn stick or finger.
struct Stick : engine::Component, virtual IJoystick
{
    Vector2 direction{0, 0};
    Vector2 Direction() const override { return direction; }
};

// Remembers only whether it is open and whether a choice was ever triggered. Since chosen is
// joined with |=, a later call without a trigger can't wipe out an earlier choice.
struct Menu : engine::Component, virtual IContextMenu
{
    bool open = false, chosen = false;

    ContextController* actionContext() override { return nullptr; }
    void ShowContextMenu(Vector2, InputAction) override {}
    void ShowContextMenu(const SelectionTarget&, Vector2, ContextController*) override { open = true; }
    void ShowPortalDestinations(Vector2, InputAction) override {}
    void TryToActivateSubMenu(InputAction) override {}
    void TriggerContextMenuByVector(Vector2, bool trigger) override { chosen |= trigger; }
    void ResetContextMenuRetryState() override {}
    void HideContextMenu() override { open = false; }
    bool isContextMenuOpen() const override { return open; }
    void UpdateMousePointer(const SelectionTarget&) override {}
    void forceMoveMode(bool) override {}
};

// GameInput names this base first, so it is built before the scene in Commands and destroyed after
// it. Components may then still use the input while they are being destroyed.
struct Controls // outlive the scene
{
    engine::Input input;
};

// The game's own keys on a meadow of 24 x 24 tiles; the character stands in its middle, and the view is centred there.
struct GameInput : Controls, Commands
{
    engine::TemporaryDataFolder folder;
    engine::Ui ui{input};
    WorldViewer* viewer = nullptr;
    WalkInput* walking = nullptr;

    GameInput()
    {
        // 8 bytes have 64 bits, one for each tile of an 8 x 8 block, and all are set. The loops
        // fill three by three such blocks, which gives the 24 x 24 tiles.
        const std::vector<uint8_t> open(8, 0xFF);
        for (int x = 0; x < 24; x += 8)
            for (int y = 0; y < 24; y += 8)
                map.passGrid().UpdateBlock({x, y}, open, open, open, open);
        self.gridPosition({12, 12});
        self.object().position({12, 0, 12});

        EXPECT_TRUE(input.LoadActions(*engine::ReadFile("content/input/actions.xml")));
        auto& eye = engine::NewObject("eye");
        eye.Add<engine::Camera>().fieldOfView = 30;
        viewer = &eye.Add<WorldViewer>();
        // 20 above the character and 20 behind it, since it stands at z = 12.
        eye.position({12, 20, -8});
        auto& hands = engine::NewObject("input");
        hands.Add<GameInputEventHandler>();
        hands.Add<ZoomInput>();
        walking = &hands.Add<WalkInput>();
        // Begins the first input frame without letting time pass, before a test sends anything.
        Frame(0);
    }
    void Frame(double seconds)
    {
        // The components run before BeginFrame, so they still see the input that came since the
        // last call.
        runtime.Frame(seconds);
        input.BeginFrame(runtime.timeline.clock.unscaledTime());
    }
    void Key(std::string_view name, bool down)
    {
        // Input wants the place of a key, not its name, so all places are searched for the path.
        // Places without a key are skipped.
        for (int place = 0; place < 256; place++)
            if (input.key(place) && input.key(place)->path() == "keyboard/" + std::string(name))
                input.Key(place, down);
    }
    Vector2 ScreenOf(TilePosition tile) const { return viewer->GridToScreenPoint(tile); }
    Path TakePath()
    {
        if (server.messages.empty())
            return {};
        // The names of all waiting messages come as one text, so a second order or any other
        // command beside FollowPath fails here.
        EXPECT_EQ(server.TakeNames(), "FollowPath");
        return self.way;
    }
    TilePosition TakeGoal() // (-1, -1): it wasn't sent anywhere
    {
        Path path = TakePath();
        return path.empty() ? TilePosition(-1) : path.back();
    }
};

} // namespace

TEST_F(GameInput, AClickWalksToTheTile)
{
    input.MouseMoved(ScreenOf({15, 13}), {1, 0});
    input.MouseButton(PointerButton::Left, true);
    // A press may still become a hold, so nothing is sent before the release.
    EXPECT_TRUE(TakePath().empty());
    input.MouseButton(PointerButton::Left, false);
    EXPECT_EQ(TakeGoal(), TilePosition(15, 13));
}

TEST_F(GameInput, HeldTheCharacterFollowsThePointerUntilItIsReleased)
{
    input.MouseMoved(ScreenOf({14, 12}), {1, 0});
    input.MouseButton(PointerButton::Left, true);
    // 0.3 seconds are enough for a hold. The pointer is two tiles to the east, but it only gives
    // the direction, and the way runs on to the last tile, 23.
    Frame(0.3);
    EXPECT_EQ(TakeGoal(), TilePosition(23, 12)); // the meadow's edge
    Frame(0.3);
    Frame(0.3);
    EXPECT_TRUE(TakePath().empty()); // on its way
    input.MouseMoved(ScreenOf({12, 15}), {1, 0});
    Frame(0.5);
    EXPECT_EQ(TakeGoal().x, 12); // turned
    input.MouseButton(PointerButton::Left, false);
    // The release replaces the direction by a goal: the very tile under the pointer.
    EXPECT_EQ(TakeGoal(), TilePosition(12, 15));
    Frame(1);
    EXPECT_TRUE(TakePath().empty());
}

TEST_F(GameInput, AFingerThatDragsChoosesFromTheMenuAndDoesNotWalk)
{
    input.touchscreenPresent = true;
    for (double seconds : {0.1, 0.4}) // as short as a tap, as long as a hold
    {
        input.TouchChanged(1, TouchPhase::Began, ScreenOf({14, 12}));
        for (float way : {25, 60}) // slowly: the menu opens only on the way
        {
            // Each step is followed by a frame, so the finger also rests at 25 pixels before it
            // goes on to 60. Neither rest may start a walk.
            input.TouchChanged(1, TouchPhase::Moved, ScreenOf({14, 12}) + Vector2(way, 0));
            Frame(seconds);
            EXPECT_FALSE(walking->isWalking());
        }
        input.TouchChanged(1, TouchPhase::Ended, ScreenOf({14, 12}) + Vector2(60, 0));
        EXPECT_TRUE(TakePath().empty());
        Frame(0.5);
    }
}

TEST_F(GameInput, AFingerLeadsToo)
{
    input.touchscreenPresent = true;
    // The finger comes down on the place itself or 30 pixels beside it and slides there; resting
    // afterwards must lead the character in both cases.
    for (float slide : {0, 30}) // before it rests
    {
        const Vector2 place = ScreenOf({14, 12});
        input.TouchChanged(1, TouchPhase::Began, place + Vector2(0, slide));
        input.TouchChanged(1, TouchPhase::Moved, place);
        for (int i = 0; i < 3; i++)
            Frame(0.3);
        EXPECT_TRUE(walking->isWalking()) << slide;
        EXPECT_EQ(self.way.back(), TilePosition(23, 12));
        input.TouchChanged(1, TouchPhase::Ended, place);
        EXPECT_FALSE(walking->isWalking());
        // As with the mouse, letting go shortens the way from the edge to the tile under the
        // finger.
        EXPECT_EQ(self.way.back(), TilePosition(14, 12));
    }
}

TEST_F(GameInput, KeysWalkThreeTilesAheadAndStopAfterOne)
{
    Key("d", true);
    Key("w", true);
    // The presses have sent their orders already. Without this, the check below would find them
    // instead of a repeated one.
    server.messages.clear();
    Frame(0.11);
    EXPECT_TRUE(TakePath().empty()); // the same way isn't told twice
    // Three tiles along both axes from (12, 12), as both keys are down.
    EXPECT_EQ(self.way.back(), TilePosition(15, 15));
    // The remaining key gives a new way at once, three tiles east and none north.
    Key("w", false);
    EXPECT_EQ(TakeGoal(), TilePosition(15, 12));
    Key("d", false);
    // With no key left the way is cut to the next tile, so the character comes to rest on a whole
    // tile.
    EXPECT_EQ(TakePath(), (Path{{12, 12}, {13, 12}}));
    Frame(1);
    EXPECT_TRUE(TakePath().empty());
}

TEST_F(GameInput, AClickEndsTheWalkByKeysAndOneOnAButtonDoesNot)
{
    std::string error;
    auto window = engine::Window::Open({.kind = engine::WindowKind::Offscreen}, error); // for the button
    ASSERT_TRUE(window) << error;
    Key("d", true);
    TakePath();
    // West of the character, while the key leads east, so the goal tells which of the two is
    // obeyed.
    const Vector2 place = ScreenOf({10, 12});
    for (bool onButton : {true, false})
    {
        auto& canvas = engine::NewObject("canvas");
        if (onButton)
        {
            canvas.Add<engine::Canvas>();
            auto& button = engine::NewObject("button", &canvas);
            button.Add<engine::Image>();
            // Large enough to lie under the pointer wherever the tile appears on the screen.
            button.Get<engine::Element>()->size({5000, 5000});
            Frame(0.01);
        }
        input.MouseMoved(place, {1, 0});
        input.MouseButton(PointerButton::Left, true);
        input.MouseButton(PointerButton::Left, false);
        // The button must be gone before the second pass, in which the same click has to reach the
        // ground.
        engine::Destroy(&canvas);
        EXPECT_EQ(walking->isWalking(), onButton);
    }
    EXPECT_EQ(TakeGoal(), TilePosition(10, 12));
    Frame(0.2);
    // The click has taken over from the key, so its release must not send the short way that
    // otherwise stops a walk.
    Key("d", false);
    EXPECT_TRUE(TakePath().empty());
}

TEST_F(GameInput, TheStickSnapsToEightDirectionsAndDashesAtItsEnd)
{
    auto& stick = engine::NewObject("stick").Add<Stick>();
    // About 0.42 from the centre, exactly between two axes: two tiles on each, from (12, 12) to
    // (14, 14).
    stick.direction = {0.3f, 0.3f};
    stick.object().Add<JoystickInput>();
    Frame(0.01);
    EXPECT_EQ(TakeGoal(), TilePosition(14, 14));
    // Pushed to its end, the stick orders a dash before the path, and the goal lies three tiles
    // away instead of two.
    stick.direction = {1, 0};
    Frame(0.11);
    EXPECT_EQ(server.TakeNames(), "PlayerDash FollowPath");
    EXPECT_EQ(self.way.back(), TilePosition(15, 12));
    stick.direction = {0, 0};
    // Letting go leaves one tile to walk, as with the keys.
    Frame(0.11);
    EXPECT_EQ(TakeGoal(), TilePosition(13, 12));
}

TEST_F(GameInput, WheelAndFingersZoomWithoutAJump)
{
    float zoom = viewer->cameraAspectToSizeScaler();
    input.Scrolled({0, 1});
    EXPECT_NEAR(viewer->cameraAspectToSizeScaler(), zoom - 0.55f, 1e-4);
    // Turns the wheel back, so that the pinch starts from the zoom measured above.
    input.Scrolled({0, -1});

    // The second place is taken first, so the first finger of the pinch is the last to come.
    input.touchscreenPresent = true;
    input.TouchChanged(1, TouchPhase::Began, {100, 100});
    input.TouchChanged(2, TouchPhase::Began, {200, 100});
    input.TouchChanged(1, TouchPhase::Ended, {100, 100});
    input.TouchChanged(3, TouchPhase::Began, {800, 100});
    // The distance between the two fingers was 100 and is now 600. The new pair must start afresh,
    // or this difference would count as a pinch.
    EXPECT_NEAR(viewer->cameraAspectToSizeScaler(), zoom, 1e-4);
    // From 600 to 660 pixels apart: 60 pixels zoom as much as one step of the wheel.
    input.TouchChanged(3, TouchPhase::Moved, {860, 100});
    EXPECT_NEAR(viewer->cameraAspectToSizeScaler(), zoom - 0.55f, 1e-4);
}

TEST_F(GameInput, TwoFingersOnlyZoom)
{
    input.touchscreenPresent = true;
    const Vector2 place = ScreenOf({14, 12});
    for (double seconds : {0.05, 0.4}) // as short as a tap, as long as a hold
    {
        input.TouchChanged(1, TouchPhase::Began, place);
        input.TouchChanged(2, TouchPhase::Began, place + Vector2(100, 0));
        Frame(seconds);
        input.TouchChanged(2, TouchPhase::Moved, place + Vector2(200, 0));
        Frame(seconds);
        EXPECT_FALSE(walking->isWalking());
        // The fingers leave one after the other. The one that remains for a moment must not be
        // taken for a tap or a hold.
        input.TouchChanged(1, TouchPhase::Ended, place);
        input.TouchChanged(2, TouchPhase::Ended, place + Vector2(200, 0));
        EXPECT_EQ(TakeGoal(), TilePosition(-1)) << seconds;
    }

    // The second one may come when the first has opened the menu.
    auto& menu = engine::NewObject("menu").Add<Menu>();
    input.TouchChanged(1, TouchPhase::Began, place);
    input.TouchChanged(1, TouchPhase::Moved, place + Vector2(0, 60));
    EXPECT_TRUE(menu.open);
    // The second finger turns the gesture into a zoom, which closes the menu. The first finger's
    // release then has nothing to choose from.
    input.TouchChanged(2, TouchPhase::Began, place + Vector2(100, 0));
    EXPECT_FALSE(menu.open);
    input.TouchChanged(1, TouchPhase::Ended, place + Vector2(0, 60));
    EXPECT_FALSE(menu.chosen);
}

TEST_F(GameInput, WithoutTheFocusTheWorldGetsNoInput)
{
    Key("d", true);
    server.messages.clear();
    walking->OverrideFocus(true);
    Frame(0.5);
    // Whatever the first frame without focus still sends is dropped; from here on there must be
    // silence, even with "d" held and "s" pressed.
    server.messages.clear();
    Frame(0.5);
    Key("s", true);
    EXPECT_TRUE(server.messages.empty());
    walking->OverrideFocus(false);
    Key("a", true);
    EXPECT_FALSE(server.messages.empty());
}

TEST_F(GameInput, ShortcutsAreTheKeysOfThePlayer)
{
    auto& shortcuts = InputShortcutManager::Current();
    // The name is changed on the key itself, so the shortcut has to ask the key and can't use the
    // letter of its own constant W.
    for (int place = 0; place < 256; place++)
        if (input.key(place) && input.key(place)->path() == "keyboard/w")
            input.key(place)->displayName("Z"); // on a French keyboard
    EXPECT_EQ(shortcuts.GetDisplayName(InputShortcutManager::moveInputs::W), "Z");
    EXPECT_EQ(shortcuts.GetDisplayName(InputShortcutManager::moveInputs::A), "A");
    EXPECT_EQ(shortcuts.GetDisplayName(Interaction::InputAction::ContextMenuTop), "F");
    // Here the lookup throws instead of giving an empty name, so a caller can't ask for just any
    // action.
    EXPECT_THROW(shortcuts.GetDisplayName(Interaction::InputAction::CraftingAlternative1), std::out_of_range);
}
