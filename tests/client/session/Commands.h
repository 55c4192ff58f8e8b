/*
 * Sets up a character on a small meadow whose commands end in a list that tests can read.
 * CommandHandler writes bytes to Server, which opens them as client messages, and it sets the way
 * of a Walker, the character itself or its mount. Tests write the walker's plain fields to put it
 * in a saddle or in someone's arms, and call Arrive to play the server's part. Commands ties it
 * all together and makes the walker the player's own.
 */
#pragma once

#include "client/contracts/IRidable.h"
#include "client/contracts/IdentifierUtils.h"
#include "client/map/TravellingPath.h"
#include "client/objects/registry/InstanceManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/GameSession.h"
#include "client/services/IOwnCharacter.h"
#include "client/session/CommandHandler.h"
#include "schema/Message.h"
#include "schema/Messages.h"
#include "tests/client/map/FakeView.h"

#include <gtest/gtest.h>

// A character or a mount that walks on a meadow.
struct Walker : FakeView, virtual IOwnCharacter, virtual Data::IRidable
{
    // Has to be set before a way is looked for, since navigationGrid reads it. The fixture does so
    // for its own walker, a test for each further one.
    WorldMap* map = nullptr;
    TravellingPath path{*this};
    bool dead = false, driver = false, passenger = false, held = false;
    std::string work; // a letter for each sign of it
    uint64_t facing = 0;
    std::vector<IObject*> seats;
    TravellingPath::Path way; // the last one that it was sent on

    TilePosition gridPosition() const override { return at; }
    void gridPosition(TilePosition value) override { at = value; }

    engine::Vector2 position2d() const override { return at; }
    void position2d(engine::Vector2 value) override { at = ToTile(value); }
    TilePosition positionOnPath() const override { return at; }
    // Without a path the goal is the tile where it stands.
    TilePosition pathDestPos() const override { return path.GetPathDestPosition().value_or(at); }
    float speed() const override { return 1; }
    void speed(float) override {}
    void visualFlipped(bool) override {}
    bool moveInWater() const override { return false; }
    bool moveInLowAir() const override { return false; }
    const Map::IWeightedGraph* navigationGrid() const override { return map->landNavigationGrid(); }
    uint16_t SetPathToDest(TravellingPath::Path way, bool interrupted) override
    {
        // Each way gets the next id, so the first walk has 1; after 65535 the cast wraps around to
        // 0.
        path.currentPathId(uint16_t(path.currentPathId() + 1));
        path.SetSpeed(1);
        // Copied before the move below, which would leave nothing to keep. The parameter hides the
        // field, hence this.
        this->way = way;
        path.SetPathToDest(std::move(way), interrupted);
        return path.currentPathId();
    }
    uint16_t currentPathId() const override { return path.currentPathId(); }
    bool isMoving() const override { return path.isMoving(); }
    bool isDashing() const override { return false; }
    engine::SceneObject* transform() const override { return &object(); }
    int8_t faceDirOverride() const override { return 0; }
    void faceDirOverride(int8_t) override {}
    // Not the opposite of isMoving: a path can be over here while the server hasn't confirmed it
    // yet, and commands wait for both.
    bool arrivedDestOnServer() const override { return path.currPathDoneOnServer(); }

    bool isDead() const override { return dead; }
    bool isMountedAsDriver() const override { return driver; }
    bool isMountedAsPassenger() const override { return passenger; }
    bool isHeldByOther() const override { return held; }
    // An action that is seen through reads like "..!", with the mark at its last step.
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
        // The path is cleared first, so the walker stands still here as well. The report then
        // carries the current path id, which marks the last way as done on the server.
        path.ClearPath();
        path.UpdatePath(IdentifierUtils::Encode(at), true, path.currentPathId(), {}, 1, false);
    }
};

// Takes the place of the connection and keeps what would have been sent, oldest first.
struct Server : engine::Component, virtual IRemoteIOHandle
{
    std::vector<std::shared_ptr<const zell::ClientMsg>> messages;

    void SetRecvServerMsgCB(RecvServerMsgCB) override {}
    void SetCloseCB(CloseCB) override {}
    void OutputBytes(std::vector<uint8_t> bytes) override
    {
        // Opened as soon as it is written, so a malformed message fails in the test whose command
        // made it. ASSERT_TRUE needs a function that returns void, as this one does.
        messages.push_back(schema::OpenClientMessage(bytes));
        ASSERT_TRUE(messages.back());
    }
    void CloseConnection() override {}
    void StartKeepAlive() override {}
    int avgRttMs() const override { return 40; }
    int latestRttMs() const override { return 50; }

    // The names in the order of sending, with spaces between, such as "PlayerSay Suspend Revive",
    // or an empty string if nothing was sent. The exchange empties the list, so the same message
    // isn't reported twice.
    std::string TakeNames()
    {
        std::string names;
        for (const auto& message : std::exchange(messages, {}))
            names += std::string(names.empty() ? "" : " ") + zell::clientmsg::EnumNameMessage(message->msg_type());
        return names;
    }
};

// A character of its own on a small meadow, and what its player tells the server.
struct Commands : testing::Test
{
    static constexpr uint64_t selfId = 7;

    // Members are built from top to bottom, so the runtime is there before the first object is
    // made. The order counts further down too, where later members use commands.
    engine::Runtime runtime;
    Game::InstanceManager& instances = engine::NewObject("instances").Add<Game::InstanceManager>();
    Game::PlayerManager& players = engine::NewObject("players").Add<Game::PlayerManager>();
    WorldMap& map = engine::NewObject("map").Add<WorldMap>();
    Server& server = engine::NewObject("server").Add<Server>();
    Protocol::Command::CommandHandler& commands =
        engine::NewObject("commands").Add<Protocol::Command::CommandHandler>();
    GameSession& session = engine::NewObject("session").Add<GameSession>();
    Walker& self = engine::NewObject("self").Add<Walker>();
    std::vector<float> progress;
    // Declared after progress, so it ends first and no event can reach a list that is gone.
    engine::Connection listening = commands.delayInProgress.Add([this](float value) { progress.push_back(value); });

    Commands()
    {
        // All bits set, in each of the four arguments, makes the block open ground on which ways
        // can be found.
        const std::vector<uint8_t> open(8, 0xFF);
        map.passGrid().UpdateBlock({0, 0}, open, open, open, open);
        self.map = &map;
        session.commands = &commands;
        commands.SetIOHandle(&server);
        // The handler finds the character through these two: the instance under its id, and the id
        // as the player's own. Take the instance away and commands in the world send nothing.
        instances.AddInstance(selfId, self);
        players.SetSelfInstanceId(selfId);
    }
    // Expects that exactly one message was sent, and that it is a FollowPath. The result points
    // into last, so it is good until the next call, which replaces that message.
    const zell::clientmsg::FollowPath& TakeWalk()
    {
        EXPECT_EQ(server.messages.size(), 1u);
        last = std::exchange(server.messages, {}).back();
        return *last->msg_as_FollowPath();
    }
    // Owns the message that TakeWalk handed out, as the list no longer does.
    std::shared_ptr<const zell::ClientMsg> last;
};
