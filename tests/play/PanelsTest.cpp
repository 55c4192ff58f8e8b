/*
 * Drives the panels of a running client against a practice island in the same process and checks
 * what they show. A fixture joins the island; tests then click widgets found by path or send
 * console commands, and wait with until, because an answer takes frames to arrive. Two tests
 * publish made-up updates at the message broker instead, to see how the panels take absurd data.
 * After a wait, a few more frames often run so that the layout or the closing of a widget can
 * catch up before it is checked.
 */
#include "client/contracts/ISelectionDevice.h"
#include "client/contracts/SelectionTarget.h"
#include "client/core/text/CultureManager.h"
#include "client/hud/ITechnologyGraph.h"
#include "client/hud/PCUIController.h"
#include "client/hud/status/BlessingIcons.h"
#include "client/interaction/GameUi.h"
#include "client/interaction/IContextMenu.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/map/WorldMap.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/InstanceManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/panels/SlideoutViewController.h"
#include "client/panels/blessings/BlessingOptionViewController.h"
#include "client/panels/chat/AvatarView.h"
#include "client/panels/chat/BanPlayerUIController.h"
#include "client/panels/report/ReportMenuController.h"
#include "client/panels/tools/GameMasterUIController.h"
#include "client/panels/tools/RenderSettingsController.h"
#include "client/protocol/broker/MessageQueue.h"
#include "client/protocol/changes/BlessingUpdates.h"
#include "client/protocol/changes/GroupChatUpdates.h"
#include "client/protocol/changes/MissionUpdates.h"
#include "client/protocol/changes/TechnologyUpdates.h"
#include "client/services/GameSession.h"
#include "client/services/ServiceLocator.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollView.h"
#include "practice/head/HeadServer.h"
#include "schema/Build.h"
#include "tests/play/Client.h"

#include <gtest/gtest.h>

// Uses the panels as players do, on the practice island.
struct PanelsTest : testing::Test
{
    // Made before the client and destroyed after it, so sessions lead to this island for the
    // client's whole life.
    MemoryServer server{PracticeSettings()};
    Client client;

    // Waits for the join, since self and commands look up the player and the session of a running
    // game.
    void SetUp() override
    {
        client.Enter(server);
        ASSERT_TRUE(client.UntilJoined());
        client.Frames(1);
    }
    SlideoutViewController& side() { return SlideoutViewController::Current(); }
    HumanoidController& self() { return *Game::PlayerManager::Current().selfPlayer(); }
    IClientCmdHandler& commands() { return *GameSession::Current().commands; }
    static std::string nameOf(IObject* object) { return object ? object->fullName() : ""; }
    bool until(const std::function<bool()>& test) { return client.Until(test); }

    // Paths begin at the parent of the side panel's object, so neighbours such as "carried" and
    // "technology" are found as well as "side".
    engine::SceneObject& Panel(std::string_view path)
    {
        engine::SceneObject* found = side().object().parent()->child(path);
        EXPECT_TRUE(found) << path;
        return *found;
    }
    // Joins the texts below an object, each followed by a bar and the empty ones skipped: "a", ""
    // and "b" read "a|b|". Because the first text comes first, starts_with can identify a row by
    // its title.
    static std::string Read(const engine::SceneObject& object)
    {
        std::string all;
        object.ForEach<engine::Text>(
            engine::Inactive::Leave, [&](engine::Text& text) { all += text.text().empty() ? "" : text.text() + "|"; });
        return all;
    }
    // The first thing below the object whose picture stands for this.
    static HintBookPreviewButton* Find(const engine::SceneObject& object, const std::string& name)
    {
        HintBookPreviewButton* found = nullptr;
        object.ForEach<HintBookPreviewButton>(engine::Inactive::Leave,
            [&](HintBookPreviewButton& button)
            {
                // ForEach visits the rest even after a match, so the test of found is what keeps
                // the first one. The name compared is the internal one, not the text on the
                // screen.
                if (!found && Data::StringManager::GetString(button.currObjectNameId()) == name)
                    found = &button;
            });
        return found;
    }
    static void Click(HintBookPreviewButton* thing)
    {
        ASSERT_TRUE(thing);
        thing->OnPointerClick({});
    }
};

TEST_F(PanelsTest, ThingsGoFromTheBagToTheHandAndBack)
{
    const engine::SceneObject& carried = Panel("carried");
    // The backpack comes with its contents, berries and a stone, and lands in the hand; the test
    // then wears it and waits for both in the bag.
    commands().ConsoleCommand("give backpack:berries*3+stone");
    ASSERT_TRUE(until([&] { return Find(*carried.child("front"), "backpack"); }));
    commands().PlayerWear(self().heldObject()->instanceId());
    const engine::SceneObject& bag = *carried.child("bag/things");
    ASSERT_TRUE(until([&] { return Find(bag, "stone") && Find(bag, "berries"); }));

    Click(Find(bag, "stone"));
    ASSERT_TRUE(until([&] { return Find(*carried.child("front"), "stone") && !Find(bag, "stone"); }));
    carried.child("front/store")->Get<engine::Button>()->Click();
    EXPECT_TRUE(until([&] { return self().heldObject() == nullptr && Find(bag, "stone"); }));
}

// A stranger looks up the axe, follows the steps, and finds each thing that they ask for.
TEST_F(PanelsTest, TheHintBookTellsHowAnAxeIsMade)
{
    side().Show(ISideUI::View::ICB);
    engine::SceneObject& book = Panel("side/panel/content/pages/book/hints");
    book.Get<HintBook::MainController>()->OnSearch("石斧");
    const engine::SceneObject& page = *book.child("page/view/content");
    EXPECT_EQ(Read(*page.child("ways/ways")), "一只手拿绳子\n另一只手拿锋利的石头\n在地上的木棍周围选圆按钮\n得到石斧\n"
                                              "你的原始工具制作等级为 0/0：正常速度|");
    std::vector<std::string> results;
    page.child("steps/ways")
        ->ForEach<FullTransitionView>(engine::Inactive::Leave,
            [&](FullTransitionView& step)
            {
                // The last picture of a step is what it yields, those before it what it takes. The
                // final result must be the axe, while rope and sharp stone have to turn up among
                // the results as well.
                std::vector<HintBookPreviewButton*> things = step.object().GetAllInChildren<HintBookPreviewButton>();
                results.push_back(Data::StringManager::GetString(things.back()->currObjectNameId()));
            });
    EXPECT_EQ(results.back(), "axe_stone");
    EXPECT_TRUE(std::ranges::count(results, "rope") && std::ranges::count(results, "stone.sharp"));

    client.Frames(0.1);
    const engine::SceneObject& row = *page.child("ways/ways")->children().front()->child("row");
    const engine::Element& last = *row.children().back()->Get<engine::Element>();
    // Adds the position and the own right edge of the last picture and holds the sum against the
    // right edge of the row, so pictures that run out of the row fail.
    EXPECT_LE(last.object().position().x + last.rectangle().max.x, row.Get<engine::Element>()->rectangle().max.x);

    // Every picture leads on with a click, and back.
    Click(Find(*page.child("ways"), "rope"));
    EXPECT_TRUE(book.Get<engine::AudioSource>()->playing());
    EXPECT_NE(Read(*page.child("header")).find("绳子"), std::string::npos);
    client.Frames(0.1);
    Click(Find(*book.child("history"), "axe_stone"));
    EXPECT_NE(Read(*page.child("header")).find("石斧"), std::string::npos);
    // One character of the two in the axe's name has to be enough to find it.
    book.Get<HintBook::MainController>()->OnSearch("石");
    EXPECT_NE(Read(*page.child("header")).find("石斧"), std::string::npos) << "half a name finds nothing";

    // What the tribe doesn't know yet says what it takes.
    book.Get<HintBook::MainController>()->OnSearch("axe_iron");
    EXPECT_FALSE(page.child("ways")->active());
    EXPECT_TRUE(page.child("unknown")->active());
}

TEST_F(PanelsTest, ATechnologyIsChosenAndReached)
{
    const uint32_t pickaxe = Data::StringManager::StringId("pickaxe_stone");
    auto& player = *Game::ServiceLocator::Get<Game::Services::IPlayerService>();
    EXPECT_FALSE(player.HasKnowledgeOf(pickaxe));

    GameUi<ITechnologyGraph>()->Show();
    EXPECT_FALSE(side().isOpen());
    engine::SceneObject* mining = Panel("technology/content/graph").FindDeep("mining");
    ASSERT_TRUE(mining);
    mining->Get<engine::Button>()->Click();
    // The choice shows as an avatar below the node. Waiting for it keeps the command below from
    // running before anything is chosen.
    ASSERT_TRUE(until([&] { return mining->child("avatars")->GetInChildren<AvatarView>(); }));

    commands().ConsoleCommand("/tech work full");
    ASSERT_TRUE(until([&] { return player.HasKnowledgeOf(pickaxe); }));
    EXPECT_FALSE(mining->child("bars")->active());
    EXPECT_TRUE(Panel("technology/content/graph").FindDeep("copper")->Get<engine::Button>()->interactable());
}

// It is paid for, shows in the status, lasts longer for another payment, and ends.
TEST_F(PanelsTest, ATraitIsBoughtAndRunsOut)
{
    side().Show(ISideUI::View::Traits);
    const engine::SceneObject& options = Panel("side/panel/content/pages/traits/list/view/content/options");
    // Called on the spot: the option is recognised by the start of its text, and none gives null,
    // which the assertion below catches.
    auto* lightFeet = [&]() -> BlessingOptionViewController*
    {
        for (auto* option : options.GetAllInChildren<BlessingOptionViewController>())
            if (Read(option->object()).starts_with("轻快的脚步"))
                return option;
        return nullptr;
    }();
    ASSERT_TRUE(lightFeet);
    const engine::SceneObject& icons =
        *client.program.runtime.Find<BlessingIcons>()->object().child("bars/stamina/blessings");
    const size_t iconsBefore = icons.children().size();
    auto buy = [&] { lightFeet->object().GetInChildren<engine::Button>()->Click(); };
    auto shows = [&](const char* words)
    { return until([&] { return Read(lightFeet->object()).find(words) != std::string::npos; }); };

    EXPECT_TRUE(shows("未生效"));
    buy();
    // A prefix leaves room for slow frames: it fits 00:29:50 to 00:29:59, the first ten seconds of
    // a half hour.
    EXPECT_TRUE(shows("00:29:5"));
    EXPECT_EQ(icons.children().size(), iconsBefore + 1);
    buy();
    // The second payment adds to what is left instead of starting anew: 30 minutes more give just
    // under an hour.
    EXPECT_TRUE(shows("00:59:5"));
    // Of at most 3600 seconds this leaves about five, so the display first falls to 00:00:0x and
    // then the trait ends by itself.
    commands().ConsoleCommand("wait 3595");
    EXPECT_TRUE(shows("00:00:0"));
    EXPECT_TRUE(shows("未生效"));
    client.Frames(0.1);
    EXPECT_EQ(icons.children().size(), iconsBefore);
}

TEST_F(PanelsTest, TheTribeReadsWhatIsSaid)
{
    side().ShowLiveMembers();
    const engine::SceneObject& tribe = Panel("side/panel/content/pages/chat/tribe");
    EXPECT_EQ(tribe.child("members/view/content/memberRows")->children().size(), 1u);
    // Blanks alone must not be sent: the list below has to hold one line, not two.
    tribe.child("chat/say")->Get<engine::InputField>()->submitted("  ");
    tribe.child("chat/say")->Get<engine::InputField>()->submitted("你好");
    tribe.child("tabs/chat")->Get<engine::Toggle>()->isOn(true);
    ASSERT_TRUE(until([&] { return Read(*tribe.child("chat/list")).find("你好") != std::string::npos; }));
    EXPECT_EQ(tribe.child("chat/list/view/content")->children().size(), 1u);
    EXPECT_NE(Read(Panel("carried/chat")).find("你好"), std::string::npos);

    // The newest line stays in view, also when the page has become full.
    for (int i = 1; i < 20; i++)
        tribe.child("chat/say")->Get<engine::InputField>()->submitted(std::to_string(i));
    ASSERT_TRUE(until([&] { return tribe.child("chat/list/view/content")->children().size() == 20; }));
    // A scroll position near zero is the lower end of the list, where the newest line stands.
    EXPECT_LT(tribe.child("chat/list")->Get<engine::ScrollView>()->position().y, 0.1f);
}

// Each goes with a picture, and one after the other.
TEST_F(PanelsTest, ReportsArriveWithAPicture)
{
    auto* reports = Game::ServiceLocator::Get<Game::Report::IReportSystem>();
    auto& menu = *client.program.runtime.Find<ReportMenuController>();
    auto& popUp = PCUIController::Current().popUp();
    const engine::SceneObject& form = *menu.object().child("menu");
    for (int i = 0; i < 2; i++)
    {
        reports->Report(self().instanceId(), "Bo", "", "a bad word");
        ASSERT_TRUE(until([&] { return form.active(); }));
        SkinnableButton& send = *form.child("panel/inside/buttons/send")->Get<SkinnableButton>();
        send.Click();
        // The first click sends nothing, because the reason is still empty; the form has to stay.
        EXPECT_TRUE(form.active()) << "without a reason";
        form.GetInChildren<engine::InputField>()->text("he said it");
        send.Click();
        ASSERT_TRUE(
            until([&] { return Read(PCUIController::Current().object()).find("已提交") != std::string::npos; }));
        EXPECT_FALSE(form.active());
        // Without this the second round would find the confirmation of the first and pass before
        // its own report had arrived.
        popUp.Close();
    }
}

TEST_F(PanelsTest, ABabyGetsAName)
{
    auto& things = Game::InstanceManager::Current();
    HumanoidController* baby = nullptr;
    // The people are searched afresh on each try until a baby turns up; with several, the last one
    // visited counts.
    ASSERT_TRUE(until(
        [&]
        {
            Game::PlayerManager::Current().object().ForEach<HumanoidController>(engine::Inactive::Leave,
                [&](HumanoidController& person)
                {
                    if (person.isBaby())
                        baby = &person;
                });
            return baby != nullptr;
        }));
    // Kept apart from the pointer, since the child is looked up again by this number after it was
    // picked up and named.
    const uint64_t id = baby->instanceId();
    const TilePosition there = baby->gridPosition();
    commands().ConsoleCommand(fmt::format("go {} {}", there.x, there.y));
    ASSERT_TRUE(until([&] { return glm::distance(self().position(), baby->position()) < 2; }));
    commands().PlayerPickUp(id);
    const engine::SceneObject& hand = *Panel("carried").child("front");
    ASSERT_TRUE(until([&] { return hand.child("thing/edit")->active() && hand.active(); }));
    Click(hand.child("thing")->Get<HintBookPreviewButton>());

    PopUp* question = nullptr;
    ASSERT_TRUE(
        until([&] { return (question = PCUIController::Current().object().GetInChildren<PopUp>()) != nullptr; }));
    question->TextInput().text("小花");
    question->AcceptButton().Click();
    EXPECT_TRUE(until(
        [&]
        {
            auto* child = dynamic_cast<HumanoidController*>(things.Find(id));
            return child && child->givenName() == "小花";
        }));
}

// The missions open by themselves, and go once the player sets off. What the player has opened stays.
TEST_F(PanelsTest, WhatOpensByItselfMakesRoom)
{
    EXPECT_EQ(side().activeView(), ISideUI::View::Mission);
    auto step = [&](int x)
    {
        const TilePosition here = self().gridPosition();
        commands().PlayerMove(here + TilePosition(x, 0), ENeighbourGrid::All, IClientCmdHandler::Dismount::No);
        // Standing still isn't enough, as the player also stands still before the command takes
        // effect; the tile has to have changed too.
        return until([&] { return self().gridPosition() != here && !self().isMoving(); });
    };
    // Three tiles away closes the missions; after Traits is opened by hand, the same way back must
    // leave it open.
    ASSERT_TRUE(step(3));
    EXPECT_TRUE(until([&] { return !side().isOpen(); }));
    side().Show(ISideUI::View::Traits);
    ASSERT_TRUE(step(-3));
    EXPECT_TRUE(side().isOpen());
}

// However it was opened, the menu belongs to a thing that one stands before.
TEST_F(PanelsTest, TheMenuAroundAThingClosesWhenOneWalksAway)
{
    auto& menu = *GameUi<IContextMenu>();
    commands().ConsoleCommand("alone");
    for (int x : {3, -3})
    {
        // Waits until the walk is over for the client and the server; otherwise here could be a
        // tile that the player is just leaving.
        ASSERT_TRUE(until([&] { return !self().isMoving() && self().arrivedDestOnServer(); }));
        commands().ConsoleCommand("put stone");
        const TilePosition here = self().gridPosition();
        ISelectableObject* thing = nullptr;
        ASSERT_TRUE(until(
            [&]
            {
                // Takes the last object visited within two tiles. Which one it is doesn't matter,
                // as the menu has only to notice the distance.
                self().worldMap()->IterateGridsAround(
                    here, 2, [&](TilePosition, ISelectableObject& any) { thing = &any; });
                return thing != nullptr;
            }));
        menu.ShowContextMenu(SelectionTarget(*thing), {400, 300});
        client.Frames(0.1);
        EXPECT_TRUE(menu.isContextMenuOpen());
        commands().PlayerMove(here + TilePosition(x, 0), ENeighbourGrid::All, IClientCmdHandler::Dismount::No);
        EXPECT_TRUE(until([&] { return !menu.isContextMenuOpen(); }));
        ASSERT_TRUE(until([&] { return !self().isMoving(); })); // the next menu would close at once
    }
}

TEST_F(PanelsTest, TheMenuAroundAThingClosesWhenThatIsTaken)
{
    auto& menu = *GameUi<IContextMenu>();
    const auto& selection = *client.program.runtime.Find<ISelectionDevice>();
    commands().ConsoleCommand("give stone");
    ASSERT_TRUE(until([&] { return self().heldObject(); }));
    const uint64_t stone = self().heldObject()->instanceId();
    const TilePosition here = self().gridPosition();
    commands().PlayerDrop(here, stone);
    ASSERT_TRUE(until([&] { return self().worldMap()->GetObject(here, "object"); }));

    menu.ShowContextMenu(SelectionTarget::Of(self().worldMap()->GetObject(here, "object")), {400, 300});
    client.Frames(0.5);
    ASSERT_TRUE(menu.isContextMenuOpen());
    EXPECT_TRUE(selection.selected());
    commands().PlayerPickUp(stone);
    ASSERT_TRUE(until([&] { return self().heldObject(); }));
    client.Frames(0.1);
    EXPECT_FALSE(menu.isContextMenuOpen());
    EXPECT_FALSE(selection.selected()) << "it is still lit up";
}

TEST_F(PanelsTest, EscapeAnswersTheQuestionWhetherToLeaveBeforeItClosesTheSettings)
{
    side().Show(ISideUI::View::Settings);
    auto& menu = *Panel("side/panel/content/pages/settings").GetInChildren<InGameMenuUIController>();
    const auto& dialogs = *menu.Get<PopUpController>();
    menu.object().FindDeep("quit")->Get<SkinnableButton>()->onClick();
    ASSERT_TRUE(dialogs.isShowing());
    // One press for each layer: the first closes the question and leaves the settings open, the
    // second closes the settings.
    for (bool isOpen : {true, false})
    {
        client.Key("keyboard/escape", true);
        client.Key("keyboard/escape", false);
        client.Frames(0.1);
        EXPECT_FALSE(dialogs.isShowing());
        EXPECT_EQ(side().activeView() == ISideUI::View::Settings, isOpen);
    }
}

TEST_F(PanelsTest, TheLineToWriteStaysOverTheKeyboard)
{
    side().Show(ISideUI::View::Chats);
    client.Frames(1);
    const auto& say = *Panel("side/panel/content/pages/chat/tribe").child("chat/say")->Get<engine::Element>();
    auto height = [&] { return engine::Canvas::LocalToScreen(say, say.rectangle().min).y; };
    const float usual = height();
    for (int keyboard : {300, 150, 0})
    {
        client.program.input.screenKeyboardHeight = keyboard;
        client.Frames(0.1);
        // The line rises only as far as needed: were its usual height 200, keyboards of 300, 150
        // and 0 would put it at 300, 200 and 200.
        EXPECT_NEAR(height(), std::max(usual, float(keyboard)), 1);
    }
}

TEST_F(PanelsTest, WhoIsMutedReadsWhy)
{
    const auto& say = *Panel("side/panel/content/pages/chat/tribe").child("chat/say")->Get<engine::InputField>();
    EXPECT_TRUE(say.interactable());
    commands().ConsoleCommand("mute");
    EXPECT_TRUE(until([&] { return !say.interactable(); }));
    EXPECT_NE(Read(say.object()).find("你不能输入文字"), std::string::npos);
}

// An owner and a member of one tribe.
// The tools of a life, which only start options bring.
struct ToolsTest : PanelsTest
{
    // Does nothing, because the start options have to be set before the client enters; EnterWith
    // calls the real SetUp afterwards.
    void SetUp() override {}
    void EnterWith(bool tools)
    {
        SlideoutViewController::forGameMasters = SlideoutViewController::forDevelopers = tools;
        PanelsTest::SetUp();
        // Reset at once, since the flags are static and would bring the tools into later tests. A
        // failed assertion in SetUp returns to this line, so the reset happens then too.
        SlideoutViewController::forGameMasters = SlideoutViewController::forDevelopers = false;
        side().Show(ISideUI::View::Settings);
    }
    engine::SceneObject& Row(const char* name) { return *Panel("side/panel/content/pages/settings").FindDeep(name); }
};

TEST_F(ToolsTest, AreShownAndHiddenInTheSettings)
{
    EnterWith(true);
    struct
    {
        const char* row;
        bool shownFirst;
        std::function<engine::Component*()> tool;
    } cases[] = {
        {"master", true, [] { return GameUi<GameMasterUIController>(); }},
        {"developer", false, [] { return GameUi<RenderSettingsController>(); }},
    };
    for (auto& [row, shownFirst, tool] : cases)
    {
        auto& toggle = *Row(row).GetInChildren<engine::Toggle>();
        // Each round checks and then flips: the master tool goes on, off, on and the developer
        // tool off, on, off, which covers both directions from the start state.
        for (bool shown : {shownFirst, !shownFirst, shownFirst})
        {
            EXPECT_EQ(toggle.isOn(), shown) << row;
            // A tool that was never shown may not exist yet, so null counts as hidden.
            EXPECT_EQ(tool() && tool()->activeAndEnabled(), shown) << row;
            toggle.isOn(!shown);
        }
    }
}

TEST_F(ToolsTest, PlayersHaveNone)
{
    EnterWith(false);
    EXPECT_FALSE(Row("master").active() || Row("developer").active());
}

TEST(Moderation, WhoIsKickedMayComeBackAndWhoIsBannedMayNot)
{
    practice::HeadServer head({.state = SOURCE_CONTENT "/practice/head.json"});
    practice::Settings settings = PracticeSettings();
    // The island gets a pointer to the head server's accounts, so head has to be declared first
    // and outlive it.
    settings.accounts = &head.accounts();
    MemoryServer server(settings);
    Client client;
    client.Enter(server, "lan", "owner");
    ASSERT_TRUE(client.UntilJoined());

    SlideoutViewController::Current().ShowLiveMembers();
    const engine::SceneObject& rows = *SlideoutViewController::Current().object().child(
        "panel/content/pages/chat/tribe/members/view/content/memberRows");
    auto people = [&](size_t count) { return client.Until([&] { return rows.children().size() == count; }); };
    engine::SceneObject& window = *BanPlayerUIController::Current().object().child("window");
    for (const char* button : {"kick", "ban"})
    {
        // In the second round this also proves that a kicked member gets in again: both rows must
        // be back.
        auto other = server.Join("practice", "member");
        ASSERT_TRUE(people(2)) << button;
        EXPECT_FALSE(rows.children()[0]->Get<engine::Button>()->interactable()) << "the owner's own";
        rows.children()[1]->Get<engine::Button>()->Click();
        // Escape takes away the question alone. The row is then clicked again, because the first
        // click led to nothing.
        client.Key("keyboard/escape", true);
        client.Key("keyboard/escape", false);
        EXPECT_FALSE(window.active());
        EXPECT_TRUE(rows.activeInTree()) << "only the question is gone";
        client.Frames(0.1);
        rows.children()[1]->Get<engine::Button>()->Click();
        EXPECT_TRUE(window.active());
        window.child("panel/inside/buttons")->child(button)->Get<engine::Button>()->Click();
        // The test still holds the other link, so it is the button and not a departure that takes
        // the row away.
        ASSERT_TRUE(people(1)) << button;
        EXPECT_FALSE(window.active());
    }
    // Join hands its message straight to the host, so the refusal shows in closing as soon as it
    // returns, with no frame between.
    EXPECT_TRUE(server.Join("practice", "member")->closing) << "he is banned";
    client.Frames(1);
    EXPECT_EQ(rows.children().size(), 1u);
}

// Hundreds of people with names that look like markup, and missions for things that nobody knows.
TEST_F(PanelsTest, CrowdsAndOddNamesAreShownAsTheyAre)
{
    using namespace Protocol::Changes;
    MessageQueue queue(MessageBroker::Current(), [](uint64_t) {});
    MessageContext context;
    // Publishes straight at the broker, past the server, so that the news can carry whatever
    // values the test makes up.
    auto tell = [&](const auto& news) { MessageBroker::Current().Publish(news, queue, context); };
    constexpr int count = 300;
    const std::string name = "<size=900><color=red>" + std::string(400, 'W');
    GroupChatMembersUpdated present;
    for (int i = 1000; i < 1000 + count; i++)
    {
        // Ids alternate between an ordinary state and a made-up one and run through four roles;
        // all carry the same huge name with open tags.
        tell(GroupChatOwnerUpdate{.accountId = i,
            .role = EPlayerRole(i % 4),
            .ownerId = i,
            .playerId = uint64_t(i),
            .state = i % 2 ? "woman.adult" : "nobody.known",
            .firstName = name});
        tell(GroupChatRecordAdded{.ownerId = i, .saidText = "</color><b>{0}"});
        present.liveOwnerIds.push_back(i);
    }
    present.liveOwnerIds.push_back(5); // of whom nothing was told
    tell(present);

    MissionDefinitions missions(2);
    missions[0] = {.Name = "<b>nothing", .Goals = {}};
    missions[1] = {.Name = "much", .Goals = {{"nobody.known", 3}, {"", 0}}};
    for (auto& mission : missions)
        mission.Type = Game::MissionSystem::MissionType::Tribe;
    tell(missions);
    AssignedMissionsUpdate assigned{.MissionIds = std::vector<int32_t>()};
    for (int id = 100; id < 100 + count; id++)
    {
        // Even ids take the mission without goals, odd ones that with two, while both report two
        // counts, so for the first there are more counts than goals.
        tell(MissionUpdate{.Name = missions[size_t(id % 2)].Name,
            .Id = id,
            .Counts = {1, 1},
            .expireTime = std::chrono::system_clock::time_point()});
        assigned.MissionIds->push_back(id);
    }
    tell(assigned);

    const engine::SceneObject& pages = Panel("side/panel/content/pages");
    const engine::SceneObject& tribe = *pages.child("chat/tribe");
    side().ShowLiveMembers();
    client.Frames(0.1);
    // The id 5 has no record, so 300 rows are expected although 301 ids are present; members and
    // guests are counted together, since either list may take a person.
    size_t rows = tribe.child("members/view/content/memberRows")->children().size() +
                  tribe.child("members/view/content/guestRows")->children().size();
    EXPECT_EQ(rows, size_t(count));
    EXPECT_EQ(tribe.child("chat/list/view/content")->children().size(), size_t(count));
    // The tags have to appear as plain characters, so the name is sought in its literal form.
    EXPECT_NE(Read(*tribe.child("members")).find(CultureManager::Literal(name)), std::string::npos);
    side().Show(ISideUI::View::Mission);
    client.Frames(0.1);
    commands().ConsoleCommand("food 9"); // the next news of the server bring them
    EXPECT_TRUE(until([&] { return pages.child("missions/list/view/content/active")->children().size() == count; }));
}

// Hundreds of blessings that nobody has a text for, technology with numbers that make no sense, things that don't
// exist.
TEST_F(PanelsTest, OddBlessingsTechnologyAndThingsDoNoHarm)
{
    using namespace Protocol::Changes;
    MessageQueue queue(MessageBroker::Current(), [](uint64_t) {});
    MessageContext context;
    auto tell = [&](const auto& news) { MessageBroker::Current().Publish(news, queue, context); };
    constexpr int count = 300, unknown = 9999;
    BlessingDefinitions blessings;
    BlessableUpdate offered{.type = Game::Blessing::BlessingType::Player};
    for (int id = 1000; id < 1000 + count; id++)
    {
        // Numbers without sense on purpose: a value that is not a number, a negative duration, and
        // costs that run through -1, 0 and 1, as 1000 % 3 - 1 is 0, 1001 gives 1 and 1002 gives
        // -1.
        blessings.push_back({.id = id,
            .name = "<size=900>{0}",
            .type = offered.type,
            .effect = Game::Blessing::BlessingEffect(id % 16),
            .value = std::numeric_limits<float>::quiet_NaN(),
            .durationSecs = -1,
            .soulPointCost = id % 3 - 1});
        offered.options.push_back(id);
        // The last number is 0 for each fifth id and otherwise the largest there is, so both ends
        // of the range are tried.
        offered.activated.push_back({id, id % 2 == 0, id % 5 ? std::numeric_limits<uint64_t>::max() : 0});
    }
    // Makes 303 offers: 9999 has no definition, and 1000 and 1001 come a second time. The list
    // must still show 300, one for each known id.
    for (int id : {unknown, 1000, 1001}) // and some twice
    {
        offered.options.push_back(id);
        offered.activated.push_back({id, false, 1});
    }
    tell(blessings);
    tell(offered);
    side().Show(ISideUI::View::Traits);
    client.Frames(0.1);
    const engine::SceneObject& options = Panel("side/panel/content/pages/traits/list/view/content/options");
    EXPECT_EQ(options.children().size(), size_t(count));
    // An offer replaces the one before, and as nothing defines 9999 the list has to become empty.
    offered.options = {unknown};
    offered.activated.clear();
    tell(offered);
    client.Frames(0.1);
    EXPECT_EQ(options.children().size(), 0u);

    constexpr int most = std::numeric_limits<int>::max(), least = std::numeric_limits<int>::min();
    GameUi<ITechnologyGraph>()->Show();
    // The news name a real node, a missing one, or carry numbers at the limits of int; the graph
    // has to take them in a row and still show its texts.
    tell(TechNodeUpdate{"mining", {most, least, 0}});
    tell(TechNodeUpdate{"nothing", {}});
    tell(TechNodeSelection{TechLevel::bronze_age_1, "nothing", 5});
    tell(TechNodeSelection{TechLevel::bronze_age_1, "mining", 5});
    tell(TechNodesComplete{{"nothing", "mining", "mining"}});
    tell(BonusStageIsOnUpdate{true});
    tell(BonusStageValueUpdate{least, {least, most, 0}, {most, least, 1}});
    client.Frames(0.1);
    tell(BonusStageIsOnUpdate{false});
    client.Frames(0.1);
    EXPECT_NE(Read(Panel("technology/content")).find("采矿"), std::string::npos);

    side().Show(ISideUI::View::ICB);
    // Odd ids come first; the axe after them shows that the book still opens a real page.
    for (uint32_t thing : {0u, 65535u, std::numeric_limits<uint32_t>::max()})
        side().ShowInHintBook(thing);
    side().ShowInHintBook(Data::StringManager::StringId("axe_stone"));
    client.Frames(0.1);
    EXPECT_NE(Read(Panel("side/panel/content/pages/book")).find("石斧"), std::string::npos);
}
