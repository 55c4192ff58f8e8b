/*
 * Sends requests to scripted servers on this machine and checks both what arrives there and what
 * the client makes of the answer. Most tests go through Ask, which sends one request and delivers
 * until its callback has run, and build their answers with Reply. The servers use certificates of
 * their own, so a Trust has to name their authorities while the client is asking. The cases cover
 * kinds of failure, redirections, canceling and pinned keys, and a last test takes web addresses
 * apart.
 */
#include "engine/net/HttpClient.h"

#include "engine/base/Log.h"
#include "engine/net/WebAddress.h"
#include "tests/engine/net/ScriptedServer.h"
#include "tests/engine/net/WaitFor.h"

#include <fstream>

#include <gtest/gtest.h>

using namespace engine;
using namespace std::chrono_literals;
using Guest = ScriptedServer::Guest;
using Result = HttpAnswer::Result;

// For the rest of a test.
struct Trust
{
    // The setting is shared by all clients, and the destructor empties it instead of putting back
    // an earlier value. Two of these must therefore not overlap.
    explicit Trust(const std::string& authorities) { extraAuthorities = authorities; }
    ~Trust() { extraAuthorities.clear(); }
};

// Callbacks run inside Deliver, on this thread, so the local answer needs no lock. If the wait
// ends without one, the caller gets an error text and the comparison fails with it.
static HttpAnswer Ask(HttpClient& http, HttpRequest request)
{
    std::optional<HttpAnswer> answer;
    http.Send(std::move(request), [&](const HttpAnswer& received) { answer = received; });
    WaitFor(
        [&]
        {
            http.Deliver();
            return answer.has_value();
        });
    return answer.value_or(HttpAnswer{.error = "nothing came"});
}

// The header has to bring its own line end, since the blank line follows at once. The length
// counts bytes: "Grüße" has five letters but is 7 long in UTF-8.
static std::string Reply(std::string_view status, std::string_view body, std::string_view header = "")
{
    return fmt::format(
        "HTTP/1.1 {}\r\nContent-Length: {}\r\nConnection: close\r\n{}\r\n{}", status, body.size(), header, body);
}

TEST(HttpClient, SendsWhatItIsToldAndReadsTheAnswer)
{
    std::string request; // written before the answer leaves
    ScriptedServer server(
        [&](Guest& guest)
        {
            guest.Secure();
            request = guest.ReadRequest();
            guest.Write(Reply("200 OK", "Grüße"));
        });
    HttpClient http;
    Trust trust(server.authorities);

    HttpAnswer answer = Ask(http, {.method = HttpRequest::Method::Post,
                                      .address = server.Address("https", "/api?x=1"),
                                      .headers = {{"Content-Type", "application/json"}, {"API_KEY", "k"}, {"lite", ""}},
                                      .body = "{\"name\":\"Ä\"}"});
    EXPECT_EQ(answer.result, Result::Success) << answer.error;
    EXPECT_EQ(answer.status, 200);
    EXPECT_EQ(answer.body, "Grüße");
    EXPECT_TRUE(request.starts_with("POST /api?x=1 HTTP/1.1\r\n"));
    // The header with an empty value is sent too, and the order is kept.
    EXPECT_NE(request.find("Content-Type: application/json\r\nAPI_KEY: k\r\nlite:"), std::string::npos) << request;
    EXPECT_TRUE(request.ends_with("\r\n\r\n{\"name\":\"Ä\"}"));

    Ask(http, {.method = HttpRequest::Method::Delete, .address = server.Address("https", "/me")});
    EXPECT_TRUE(request.starts_with("DELETE /me "));
    // An address without a path asks for "/".
    Ask(http, {.address = server.Address("https")});
    EXPECT_TRUE(request.starts_with("GET / "));
}

TEST(HttpClient, KeepsKindsOfFailureApart)
{
    struct Case
    {
        const char* name;
        ScriptedServer::Script script;
        Result result;
        int status = 0;
        bool timedOut = false;
        ScriptedServer::Certificate certificate = ScriptedServer::Certificate::Valid;
    };
    // The script runs after this call has returned, so it keeps its own copy of the text.
    auto reply = [](std::string text)
    {
        return [text](Guest& guest)
        {
            guest.Secure();
            guest.ReadRequest();
            guest.Write(text);
        };
    };
    // Status 0 means that no answer was read, as with a certificate that is turned down. An answer
    // that breaks off after 4 of 50 bytes, or is longer than the limit of 4000, keeps its 200 but
    // counts as a data failure.
    const Case cases[] = {
        {"refused", reply(Reply("464 Old", "why")), Result::ErrorStatus, 464},
        {"silent", [](Guest& guest) { guest.Secure() && !guest.Read(100'000).empty(); }, Result::ConnectionFailure, 0,
            true},
        {"hangs up", [](Guest& guest) { guest.Secure(); }, Result::ConnectionFailure},
        {"breaks off", reply("HTTP/1.1 200 OK\r\nContent-Length: 50\r\n\r\nhalf"), Result::DataFailure, 200},
        {"too large", reply(Reply("200 OK", std::string(5000, 'x'))), Result::DataFailure, 200},
        {"expired", reply(Reply("200 OK", "")), Result::ConnectionFailure, 0, false,
            ScriptedServer::Certificate::Expired},
        {"other host", reply(Reply("200 OK", "")), Result::ConnectionFailure, 0, false,
            ScriptedServer::Certificate::OtherHost},
    };
    for (const Case& each : cases)
    {
        SCOPED_TRACE(each.name);
        ScriptedServer server(each.script, each.certificate);
        HttpClient http;
        Trust trust(server.authorities);
        LogCapture log;
        HttpAnswer answer = Ask(
            http, {.address = server.Address("https"), .timeout = each.timedOut ? 200ms : 5000ms, .answerLimit = 4000});
        EXPECT_EQ(answer.result, each.result) << answer.error;
        EXPECT_EQ(answer.status, each.status);
        EXPECT_EQ(answer.timedOut(), each.timedOut);
        EXPECT_FALSE(answer.error.empty());
        // The log names the certificate as the cause in just the cases where it is one, not with
        // each failed connection.
        EXPECT_EQ(log.Has("isn't trusted"), each.certificate != ScriptedServer::Certificate::Valid);
    }
}

TEST(HttpClient, KeepsKeysAndTokensFromOtherServers)
{
    std::string arrived;
    auto answer = [&](Guest& guest)
    {
        guest.Secure();
        arrived = guest.ReadRequest();
        guest.Write(Reply("200 OK", "there"));
    };
    ScriptedServer other(answer);
    // The script reads these when a request comes, so a case has to set them before it asks.
    std::string status, location;
    ScriptedServer first(
        [&](Guest& guest)
        {
            guest.Secure();
            if (std::string request = guest.ReadRequest(); request.find(" /new ") != request.npos)
            {
                arrived = request;
                guest.Write(Reply("200 OK", "here"));
            }
            else
                guest.Write(Reply(status, "moved", fmt::format("Location: {}\r\n", location)));
        });
    std::string both = first.authorities + "+both"; // each server has an authority of its own
    // The temporary stream is closed at the end of this statement, so the joined file is complete
    // before a client reads it.
    std::ofstream(both) << std::ifstream(first.authorities).rdbuf() << std::ifstream(other.authorities).rdbuf();
    Trust trust(both);

    using Method = HttpRequest::Method;
    struct Case
    {
        Method method;
        const char* status;
        bool toOther;
        const char* body;    // of the answer
        const char* arrives; // at the new address
        bool withKey;
    };
    // A 303 turns a POST into a GET, and a GET may go to the other server, but without its keys. A
    // 307 or 308 would repeat the POST or DELETE there, so it isn't followed and the caller gets
    // the "moved" answer itself. On the same server the method, the keys and the body are kept.
    const Case cases[] = {
        {Method::Get, "302 Found", true, "there", "GET /new", false},
        {Method::Post, "303 See Other", true, "there", "GET /new", false},
        {Method::Post, "307 Temporary Redirect", true, "moved", "", false},
        {Method::Delete, "308 Permanent Redirect", true, "moved", "", false},
        {Method::Get, "301 Moved", false, "here", "GET /new", true},
        {Method::Post, "307 Temporary Redirect", false, "here", "POST /new", true},
    };
    for (const Case& each : cases)
    {
        SCOPED_TRACE(fmt::format("{} {}", int(each.method), each.status));
        arrived.clear();
        status = each.status;
        location = each.toOther ? other.Address("https", "/new") : "/new";
        HttpClient http;
        HttpAnswer answer = Ask(http, {.method = each.method,
                                          .address = first.Address("https"),
                                          .headers = {{"Authorization", "Bearer secret"}, {"API_KEY", "secret"}},
                                          .body = each.method == Method::Post ? "secret" : ""});
        EXPECT_EQ(answer.body, each.body) << answer.error;
        // An empty text in arrives stands for a redirection that wasn't followed, which counts as
        // no success.
        EXPECT_EQ(answer.succeeded(), *each.arrives != 0);
        EXPECT_TRUE(arrived.starts_with(each.arrives)) << arrived;
        EXPECT_EQ(arrived.find("secret") != arrived.npos, each.withKey) << arrived;
    }
    // The first server answers "/" by pointing to "/" again, so the chain has no end and the limit
    // has to break it, the default one as well as 1.
    location = "/";
    HttpClient http;
    EXPECT_EQ(Ask(http, {.address = first.Address("https")}).error, "too many redirections");
    EXPECT_EQ(Ask(http, {.address = first.Address("https"), .redirectLimit = 1}).error, "too many redirections");
    std::filesystem::remove(both);
}

TEST(HttpClient, RefusesHeadersThatWouldAddLines)
{
    HttpClient http;
    // The line break in the value would start a header of its own. A failed connection would give
    // ConnectionFailure, so DataFailure shows that the header was refused and not the address.
    HttpAnswer answer = Ask(http, {.address = "https://localhost:1", .headers = {{"guest_code", "x\r\nadmin: yes"}}});
    EXPECT_EQ(answer.result, Result::DataFailure);
}

TEST(HttpClient, CallsBackOnlyWhenDeliveringAndNeverAfterCancel)
{
    ScriptedServer server(
        [](Guest& guest)
        {
            guest.Secure();
            guest.ReadRequest();
            guest.Write(Reply("200 OK", ""));
        });
    HttpClient http;
    Trust trust(server.authorities);
    LogCapture log;
    // Callbacks that must not run add 100 and the one that may adds 1, so the total tells which of
    // them ran.
    int calls = 0;
    auto first = http.Send({.address = server.Address("https")}, [&](auto&) { calls += 100; });
    http.Cancel(first);

    // The callback refers to this variable, which gets its value further down. That is early
    // enough, as callbacks wait for Deliver.
    HttpClient::RequestId last = 0;
    http.Send({.address = server.Address("https")},
        [&](auto&)
        {
            calls++;
            http.Cancel(last); // its answer may wait in the same delivery
            throw std::runtime_error("a fault in the game");
        });
    last = http.Send({.address = server.Address("https")}, [&](auto&) { calls += 100; });
    // Gives the answers time to arrive, so a count of 0 means that they are held back and not just
    // late.
    std::this_thread::sleep_for(200ms);
    EXPECT_EQ(calls, 0);
    EXPECT_TRUE(WaitFor(
        [&]
        {
            http.Deliver();
            return calls > 0;
        }));
    // A second delivery gives the canceled requests another chance to be called by mistake. The
    // exception has not come out of Deliver but is found in the log.
    std::this_thread::sleep_for(50ms);
    http.Deliver();
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(log.Has("a fault in the game"));
}

TEST(HttpClient, TrustsAPinnedKeyAlone)
{
    auto page = [](Guest& guest)
    {
        guest.Secure();
        guest.ReadRequest();
        guest.Write(Reply("200 OK", "home"));
    };
    ScriptedServer selfSigned(page, ScriptedServer::Certificate::SelfSigned), valid(page);
    Trust trust(valid.authorities);
    HttpClient http;
    // A pinned key takes the place of the authorities: the self-signed server is accepted although
    // none vouches for it, and below the valid one is refused because its key is another.
    EXPECT_EQ(Ask(http, {.address = selfSigned.Address("https"), .pinnedKey = selfSigned.publicKey}).body, "home");
    EXPECT_EQ(Ask(http, {.address = valid.Address("https")}).body, "home");
    EXPECT_EQ(Ask(http, {.address = valid.Address("https"), .pinnedKey = selfSigned.publicKey}).result,
        Result::ConnectionFailure);

    // Without encryption there is no key to tell the server by.
    ScriptedServer plain(
        [](Guest& guest)
        {
            guest.ReadRequest();
            guest.Write(Reply("200 OK", "anybody"));
        });
    ScriptedServer leadingAway(
        [&](Guest& guest)
        {
            guest.Secure();
            guest.ReadRequest();
            guest.Write(Reply("302 Found", "", fmt::format("Location: {}\r\n", plain.Address("http"))));
        },
        ScriptedServer::Certificate::SelfSigned);
    EXPECT_EQ(Ask(http, {.address = plain.Address("http")}).body, "anybody");
    // The pin holds along the whole way: neither a plain address nor a redirection to one is
    // accepted, and "anybody" doesn't reach the caller.
    for (const std::string& address : {plain.Address("http"), leadingAway.Address("https")})
    {
        HttpAnswer answer = Ask(http, {.address = address, .pinnedKey = leadingAway.publicKey});
        EXPECT_EQ(answer.result, Result::DataFailure) << answer.error;
        EXPECT_EQ(answer.body, "");
    }
}

TEST(WebAddress, ReadsItsParts)
{
    auto address = WebAddress::Parse("wss://play.example.org/a?b=1");
    ASSERT_TRUE(address);
    EXPECT_EQ(address->host, "play.example.org");
    // The address names no port, so the usual one for wss is filled in.
    EXPECT_EQ(address->port, "443");
    EXPECT_EQ(address->path, "/a?b=1");
    // The brackets keep the colons of the host apart from the one before the port and are not part
    // of the host.
    EXPECT_EQ(WebAddress::Parse("wss://[::1]:99")->host, "::1");
    EXPECT_FALSE(WebAddress::Parse("wss://a b"));
    // Each byte is encoded by itself, so ä becomes two groups, and a space becomes %20, not a
    // plus.
    EXPECT_EQ(UrlEncode("ä b&c"), "%C3%A4%20b%26c");
}
