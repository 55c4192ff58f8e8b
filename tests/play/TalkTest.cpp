/*
 * Checks what players say and what the names in the world stand for, from the bubbles on the
 * screen to a talk between two programs. The Talk fixture joins a server in memory, and its tests
 * either raise the PlayerManager's signals directly or send typed text through
 * PlayerSpeechesController. Bubbles then reads what is shown. The last test uses a server with an
 * address instead, because its second client is a separate process.
 */
#include "client/hud/help/HelperLabelController.h"
#include "client/hud/menu/WorldMenu.h"
#include "client/hud/speech/PlayerSpeechesController.h"
#include "client/hud/speech/SpeechInput.h"
#include "client/interaction/GameUi.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/session/services/IGroupChatService.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "tests/play/Client.h"

#include <fstream>
#include <future>

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

// Only active bubbles count, and they are sorted so that their order in the scene does not matter.
static std::vector<std::string> Bubbles()
{
    std::vector<std::string> shown;
    engine::Runtime::Current().Find<PlayerSpeechesController>()->object().ForEach<TypedTextController>(
        engine::Inactive::Leave, [&](auto& bubble) { shown.push_back(bubble.oriText()); });
    std::ranges::sort(shown);
    return shown;
}

struct Talk : testing::Test
{
    MemoryServer server{PracticeSettings("alone")}; // companions talk, too
    Client client;

    Talk()
    {
        client.Enter(server);
        // An ASSERT cannot be used in a constructor, as it would have to return; a failed join is
        // therefore reported and the test goes on.
        EXPECT_TRUE(client.UntilJoined());
    }
    HumanoidController& self() { return *Game::PlayerManager::Current().selfPlayer(); }
};

TEST_F(Talk, OfThreeLinesTwoAreSeen)
{
    auto& people = Game::PlayerManager::Current();
    for (const char* line : {"1", "2", "3"})
        people.onSaid(self(), line);
    client.Frames(0.1);
    // The oldest line gives way to the third. Three seconds later the other two have run out as
    // well.
    EXPECT_THAT(Bubbles(), ElementsAre("2", "3"));
    client.Frames(3);
    EXPECT_THAT(Bubbles(), IsEmpty());

    // Unlike a spoken line, this bubble does not run out: it is still there after 60 seconds.
    people.onSuspended(self(), true);
    client.Frames(60);
    EXPECT_THAT(Bubbles(), ElementsAre("suspended"));
    people.onSaid(self(), "still here?");
    // The end of the suspension clears the screen, including the line that was said in the
    // meantime.
    people.onSuspended(self(), false);
    client.Frames(0.1);
    EXPECT_THAT(Bubbles(), IsEmpty());
}

TEST_F(Talk, WhatIsWrittenIsCutToWholeCharactersAndSaid)
{
    std::vector<std::string> heard;
    auto* chat = Game::ServiceLocator::Get<Game::Services::IGroupChatService>();
    auto listening = chat->onRecordAdded.Add([&](const auto& line) { heard.push_back(line->text); });
    std::string most(49, 'a');
    // The last character takes four bytes in UTF-8. It does not fit and has to go as a whole,
    // leaving the 49 letters and no broken piece of it.
    GameUi<PlayerSpeechesController>()->HandlePlayerTypedText(most + "😀");
    GameUi<PlayerSpeechesController>()->HandlePlayerTypedText("");
    // Wide and ordinary spaces only: like the empty text before, this must give neither a bubble
    // nor a chat record.
    GameUi<PlayerSpeechesController>()->HandlePlayerTypedText("　 　");
    client.Frames(0.1);
    EXPECT_THAT(Bubbles(), ElementsAre(most));
    EXPECT_TRUE(client.Until([&] { return !heard.empty(); }));
    EXPECT_THAT(heard, ElementsAre(most));
}

TEST_F(Talk, NamesAreShownWhileTheirKeyIsHeldAlsoWhenOneBeginsToWrite)
{
    auto& menu = *GameUi<WorldMenu>();
    client.Key("keyboard/leftAlt", true);
    client.Frames(0.1);
    EXPECT_TRUE(menu.helpMode());
    // Opening the input field while the key is down must not swallow its release, or the names
    // would stay on the screen.
    GameUi<SpeechInput>()->Open();
    client.Frames(0.1);
    client.Key("keyboard/leftAlt", false);
    client.Frames(0.1);
    EXPECT_FALSE(menu.helpMode());
}

TEST_F(Talk, ANameUnderThePointerStandsForItsThing)
{
    auto& menu = *GameUi<WorldMenu>();
    auto& input = client.program.input;
    menu.helpMode(true);
    client.Frames(3); // until the picture rests
    // Keyed by the full name of the thing, so of several things with the same name only the last
    // label is tried.
    std::map<std::string, HelperLabelController*> labels;
    menu.object().ForEach<HelperLabelController>(
        engine::Inactive::Leave, [&](auto& label) { labels[label.target.object()->fullName()] = &label; });
    ASSERT_FALSE(labels.empty());
    for (auto& [name, label] : labels)
    {
        const engine::Element& element = engine::Element::Of(*label);
        const engine::Vector2 point = engine::Canvas::LocalToScreen(element, element.rectangle().center());
        const auto* top = engine::Ui::Current().ElementAt(point);
        if (point.x < 0 || !top || top->GetInParents<HelperLabelController>() != label)
            continue; // off the screen, or below something else
        // Comes from 60 units away, so that the pointer really moves onto the label, and each
        // position gets time to take effect.
        input.MouseMoved(point + engine::Vector2(0, 60), {1, 0});
        client.Frames(0.2);
        input.MouseMoved(point, {1, 0});
        client.Frames(0.2);
        const IObject* meant = menu.actionContext()->currentTarget().object();
        // No target at all gives an empty name, which fails here as well.
        EXPECT_EQ(meant ? meant->fullName() : "", name);
    }
}

TEST(TwoClients, ReadEachOther)
{
    practice::PracticeServer server(PracticeSettings());
    Client client;
    client.Enter(server);
    ASSERT_TRUE(client.UntilJoined());
    const std::string script = PracticeSettings().folder / ("talk " + server.address().substr(10) + ".txt");
    // The stream is a temporary and closes at the end of this statement, so the file is complete
    // before the other program starts.
    std::ofstream(script) << "click panel/content/close\nclick speak/say\ntype who is there?\nkey enter\n"
                             "wait-for it is me\nquit\n";
    // std::system blocks until the other program ends, so it runs on a thread of its own while
    // this client goes on drawing frames.
    auto other = std::async(std::launch::async,
        [command = fmt::format(BUILT_CONTENT "/island --offscreen --server {} --token other --ca {} --script '{}'",
             server.address(), server.authority(), script)] { return std::system(command.c_str()); });
    EXPECT_TRUE(client.Until([&] { return Bubbles() == std::vector<std::string>{"who is there?"}; }));
    GameUi<PlayerSpeechesController>()->HandlePlayerTypedText("it is me");
    // Waiting for zero seconds only asks whether the program has ended. Calling get() here would
    // stop this client's frames before the other has read the reply.
    EXPECT_TRUE(client.Until([&] { return other.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }));
    EXPECT_EQ(other.get(), 0);
    std::filesystem::remove(script);
}
