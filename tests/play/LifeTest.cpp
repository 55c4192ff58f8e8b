/*
 * Plays short lives on a practice server and compares what the services, the player's character
 * and the printed or displayed text say about them. Commands go out through the client and their
 * results are awaited with Until, as they come back only some frames later. The first test follows
 * a life to the death scene, the second earns a reward and claims it.
 */
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/session/LifePrinter.h"
#include "client/session/services/GameServices.h"
#include "tests/play/FrontTest.h"

using namespace Game::Services;
using Game::ServiceLocator;
using testing::HasSubstr;

// One life with a name, a word, a meal and an end, as the services and the printed lines tell it.
TEST(Life, IsToldAsItHappens)
{
    MemoryServer server(PracticeSettings());
    Client client;
    // The printer and the capture must both be in place before the client enters, or the line
    // about the birth would be missed.
    LifePrinter::Install();
    testing::internal::CaptureStdout();
    client.Enter(server);
    ASSERT_TRUE(client.UntilJoined());

    EXPECT_EQ(ServiceLocator::Get<ITribeService>()->TribeName(), "练习部落");
    EXPECT_TRUE(ServiceLocator::Get<ITechnologyService>()->techNodeDefBank());
    EXPECT_EQ(ServiceLocator::Get<IPlayerService>()->soulPoints(), 100);
    EXPECT_EQ(ServiceLocator::Get<IGroupChatService>()->liveMembers().size(), 1u);
    EXPECT_TRUE(ServiceLocator::Get<IMissionService>()->FindById(1));

    auto& self = *Game::PlayerManager::Current().selfPlayer();
    auto& commands = *client.program.runtime.Find<IClientCmdHandler>();
    commands.PlayerNameSelf("Ann", "Lee", "hello there");
    commands.ConsoleCommand("give bread");
    EXPECT_TRUE(client.Until([&] { return self.heldObject(); }));
    // The name isn't awaited by itself: it was sent before the wish for bread, so it is expected
    // to be there once the bread is.
    EXPECT_EQ(self.givenName(), "Ann");
    commands.PlayerEat(self.heldObject()->instanceId(), self.instanceId());
    EXPECT_TRUE(client.Until([&] { return !self.heldObject(); }));

    client.session()->QuitSession();
    EXPECT_EQ(client.UntilNextScene(), "death");
    client.Frames(0.1);
    // This ends the capture, so it has to come after the frames in which the last lines are
    // printed.
    std::string told = testing::internal::GetCapturedStdout();
    // Each text only has to occur somewhere; their order isn't checked.
    for (const char* line : {"You are born", "writes: hello there", "You taste 面包", "You die", "The life is over"})
        EXPECT_THAT(told, HasSubstr(line));
}

TEST_F(FrontTest, SomebodyWhoHasLivedLongEnoughClaimsAReward)
{
    client.Enter(servers.island, "practice", "owner");
    ASSERT_TRUE(client.UntilJoined());
    auto& player = *Game::ServiceLocator::Get<Game::Services::IPlayerService>();
    // Taken before the claim, so the test depends on the gain of 5 and not on what the account
    // starts with.
    const int before = player.soulPoints();
    EXPECT_EQ(Read("reward/claim"), "");
    client.program.runtime.Find<IClientCmdHandler>()->ConsoleCommand("age 25");
    // The button is pressed only once it shows the reward, as it is still empty when the life
    // begins.
    ASSERT_TRUE(client.Until([&] { return Read("reward/claim") == "+5"; }));
    Press("reward/claim");
    EXPECT_TRUE(client.Until([&] { return Read("reward/claim").empty(); }));
    EXPECT_TRUE(client.Until([&] { return player.soulPoints() == before + 5; }));
}
