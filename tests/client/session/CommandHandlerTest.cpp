/*
 * Gives commands as a player would and reads which messages reach the fake server. Actions in the
 * world wait until whoever carries the character stands still, a timed action reports its progress
 * frame by frame, and a move goes out at once and drops what was pending. Frames pass when a test
 * calls runtime.Frame. TakeNames and TakeWalk empty the list of messages, so a check sees what was
 * sent since it was last emptied.
 */
#include "client/core/definitions/TechNodeDef.h"
#include "client/services/PlayerReport.h"
#include "engine/draw/Picture.h"
#include "tests/client/session/Commands.h"

using Dismount = IClientCmdHandler::Dismount;
using Path = std::vector<TilePosition>;

TEST_F(Commands, WaitUntilTheCharacterStandsStill)
{
    // The character stands still, so this goes out at once, without a frame.
    commands.PlayerPickUp(5);
    EXPECT_EQ(server.TakeNames(), "PlayerPickUp");

    commands.PlayerMove({3, 0}, ENeighbourGrid::None, Dismount::No);
    EXPECT_EQ(server.TakeNames(), "FollowPath");
    commands.PlayerPickUp(5);
    runtime.Frame(0.1);
    self.path.ClearPath(); // here, but not yet for the server
    runtime.Frame(0.1);
    EXPECT_TRUE(commands.commandPending());
    EXPECT_EQ(server.TakeNames(), "");
    // Now the server has confirmed the end of the path too, and the next frame sends the command
    // that waited.
    self.Arrive();
    runtime.Frame(0.1);
    EXPECT_EQ(server.TakeNames(), "PlayerPickUp");
    EXPECT_FALSE(commands.commandPending());
}

TEST_F(Commands, AnActionTakesItsTime)
{
    commands.PlayerAction(3, 9, 1);
    runtime.Frame(0.25);
    commands.PlayerAction(4, 9, 1); // the same thing again: goes on
    runtime.Frame(0.25);
    // Progress is the share of the time that has passed: 0.25 of 1, then 0.5. Had the second call
    // begun anew, it would be 0.25 twice.
    EXPECT_EQ(progress, (std::vector<float>{0.25f, 0.5f}));
    EXPECT_EQ(self.work, "..");
    EXPECT_EQ(self.facing, 9u);
    runtime.Frame(0.5);
    EXPECT_EQ(progress.back(), 1);
    EXPECT_EQ(self.work.back(), '!');
    ASSERT_EQ(server.messages.size(), 1u);
    // The type of the first call is sent; the repeat with type 4 didn't replace it.
    EXPECT_EQ(server.messages[0]->msg_as_PlayerAction()->type(), 3);
    EXPECT_EQ(server.messages[0]->msg_as_PlayerAction()->target_id(), 9u);

    server.messages.clear();
    commands.PlayerAction(3, 9, 1);
    runtime.Frame(0.75);
    commands.PlayerAction(3, 10, 1); // something else: begins anew
    // Counted from the new target's start this is 0.5. Had the 0.75 been kept, the action would
    // have ended here and been sent.
    runtime.Frame(0.5);
    EXPECT_EQ(progress.back(), 0.5f);
    // A move gives up the running action: progress is set back to 0, and the action isn't sent
    // later.
    commands.PlayerMove({3, 0}, ENeighbourGrid::None, Dismount::No);
    EXPECT_EQ(progress.back(), 0);
    EXPECT_FALSE(commands.commandPending());
    EXPECT_EQ(server.TakeNames(), "FollowPath");
}

TEST_F(Commands, SuspendedOrWithoutACharacterNothingHappensInTheWorld)
{
    commands.PlayerAction(3, 9, 1);
    commands.suspendAction(true);
    // Suspending drops the action that had begun, and the 0 clears its progress on the screen.
    EXPECT_EQ(progress, std::vector<float>{0});
    commands.PlayerPickUp(5);
    commands.PlayerMove({3, 0}, ENeighbourGrid::None, Dismount::No);
    commands.PlayerMove({{0, 0}, {1, 0}});
    commands.PlayerSwapHands();
    commands.PlayerWear(1);
    runtime.Frame(0.1);
    EXPECT_EQ(server.TakeNames(), "");
    // Speaking, suspending and reviving don't act through the character in the world, so they pass
    // even now.
    commands.PlayerSay("救命");
    commands.PlayerSuspend(true);
    commands.PlayerRevive(ERequestCostType::AdWatched);
    EXPECT_EQ(server.TakeNames(), "PlayerSay Suspend Revive");

    commands.suspendAction(false);
    instances.RemoveInstance(selfId);
    commands.PlayerPickUp(5);
    commands.PlayerMove({3, 0}, ENeighbourGrid::None, Dismount::No);
    commands.PlayerMove({{0, 0}, {1, 0}});
    runtime.Frame(0.1);
    EXPECT_EQ(server.TakeNames(), "");

    // Without a connection a command must pass quietly, and the round trip reads as the largest
    // 32-bit int instead of the server's 40.
    commands.SetIOHandle(nullptr);
    commands.PlayerSay("?");
    EXPECT_EQ(commands.avgRttMs(), 2147483647);
}

TEST_F(Commands, MoveWhoeverCarriesTheCharacter)
{
    // The goal is rounded to the tile (2, 2).
    commands.PlayerMove({2.4f, 1.5f}, ENeighbourGrid::None, Dismount::No);
    const auto& walk = TakeWalk();
    EXPECT_EQ(walk.path_id(), 1);
    EXPECT_EQ(walk.path()->size(), 3); // (0,0), (1,1), (2,2)
    // Two diagonal steps, code 7 each, with the first in the lowest three bits.
    EXPECT_EQ(walk.path()->deltas()->Get(0), 7 | 7 << 3);
    self.Arrive();
    commands.PlayerMove({0, 0}, ENeighbourGrid::None, Dismount::No); // there already
    EXPECT_EQ(server.TakeNames(), "");

    Walker& horse = engine::NewObject("horse").Add<Walker>();
    horse.map = &map;
    horse.at = {4, 4};
    self.parent(&horse);
    self.driver = true;
    commands.PlayerMove({6, 4}, ENeighbourGrid::None, Dismount::No);
    // The way starts at the horse's tile, not at the rider's, and it is the horse that moves.
    EXPECT_EQ(TakeWalk().path()->start()->x(), 4);
    EXPECT_TRUE(horse.isMoving());
    commands.PlayerPickUp(5);
    EXPECT_TRUE(commands.commandPending()); // until the horse stands still
    EXPECT_FALSE(self.isMoving());

    self.driver = false;
    self.passenger = true;
    // A passenger can't steer, so a move without Dismount::Yes sends nothing.
    commands.PlayerMove({6, 4}, ENeighbourGrid::None, Dismount::No);
    EXPECT_EQ(server.TakeNames(), "");
    commands.PlayerMove({1, 0}, ENeighbourGrid::None, Dismount::Yes);
    const auto& dismount = TakeWalk();
    EXPECT_TRUE(dismount.dismount());
    EXPECT_EQ(dismount.path_id(), self.currentPathId());

    self.passenger = false;
    self.held = true;
    // Whoever is held gets down even with Dismount::No. The message has a single tile and path id
    // 0, as no walk of its own begins.
    commands.PlayerMove({5, 5}, ENeighbourGrid::None, Dismount::No);
    const auto& leave = TakeWalk();
    EXPECT_TRUE(leave.dismount());
    EXPECT_EQ(leave.path_id(), 0);
    EXPECT_EQ(leave.path()->size(), 1);
    // A way given tile by tile needs at least one step; the start alone is refused.
    EXPECT_THROW(commands.PlayerMove({{0, 0}}), std::invalid_argument);
}

TEST_F(Commands, LeaveOutWhatIsEmpty)
{
    commands.PlayerJoin("token", "");
    commands.PlayerNameSelf("小明", "", "");
    commands.PlayerNameChild(8, "Ada", "");
    // Quitting sends a PlayerSay before the Quit, so four calls make five messages.
    commands.PlayerQuit();
    ASSERT_EQ(server.messages.size(), 5u);
    // An empty text is left out of the message, so the field is null and not a string of length 0.
    EXPECT_EQ(server.messages[0]->msg_as_Join()->extra(), nullptr);
    EXPECT_NEAR(double(server.messages[0]->msg_as_Join()->timestamp()), double(time(nullptr)), 5);
    // Two characters of three UTF-8 bytes each.
    EXPECT_EQ(server.messages[1]->msg_as_PlayerName()->first_name()->size(), 6u);
    EXPECT_EQ(server.messages[1]->msg_as_PlayerName()->last_name(), nullptr);
    EXPECT_NE(server.messages[4]->msg_as_Quit()->uid(), nullptr);
    EXPECT_EQ(server.TakeNames(), "Join PlayerName PlayerName PlayerSay Quit");

    commands.PlayerReport({.type = "object", .posX = 3, .screenshot = std::make_shared<engine::Picture>(4, 4)});
    const auto* report = server.messages[0]->msg_as_PlayerReport();
    EXPECT_EQ(report->pos()->x(), 3);
    EXPECT_EQ(report->reason(), nullptr);
    EXPECT_EQ(report->screenshot()->Get(0), 0xFF); // a JPEG
    // The message has no value for this level, so the command throws instead of sending another
    // one.
    EXPECT_THROW(commands.PlayerSelectTechNode({TechLevel::bonus_age, "x", 0, {}, {}}), std::out_of_range);
}
