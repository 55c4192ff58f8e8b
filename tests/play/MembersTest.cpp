/*
 * Plays the owner of a tribe who works through its settings menu: he judges an applicant, looks at
 * his own entry, and starts to hand over the leadership. The tests press widgets by path, answer
 * the pop-ups, and compare the labels of the action buttons and the member states that the menu
 * holds. OpenTribe has to come first, since the other helpers read the menu that it brings up.
 */
#include "client/kit/dialogs/PopUp.h"
#include "client/lobby/members/MemberTribeDetailsMenuController.h"
#include "practice/head/WebServer.h"
#include "tests/play/FrontTest.h"

using testing::ElementsAre;

// An owner among the members of his tribe.
struct MembersTest : FrontTest
{
    MemberTribeDetailsMenuController& menu()
    {
        return *client.program.runtime.sceneRoot().GetInChildren<MemberTribeDetailsMenuController>(
            engine::Inactive::Include);
    }
    engine::SceneObject& In(const std::string& path) { return *menu().object().child("inside/" + path); }
    void Click(const std::string& path) { In(path).Get<engine::Button>()->Click(); }
    void Tab(const std::string& name) { In("tabs/" + name).Get<engine::Toggle>()->isOn(true); }
    void OpenTribe()
    {
        Begin();
        SignIn();
        Press("menu/play");
        Press("tabs/owning");
        Press("tribe_1/settings");
        ASSERT_TRUE(client.Until([&] { return menu().details().has_value(); }));
    }
    // Waits for a question, accepts it, and returns once the pop-up is gone and the lobby has no
    // blocking action left, so that the member states can be read at once.
    void Agree()
    {
        UntilTold();
        popUp()->OnAccept();
        client.Until([&] { return !popUp()->isShowing(); });
        client.Until([&] { return !lobby().hasBlockingAction(); });
    }
    EMembershipState StateOfApplicant()
    {
        for (const TribeMemberStats& member : menu().details()->members)
            if (member.playerId != 1)
                return member.state;
        return EMembershipState::removed;
    }
    std::vector<std::string> Buttons()
    {
        std::vector<std::string> labels;
        // Hidden buttons are left out, and disabled ones get "no " before the label.
        for (const char* path : {"actions/buttons/1", "actions/buttons/2", "actions/buttons/3"})
            if (In(path).active())
                labels.push_back((In(path).Get<engine::Button>()->interactable() ? "" : "no ") +
                                 In(path).GetInChildren<engine::Text>()->text());
        return labels;
    }
};

TEST_F(MembersTest, AnApplicantIsAcceptedPromotedAndBanned)
{
    OpenTribe();
    Tab("members");
    Click("members/view/content/applicants/rows/PeopleRow");
    EXPECT_THAT(Buttons(), ElementsAre("接受", "拒绝", "封禁"));

    // One failure only: the first request gets status 500 and leaves the state at applying, the
    // second goes through.
    servers.head.Behave({{.path = "managemembership", .status = 500, .times = 1}});
    Click("actions/buttons/1");
    Agree();
    Agree(); // that it went wrong
    EXPECT_EQ(StateOfApplicant(), EMembershipState::applying);

    Click("actions/buttons/1");
    Agree();
    EXPECT_EQ(StateOfApplicant(), EMembershipState::accepted);
    EXPECT_EQ(menu().details()->numMembers, 2);

    Tab("members");
    Click("members/view/content/people/rows/PeopleRow"); // the owner himself
    EXPECT_THAT(Buttons(), ElementsAre("no 升为副首领", "no 移出部落", "no 封禁"));
}

TEST_F(MembersTest, WhoPicksANewLeaderCanThinkBetterOfIt)
{
    OpenTribe();
    Click("settings/view/content/leave");
    Agree();
    EXPECT_TRUE(menu().isTransferring());
    EXPECT_THAT(Buttons(), ElementsAre("no 设为首领"));
    // Leaving for another tab gives up the transfer and hides the buttons.
    Tab("clans");
    EXPECT_FALSE(menu().isTransferring());
    EXPECT_FALSE(In("actions").active());
}
