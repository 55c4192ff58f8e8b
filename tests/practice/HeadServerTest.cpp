/*
 * Checks the practice head server on three levels: over HTTP, through its Answer method without a
 * network, and directly at its accounts and their state on disk. Both fixtures start a server from
 * the same head.json, and GoogleTest builds a new fixture for each test, so the numbers expected
 * here follow from that file and from the steps of the one test. Within a test the order counts,
 * since purchases, bans and lives change the accounts. The last tests start several servers or
 * states one after another on one kept file to see what outlasts them.
 */
#include "practice/head/HeadServer.h"
#include "practice/head/HeadState.h"
#include "practice/head/WebServer.h"

#include "engine/base/Log.h"
#include "engine/net/HttpClient.h"
#include "engine/store/DataFolder.h"
#include "engine/store/File.h"

#include <thread>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;
using testing::HasSubstr;

namespace
{

// The authorities are global to the process, so the destructor clears them again, lest a later
// test go on accepting this server's certificate.
struct PracticeHeadServer : testing::Test
{
    PracticeHeadServer() { extraAuthorities = server.authority(); }
    ~PracticeHeadServer() override { extraAuthorities.clear(); }

    // Takes a path in request.address and puts the server's address before it. A request with a
    // body is posted, one without is a GET. A failure comes back as its status in text, such as
    // "404", so that one string serves both kinds of expectation.
    std::string Ask(HttpRequest request)
    {
        std::optional<HttpAnswer> answer;
        request.method = request.body.empty() ? HttpRequest::Method::Get : HttpRequest::Method::Post;
        request.address = server.address() + request.address;
        http.Send(std::move(request), [&](const HttpAnswer& received) { answer = received; });
        while (!answer)
        {
            // The callback writes to a local variable of this method, so the loop has to go on
            // until it has run.
            http.Deliver();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return answer->succeeded() ? answer->body : std::to_string(answer->status);
    }

    practice::HeadServer server{{.state = "content/practice/head.json"}};
    HttpClient http;
};

} // namespace

TEST_F(PracticeHeadServer, GivesItsPagesAndNoOtherFiles)
{
    EXPECT_THAT(Ask({.address = "/pages/winter.png"}), HasSubstr("PNG"));
    // A page that doesn't exist, a step out of the folder, the folder itself and an absolute path:
    // all get the same answer, which doesn't tell them apart.
    for (const char* address : {"/pages/none.html", "/pages/../head.json", "/pages/", "/pages//etc/passwd"})
        EXPECT_EQ(Ask({.address = address}), "404") << address;
}

// The signatures were made with another program.
TEST_F(PracticeHeadServer, OutsideServicesWantTheirSignature)
{
    // The doubled braces are single ones in the result. The same signature is accepted below at
    // two addresses, so it doesn't depend on the address.
    auto notice = [](std::string_view sign)
    { return fmt::format(R"({{"now":1700000000,"region":"localhost","sign":"{}"}})", sign); };
    EXPECT_THAT(Ask({.address = "/announcement", .body = notice("24d06855b4a7ccdb836c7e55d52a2d5b")}),
        HasSubstr(R"("_id":"welcome")"));
    EXPECT_THAT(Ask({.address = "/maint_notice", .body = notice("24d06855b4a7ccdb836c7e55d52a2d5b")}),
        HasSubstr(R"("result":null)"));
    EXPECT_EQ(Ask({.address = "/maint_notice", .body = notice("")}), "403");
    EXPECT_THAT(Ask({.address = "/login",
                    .body = R"({"zqpid_uid":"1_u","login_time":5,"session_count":3,"now":6,)"
                            R"("region":"localhost","sign":"cc0053cc93d199601a9e83b502661a9f",)"
                            R"("name":"Lin"})"}),
        HasSubstr("code"));

    // The encoded text is "ä坏蛋x". The positions in the answer count characters from 0 and include
    // the last: 坏 is 1 and 蛋 is 2, although ä alone takes two bytes in UTF-8.
    std::string match = "/test/matchService.do?toCheck=%C3%A4%E5%9D%8F%E8%9B%8Bx&app=mirtls&byPinyin=true&sig=";
    EXPECT_EQ(Ask({.address = match + "f56a72133869e66c601d1b13a58e25e0"}),
        R"({"0":{"startPos":1,"endPos":2,"maskWord":"坏蛋"}})");
    EXPECT_EQ(Ask({.address = match}), "403");
    // This service takes the time and the signature from headers, not from the body or the query
    // as the ones above.
    EXPECT_THAT(Ask({.address = "/v1.0/practice/check/text.json",
                    .headers = {{"X-Api-Time", "1700000000"}, {"X-Api-Sign", "dcc4f57d1d1317b547fcb9a9edcbf980"}},
                    .body = R"({"content":"please refuse this"})"}),
        HasSubstr(R"("result":{"result":2)"));
}

// Players who ask by themselves.
struct PracticeHeadRules : testing::Test
{
    // Goes past the network and calls the server directly, with the headers a client would send.
    // Refusals come in two forms: a status other than 200 is returned as a number in text, while
    // an error that is named in the body of a 200 is returned with that body.
    std::string Ask(const std::string& token, const std::string& path, const std::string& body)
    {
        const practice::WebReply reply = server.Answer({"POST", "/api/v1" + path, "",
            {{"content-type", "application/json"}, {"api_key", "3c1d8b07-5e6a-4f29-8d3b-a61c0e72f4b5"},
                {"authorization", "Bearer " + token}},
            body});
        return reply.status == 200 ? reply.body : std::to_string(reply.status);
    }
    std::string TokenOf(const std::string& login)
    {
        // The login itself is asked with an empty token, as there is none yet.
        const std::string answer = Ask(
            "", "/authenticate/developer", fmt::format(R"({{"identifier":"{}","apiVersion":48,"intent":1}})", login));
        // Relies on the token being the first value of the answer and 32 characters long. In
        // {"x":"abc the colon is at 4, and 4 + 2 skips it and the quote, so that the token begins
        // at 6.
        return answer.substr(answer.find(':') + 2, 32);
    }
    // Without a port, since Ask needs no connection.
    practice::HeadServer server{{.state = "content/practice/head.json", .port = std::nullopt}};
};

TEST_F(PracticeHeadRules, NobodyGetsWhatIsNotHis)
{
    // Each row is a login, a path, a body and a part of the expected answer. The rows share one
    // server and build on each other: sp_100 is paid out once and the same payload is then
    // already_claimed, and the second amulet_set is unsupported because the first was bought.
    // Moving a row can change the answers of others.
    const std::array<const char*, 4> cases[] = {
        // He has the experience of one more level each, and then no more
        {"practice", "/user/upgradeskill", R"({"type":1})", R"("level":3)"},
        {"practice", "/user/upgradeskill", R"({"type":1})", "403"},
        {"practice", "/user/upgradeskill", R"({"type":"1"})", "400"},
        {"practice", "/user/upgrademortallevel", "", R"("currLevel":3)"},
        {"somebody new", "/user/upgrademortallevel", "", "403"},
        {"somebody new", "/user/name", R"({"name":"一二三四五六七八九十一二三四五六七八九十一"})", "name_bad_length"},
        {"somebody new", "/user/name", R"({"name":"兰"})", "name_bad_length"},
        {"somebody new", "/user/name", "{}", "400"},
        {"banned", "/user/name", R"({"name":"Other"})", "403"},
        {"practice", "/user/acquiresp", R"({"source":"signin_reward","payload":""})", R"("delta":0)"},

        // Goods
        {"practice", "/user/purchase",
            R"({"productId":"sp_700","storeId":"zqstore","payload":"1001_5","extraData":""})", "product_mismatch"},
        {"practice", "/user/purchase",
            R"({"productId":"sp_100","storeId":"zqstore","payload":"1001_5","extraData":""})", R"("delta":100)"},
        {"practice", "/user/purchase",
            R"({"productId":"sp_100","storeId":"zqstore","payload":"1001_5","extraData":""})", "already_claimed"},
        {"practice", "/user/purchase", R"({"productId":"sp_100","storeId":"mine","payload":"1001_6","extraData":""})",
            "unsupported"},
        {"practice", "/user/purchase",
            R"({"productId":"island_more_30","storeId":"zqstore","payload":"","extraData":"2"})", "unsupported"},
        {"practice", "/user/purchase", R"({"productId":"amulet_set","storeId":"zqstore","payload":"","extraData":""})",
            R"("error":"none")"},
        {"practice", "/user/purchase", R"({"productId":"amulet_set","storeId":"zqstore","payload":"","extraData":""})",
            "unsupported"},

        // Tribes: he leads the first and is a member of the second
        {"practice", "/gameserver/wakeup", R"({"tribeId":2})", R"("status":"starting")"},
        {"shan", "/gameserver/wakeup", R"({"tribeId":2})", "403"},
        {"practice", "/gameserver/member", R"({"tribeId":2,"action":"gen_member_code","argument":""})", "403"},
        {"practice", "/gameserver/guest", R"({"tribeId":1,"action":"enable_guest_access","argument":"yes"})", "400"},
        {"practice", "/gameserver/changesettings", R"({"tribeId":1,"action":"name","argument":"Other"})",
            "already_named"},
        {"practice", "/gameserver/quitmembership", R"({"tribeId":1})", "409"},
        {"practice", "/gameserver/save", R"({"code":"MEMB11","slotIndex":0})", "403"},
        {"practice", "/gameserver/save", R"({"code":"MEMB33","slotIndex":5})", "409"},
        {"practice", "/gameserver/managemembership", R"({"action":8,"tribeId":1,"playerId":3})", "400"},
        {"shan", "/gameserver/managemembership", R"({"action":3,"tribeId":1,"playerId":3})", "403"},
        {"shan", "/gameserver/applymembership", R"({"tribeId":4})", "403"},
        {"practice", "/gameserver/randomclan", R"({"option":"iron_age"})", "no_matching"},
    };
    // Every row logs in anew, so what the earlier rows changed must belong to the player and not
    // to his token.
    for (auto& [login, path, body, answer] : cases)
        EXPECT_THAT(Ask(TokenOf(login), path, body), HasSubstr(answer)) << login << path << body;
    // A token that no login gave out is 401, while a known player without the right gets 403.
    EXPECT_EQ(Ask("made up", "/user/name", R"({"name":"Other"})"), "401");

    // The first five codes are granted and the sixth request is refused with 429.
    const std::string owner = TokenOf("practice");
    for (int i = 0; i < 5; i++)
        EXPECT_THAT(Ask(owner, "/gameserver/member", R"({"tribeId":1,"action":"gen_member_code","argument":""})"),
            HasSubstr("invitationCode"));
    EXPECT_EQ(Ask(owner, "/gameserver/member", R"({"tribeId":1,"action":"gen_member_code","argument":""})"), "429");
}

TEST_F(PracticeHeadRules, AGuestsLifeOutlivesHisInvitation)
{
    practice::Accounts& accounts = server.accounts();
    // The last argument is the number of the tribe, here the one that lan leads.
    const auto guest = accounts.Find("shan", "guest", 3);
    ASSERT_TRUE(guest);
    accounts.BeginLife(*guest);
    // The answer isn't looked at, but a refusal would show: shan would then still be found at the
    // end.
    Ask(TokenOf("lan"), "/gameserver/guest", R"({"tribeId":3,"action":"enable_public_access","argument":"false"})");
    // The open life alone keeps him in now.
    EXPECT_TRUE(accounts.Find("shan", "guest", 3));
    accounts.EndLife(*guest, {});
    EXPECT_FALSE(accounts.Find("shan", "guest", 3));
}

TEST_F(PracticeHeadRules, WhoIsBannedWithinALifeIsAmongTheLeadersBans)
{
    practice::Accounts& accounts = server.accounts();
    const auto guest = accounts.Find("shan", "guest", 3);
    ASSERT_TRUE(guest);
    // The ban comes from within the game, and the requests below must find it in the list that the
    // leader gets over the web.
    accounts.Ban(*guest);
    EXPECT_FALSE(accounts.Find("shan", "guest", 3));
    // The token is fetched once, when the lambda is made, and serves both requests.
    auto manage = [&, leader = TokenOf("lan")](int action)
    {
        return Ask(
            leader, "/gameserver/managemembership", fmt::format(R"({{"action":{},"tribeId":3,"playerId":3}})", action));
    };
    // So action 0 changes nothing here and only brings back the list.
    EXPECT_THAT(manage(0), HasSubstr(R"("bannedPlayers":[{"playerId":3,"name":"山")")); // he is no member to promote
    // Action 6 lifts the ban, after which the tribe lets him in again as a guest.
    EXPECT_THAT(manage(6), HasSubstr(R"("bannedPlayers":[])"));
    EXPECT_TRUE(accounts.Find("shan", "guest", 3));
}

TEST_F(PracticeHeadServer, ALifeChangesTheAccount)
{
    practice::Accounts& accounts = server.accounts();
    EXPECT_FALSE(accounts.Find("nobody", "owner"));
    EXPECT_FALSE(accounts.Find("banned", "guest"));
    EXPECT_FALSE(accounts.Find("shan", "owner")); // he has no tribe

    auto player = accounts.Find("practice", "owner"); // past the lobby, by his login
    ASSERT_TRUE(player);
    EXPECT_EQ(player->tribe, 1);
    EXPECT_EQ(player->role, EPlayerRole::owner);
    // The second argument decides the way in: a role, nothing, a part of the tutorial or the
    // number of a clan lead the same login to different tribes.
    EXPECT_EQ(accounts.Find("practice", "member")->tribe, 2);
    EXPECT_EQ(accounts.Find("practice", "")->tribe, 4);
    EXPECT_EQ(accounts.Find("practice", "")->techAge, "stone_age_5");
    EXPECT_EQ(accounts.Find("practice", "tutorial_fire")->tribe, 5);
    EXPECT_EQ(accounts.Find("practice", "5000000100")->tribe, 4);
    EXPECT_FALSE(accounts.Find("practice", "5000000012")); // a clan of a tribe with a leader
    EXPECT_FALSE(accounts.Find("shan", "5000000100"));     // in which he never was

    // Find returns a copy, so player keeps the values from before the life, and the checks below
    // can compare with them.
    accounts.BeginLife(*player);
    EXPECT_TRUE(accounts.Find("practice", "owner")->openLife);
    // He has 240 points. A price of 241 is refused and takes nothing, so 200 can still be paid and
    // 40 are left.
    EXPECT_FALSE(accounts.Pay(*player, 241));
    EXPECT_TRUE(accounts.Pay(*player, 200));
    accounts.EndLife(*player, {.karma = 2,
                                  .medals = {1, 0, 0},
                                  .creations = {{"axe_stone", 1}, {"bread", 2}},
                                  .skills = {{1, 1, 200}, {13, 1, 40}, {5, 0, 3}},
                                  .quests = {{"Farming", 12}}});
    auto after = accounts.Find("practice", "owner");
    EXPECT_FALSE(after->openLife);
    EXPECT_EQ(after->lives, player->lives + 1);
    EXPECT_EQ(after->soulPoints, 40);
    EXPECT_EQ(after->medals.survival, player->medals.survival + 1);
    EXPECT_EQ(after->skills.size(), 4u);
    EXPECT_EQ(after->skills[0].level, 2); // as it was bought
    EXPECT_EQ(after->quests[2].progress, 12);
}

TEST_F(PracticeHeadServer, TribesAreToldByTheirNumber)
{
    practice::Accounts& accounts = server.accounts();
    EXPECT_EQ(accounts.Find("practice", "owner", 1)->tribe, 1);
    // A number that doesn't fit the role finds nothing, rather than falling back to tribe 1, which
    // he does own.
    EXPECT_FALSE(accounts.Find("practice", "owner", 2)); // where he is only a member
    EXPECT_EQ(accounts.Find("practice", "guest", 3)->tribe, 3);
}

TEST(PracticeHeadState, GoesOnUntilItsBeginningIsEdited)
{
    TemporaryDataFolder data;
    auto file = DataFolder() / "head.json", kept = DataFolder() / "practice.json";
    std::filesystem::copy_file("content/practice/head.json", file);
    // Each call runs a server of its own and ends it on return, so the next call knows only what
    // was written to the kept file.
    auto soulPoints = [&](int paid)
    {
        practice::HeadServer server{{.state = file, .kept = kept}};
        auto player = *server.accounts().Find("practice", "owner");
        // The call before began a life and never ended it, yet after a new start it isn't open.
        EXPECT_FALSE(player.openLife); // islands remember nobody
        server.accounts().BeginLife(player);
        EXPECT_TRUE(server.accounts().Pay(player, paid));
        return server.accounts().Find("practice", "owner")->soulPoints;
    };
    // 240 at the beginning less 40, and then 200 less 40, which shows that the second server went
    // on from the first.
    EXPECT_EQ(soulPoints(40), 200);
    EXPECT_EQ(soulPoints(40), 160);

    std::string text = *ReadFile(file);
    // Replaces the first "240" in the file, which has to be the owner's points.
    text.replace(text.find("240"), 3, "500");
    ASSERT_TRUE(WriteFile(file, text));
    // 500 - 40: the edited beginning wins, and the 160 that were kept are dropped.
    EXPECT_EQ(soulPoints(40), 460);
    EXPECT_FALSE(std::filesystem::exists(kept.string() + ".damaged-1"));

    // The search text is 12 characters long, so "7," lands right behind the bracket. The file
    // remains valid JSON, but has a number where an account is expected.
    std::string otherForm = *ReadFile(kept);
    otherForm.insert(otherForm.rfind("\"accounts\":[") + 12, "7,");
    for (int number = 1; const std::string& damaged : {std::string("{\"beginning\":"), otherForm})
    {
        ASSERT_TRUE(WriteFile(kept, damaged));
        // Neither file can be used, so the points are those of the beginning again, not the 460
        // kept before.
        EXPECT_EQ(soulPoints(0), 500);
        // What couldn't be read is set aside unchanged under the next free number: the first is
        // .damaged-1, the second .damaged-2.
        EXPECT_EQ(ReadFile(fmt::format("{}.damaged-{}", kept.string(), number++)), damaged);
    }
}

TEST(PracticeHeadState, OfTwoGamesOnlyTheFirstIsRemembered)
{
    TemporaryDataFolder data;
    const auto kept = DataFolder() / "practice.json";
    auto start = [&] { return std::make_unique<practice::HeadState>("content/practice/head.json", kept); };
    auto pay = [](practice::HeadState& state, int amount)
    {
        EXPECT_TRUE(state.Pay(*state.Find("practice", "owner", 0), amount));
        return state.Find("practice", "owner", 0)->soulPoints;
    };
    LogCapture log;
    auto first = start();
    EXPECT_EQ(pay(*first, 10), 230);
    EXPECT_TRUE(log.lines().empty());
    // It reads what the first has kept by now, 230, but from here on the two count separately.
    auto second = start();
    EXPECT_TRUE(log.Has("open twice"));
    EXPECT_EQ(pay(*second, 100), 130);
    EXPECT_EQ(pay(*first, 10), 220);
    EXPECT_EQ(pay(*second, 100), 30);
    first.reset();
    // The second is still there with its 30, but the new state finds the 220 of the first. Paying
    // 0 only reads the points.
    EXPECT_EQ(pay(*start(), 0), 220);
}
