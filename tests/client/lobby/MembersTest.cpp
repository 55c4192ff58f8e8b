/*
 * Plays an owner, his members and applicants through the tribe pages of the lobby, against the
 * practice head server of LobbyTest. The fixture's helpers sign in, open a tribe's menu, choose a
 * tab and a row, press a button and agree to the message that follows; the tests string these
 * together and then look at the menu, TribeSlotManager or the shown texts. Order matters, because
 * a row has to be selected before the action buttons refer to somebody, and a request has to be
 * finished before its result is checked. Failures of the server are arranged beforehand with
 * head.Behave.
 */
#include "client/head/UserAccountManager.h"
#include "client/kit/dialogs/PopUp.h"
#include "client/lobby/GoBack.h"
#include "client/lobby/members/MemberTribeDetailsMenuController.h"
#include "client/lobby/members/MemberTribeSelector.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "tests/client/lobby/LobbyFixture.h"

using testing::ElementsAre;

// An owner among the members of his tribe.
struct MembersTest : LobbyTest
{
    // Inactive objects are included, so that the menu can still be asked whether it is active
    // after it has closed.
    MemberTribeDetailsMenuController& menu()
    {
        return *screen().GetInChildren<MemberTribeDetailsMenuController>(engine::Inactive::Include);
    }
    engine::SceneObject& In(const std::string& path) { return *menu().object().child("inside/body/" + path); }
    void Click(const std::string& path) { In(path).Get<engine::Button>()->Click(); }
    engine::SceneObject& TabOf(const std::string& name) { return *menu().object().child("inside/tabs/" + name); }
    void Tab(const std::string& name) { TabOf(name).Get<engine::Toggle>()->isOn(true); }
    // Finds a person by the first text of a row. A row exists while it is in view, so somebody
    // further down has to be scrolled to first. The return leaves the loop right after the click,
    // before rows that the click may have changed are looked at again.
    void Row(const std::string& table, const std::string& name)
    {
        Frames(0.1); // rows come when they are seen
        for (PeopleRow* row : In(table).GetAllInChildren<PeopleRow>())
            if (row->object().GetAllInChildren<engine::Text>()[0]->text() == name)
                return row->clicked()();
        FAIL() << name << " is not in " << table;
    }
    void PressSeen(const std::string& name) // of several with this name
    {
        engine::Button* button = nullptr;
        auto find = [&]
        {
            // There is no break: of several matches the last one found is pressed.
            for (engine::Button* each : screen().GetAllInChildren<engine::Button>())
                if (each->object().name == name)
                    button = each;
            return button != nullptr;
        };
        ASSERT_TRUE(Until(find)) << name;
        button->Click();
    }
    void SignInAs(const std::string& login)
    {
        EnterLobby(login);
        // Left open, this message would be taken by the next UntilTold for the one a test is
        // waiting for.
        if (login == "lan") // his subscription has a reward for him
        {
            UntilTold();
            popUp()->Close();
        }
    }
    void SeeTribes()
    {
        Press("menu/play");
        Press("tabs/owning");
    }
    void OpenTribe(const std::string& login = "practice")
    {
        SignInAs(login);
        SeeTribes();
        Press("tribe_1/settings");
        ASSERT_TRUE(Until([&] { return menu().details().has_value(); }));
    }
    // Accepts the next message, then waits until it is gone and the request behind it is done, so
    // that the caller sees the result. An error message that follows stays open and takes another
    // Agree.
    void Agree()
    {
        UntilTold();
        popUp()->OnAccept();
        Until([&] { return !popUp()->isShowing(); });
        Until([&] { return !lobby().hasBlockingAction(); });
    }
    // Reads the action buttons as a player sees them: a hidden one is left out, and one that can't
    // be pressed gets "no " in front, as in "no 封禁".
    std::vector<std::string> Buttons()
    {
        std::vector<std::string> labels;
        for (const char* path : {"actions/buttons/1", "actions/buttons/2", "actions/buttons/3"})
            if (In(path).active())
                labels.push_back((In(path).Get<engine::Button>()->interactable() ? "" : "no ") +
                                 In(path).GetInChildren<engine::Text>()->text());
        return labels;
    }
};

// Lan applies, is accepted and promoted, bans another applicant, and is removed again after the
// owner has lifted that ban. Both players use the same client in turn, so what one sees of the
// other's doings has come by way of the head server.
TEST_F(MembersTest, OwnerAndApplicantSeeWhatTheOtherDoes)
{
    const std::string applicants = "members/view/content/applicants", people = "members/view/content/people";
    SignInAs("lan");
    SeeTribes();
    PressSeen("apply");
    ASSERT_TRUE(Until([&] { return Shows("芦苇湾") && !lobby().hasBlockingAction(); }));
    Frames(0.1);
    auto* tribes = screen().GetInChildren<MemberTribeSelector>();
    // Row can't be used here, as it looks below the tribe's menu and this list belongs to the
    // selector of tribes to apply to.
    for (PeopleRow* row : tribes->object().GetAllInChildren<PeopleRow>())
        if (row->object().GetAllInChildren<engine::Text>()[0]->text() == "芦苇湾")
            row->clicked()();
    PressSeen("apply");
    Press("tribe_1/settings"); // his new slot
    EXPECT_TRUE(Until([&] { return Shows("清空位置"); }));

    OpenTribe();
    Tab("members");
    Row(applicants, "兰");
    // Part of the path is enough; the whole one is /api/v1/gameserver/managemembership. With times
    // at 1 the first click fails and the second goes through, without the row being chosen again,
    // so the applicant must still be selected after the error.
    head.Behave({{.path = "managemembership", .status = 500, .times = 1}});
    Click("actions/buttons/1");
    Agree();
    Agree();                    // that it went wrong
    Click("actions/buttons/1"); // accept
    Agree();
    EXPECT_TRUE(In("members").activeInTree()); // the next one may wait there
    Row(people, "兰");
    Click("actions/buttons/1"); // promote
    Agree();

    OpenTribe("lan"); // a leader as well now
    EXPECT_EQ(menu().ownMembership().role, EPlayerRole::admin);
    EXPECT_TRUE(menu().ownMembership().hasUnviewedApplication);
    Tab("members");
    Row(applicants, "山");
    Click("actions/buttons/3"); // ban
    Agree();

    OpenTribe();
    Tab("bans");
    Row("bans/view/content/people", "山");
    Click("actions/buttons/1"); // lift the ban
    Agree();
    // The one that is left is not 山 but a ban that the practice tribe starts with.
    EXPECT_EQ(menu().details()->bannedPlayers.size(), 1);
    Tab("members");
    Row(people, "兰");
    Click("actions/buttons/2"); // remove
    Agree();

    OpenTribe("lan");
    // Being removed doesn't empty his slot: he can still open the tribe, without the tab of its
    // members, and the slot is given up when he leaves it himself.
    EXPECT_EQ(menu().ownMembership().state, EMembershipState::removed);
    EXPECT_FALSE(TabOf("members").active());
    Click("settings/view/content/leave");
    Agree();
    EXPECT_FALSE(TribeSlotManager::Current().IsMemberTribe(1));
}

// Three pages lie on top of each other, and each GoBack has to close just the topmost. If one call
// closed two, the next page in the list would no longer be active.
TEST_F(MembersTest, TheWayBackGoesFromPageToPage)
{
    OpenTribe();
    Click("settings/view/content/codes/open");
    for (const char* page : {"access", "tribe", "tribes"})
    {
        EXPECT_TRUE(Find(std::string("panels/") + page)->active()) << page;
        GoBack();
    }
    EXPECT_FALSE(Find("panels/tribes")->active());
}

// Goes through pairs of roles without asking the head server to change anybody: the menu is given
// an own role, then a made-up player to show controls for.
TEST_F(MembersTest, EachRoleHasItsButtons)
{
    using enum EPlayerRole;
    using enum EMembershipState;
    using Labels = std::vector<std::string>;
    OpenTribe();
    // An admin who looks at an ordinary member gets the two granted buttons, without the one for
    // promotion. Looking at the owner or another admin he gets the same two, but they can't be
    // pressed.
    const Labels none, refused = {"no 移出部落", "no 封禁"}, granted = {"移出部落", "封禁"};
    const Labels applicant = {"接受", "拒绝", "封禁"};
    const struct
    {
        EPlayerRole own, other;
        EMembershipState state;
        Labels buttons;
    } cases[] = {
        {owner, owner, accepted, {"no 升为副首领", "no 移出部落", "no 封禁"}},
        {owner, admin, accepted, {"降为成员", "移出部落", "封禁"}},
        {owner, member, accepted, {"升为副首领", "移出部落", "封禁"}},
        {owner, guest, accepted, granted},
        {owner, member, applying, applicant},
        {admin, owner, accepted, refused},
        {admin, admin, accepted, refused},
        {admin, member, accepted, granted},
        {admin, member, applying, applicant},
        {member, owner, accepted, none},
        {member, member, applying, none},
        {guest, member, accepted, none},
    };
    auto& actions = *In("actions").Get<MemberTribeContextualControlMenu>();
    auto become = [&](EPlayerRole role)
    {
        // A copy with just the role changed, so that the rest of the membership stays as it was
        // loaded.
        PlayersOwnMembership own = menu().ownMembership();
        own.role = role;
        menu().UpdatePlayersOwnMembershipForTribe(own);
    };
    for (const auto& [own, other, state, buttons] : cases)
    {
        become(own);
        TribeMemberStats player;
        player.role = other;
        player.state = state;
        actions.DisplayControls(player);
        EXPECT_EQ(Buttons(), buttons) << int(own) << " and " << int(other);
        actions.DisplayControls(TribeBannedPlayer());
        // This goes by the numbers of EPlayerRole: roles up to admin are expected to lift bans,
        // and those after it to see no button. A new role has to be put on the right side of
        // admin.
        EXPECT_EQ(Buttons(), own <= admin ? Labels{"解除封禁"} : none);
    }
}

// Scrolls through 500 members and checks that rows are made for the visible part, and that the
// selection outlasts the row it was made on.
TEST_F(MembersTest, ALongListHasRowsOnlyForWhatIsSeen)
{
    OpenTribe();
    TribeExpandedDetails details = *menu().details();
    details.members.clear();
    for (int i = 0; i < 500; i++)
    {
        TribeMemberStats member;
        member.playerId = 100 + i;
        member.name = fmt::format("第{}", i);
        // The blessings fall from 500 to 1 as the number rises, so the order is the same whether
        // the list keeps it or puts the most generous first.
        member.totalBlessings = 500 - i;
        details.members.push_back(member);
    }
    menu().RefreshTribeExpandedDetails(details);
    Tab("members");
    const std::string people = "members/view/content/people";
    Row(people, "第1");
    // 1 is the top of the list and 0 its end, so 0.5 must show 第250. The top comes last, because
    // 第1 has to be in view again for the click below.
    for (float place : {0.5f, 0.0f, 1.0f})
    {
        In("members").Get<engine::ScrollView>()->position({0, place});
        Frames(0.1);
        // Inactive rows are counted too, so making 500 and hiding most of them would not pass.
        EXPECT_LT(In(people).GetAllInChildren<PeopleRow>(engine::Inactive::Include).size(), 50);
        EXPECT_TRUE(Shows(place == 1 ? "第0" : place == 0 ? "第499" : "第250")) << place;
    }
    EXPECT_TRUE(Shows("名字：第1")); // is still the selected one
    // A second click on the selected row takes the selection back, and the buttons go with it.
    Row(people, "第1");
    EXPECT_FALSE(In("actions").active());
}

TEST_F(MembersTest, AListOfAnyHeightHasNoMoreRowsThanPeople)
{
    OpenTribe();
    Tab("members");
    // If the number of rows came from the height alone, the second value would ask for billions of
    // them. It has to be bounded by the number of people as well.
    for (float height : {0.0f, 1e12f})
    {
        In("members/view").Get<engine::Element>()->height(height);
        Frames(0.1);
        EXPECT_LT(In("members").GetAllInChildren<PeopleRow>(engine::Inactive::Include).size(), 10);
    }
}

// A player chooses his own name, so tags in it must come out as plain characters wherever it is
// shown: in the settings, the lists, the details of the selected person and the tribes to apply
// to.
TEST_F(MembersTest, NamesAreNoMarkup)
{
    const std::string name = "<size=900><color=red>\n</b><sprite=x>";
    const std::string candidates = R"({"tribes": [{"tribeId": 9, "name": "<size=900>", "techAge": "stone_age_1"}]})";
    auto expectShown = [&](const char* where)
    {
        Frames(0.1);
        int count = 0;
        // Each text with the name is parsed as it would be for drawing. If "<size=900>" were taken
        // for a tag, "size=900>" would be missing from the characters that are left. The search
        // leaves out the "<", so it holds however that sign is kept from opening a tag.
        for (engine::Text* text : screen().GetAllInChildren<engine::Text>())
            if (text->text().find("size=900") != std::string::npos)
            {
                count++;
                const auto read = engine::RichText::Parse(text->text(), 20);
                EXPECT_NE(read.characters.find(U"size=900>"), std::u32string::npos) << where;
                EXPECT_EQ(read.fault, "") << where;
            }
        // Without this the check would also pass where the name isn't shown at all.
        EXPECT_GT(count, 0) << where;
    };
    SignInAs("practice");
    SeeTribes();
    ASSERT_TRUE(Until([] { return !TribeSlotManager::Current().ownedTribes.empty(); }));
    // Changed in the client's own slot before the menu opens, since the settings take the name
    // from there.
    TribeSlotManager::Current().ownedTribes.at(0)->tribeNameFromOwner = name;
    lobby().ViewTribesDetailsAndControl(TribeSlotManager::Current().ownedTribes.at(0), true);
    ASSERT_TRUE(Until([&] { return menu().details().has_value(); }));
    expectShown("its settings");
    TribeExpandedDetails details = *menu().details();
    details.members.at(0).name = details.bannedPlayers.at(0).name = details.topClanChunk.clans.at(0).name = name;
    menu().RefreshTribeExpandedDetails(details);
    for (const char* tab : {"members", "bans"})
    {
        Tab(tab);
        expectShown(tab);
        Frames(0.1);
        for (PeopleRow* row : In(tab).GetAllInChildren<PeopleRow>())
            if (row->line() == 0)
                row->clicked()();
        expectShown("who is selected");
    }
    head.Behave({{.path = "tribecandidates", .body = candidates}});
    lobby().BrowseMemberTribeCandidates();
    ASSERT_TRUE(Until([&] { return !lobby().hasBlockingAction(); }));
    expectShown("tribes to apply to");
}

TEST_F(MembersTest, CodesLetOthersInAndAreNotLogged)
{
    // Begins before the code is made, so that a line written while it is requested or shown would
    // be found.
    engine::LogCapture log;
    OpenTribe();
    Press("codes/open");
    PressSeen("create");
    ASSERT_TRUE(Until([&] { return popUp()->isShowing() && !lobby().hasBlockingAction(); }));
    const std::string told = popUp()->window()->Content().text();
    // The code is the six characters after the tag, which is itself 9 long: with the tag at 20 the
    // code begins at 29. A change to the message's size or to the code's length has to be followed
    // here.
    const size_t start = told.find("<size=44>") + 9;
    const std::string code = told.substr(start, 6);
    popUp()->OnReject();
    for (const auto& line : log.lines())
        EXPECT_EQ(line.text.find(code), std::string::npos);

    // A failed request is told as trouble with the network, while the 429 further down gets words
    // of its own about too many codes.
    head.Behave({{.path = "gameserver/guest", .status = 500, .times = 1}});
    Find("panels/access/inside/list/view/content/guests/allow")->Get<engine::Toggle>()->isOn(false);
    EXPECT_THAT(UntilTold(), testing::HasSubstr("网络"));
    popUp()->Close();
    head.Behave({{.path = "gameserver/member", .status = 429, .times = 1}});
    PressSeen("create");
    EXPECT_TRUE(Until([&] { return Shows("太多"); }));
    popUp()->Close();
    Press("access/close");
    EXPECT_TRUE(menu().object().activeInTree());

    SignInAs("somebody new");
    Press("others/code");
    // Find is tested before it is used, because the field may not be there in the first frames.
    ASSERT_TRUE(Until([&] { return Find("line/code") && Find("line/code")->activeInTree(); }));
    Find("line/code")->Get<engine::InputField>()->text(code);
    Press("find");
    EXPECT_TRUE(Until([&] { return Shows("成员邀请码"); }));
}

// The Open Shore takes guests, too.
TEST_F(MembersTest, ATribeThatIsSavedByItsCodeIsAmongOnesOwn)
{
    SignInAs("practice");
    Press("others/code");
    ASSERT_TRUE(Until([&] { return Find("line/code") && Find("line/code")->activeInTree(); }));
    Find("line/code")->Get<engine::InputField>()->text("MEMB33");
    Press("find");
    ASSERT_TRUE(Until([&] { return Shows("覆盖"); }));
    // The last row is the free slot; the rows before it would overwrite a tribe.
    auto save = [&] { Find("slots/rows")->children().back()->child("save")->Get<SkinnableButton>()->Click(); };
    // The server refuses once although the client still shows a free slot. The code is then
    // entered anew, and the second save succeeds.
    head.Behave({{.path = "/gameserver/save", .status = 409, .times = 1}});
    save(); // in a free slot, but there are no more
    EXPECT_THAT(UntilTold(), testing::HasSubstr("位置已满"));
    popUp()->Close();
    Press("others/code");
    Find("line/code")->Get<engine::InputField>()->text("MEMB33");
    Press("find");
    ASSERT_TRUE(Until([&] { return Shows("覆盖"); }));
    save();
    ASSERT_TRUE(Until([] { return TribeSlotManager::Current().IsMemberTribe(3); }));
    EXPECT_TRUE(Until([&] { return Find("tabs/owning")->Get<engine::Toggle>()->isOn(); }));
    // Tribe 2 was there before, so the new one went into the free slot and not over it.
    EXPECT_TRUE(TribeSlotManager::Current().IsMemberTribe(2));
}

// Lan changes this player's rights from another machine while his menu is open, so the client
// believes in a role that the head server no longer grants.
TEST_F(MembersTest, WhoeverIsNoLongerTrustedIsToldSo)
{
    SignInAs("practice");
    SeeTribes();
    EXPECT_EQ(Elsewhere("lan", "/gameserver/managemembership", R"({"action":0,"tribeId":2,"playerId":1})"), 200);
    Press("tribe_2/settings");
    ASSERT_TRUE(Until([&] { return menu().details().has_value() && !lobby().hasBlockingAction(); }));
    PlayersOwnMembership own = menu().ownMembership();
    own.role = EPlayerRole::admin; // as the list has it a little later
    menu().UpdatePlayersOwnMembershipForTribe(own);
    // The removal happens behind the menu's back. The toggle below is still offered, and it is the
    // server's refusal that closes the menu and brings the message about rights.
    EXPECT_EQ(Elsewhere("lan", "/gameserver/managemembership", R"({"action":2,"tribeId":2,"playerId":1})"), 200);

    In("settings/view/content/guests/allow").Get<engine::Toggle>()->isOn(true);
    EXPECT_THAT(UntilTold(), testing::HasSubstr("权限"));
    EXPECT_FALSE(menu().object().active());
    popUp()->Close();
    ASSERT_TRUE(Until([] // in the list it ends as well
        { return TribeSlotManager::Current().memberTribes.at(0)->ownMembership->state == EMembershipState::removed; }));
    Press("tribe_2/settings");
    // Somebody who was removed gets details without members, and is offered to clear the slot.
    EXPECT_TRUE(Until([&] { return menu().details() && menu().details()->members.empty(); }));
    EXPECT_TRUE(Shows("清空位置"));
}

TEST_F(MembersTest, NobodyOfAnotherTribeIsShownWhileDetailsAreMissing)
{
    OpenTribe();
    Tab("bans");
    Frames(0.1);
    EXPECT_FALSE(In("bans").GetAllInChildren<PeopleRow>().empty());
    head.Behave({{.path = "tribedetails", .status = 500}});
    lobby().ViewTribesDetailsAndControl(TribeSlotManager::Current().memberTribes.at(0), true);
    // The lists have to be empty as soon as another tribe is opened, before its details fail to
    // come. With the old rows still there, a click could send a person of the first tribe along
    // with the second one's id.
    for (const char* tab : {"members", "bans"})
    {
        Tab(tab);
        Frames(0.1);
        EXPECT_TRUE(In(tab).GetAllInChildren<PeopleRow>().empty()) << tab;
    }
    EXPECT_THAT(UntilTold(), testing::HasSubstr("响应较慢"));
    EXPECT_FALSE(menu().object().active());
    EXPECT_EQ(Asked("/gameserver/managemembership"), 0);
}

// An owner can't simply leave: he has to name a successor first, and the button for it can't be
// pressed until somebody is picked. Going to another tab calls the transfer off.
TEST_F(MembersTest, WhoPicksANewLeaderCanThinkBetterOfIt)
{
    OpenTribe();
    Click("settings/view/content/leave");
    Agree();
    EXPECT_TRUE(menu().isTransferring());
    EXPECT_THAT(Buttons(), ElementsAre("no 设为首领"));
    Tab("clans");
    EXPECT_FALSE(menu().isTransferring());
    EXPECT_FALSE(In("actions").active());
}

TEST_F(MembersTest, ATribeWithALongHistoryIsGivenAway)
{
    SignInAs("lan");
    SeeTribes();
    Press("tribe_2/settings");
    ASSERT_TRUE(Until([&] { return menu().details().has_value() && !lobby().hasBlockingAction(); }));
    Tab("clans");
    EXPECT_FALSE(Shows("2025-06-03"));
    // Older entries are fetched when asked for. The button goes away once there is nothing further
    // to fetch.
    Click("clans/view/content/more");
    EXPECT_TRUE(Until([&] { return Shows("2025-06-03") && !lobby().hasBlockingAction(); }));
    EXPECT_FALSE(In("clans/view/content/more").active());

    Tab("settings");
    Click("settings/view/content/leave");
    Agree();
    Row("members/view/content/people", "阿青");
    Click("actions/buttons/1");
    // Agree would wait for the popup to be gone, but here a second message about the refund is
    // expected and its text is checked.
    UntilTold();
    popUp()->OnAccept();
    EXPECT_THAT(UntilTold(), testing::HasSubstr("退还"));
    EXPECT_GT(UserAccountManager::Current().soulPoints(), 900);
    EXPECT_EQ(menu().ownMembership().role, EPlayerRole::member);
    // The tribe moves from the owned ones to those he is a member of, so he keeps access to it
    // after giving it away.
    EXPECT_FALSE(TribeSlotManager::Current().IsOwnedTribe(2));
    EXPECT_TRUE(TribeSlotManager::Current().IsMemberTribe(2));
}

// Feeds unfit answers to the requests behind the tribe pages. The client may complain, but it has
// to get through each round and work normally afterwards.
TEST_F(MembersTest, AConfusedHeadServerOnlyMakesItselfHeard)
{
    SignInAs("practice");
    SeeTribes();
    ASSERT_TRUE(Until([] { return !TribeSlotManager::Current().ownedTribes.empty(); }));
    // From no JSON at all, through values that aren't objects and objects with nothing in them, to
    // wrong types, unknown error numbers and a tribe with a negative id.
    const std::string bodies[] = {"", "null", "[]", "12", "{}", R"({"members": [{}], "bannedPlayers": [{}]})",
        R"({"members": 7, "topClanChunk": {"clans": [{}], "idForNextChunk": 3}})",
        R"({"error": "none", "updatedTribe": {}, "details": {}, "updatedOwnMembership": {}, "refund": {}})",
        R"({"error": 99, "tribes": [{}, {"techAge": "bonus_age_x", "name": "<size=900>x", "tribeId": -1}]})"};
    for (const std::string& body : bodies)
    {
        head.Behave({{.path = "/gameserver/tribe", .body = body}, {.path = "membership", .body = body},
            {.path = "changesettings", .body = body}, {.path = "clanchunk", .body = body}});
        const auto tribe = TribeSlotManager::Current().ownedTribes.at(0);
        // Waits for the request to end and closes whatever message came of it, so that it doesn't
        // stand in the way of the next step.
        auto settle = [&]
        {
            Until([&] { return !lobby().hasBlockingAction(); });
            Frames(0.1);
            popUp()->Close();
        };
        lobby().BrowseMemberTribeCandidates();
        settle();
        lobby().ViewTribesDetailsAndControl(tribe, true);
        settle();
        lobby().ViewTribesDetailsAndControl(tribe, false); // fetches again when there was nothing
        Tab("members");
        settle();
        // Without details there is nobody to manage and nothing to change, so this body has done
        // its part.
        if (!menu().details())
            continue;
        // A made-up player brings up the button without a row, since the answer may have left the
        // list of bans empty.
        In("actions").Get<MemberTribeContextualControlMenu>()->DisplayControls(TribeBannedPlayer());
        Click("actions/buttons/1");
        popUp()->OnAccept();
        settle();
        Click("clans/view/content/more");
        settle();
        In("settings/view/content/guests/allow").Get<engine::Toggle>()->isOn(true);
        settle();
    }
    // Takes the bent answers away; the same tribe must then load as usual, with nothing left over
    // from the rounds before.
    head.Behave({});
    lobby().ViewTribesDetailsAndControl(TribeSlotManager::Current().ownedTribes.at(0), true);
    EXPECT_TRUE(Until([&] { return menu().details() && menu().details()->numMembers == 1; }));
}
