/*
 * Drives the gate room scene from inside a client, without setting up a server. Each test loads
 * the scene by name and steps the client until a component it needs can be found. It then raises
 * the list's event, clicks a button or calls GoBack, lets some frames pass and looks at what the
 * scene shows.
 */
#include "client/core/tools/AppUtils.h"
#include "client/customanim/gateroom/LocalCommandHandler.h"
#include "client/hud/speech/TypedTextController.h"
#include "client/lobby/GoBack.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "tests/play/Client.h"

#include <gtest/gtest.h>

TEST(GateRoom, PerformsWhatIsChosenAndAsksNoServer)
{
    Client client;
    auto& runtime = client.program.runtime;
    runtime.LoadScene("gateRoom");
    ASSERT_TRUE(client.Until([&] { return runtime.Find<CustomAnimPlaybackWrapper>() != nullptr; }));
    // The capture starts once the scene is up, so what was logged while loading doesn't count in
    // the check of levels below.
    engine::LogCapture log;
    client.Frames(0.5);
    auto& character = *runtime.Find<CustomAnimPlaybackWrapper>();
    auto shows = [&](std::string_view text)
    {
        // One match anywhere is enough: found is gathered with |=, so a later text that differs
        // can't undo it.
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
    // The levels are checked before the handler is called below, so what PlayerDash logs isn't
    // judged here.
    for (auto& line : log.lines())
        EXPECT_EQ(line.level, engine::LogLevel::Information) << line.text;

    auto& commands = *runtime.Find<GateRoom::LocalCommandHandler>();
    // If the scene's handler has id 7, the new one must get 8. This holds only while no other
    // handler is created between the two.
    EXPECT_EQ(engine::NewObject("next").Add<GateRoom::LocalCommandHandler>().id, commands.id + 1);
    EXPECT_TRUE(commands.map && commands.client);
    commands.PlayerMove({});
    commands.PlayerDash(true);
    EXPECT_TRUE(log.Has("Dash not supported in Gate Room"));
    EXPECT_THROW(commands.PlayerSay("hello"), std::logic_error);
}

static engine::Vector2 PlaceOnScreen(TypedTextController& bubble)
{
    return engine::Canvas::LocalToScreen(bubble.rect(), {0, 0});
}

TEST(GateRoom, ShowsThePerformerAboveTheList)
{
    Client client;
    auto& runtime = client.program.runtime;
    runtime.LoadScene("gateRoom");
    ASSERT_TRUE(client.Until([&] { return runtime.Find<CustomAnimPlaybackWrapper>() != nullptr; }));
    client.Frames(0.5);
    auto& list = *runtime.Find<InGameCustomAnimUIController>();
    auto& rect = engine::Element::Of(list);
    // Left on, the layout could size the list itself and undo the heights that the loop sets.
    list.object().Get<engine::VerticalLayout>()->enabled(false);
    for (float height : {150.f, 400.f})
    {
        rect.height(height);
        client.Frames(0.1);
        const auto& performer = runtime.Find<CustomAnimPlaybackWrapper>()->object();
        // Both values are screen heights. For 150 the top of the list must lie within 1 of 150,
        // and the performer above it by less than 100.
        float feet = runtime.Find<engine::Camera>()->WorldToScreen(performer.worldPosition()).y;
        float top = engine::Canvas::LocalToScreen(rect, rect.rectangle().max).y;
        EXPECT_NEAR(top, height, 1);
        EXPECT_GT(feet, top) << height;
        EXPECT_LT(feet, top + 100) << height;
    }

    list.animPlayedEvent("wave");
    ASSERT_TRUE(client.Until([&] { return runtime.Find<TypedTextController>() != nullptr; }));
    // The place is taken as soon as the bubble can be found and again shortly after, so a bubble
    // that starts elsewhere and then jumps is noticed.
    engine::Vector2 first = PlaceOnScreen(*runtime.Find<TypedTextController>());
    client.Frames(0.1);
    EXPECT_LT(glm::distance(first, PlaceOnScreen(*runtime.Find<TypedTextController>())), 20) << "it flashed elsewhere";
}

TEST(GateRoom, TheKeyThatLeadsBackClosesTheSettingsFirst)
{
    Client client;
    auto& runtime = client.program.runtime;
    runtime.LoadScene("gateRoom");
    ASSERT_TRUE(client.Until([&] { return runtime.Find<InGameCustomAnimUIController>() != nullptr; }));
    client.Frames(0.5);
    // The same reference is read before and after closing, so closing has to deactivate the window
    // and not destroy it.
    engine::SceneObject& settings = *runtime.sceneRoot().child("screen/settings window");
    runtime.sceneRoot().child("screen/settings")->Get<engine::Button>()->Click();
    EXPECT_TRUE(settings.active());
    // The first call must be used up by the open window; only the second, with nothing left to
    // close, may leave the scene.
    GoBack();
    client.Frames(0.1);
    EXPECT_FALSE(settings.active());
    EXPECT_EQ(client.scene(), "gateRoom");
    GoBack();
    client.Frames(0.1);
    EXPECT_NE(client.scene(), "gateRoom");
}
