#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/panels/SlideoutViewController.h"
#include "client/services/IClientCmdHandler.h"
#include "tests/play/FrontTest.h"

// From part to part of the tutorial, with the rewards, and back to the lobby.
TEST_F(FrontTest, TheTutorialLeadsFromPartToPart)
{
    Begin();
    SignIn();
    Press("play");
    Press("tribe_-1/play");
    auto finishPart = [&](const std::string& part)
    {
        ASSERT_TRUE(client.UntilJoined());
        EXPECT_EQ(GameServerManager::Current().selected->joinToken, part);
        client.program.runtime.Find<IClientCmdHandler>()->ConsoleCommand("accomplish");
    };
    auto claim = [&]
    {
        ASSERT_TRUE(
            client.Until([&] { return Shows("领取") && Find("gauge")->Get<engine::Button>()->interactable(); }));
        Press("gauge");
    };
    // The guidepost of the first part opens the page of the help that says what to do, and then the next.
    ASSERT_TRUE(client.UntilJoined());
    auto page = [&](const char* name)
    { return client.Until([&] { return Find(name) && Find(name)->activeInTree(); }); };
    EXPECT_TRUE(page("controls/ControlsHelp/book/pages/Move"));
    auto& self = *Game::PlayerManager::Current().selfPlayer();
    client.program.runtime.Find<IClientCmdHandler>()->PlayerMove(
        self.gridPosition() + TilePosition(3, 0), ENeighbourGrid::All, IClientCmdHandler::Dismount::No);
    EXPECT_TRUE(page("controls/ControlsHelp/book/pages/Act"));

    // Who has read it isn't told again with every step.
    auto& panels = SlideoutViewController::Current();
    panels.Hide();
    client.program.runtime.Find<IClientCmdHandler>()->PlayerMove(
        self.gridPosition() + TilePosition(2, 0), ENeighbourGrid::All, IClientCmdHandler::Dismount::No);
    const TilePosition before = self.gridPosition();
    EXPECT_TRUE(client.Until([&] { return self.gridPosition() != before; }));
    client.Frames(0.2);
    EXPECT_FALSE(panels.isOpen());

    // What one has done before its lesson needn't be done again.
    auto& commands = *client.program.runtime.Find<IClientCmdHandler>();
    commands.ConsoleCommand("give berries*2");
    ASSERT_TRUE(client.Until([&] { return self.heldObject(); }));
    const uint64_t berries = self.heldObject()->instanceId();
    commands.PlayerEat(berries, self.instanceId());
    commands.PlayerDrop(self.gridPosition(), berries);
    ASSERT_TRUE(client.Until([&] { return !self.heldObject(); }));
    commands.PlayerPickUp(berries);
    EXPECT_TRUE(page("controls/ControlsHelp/book/pages/Speak"));

    finishPart("tutorial_basics"); // done before, so it pays nothing
    ASSERT_TRUE(client.Until([&] { return Shows("要继续下一个教程吗？"); }));
    EXPECT_FALSE(Find("gauge"));
    Press("continue");
    ASSERT_TRUE(client.Until([&] { return !Find("continue"); }));

    finishPart("tutorial_fire");
    claim();
    Press("continue");
    ASSERT_TRUE(client.Until([&] { return !Find("continue"); }));

    finishPart("tutorial_family");
    claim();
    ASSERT_TRUE(client.Until([&] { return Shows("恭喜"); }));
    EXPECT_FALSE(Find("continue")->active());
    Press("return");
    ASSERT_TRUE(UntilIn("tempLobby"));
    EXPECT_TRUE(client.Until([&] { return Shows("270"); })) << "both rewards are kept";
}
