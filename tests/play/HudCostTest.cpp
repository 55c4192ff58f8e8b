#include "client/hud/menu/WorldMenu.h"
#include "client/interaction/GameUi.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/IClientCmdHandler.h"
#include "engine/draw/Graphics.h"
#include "engine/ui/Layout.h"
#include "tests/engine/ui/Allocations.h"
#include "tests/play/Client.h"

#include <gtest/gtest.h>

// What the interface costs while much is going on: few draw calls, and nothing when nothing has changed.
TEST(HudCost, IsSmallInTheBusiestView)
{
    MemoryServer server(PracticeSettings());
    Client client;
    client.program.ui.reset();
    client.program.ui = std::make_unique<engine::Ui>(client.program.input); // draws, unlike that of other tests
    client.Enter(server);
    ASSERT_TRUE(client.UntilJoined());
    auto& people = Game::PlayerManager::Current();
    auto& commands = *client.program.runtime.Find<IClientCmdHandler>();
    for (const char* wish : {"alone", "year 1000", "wound", "food 0", "warmth -40", "give basket:berries*3+stone"})
        commands.ConsoleCommand(wish);
    ASSERT_TRUE(client.Until([&] { return people.selfPlayer()->heldObject(); }));
    GameUi<WorldMenu>()->helpMode(true);
    for (const char* line : {"one", "two"})
        people.onSaid(*people.selfPlayer(), line);
    client.Frames(1);
    engine::Graphics::ResetCounters();
    client.Frames(0.01);
    EXPECT_GT(engine::Graphics::drawCalls(), 0);
    EXPECT_LT(engine::Graphics::drawCalls(), 30);
    RecordProperty("draw_calls", engine::Graphics::drawCalls());

    // Once the server has no more news, nothing happens but that a few clocks are looked at each second.
    commands.ConsoleCommand("/exec refill");
    client.Frames(0.1);
    server.Behave({.stall = true});
    for (int i = 0; i < 150; i++) // until the last bar has come to rest
        client.program.runtime.Frame(0.1);
    int busy = 0;
    constexpr int frames = 60;
    for (int i = 0; i < frames; i++)
    {
        const int64_t allocated = allocations(), arranged = engine::Layout::arranged();
        client.program.runtime.Frame(1.0 / frames);
        busy += allocations() > allocated || engine::Layout::arranged() > arranged;
    }
    EXPECT_LT(busy, 6);
}
