#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "tests/play/Client.h"

#include <gtest/gtest.h>

// The first walk, with the keys of the game and a server that has the last word.
struct Walk : testing::Test
{
    MemoryServer server{PracticeSettings()};
    Client client;

    void SetUp() override
    {
        client.Enter(server);
        ASSERT_TRUE(client.UntilJoined());
    }
    HumanoidController& self() { return *Game::PlayerManager::Current().selfPlayer(); }
};

TEST_F(Walk, KeysWalkAndTheServerAgrees)
{
    TilePosition start = self().gridPosition();
    float last = self().position().x, stepBack = 0;
    auto watch = [&]
    {
        stepBack = std::max(stepBack, self().position().x - last);
        last = self().position().x;
    };
    client.Key("keyboard/a", true);
    EXPECT_TRUE(client.Until(
        [&]
        {
            watch();
            return self().gridPosition().x <= start.x - 6;
        }));
    client.Key("keyboard/a", false);
    EXPECT_TRUE(client.Until(
        [&]
        {
            watch();
            return !self().isMoving() && self().arrivedDestOnServer();
        }));
    EXPECT_LT(stepBack, 0.01f); // the server's reports never pull the character back

    // Whoever joins again is told where the server has him.
    TilePosition end = self().gridPosition();
    client.session()->RestartThisGame();
    ASSERT_TRUE(client.Until([&] { return client.scenes.size() > 1; }));
    ASSERT_TRUE(client.UntilJoined());
    EXPECT_EQ(self().gridPosition(), end);
}

TEST_F(Walk, NeverLeadsThroughObstacles)
{
    const WorldMap& map = *self().worldMap();
    TilePosition obstacle = self().gridPosition(); // the next thing in the way to the east
    while (map.IsTilePassable(obstacle))
        obstacle.x++;
    client.Key("keyboard/d", true);
    bool crossed = false;
    EXPECT_TRUE(client.Until(
        [&]
        {
            crossed |= !map.IsTilePassable(self().gridPosition());
            return self().gridPosition().x > obstacle.x + 1; // it went around
        }));
    EXPECT_FALSE(crossed);
}
