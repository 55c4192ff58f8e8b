/*
 * Checks how offensive text is found and covered with stars, first by the plain replacing of marks
 * and then through BadWordManager with no services, working ones and unreachable ones. Ask puts
 * the same text to both asynchronous questions and gathers their answers in one list. A scripted
 * https server plays both services and tells them apart by the method of the request.
 */
#include "client/kit/filter/BadWordManager.h"
#include "tests/client/kit/KitFixture.h"
#include "tests/engine/net/ScriptedServer.h"
#include "tests/engine/net/WaitFor.h"

#include <gmock/gmock.h>

TEST(CensorMarks, HideWhatTheyCover)
{
    struct Case
    {
        std::string text;
        std::vector<CensorMark> marks;
        std::string shown;
    };
    // Both ends of a mark are covered, in any order and overlapping: 0 to 3, 1 to 2 and 2 to 4
    // give five stars. Ends outside the text are cut off. Positions count UTF-16 units, so the
    // emoji takes 2 and 3, and a mark on 3 alone covers both with two stars.
    const Case cases[] = {
        {"plain", {}, "plain"}, {"abcdef", {{3, 4}, {1, 1}}, "a*c**f"}, {"abcdef", {{0, 3}, {1, 2}, {2, 4}}, "*****f"},
        {"abc", {{2, 900}, {-5, 0}}, "*b*"}, {"好人😀坏", {{3, 3}}, "好人**坏"}, // half of a character can't stay
    };
    for (const Case& example : cases)
        EXPECT_EQ(ReplaceCensoredText(example.text, example.marks), example.shown) << example.text;
}

struct TextFilter : KitTest
{
    std::vector<std::string> answers;

    void Ask(const std::string& text)
    {
        BadWordManager::Current().ContainsAsync(text, [this](bool bad) { answers.push_back(bad ? "bad" : "fine"); });
        BadWordManager::Current().ReplaceAllAsync(text, [this](std::string shown) { answers.push_back(shown); });
        EXPECT_TRUE(answers.empty()); // whoever asks can first say "please wait"
        WaitFor(
            [&]
            {
                Frame();
                return answers.size() >= 2;
            });
        // A few frames more, so that a surplus answer would still arrive and spoil the comparison.
        for (int i = 0; i < 5; i++)
            Frame();
    }
};

TEST_F(TextFilter, DecidesByItselfWithoutServices)
{
    Ask("他妈的 Classic shit");
    // One star stands for each character: three for the Chinese word, four for the English one.
    // "Classic" stays, though it has "ass" within.
    EXPECT_EQ(answers, (std::vector<std::string>{"bad", "*** Classic ****"}));
}

TEST_F(TextFilter, TakesTheMarksOfTheServiceAndTheVerdictOfTheAudit)
{
    std::vector<std::string> requests;
    ScriptedServer server(
        [&](ScriptedServer::Guest& guest)
        {
            guest.Secure();
            std::string request = guest.ReadRequest();
            bool audit = request.starts_with("POST");
            std::string body = audit ? R"({"code":100,"result":{"result":0}})" : R"({"a":{"startPos":0,"endPos":0}})";
            requests.push_back(request.substr(0, request.find("\r\n")));
            guest.Write(
                fmt::format("HTTP/1.1 200 OK\r\nContent-Length: {}\r\nConnection: close\r\n\r\n{}", body.size(), body));
        });
    // Has to come before the first question, since the https addresses lead to the scripted
    // server.
    engine::extraAuthorities = server.authorities;
    auto& services = BadWordManager::Current().services;
    services = {server.Address("https", ""), "616263", server.Address("https", ""), "game", "key"};
    Ask("a b");
    // The two services answer in no fixed order. Sorted, the star comes before the letter.
    std::ranges::sort(answers);
    // The mark from 0 to 0 covers just the "a", and the audit's result 0 means "bad".
    EXPECT_EQ(answers, (std::vector<std::string>{"* b", "bad"}));
    // printf 'abca b' | md5sum
    EXPECT_THAT(requests, testing::Contains("GET /test/matchService.do?toCheck=a%20b&app=mirtls&byPinyin=true&sig="
                                            "db40c879053b383bf69f86ffab2f1657 HTTP/1.1"));
}

TEST_F(TextFilter, AnswersOnceWhenTheServicesAreGone)
{
    engine::LogCapture failures;
    auto& services = BadWordManager::Current().services;
    services = {"https://localhost:1", "616263", "https://localhost:1", "game", "key"};
    Ask("你好");
    // With nobody at these addresses the manager decides by itself, and each question still gets
    // one answer.
    EXPECT_EQ(answers, (std::vector<std::string>{"fine", "你好"}));
}
