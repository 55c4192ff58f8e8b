#include "client/kit/dialogs/PopUpController.h"
#include "client/wings/RegisterWings.h"
#include "client/wings/signin/FindAccountController.h"
#include "client/wings/signin/OpenIdTokenUtils.h"
#include "client/wings/signin/StandInProvider.h"
#include "client/wings/store/StoreRequests.h"
#include "tests/client/lobby/LobbyFixture.h"

// The page of the gallery, with the practice head server behind it.
struct SigninTest : LobbyTest
{
    SigninTest()
    {
        RegisterWings();
        Show(R"(<object name="page" template="wings/Signin" active="true"/>)");
    }
    std::string Status() { return canvas->child(card + "status")->Get<engine::Text>()->text(); }
    // Empty while no pop-up is showing, so waiting for a text also waits for the window.
    std::string Question() { return popUps().isShowing() ? popUps().window()->Content().text() : ""; }
    void Choose(size_t row) // of the ways to sign in
    {
        Frame(); // the rows before are gone
        auto& rows = *canvas->child(card + "chooser/rows");
        rows.children().at(row)->Get<SkinnableButton>()->Click();
    }
    void SignInAs(const std::string& name)
    {
        canvas->child(card + "provider/name")->Get<engine::InputField>()->text(name);
        provider().Confirm();
    }
    PopUpController& popUps() { return Get<PopUpController>("page/pop ups"); }
    // The provider and the account controller sit on the same object, which is why both paths are
    // equal.
    StandInProvider& provider() { return Get<StandInProvider>("page/view/content/account/inside"); }
    FindAccountController& accounts() { return Get<FindAccountController>("page/view/content/account/inside"); }

    const std::string card = "page/view/content/account/inside/";
};

TEST_F(SigninTest, AnAccountIsFoundMadeLinkedAndDeleted)
{
    Choose(0); // as a developer, whom nobody knows yet
    ASSERT_TRUE(Until([&] { return !Question().empty(); }));
    popUps().OnAccept();
    ASSERT_TRUE(Until([&] { return Status() == "已登录"; }));

    accounts().Link();
    // While linking, the first row leads to the provider. When signed out it is the second, as the
    // first is the developer's.
    Choose(0);
    SignInAs("lan"); // who has an account
    ASSERT_TRUE(Until([&] { return !Question().empty(); }));
    popUps().OnAccept();
    Choose(0);
    ASSERT_TRUE(Until([&] { return Status() == "已登录"; }));
    accounts().Link();
    Choose(0);
    SignInAs("a second way");
    ASSERT_TRUE(Until([&] { return Status() == "已登录"; }));

    accounts().DeleteAccount();
    popUps().OnAccept();
    // Deleting asks for the identity again, and a name not linked to this account is refused. The
    // account stays, so the next attempt starts from the beginning.
    SignInAs("lan"); // another one
    Frame();
    EXPECT_EQ(Question(), "身份验证失败");
    popUps().OnAccept();
    accounts().DeleteAccount();
    popUps().OnAccept();
    SignInAs("a second way");
    Frame();
    // The word has to match in case too: "delete" brings the warning in red and leaves the window
    // open for another try.
    popUps().window()->TextInput().text("delete");
    popUps().OnAccept();
    EXPECT_NE(Question().find("<color=red>"), std::string::npos);
    popUps().window()->TextInput().text("DELETE");
    // Set before accepting, so that the first request fails. It applies once, which lets the
    // second try through.
    head.Behave({{.path = "deleteaccount", .status = 500, .times = 1}});
    popUps().OnAccept();
    ASSERT_TRUE(Until([&] { return Question().find("出错了") == 0; }));
    popUps().OnAccept(); // tries again
    ASSERT_TRUE(Until([&] { return Question() == "账号已删除"; }));
    popUps().OnAccept();
    Choose(1);
    SignInAs("a second way");
    ASSERT_TRUE(Until([&] { return !Question().empty(); })); // nobody is known so any more
}

// Somebody else could have opened that link.
TEST_F(SigninTest, OnlyTheAnswerToOnesOwnQuestionSignsIn)
{
    Choose(1);
    // The state doesn't match the one of the pending question, so the link is dropped without a
    // pop-up. Deny shows afterwards that the question was still open.
    provider().deeplinkReceived(
        "island://signin?id_token=e30.eyJzdWIiOiJsYW4iLCJleHAiOjk5OTk5OTk5OTl9.x&state=guessed");
    Frames(1);
    EXPECT_FALSE(popUps().isShowing());
    EXPECT_NE(Status(), "已登录");
    provider().Deny();
    EXPECT_TRUE(Until([&] { return popUps().isShowing(); }));
}

TEST(OpenIdTokenUtils, ReadsWhoseItIs)
{
    // Two parts are enough here, and an expiry long past is no reason to refuse: parsing doesn't
    // compare it with the clock.
    auto content = OpenIdTokenUtils::parse("e30.eyJzdWIiOiJsYW4iLCJleHAiOjYwfQ");
    ASSERT_TRUE(content);
    EXPECT_EQ(content->sub, "lan");
    EXPECT_EQ(content->exp.ToText(), "1970-01-01T00:01:00+00:00");
    for (const char* wrong : {"", "e30", "e30.*", "e30.e30", "e30.eyJzdWIiOiJsYW4ifQ"})
        EXPECT_FALSE(OpenIdTokenUtils::parse(wrong)) << wrong;
}
