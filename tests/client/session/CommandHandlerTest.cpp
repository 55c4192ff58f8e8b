#include "client/session/CommandHandler.h"
#include "client/contracts/IOwnCharacter.h"
#include "client/contracts/IRidable.h"
#include "client/contracts/IdentifierUtils.h"
#include "client/contracts/PlayerReport.h"
#include "client/core/InstanceManager.h"
#include "client/core/PlayerManager.h"
#include "client/core/definitions/TechNodeDef.h"
#include "client/map/TravellingPath.h"
#include "engine/draw/Picture.h"
#include "schema/Message.h"
#include "schema/Messages.h"
#include "tests/client/map/FakeView.h"

#include <gtest/gtest.h>

using Dismount = IClientCmdHandler::Dismount;
using Path = std::vector<TilePosition>;

namespace
{

// A character or a mount that walks on a meadow.
struct Walker : FakeView, virtual IOwnCharacter, virtual Data::IRidable
{
    WorldMap* map = nullptr;
    TravellingPath path{*this};
    bool dead = false, driver = false, passenger = false, held = false;
    std::string work; // a letter for each sign of it
    uint64_t facing = 0;
    std::vector<IObject*> seats;

    TilePosition gridPosition() const override { return at; }
    void gridPosition(TilePosition value) override { at = value; }
    WorldMap* worldMap() const override { return map; }
    HumanoidController& controller() override { return reinterpret_cast<HumanoidController&>(*this); } // never used
    void SetCurrentAge(int) override {}

    engine::Vector2 position2d() const override { return at; }
    void position2d(engine::Vector2 value) override { at = ToTile(value); }
    TilePosition positionOnPath() const override { return at; }
    TilePosition pathDestPos() const override { return path.GetPathDestPosition().value_or(at); }
    float speed() const override { return 1; }
    void speed(float) override {}
    void visualFlipped(bool) override {}
    bool moveInWater() const override { return false; }
    bool moveInLowAir() const override { return false; }
    const Map::IWeightedGraph* navigationGrid() const override { return map->landNavigationGrid(); }
    uint16_t SetPathToDest(Path way, bool interrupted) override
    {
        path.currentPathId(uint16_t(path.currentPathId() + 1));
        path.SetSpeed(1);
        path.SetPathToDest(std::move(way), interrupted);
        return path.currentPathId();
    }
    uint16_t currentPathId() const override { return path.currentPathId(); }
    bool isMoving() const override { return path.isMoving(); }
    bool isDashing() const override { return false; }
    engine::SceneObject* transform() const override { return &object(); }
    int8_t faceDirOverride() const override { return 0; }
    void faceDirOverride(int8_t) override {}
    bool arrivedDestOnServer() const override { return path.currPathDoneOnServer(); }

    bool isDead() const override { return dead; }
    bool isMountedAsDriver() const override { return driver; }
    bool isMountedAsPassenger() const override { return passenger; }
    bool isHeldByOther() const override { return held; }
    void selfPerformedAction(bool last) override { work += last ? '!' : '.'; }
    void AdjustFacingDirection(uint64_t targetId) override { facing = targetId; }

    bool ridable() const override { return true; }
    int numRidingSlots() const override { return 1; }
    ITraveller& trav() override { return *this; }
    const std::vector<IObject*>& riders() const override { return seats; }
    bool hasEmptyRidingSlot() const override { return true; }
    bool hideRidersBacklegs() const override { return true; }

    // The server has seen it come to rest here.
    void Arrive()
    {
        path.ClearPath();
        path.UpdatePath(IdentifierUtils::Encode(at), true, path.currentPathId(), {}, 1, false);
    }
};

struct Server : engine::Component, virtual IRemoteIOHandle
{
    std::vector<std::shared_ptr<const zell::ClientMsg>> messages;

    void SetRecvServerMsgCB(RecvServerMsgCB) override {}
    void SetCloseCB(CloseCB) override {}
    void OutputBytes(std::vector<uint8_t> bytes) override
    {
        messages.push_back(schema::OpenClientMessage(bytes));
        ASSERT_TRUE(messages.back());
    }
    void CloseConnection() override {}
    void StartKeepAlive() override {}
    int avgRttMs() const override { return 40; }
    int latestRttMs() const override { return 50; }

    std::string TakeNames()
    {
        std::string names;
        for (const auto& message : std::exchange(messages, {}))
            names += std::string(names.empty() ? "" : " ") + zell::clientmsg::EnumNameMessage(message->msg_type());
        return names;
    }
};

struct Commands : testing::Test
{
    static constexpr uint64_t selfId = 7;

    engine::Runtime runtime;
    Game::InstanceManager& instances = engine::NewObject("instances").Add<Game::InstanceManager>();
    Game::PlayerManager& players = engine::NewObject("players").Add<Game::PlayerManager>();
    WorldMap& map = engine::NewObject("map").Add<WorldMap>();
    Server& server = engine::NewObject("server").Add<Server>();
    Protocol::Command::CommandHandler& commands =
        engine::NewObject("commands").Add<Protocol::Command::CommandHandler>();
    Walker& self = engine::NewObject("self").Add<Walker>();
    std::vector<float> progress;
    engine::Connection listening = commands.delayInProgress.Add([this](float value) { progress.push_back(value); });

    Commands()
    {
        const std::vector<uint8_t> open(8, 0xFF);
        map.passGrid().UpdateBlock({0, 0}, open, open, open, open);
        self.map = &map;
        commands.Init(server);
        instances.AddInstance(selfId, self);
        players.SetSelfInstanceId(selfId);
    }
    const zell::clientmsg::FollowPath& TakeWalk()
    {
        EXPECT_EQ(server.messages.size(), 1u);
        last = std::exchange(server.messages, {}).back();
        return *last->msg_as_FollowPath();
    }
    std::shared_ptr<const zell::ClientMsg> last;
};

} // namespace

TEST_F(Commands, WaitUntilTheCharacterStandsStill)
{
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
    EXPECT_EQ(progress, (std::vector<float>{0.25f, 0.5f}));
    EXPECT_EQ(self.work, "..");
    EXPECT_EQ(self.facing, 9u);
    runtime.Frame(0.5);
    EXPECT_EQ(progress.back(), 1);
    EXPECT_EQ(self.work.back(), '!');
    ASSERT_EQ(server.messages.size(), 1u);
    EXPECT_EQ(server.messages[0]->msg_as_PlayerAction()->type(), 3);
    EXPECT_EQ(server.messages[0]->msg_as_PlayerAction()->target_id(), 9u);

    server.messages.clear();
    commands.PlayerAction(3, 9, 1);
    runtime.Frame(0.75);
    commands.PlayerAction(3, 10, 1); // something else: begins anew
    runtime.Frame(0.5);
    EXPECT_EQ(progress.back(), 0.5f);
    commands.PlayerMove({3, 0}, ENeighbourGrid::None, Dismount::No);
    EXPECT_EQ(progress.back(), 0);
    EXPECT_FALSE(commands.commandPending());
    EXPECT_EQ(server.TakeNames(), "FollowPath");
}

TEST_F(Commands, SuspendedOrWithoutACharacterNothingHappensInTheWorld)
{
    commands.PlayerAction(3, 9, 1);
    commands.suspendAction(true);
    EXPECT_EQ(progress, std::vector<float>{0});
    commands.PlayerPickUp(5);
    commands.PlayerMove({3, 0}, ENeighbourGrid::None, Dismount::No);
    commands.PlayerMove({{0, 0}, {1, 0}});
    commands.PlayerSwapHands();
    commands.PlayerWear(1);
    runtime.Frame(0.1);
    EXPECT_EQ(server.TakeNames(), "");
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

    commands.SetIOHandle(nullptr);
    commands.PlayerSay("?");
    EXPECT_EQ(commands.avgRttMs(), 2147483647);
}

TEST_F(Commands, MoveWhoeverCarriesTheCharacter)
{
    commands.PlayerMove({2.4f, 1.5f}, ENeighbourGrid::None, Dismount::No);
    const auto& walk = TakeWalk();
    EXPECT_EQ(walk.path_id(), 1);
    EXPECT_EQ(walk.path()->size(), 3); // (0,0), (1,1), (2,2)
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
    EXPECT_EQ(TakeWalk().path()->start()->x(), 4);
    EXPECT_TRUE(horse.isMoving());
    commands.PlayerPickUp(5);
    EXPECT_TRUE(commands.commandPending()); // until the horse stands still
    EXPECT_FALSE(self.isMoving());

    self.driver = false;
    self.passenger = true;
    commands.PlayerMove({6, 4}, ENeighbourGrid::None, Dismount::No);
    EXPECT_EQ(server.TakeNames(), "");
    commands.PlayerMove({1, 0}, ENeighbourGrid::None, Dismount::Yes);
    const auto& dismount = TakeWalk();
    EXPECT_TRUE(dismount.dismount());
    EXPECT_EQ(dismount.path_id(), self.currentPathId());

    self.passenger = false;
    self.held = true;
    commands.PlayerMove({5, 5}, ENeighbourGrid::None, Dismount::No);
    const auto& leave = TakeWalk();
    EXPECT_TRUE(leave.dismount());
    EXPECT_EQ(leave.path_id(), 0);
    EXPECT_EQ(leave.path()->size(), 1);
    EXPECT_THROW(commands.PlayerMove({{0, 0}}), std::invalid_argument);
}

TEST_F(Commands, LeaveOutWhatIsEmpty)
{
    commands.PlayerJoin("token", "");
    commands.PlayerNameSelf("小明", "", "");
    commands.PlayerNameChild(8, "Ada", "");
    commands.PlayerQuit();
    ASSERT_EQ(server.messages.size(), 5u);
    EXPECT_EQ(server.messages[0]->msg_as_Join()->extra(), nullptr);
    EXPECT_NEAR(double(server.messages[0]->msg_as_Join()->timestamp()), double(time(nullptr)), 5);
    EXPECT_EQ(server.messages[1]->msg_as_PlayerName()->first_name()->size(), 6u);
    EXPECT_EQ(server.messages[1]->msg_as_PlayerName()->last_name(), nullptr);
    EXPECT_NE(server.messages[4]->msg_as_Quit()->uid(), nullptr);
    EXPECT_EQ(server.TakeNames(), "Join PlayerName PlayerName PlayerSay Quit");

    commands.PlayerReport({.type = "object", .posX = 3, .screenshot = std::make_shared<engine::Picture>(4, 4)});
    const auto* report = server.messages[0]->msg_as_PlayerReport();
    EXPECT_EQ(report->pos()->x(), 3);
    EXPECT_EQ(report->reason(), nullptr);
    EXPECT_EQ(report->screenshot()->Get(0), 0xFF); // a JPEG
    EXPECT_THROW(commands.PlayerSelectTechNode({TechLevel::bonus_age, "x", 0, {}, {}}), std::out_of_range);
}
