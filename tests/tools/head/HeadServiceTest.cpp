/*
 * Runs the client's account and game requests against a practice server and checks what is sent,
 * what comes back and what is tried again. The fixture points the shared region at its own server,
 * SignIn fetches the token that the other operations send, and Ask runs one operation while frames
 * pass until it ends. Answers are compared as text: the name of the error, then the data, "done"
 * or "nothing". Waiting between tries goes by the runtime's clock, so a test has to keep turning
 * frames for anything to happen.
 */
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
        // This is the process's own region and not a copy, so the change steers every request that
        // follows. With no proxies left, the domain is the one address to try.
        region().domain = server.address();
        region().proxies.clear();
    }
    ~HeadServiceTest() override
    {
        // Runs after the test's body and while the log still exists, so it sees everything the
        // test wrote. An empty secret is skipped, as there is nothing to look for.
        for (const std::string& secret :
            {std::string("practice-login"), HeadServerManager::Current().apiKey(), HeadService::token()})
            EXPECT_FALSE(!secret.empty() && log.Has(secret)) << secret;
        // These outlive the fixture, and the next test would otherwise inherit them.
        region().proxies.clear();
        extraAuthorities.clear();
    }
    static HeadServerManager::HeadServerInfo& region() { return *UrlUtils::getCurrentHeadServer(); }

    // Frames pass, a quarter of a second each, until it is so.
    bool Until(std::function<bool()> done, std::chrono::seconds patience = 20s)
    {
        // Patience is measured in real time, while each round moves the runtime's clock by 0.25 s
        // and sleeps about a millisecond. A wait of 15 s in the runtime thus takes 60 rounds and
        // little real time.
        auto end = std::chrono::steady_clock::now() + patience;
        while (!done() && std::chrono::steady_clock::now() < end)
        {
            http.Deliver();
            runtime.Frame(0.25);
            std::this_thread::sleep_for(1ms);
        }
        // Asked once more, so that the result says whether it came true and not whether time ran
        // out.
        return done();
    }

    // The portal is chosen and the login given before Authenticate is started, which takes them
    // from the account. Success reads "none done".
    std::string SignIn(EAccountIntent intent = EAccountIntent::create, std::string login = "practice-login")
    {
        auto& account = AuthenticationManager::Current();
        account.SelectPortal(AuthenticationManager::ELoginPortal::Dev);
        account.Login();
        account.SetUserLogin(std::move(login), {});
        return Ask(Printed(HeadService::Authenticate(intent)));
    }

    std::string Ask(RoutineOf<std::string> printed)
    {
        // Stays as it is when the routine ends without an answer or patience runs out, so a
        // comparison fails with a clear text.
        std::string answer = "no answer";
        RoutineHandle asking = HeadService::Current().Start(
            Print(std::move(printed), [&](std::string text) { answer = std::move(text); }));
        Until([&] { return !asking.running(); });
        return answer;
    }
    std::string Ask(std::string_view name)
    {
        for (const Operation& operation : operations)
            if (operation.name == name)
                return Ask(operation.run());
        return "no such operation";
    }

    // Made first and destroyed last, so the folder is there for as long as the members below it.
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
    ASSERT_EQ(SignIn(EAccountIntent::find, "practice"), "none done");
    for (const Operation& operation : operations)
    {
        // The operations run one after the other on the same server, so each meets whatever the
        // earlier ones have changed.
        std::string answer = Ask(operation.name);
        if (operation.name != std::string_view("PullServerNotice")) // there is none
            EXPECT_THAT(answer, Not(HasSubstr("nothing"))) << operation.name;
        EXPECT_TRUE(answer.starts_with("none ")) // the error
            << operation.name << ": " << answer;
    }
    EXPECT_EQ(log.lines().size(), 1u) << log.lines().back().text; // that somebody signed in
}

TEST_F(HeadServiceTest, RequestsAreWrittenAsTheServerReadsThem)
{
    ASSERT_EQ(SignIn(), "none done");
    const practice::WebQuestion login = server.questions().back();
    // Compared as text, so the order of the fields counts too.
    EXPECT_EQ(login.body, R"({"identifier":"practice-login","apiVersion":48,"intent":1})");
    EXPECT_EQ(login.Header("api_key"), HeadServerManager::Current().apiKey());
    // The login goes out with the api key, for there is no token yet. Later requests do the
    // reverse and carry the token without the key, as the loop below checks.
    EXPECT_EQ(login.Header("authorization"), "");

    // No body and an empty object are different things: the last case sends nothing at all, the
    // one before it "{}".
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
        // Ask returns when its routine has ended, so the latest question is the one this operation
        // sent.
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
        const char* answer; // of most operations
    };
    // Statuses 401, 404 and 464 have errors of their own, and the other failures become
    // network_error. An answer that arrives but can't be used counts as no error, just with
    // nothing in it.
    const Case cases[] = {
        {"400", {.status = 400}, "network_error nothing"},
        {"401", {.status = 401}, "unauthorized nothing"},
        {"403", {.status = 403}, "network_error nothing"},
        {"404", {.status = 404}, "not_found nothing"},
        {"409", {.status = 409}, "network_error nothing"},
        {"464", {.status = 464}, "server_version_high nothing"},
        {"500", {.status = 500}, "network_error nothing"},
        {"hangs up", {.hangUp = true}, "network_error nothing"},
        {"garbage", {.body = "<html>"}, "none nothing"},
        {"another kind", {.body = R"([{"id":1}])"}, "none nothing"},
        {"empty", {}, "none nothing"},
    };
    ASSERT_EQ(SignIn(), "none done");
    int tokenErrors = 0, versionChanges = 0;
    auto& service = HeadService::Current();
    Connection one = service.onTokenErrorRaised.Add([&] { tokenErrors++; });
    Connection other = service.onApiVersionChanged.Add([&] { versionChanges++; });

    for (const Case& each : cases)
    {
        SCOPED_TRACE(each.name);
        server.Behave({each.trouble});
        std::map<std::string, std::vector<std::string>> answers;
        // All are started before a frame passes, so that they are under way together. Answers are
        // gathered by name, which is why the wait below needs the names to be distinct.
        for (const Operation& operation : operations)
            service.Start(Print(operation.run(),
                [&, name = operation.name](std::string text) { answers[name].push_back(std::move(text)); }));
        Until([&] { return answers.size() == operations.size(); });
        // Another 100 s on the runtime's clock, in which a second answer to the same operation
        // would show up.
        for (int i = 0; i < 20; i++)
            runtime.Frame(5);
        for (const Operation& operation : operations)
            EXPECT_EQ(answers[operation.name].size(), 1u) << operation.name;
        for (const char* name : {"GetPlayerStats", "SetAccountName"}) // a question and a command
            EXPECT_EQ(answers[name], std::vector<std::string>{each.answer});
        // Reading also sets the count back to zero, so each case is counted alone. Every operation
        // refused with 401 raises the token error once, and 464 does the same for the version.
        EXPECT_EQ(std::exchange(tokenErrors, 0), each.trouble.status == 401 ? int(operations.size()) : 0);
        EXPECT_EQ(std::exchange(versionChanges, 0), each.trouble.status == 464 ? int(operations.size()) : 0);
    }
}

TEST_F(HeadServiceTest, SomeRefusalsSayMore)
{
    ASSERT_EQ(SignIn(), "none done");
    // Each trouble is bound to a path, so each operation meets its own. A 403 on leaving a tribe
    // counts as done, while on changing settings it becomes error 4. The stats come as two lines,
    // of which the last counts, hence lives 2.
    server.Behave({{.path = "quitmembership", .status = 403}, {.path = "changesettings", .status = 403},
        {.path = "redeemproduct", .status = 409}, {.path = "deleteaccount", .status = 204},
        {.path = "stats", .body = "{\"id\":1,\"lives\":1}\n{\"id\":1,\"lives\":2}\n\n"}});
    EXPECT_EQ(Ask("QuitTribeMembership"), "none done");
    EXPECT_THAT(Ask("SetTribeUniqueName"), HasSubstr(R"(none {"error":4)"));
    EXPECT_THAT(Ask("RedeemProductViaCode"), HasSubstr(R"(none {"error":"not_allowed")"));
    EXPECT_EQ(Ask("DeleteAccount"), "none nothing");
    EXPECT_THAT(Ask("GetPlayerStats"), HasSubstr(R"("lives":2)"));
}

TEST_F(HeadServiceTest, QuestionsWaitForATokenAndAreRepeated)
{
    std::string allowance;
    auto take = [&](std::string text) { allowance = std::move(text); };
    // Started before anybody has signed in, so it has to wait and ends only after the SignIn
    // below.
    HeadService::Current().Start(Print(Printed(HeadService::GetCurrentAdAllowance()), take));
    EXPECT_EQ(Ask("SetAccountName"), "network_error nothing"); // a command doesn't wait
    EXPECT_TRUE(server.questions().empty());

    // Four tries fail, and the fifth gets the real answer.
    server.Behave({{.path = "adallowance", .status = 500, .times = 4}});
    ASSERT_EQ(SignIn(), "none done");
    double begin = runtime.timeline.clock.time();
    ASSERT_TRUE(Until([&] { return !allowance.empty(); }));
    EXPECT_THAT(allowance, HasSubstr("none {"));
    // The wait doubles after each failure: 1, 2, 4 and 8 s, at least 15 s in all by the runtime's
    // clock.
    EXPECT_GE(runtime.timeline.clock.time() - begin, 1 + 2 + 4 + 8);
    // One sign-in and five tries of the same question.
    EXPECT_EQ(server.questions().size(), 1u + 5u);
}

TEST_F(HeadServiceTest, ALateServerEndsACommandAndIsAskedAgain)
{
    ASSERT_EQ(SignIn(), "none done");
    // Both answers come too late. The command ends there with an error, but the question is asked
    // again, and as only its first answer is late, the second try succeeds.
    server.Behave({{.path = "user/name", .late = 8s}, {.path = "quests", .late = 8s, .times = 1}});
    EXPECT_EQ(Ask("SetAccountName"), "network_error nothing");
    EXPECT_THAT(Ask("GetDailyQuests"), HasSubstr("none ["));
}

// What is paid for would be paid twice.
TEST_F(HeadServiceTest, ACommandWithoutAnAnswerIsNotSentAgain)
{
    ASSERT_EQ(SignIn(), "none done");
    for (const char* name : {"PurchaseProduct", "DeleteAccount"})
    {
        // Takes away the hang-up left by the round before, or the question below would meet it
        // too.
        server.Behave({});
        EXPECT_THAT(Ask("GetDailyQuests"), HasSubstr("none [")); // leaves a connection that can be used again
        // The server takes the request in and then hangs up, so the client can't tell whether it
        // was carried out. On a reused connection a drop could pass for a stale one and lead to a
        // second sending, so the count must rise by exactly one.
        server.Behave({{.hangUp = true, .heard = true}});
        const size_t before = server.questions().size();
        EXPECT_EQ(Ask(name), "network_error nothing");
        EXPECT_EQ(server.questions().size(), before + 1) << name;
    }
}

TEST_F(HeadServiceTest, ADroppedOperationIsCancelled)
{
    ASSERT_EQ(SignIn(), "none done");
    server.Behave({{.path = "quests", .status = 500, .times = 1}});
    bool answered = false;
    RoutineHandle asking = HeadService::Current().Start(
        Print(Printed(HeadService::GetDailyQuests()), [&](std::string) { answered = true; }));
    // The sign-in and the first, failed try make two, so the routine is stopped while it waits to
    // ask again.
    ASSERT_TRUE(Until([&] { return server.questions().size() == 2; })); // and it would be asked again
    asking.Stop();
    // Ten seconds pass on the runtime's clock, well beyond the 1 s wait before a second try.
    for (int i = 0; i < 40; i++)
        runtime.Frame(0.25);
    // This also turns the http client, so a request still queued would go out now. The three
    // questions are the sign-in, the first try and this one.
    Ask("SetAccountName");
    EXPECT_EQ(server.questions().size(), 3u);
    EXPECT_FALSE(answered);
}

// --- Signing in

TEST_F(HeadServiceTest, SigningInTellsWhatIsWrong)
{
    struct Case
    {
        practice::Trouble trouble;
        const char* outcome;
    };
    // Signing in is stricter than other operations: an answer without a usable token is a
    // network_error. For 464 the version in the body decides, against the client's 48: 49 means
    // the server is ahead, 47 that it is behind.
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
        const bool good = each.outcome == std::string("none");
        EXPECT_EQ(SignIn(), std::string(each.outcome) + (good ? " done" : " nothing"))
            << each.trouble.status << each.trouble.body;
        // The good case stands last, so no failure before it can find a token left from an earlier
        // one.
        EXPECT_EQ(HeadService::hasToken(), good);
    }
    server.Behave({});
    // With no trouble set this is the server's own answer: looking for an unknown login does not
    // create it.
    EXPECT_EQ(SignIn(EAccountIntent::find, "nobody"), "not_found nothing");
}

TEST_F(HeadServiceTest, SigningInTriesTheProxiesInTurn)
{
    const std::string dead = "https://localhost:1";
    region().domain = dead;
    // The domain fails, then the first proxy, and the second one answers.
    region().proxies = {dead, server.address()};
    EXPECT_EQ(SignIn(), "none done");
    EXPECT_EQ(region().baseUrl(), server.address()); // where all else goes from now on
    EXPECT_THAT(Ask("GetServerList"), HasSubstr("none {"));

    region().proxies = {dead, dead};
    EXPECT_EQ(SignIn(), "network_error nothing");
    // Addresses are compared, not texts, because the domain and both proxies hold the same text
    // here and equality would prove nothing.
    EXPECT_EQ(&region().baseUrl(), &region().domain);

    region().domain = server.address();
    region().proxies = {dead};
    server.Behave({{.status = 401}});
    // A refusal comes from a server that was reached, so the search stops there and the domain
    // stays in use.
    EXPECT_EQ(SignIn(), "unauthorized nothing"); // which no other address would change
    EXPECT_EQ(region().baseUrl(), server.address());
}

TEST_F(HeadServiceTest, ThePublisherHearsOnceWhatItsServerSaid)
{
    auto& account = AuthenticationManager::Current();
    std::vector<std::string> heard;
    account.SetUserLogin(R"({"uid":"practice-login","name":"Lin","ext":"","zqpid":"1"})",
        [&](std::string response) { heard.push_back(response); });
    EXPECT_EQ(Ask(Printed(HeadService::Authenticate(EAccountIntent::create))), "none done");
    // The whole list is compared, so a second call during this sign-in would fail as well. Of the
    // login's fields, uid and name are handed on.
    EXPECT_EQ(
        heard, std::vector<std::string>{R"({"code":1,"msg":"","content":{"uid":"practice-login","name":"Lin"}})"});
    Ask(Printed(HeadService::Authenticate(EAccountIntent::find)));
    EXPECT_TRUE(log.Has("the intent should always be 'create'"));
}

// RenewToken gives true when there is nothing left to try, whether renewed or refused, and false
// when another try is worthwhile. Put into words, the result can go through Ask.
static RoutineOf<std::string> Renew() { co_return co_await HeadService::RenewToken() ? "settled" : "again"; }

TEST_F(HeadServiceTest, ATokenIsRenewedUntilItIsRefused)
{
    struct Case
    {
        practice::Trouble trouble;
        bool again, renewed;
    };
    // A refusal with 401 or 464 settles the matter without a new token. A server error, garbage or
    // an empty token calls for another try.
    const Case cases[] = {{{.status = 401}, false, false}, {{.status = 464}, false, false},
        {{.status = 500}, true, false}, {{.body = "garbage"}, true, false}, {{.body = R"({"token":""})"}, true, false},
        {{.body = R"({"token":"fresh-token"})"}, false, true}};
    ASSERT_EQ(SignIn(), "none done");
    for (const Case& each : cases)
    {
        std::string before = HeadService::token();
        server.Behave({each.trouble});
        EXPECT_EQ(Ask(Renew()), each.again ? "again" : "settled") << each.trouble.status << each.trouble.body;
        // Unless a fresh token came, the old one must still be in place, so a failed renewal
        // doesn't sign anybody out.
        EXPECT_EQ(HeadService::token() != before, each.renewed);
    }
}
