#include "client/head/AuthenticationManager.h"
#include "client/head/TribeSlotManager.h"
#include "engine/base/Log.h"
#include "engine/content/Resources.h"
#include "engine/content/Templates.h"
#include "engine/store/DataFolder.h"
#include "practice/head/HeadServer.h"
#include "practice/head/WebServer.h"
#include "tools/head/Operations.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;
using namespace std::chrono_literals;
using testing::HasSubstr;
using testing::Not;

namespace
{

// The client's side of the head server, against a practice one. Whatever a test does, no secret may reach the log.
class HeadServiceTest : public testing::Test
{
protected:
    HeadServiceTest()
    {
        resources.AddFolder("content");
        extraAuthorities = server.authority();
        region().domain = server.address();
        region().proxies.clear();
    }
    ~HeadServiceTest() override
    {
        for (const std::string& secret :
            {std::string("practice-login"), HeadServerManager::Current().apiKey(), HeadService::token()})
            EXPECT_FALSE(!secret.empty() && log.Has(secret)) << secret;
        region().proxies.clear();
        extraAuthorities.clear();
    }
    static HeadServerManager::HeadServerInfo& region() { return *UrlUtils::getCurrentHeadServer(); }

    // Frames pass, a quarter of a second each, until it is so.
    bool Until(std::function<bool()> done, std::chrono::seconds patience = 20s)
    {
        auto end = std::chrono::steady_clock::now() + patience;
        while (!done() && std::chrono::steady_clock::now() < end)
        {
            http.Deliver();
            runtime.Frame(0.25);
            std::this_thread::sleep_for(1ms);
        }
        return done();
    }

    std::string SignIn(EAccountIntent intent = EAccountIntent::create, std::string login = "practice-login")
    {
        auto& account = AuthenticationManager::Current();
        account.SelectPortal(AuthenticationManager::ELoginPortal::Dev);
        account.Login();
        account.SetUserLogin(std::move(login), {});
        std::string answer;
        HeadService::Current().Authenticate(
            intent, [&](EHeadError error) { answer += EnumNames<EHeadError>::Of(error); });
        Until([&] { return !answer.empty(); });
        return answer;
    }

    std::string Ask(Routine routine, const std::vector<std::string>& answers)
    {
        HeadService::Current().Start(std::move(routine));
        Until([&] { return !answers.empty(); });
        return answers.empty() ? "no answer" : answers.back();
    }
    std::string Ask(std::string_view name)
    {
        for (const Operation& operation : operations)
            if (operation.name == name)
            {
                std::vector<std::string> answers;
                return Ask(operation.run(PrintedAnswer([&](std::string text) { answers.push_back(text); })), answers);
            }
        return "no such operation";
    }

    TemporaryDataFolder folder;
    LogCapture log;
    Resources resources;
    Templates templates;
    Runtime runtime;
    HttpClient http;
    practice::HeadServer server{{.state = "content/practice/head.json"}};
};

} // namespace

TEST_F(HeadServiceTest, EveryOperationGetsItsAnswer)
{
    ASSERT_EQ(SignIn(EAccountIntent::find, "practice"), "none");
    for (const Operation& operation : operations)
    {
        std::string answer = Ask(operation.name);
        if (operation.name != std::string_view("PullServerNotice")) // there is none
            EXPECT_THAT(answer, Not(HasSubstr("nothing"))) << operation.name;
        EXPECT_TRUE(answer.starts_with(operation.question ? "none {" : "true") || answer.starts_with("none [") ||
                    answer.starts_with("{\"error\":"))
            << operation.name << ": " << answer;
    }
    EXPECT_EQ(log.lines().size(), 1u) << log.lines().back().text; // that somebody signed in
}

TEST_F(HeadServiceTest, RequestsAreWrittenAsTheServerReadsThem)
{
    ASSERT_EQ(SignIn(), "none");
    const practice::WebQuestion login = server.questions().back();
    EXPECT_EQ(login.body, R"({"identifier":"practice-login","apiVersion":48,"intent":1})");
    EXPECT_EQ(login.Header("api_key"), HeadServerManager::Current().apiKey());
    EXPECT_EQ(login.Header("authorization"), "");

    const std::array<const char*, 3> cases[] = {
        {"SetTribeRequiresInvitation", "changesettings",
            R"({"tribeId":1,"action":"enable_public_access","argument":"false"})"},
        {"CreateFriendInvitationCode", "gameserver/member",
            R"({"tribeId":1,"action":"gen_member_code","argument":""})"},
        {"ManageOthersTribeMembership", "managemembership", R"({"action":3,"tribeId":1,"playerId":3})"},
        {"PurchaseProduct", "purchase",
            R"({"productId":"amulet_set","storeId":"zqstore","payload":"","extraData":""})"},
        {"AcquireSoulPoints", "acquiresp", R"({"source":"signin_reward","payload":""})"},
        {"RestoreUndeliveredProduct", "restorepurchase", "{}"},
        {"UpgradePlayerMortalLevel", "upgrademortallevel", ""},
    };
    for (auto& [name, path, body] : cases)
    {
        Ask(name);
        const practice::WebQuestion asked = server.questions().back();
        EXPECT_THAT(asked.path, HasSubstr(path));
        EXPECT_EQ(asked.body, body);
        EXPECT_EQ(asked.Header("authorization"), "Bearer " + HeadService::token());
        EXPECT_EQ(asked.Header("api_key"), "");
    }
    Ask("GetClanChunkData");
    EXPECT_EQ(server.questions().back().Header("chunk_id"), "5000000011");
}

TEST_F(HeadServiceTest, EachFailureEndsInOneAnswer)
{
    struct Case
    {
        const char* name;
        practice::Trouble trouble;
        const char *question, *command; // the answers of GetPlayerStats and SetAccountName
    };
    const Case cases[] = {
        {"400", {.status = 400}, "network_error nothing", "false nothing"},
        {"401", {.status = 401}, "unauthorized nothing", "false nothing"},
        {"403", {.status = 403}, "network_error nothing", "false nothing"},
        {"404", {.status = 404}, "not_found nothing", "false nothing"},
        {"409", {.status = 409}, "network_error nothing", "false nothing"},
        {"464", {.status = 464}, "server_version_high nothing", "false nothing"},
        {"500", {.status = 500}, "network_error nothing", "false nothing"},
        {"hangs up", {.hangUp = true}, "network_error nothing", "false nothing"},
        {"garbage", {.body = "<html>"}, "network_error nothing", "false nothing"},
        {"another kind", {.body = R"([{"id":1}])"}, "network_error nothing", "false nothing"},
        {"empty", {}, "network_error nothing", "false nothing"},
    };
    ASSERT_EQ(SignIn(), "none");
    int tokenErrors = 0, versionChanges = 0;
    auto& service = HeadService::Current();
    Connection one = service.onTokenErrorRaised.Add([&] { tokenErrors++; });
    Connection other = service.onApiVersionChanged.Add([&] { versionChanges++; });

    for (const Case& each : cases)
    {
        SCOPED_TRACE(each.name);
        server.Behave({each.trouble});
        std::map<std::string, std::vector<std::string>> answers;
        for (const Operation& operation : operations)
            service.Start(operation.run(
                PrintedAnswer([&, name = operation.name](std::string text) { answers[name].push_back(text); })));
        Until([&] { return answers.size() == operations.size(); });
        for (int i = 0; i < 20; i++)
            runtime.Frame(5);
        for (const Operation& operation : operations)
            EXPECT_EQ(answers[operation.name].size(), 1u) << operation.name;
        EXPECT_EQ(answers["GetPlayerStats"], std::vector<std::string>{each.question});
        EXPECT_EQ(answers["SetAccountName"], std::vector<std::string>{each.command});
        EXPECT_EQ(std::exchange(tokenErrors, 0), each.trouble.status == 401 ? int(operations.size()) : 0);
        EXPECT_EQ(std::exchange(versionChanges, 0), each.trouble.status == 464 ? int(operations.size()) : 0);
    }
}

TEST_F(HeadServiceTest, SomeRefusalsSayMore)
{
    ASSERT_EQ(SignIn(), "none");
    server.Behave({{.path = "quitmembership", .status = 403}, {.path = "changesettings", .status = 403},
        {.path = "redeemproduct", .status = 409}, {.path = "deleteaccount", .status = 204},
        {.path = "notices", .status = 201, .body = R"({"id":3,"type":"shutdown"})"},
        {.path = "stats", .body = "{\"id\":1,\"lives\":1}\n{\"id\":1,\"lives\":2}\n\n"}});
    EXPECT_EQ(Ask("QuitTribeMembership"), "true");
    EXPECT_THAT(Ask("SetTribeUniqueName"), HasSubstr(R"(false {"error":4)"));
    EXPECT_THAT(Ask("RedeemProductViaCode"), HasSubstr(R"(true {"error":"not_allowed")"));
    EXPECT_EQ(Ask("DeleteAccount"), "false");
    EXPECT_THAT(Ask("PullServerNotice"), HasSubstr(R"(false {"id":3)"));
    EXPECT_THAT(Ask("GetPlayerStats"), HasSubstr(R"("lives":2)"));
}

TEST_F(HeadServiceTest, QuestionsWaitForATokenAndAreRepeated)
{
    std::vector<std::string> answers;
    PrintedAnswer print([&](std::string text) { answers.push_back(text); });
    HeadService::Current().Start(HeadService::GetCurrentAdAllowance(print));
    EXPECT_EQ(Ask("SetAccountName"), "false nothing"); // a command doesn't wait
    EXPECT_TRUE(server.questions().empty());

    server.Behave({{.path = "adallowance", .status = 500, .times = 4}});
    ASSERT_EQ(SignIn(), "none");
    double begin = runtime.timeline.clock.time();
    ASSERT_TRUE(Until([&] { return !answers.empty(); }));
    EXPECT_THAT(answers[0], HasSubstr("none {"));
    EXPECT_GE(runtime.timeline.clock.time() - begin, 1 + 2 + 4 + 8);
    EXPECT_EQ(server.questions().size(), 1u + 5u);
}

TEST_F(HeadServiceTest, ALateServerEndsACommandAndIsAskedAgain)
{
    ASSERT_EQ(SignIn(), "none");
    server.Behave({{.path = "user/name", .late = 8s}, {.path = "quests", .late = 8s, .times = 1}});
    std::vector<std::string> named, quests;
    HeadService::Current().Start(
        HeadService::SetAccountName("x", PrintedAnswer([&](std::string text) { named.push_back(text); })));
    HeadService::Current().Start(
        HeadService::GetDailyQuests(PrintedAnswer([&](std::string text) { quests.push_back(text); })));
    EXPECT_TRUE(Until([&] { return named.size() == 1 && quests.size() == 1; }));
    EXPECT_EQ(named[0], "false nothing");
    EXPECT_THAT(quests[0], HasSubstr("none ["));
}

// --- Signing in

TEST_F(HeadServiceTest, SigningInTellsWhatIsWrong)
{
    struct Case
    {
        practice::Trouble trouble;
        const char* outcome;
    };
    const Case cases[] = {
        {{.status = 401}, "unauthorized"},
        {{.status = 404}, "not_found"},
        {{.status = 409}, "conflict"},
        {{.status = 464, .body = R"({"reason":"old","version":49})"}, "server_version_high"},
        {{.status = 464, .body = R"({"reason":"new","version":47})"}, "server_version_low"},
        {{.status = 500}, "network_error"},
        {{.hangUp = true}, "network_error"},
        {{.body = "{}"}, "network_error"},
        {{.body = "garbage"}, "network_error"},
        {{.body = R"({"token":"t"})"}, "none"},
    };
    for (const Case& each : cases)
    {
        server.Behave({each.trouble});
        EXPECT_EQ(SignIn(), each.outcome) << each.trouble.status << each.trouble.body;
        EXPECT_EQ(HeadService::hasToken(), each.outcome == std::string("none"));
    }
    server.Behave({});
    EXPECT_EQ(SignIn(EAccountIntent::find, "nobody"), "not_found");
}

TEST_F(HeadServiceTest, SigningInTriesTheProxiesInTurn)
{
    const std::string dead = "https://localhost:1";
    region().domain = dead;
    region().proxies = {dead, server.address()};
    EXPECT_EQ(SignIn(), "none");
    EXPECT_EQ(region().baseUrl(), server.address()); // where all else goes from now on
    EXPECT_THAT(Ask("GetServerList"), HasSubstr("none {"));

    region().proxies = {dead, dead};
    EXPECT_EQ(SignIn(), "network_error");
    EXPECT_EQ(&region().baseUrl(), &region().domain);

    region().domain = server.address();
    region().proxies = {dead};
    server.Behave({{.status = 401}});
    EXPECT_EQ(SignIn(), "unauthorized"); // which no other address would change
    EXPECT_EQ(region().baseUrl(), server.address());
}

TEST_F(HeadServiceTest, ThePublisherHearsOnceWhatItsServerSaid)
{
    auto& account = AuthenticationManager::Current();
    std::vector<std::string> heard;
    account.SetUserLogin(R"({"uid":"practice-login","name":"Lin","ext":"","zqpid":"1"})",
        [&](std::string response) { heard.push_back(response); });
    std::string outcome;
    HeadService::Current().Authenticate(
        EAccountIntent::create, [&](EHeadError error) { outcome = EnumNames<EHeadError>::Of(error); });
    ASSERT_TRUE(Until([&] { return !outcome.empty(); }));
    EXPECT_EQ(outcome, "none");
    EXPECT_EQ(
        heard, std::vector<std::string>{R"({"code":1,"msg":"","content":{"uid":"practice-login","name":"Lin"}})"});
    EXPECT_THROW(HeadService::Current().Authenticate(EAccountIntent::find, {}), std::logic_error);
}

TEST_F(HeadServiceTest, ATokenIsRenewedUntilItIsRefused)
{
    struct Case
    {
        practice::Trouble trouble;
        bool again, renewed;
    };
    const Case cases[] = {{{.status = 401}, false, false}, {{.status = 464}, false, false},
        {{.status = 500}, true, false}, {{.body = "garbage"}, true, false}, {{.body = R"({"token":""})"}, true, false},
        {{.body = R"({"token":"fresh-token"})"}, false, true}};
    ASSERT_EQ(SignIn(), "none");
    for (const Case& each : cases)
    {
        std::string before = HeadService::token();
        server.Behave({each.trouble});
        bool again = false;
        RoutineHandle renewal = HeadService::Current().Start(HeadService::RenewToken([&] { again = true; }));
        ASSERT_TRUE(Until([&] { return !renewal.running(); }));
        EXPECT_EQ(again, each.again) << each.trouble.status << each.trouble.body;
        EXPECT_EQ(HeadService::token() != before, each.renewed);
    }
}
