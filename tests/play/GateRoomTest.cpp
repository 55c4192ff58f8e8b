#include "client/core/tools/AppUtils.h"
#include "client/customanim/gateroom/LocalCommandHandler.h"
#include "engine/ui/Text.h"
#include "tests/play/Client.h"

#include <gtest/gtest.h>

TEST(GateRoom, PerformsWhatIsChosenAndAsksNoServer)
{
    Client client;
    auto& runtime = client.program.runtime;
    runtime.LoadScene("gateRoom");
    ASSERT_TRUE(client.Until([&] { return runtime.Find<CustomAnimPlaybackWrapper>() != nullptr; }));
    engine::LogCapture log;
    client.Frames(0.5);
    auto& character = *runtime.Find<CustomAnimPlaybackWrapper>();
    auto shows = [&](std::string_view text)
    {
        bool found = false;
        runtime.sceneRoot().ForEach<engine::Text>(
            engine::Inactive::Leave, [&](engine::Text& shown) { found |= shown.text() == text; });
        return found;
    };
    runtime.Find<InGameCustomAnimUIController>()->animPlayedEvent("wave");
    client.Frames(0.5);
    EXPECT_TRUE(character.isPlaying());
    EXPECT_TRUE(shows("你好！"));
    client.Frames(8);
    EXPECT_FALSE(character.isPlaying());
    EXPECT_FALSE(shows("你好！"));
    for (auto& line : log.lines())
        EXPECT_EQ(line.level, engine::LogLevel::Information) << line.text;

    auto& commands = *runtime.Find<GateRoom::LocalCommandHandler>();
    EXPECT_EQ(engine::NewObject("next").Add<GateRoom::LocalCommandHandler>().id, commands.id + 1);
    EXPECT_TRUE(commands.map && commands.client);
    commands.PlayerMove({});
    commands.PlayerDash(true);
    EXPECT_TRUE(log.Has("Dash not supported in Gate Room"));
    EXPECT_THROW(commands.PlayerSay("hello"), std::logic_error);
}
