/*
 * Starts the game in a process of its own, ends it at a chosen moment and checks how it ended or
 * what the next run finds. The fixture keeps the script, the player's data and the head server's
 * state in a temporary folder. A script shows how far it has come by saving a picture, whose file
 * the test waits for. As a RunningClient kills its process when destroyed, the end of a block is
 * the moment of the kill, and the next run gets the same player folder.
 */
#include "engine/store/File.h"
#include "practice/head/HeadServer.h"
#include "practice/head/HeadState.h"
#include "practice/head/WebServer.h"

#include <csignal>
#include <gtest/gtest.h>
#include <spawn.h>
#include <sys/wait.h>

// The program itself, in a process of its own that plays a script. It ends with this object, as when its player pulls
// the plug.
class RunningClient
{
public:
    explicit RunningClient(std::vector<std::string> words)
    {
        // The argument list needs the program's path first and a null pointer last. The pointers
        // lead into words, so it must not change once they are collected.
        words.insert(words.begin(), BUILT_CONTENT "/island");
        std::vector<char*> pointers;
        for (std::string& word : words)
            pointers.push_back(word.data());
        pointers.push_back(nullptr);
        posix_spawn(&process, pointers[0], nullptr, nullptr, pointers.data(), environ);
    }
    ~RunningClient()
    {
        // A process that has been waited for is not signalled, as its id may by then belong to
        // another. Waiting after the kill makes sure it is gone before another run uses the same
        // folder.
        if (!ended())
        {
            kill(process, SIGKILL);
            waitpid(process, nullptr, 0);
        }
    }

    void AskToEnd() { kill(process, SIGTERM); } // as closing the window does

    bool ended()
    {
        // The system hands out a child's status only once, so it is kept for later calls. With
        // WNOHANG the call returns at once while the process still runs.
        if (!status)
            if (int read = 0; waitpid(process, &read, WNOHANG) == process)
                status = read;
        return status.has_value();
    }
    // A process ended by a signal has no exit code, so how it ended is asked before the code is
    // read.
    bool succeeded() { return ended() && WIFEXITED(*status) && WEXITSTATUS(*status) == 0; }

private:
    pid_t process = 0;
    std::optional<int> status;
};

struct KilledClientTest : testing::Test
{
    // The process id in the name keeps test programs that run at the same time out of each other's
    // folder.
    std::filesystem::path folder = std::filesystem::temp_directory_path() / fmt::format("killed-client-{}", getpid());
    std::optional<practice::HeadServer> head;

    KilledClientTest() { std::filesystem::create_directories(folder); }
    ~KilledClientTest() override { std::filesystem::remove_all(folder); }

    // With a purchase that the publisher has told the head server of, and the game never has.
    void StartHead(bool withUndelivered)
    {
        std::string state = *engine::ReadFile(SOURCE_CONTENT "/practice/head.json");
        const std::string none = R"("undelivered": null)";
        // The state is edited as text, so the file must contain this field spelled and spaced
        // exactly so; otherwise replace throws.
        if (withUndelivered)
            state.replace(state.find(none), none.size(), R"("undelivered": "sp_100")");
        ASSERT_TRUE(engine::WriteFile(folder / "head.json", state));
        head.emplace(practice::HeadServer::Settings{.state = folder / "head.json"});
    }
    int claims()
    {
        return int(std::ranges::count(head->questions(), "/api/v1/user/purchase", &practice::WebQuestion::path));
    }

    RunningClient Run(const std::string& script, const std::string& sdk = "good")
    {
        return Play(script, {"--head", head->address(), "--ca", head->authority(), "--sdk", sdk});
    }
    RunningClient Play(const std::string& script, std::vector<std::string> options)
    {
        // A picture left by an earlier run would make seen() true before the new script has done
        // anything.
        std::filesystem::remove(folder / "seen.png");
        // Each {} in the script becomes the folder, so a script can't hold other braces unless
        // they are doubled.
        EXPECT_TRUE(engine::WriteFile(folder / "script", fmt::format(fmt::runtime(script), folder.string())));
        const std::vector<std::string> usual{"--offscreen", "--data", folder / "player", "--script", folder / "script"};
        options.insert(options.end(), usual.begin(), usual.end());
        // The object is built right in the caller's variable. A temporary destroyed on the way
        // would kill the process.
        return RunningClient(options);
    }
    bool Until(const std::function<bool()>& test)
    {
        // 1200 rounds of 100 ms give a test about two minutes. It is asked once more at the end,
        // so a condition has to stay true once it is met.
        for (int i = 0; i < 1200 && !test(); i++)
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
        return test();
    }
    bool seen() { return std::filesystem::exists(folder / "seen.png"); } // the script has come so far
};

// Whenever the program is killed while somebody pays, the next run brings him what he has paid for, once.
TEST_F(KilledClientTest, APaidPurchaseIsNeverLost)
{
    using practice::Trouble;
    // An hour is far longer than Until waits, so an answer this late doesn't arrive within the
    // test.
    constexpr auto never = std::chrono::hours(1);
    const std::string reopened = "click others/shop\n";
    struct Step
    {
        const char* name;
        bool publisherAnswers;
        std::vector<Trouble> trouble;
        std::string after; // in the lobby of the next run
        int claims;
    };
    // The claims are those of both runs together. In the first step the game itself never asks the
    // head server; in the others the first run's request is held up once and the next run asks
    // again, which makes 2.
    const std::vector<Step> steps = {
        {"before the publisher's answer", false, {},
            "click others/settings\nclick buttons/restore\nwait-for 已成功找回\nclick accept\n", 0},
        {"before the head server has heard of it", true, {{.path = "user/purchase", .late = never, .times = 1}},
            reopened + "wait-for 发现一笔中断的购买\nwait-for 购买成功\nclick accept\n", 2},
        {"before the head server's answer", true, {{.path = "user/purchase", .late = never, .heard = true, .times = 1}},
            reopened + "wait-for 已经处理\nclick accept\n", 2},
    };
    for (const Step& step : steps)
    {
        SCOPED_TRACE(step.name);
        StartHead(!step.publisherAnswers);
        head->Behave(step.trouble);
        {
            auto client =
                Run("click check\nclick click\nclick others/shop\nclick sp_100/buy\npicture {}/seen.png\nwait 600\n",
                    step.publisherAnswers ? "good" : "unpaid");
            // This picks the moment of the kill at the end of the block: when the claim has
            // reached the head server or, if the publisher doesn't answer, when the script has got
            // past buying.
            ASSERT_TRUE(Until([&] { return step.publisherAnswers ? claims() == 1 : seen(); }));
        }
        // Each step has to end with the same 340 on the screen, wherever the first run was cut
        // off.
        auto client = Run(
            "click click\nwait-for 商店\nwait 2\npicture {}/seen.png\nwait 2\n" + step.after + "wait-for 340\nquit\n");
        ASSERT_TRUE(Until([&] { return seen(); }));
        EXPECT_EQ(claims(), step.publisherAnswers ? 1 : 0); // not before the shop is opened
        ASSERT_TRUE(Until([&] { return client.ended(); }));
        EXPECT_TRUE(client.succeeded());
        EXPECT_EQ(claims(), step.claims);
        // The next step needs a player without any memory of this purchase.
        std::filesystem::remove_all(folder / "player");
    }
}

// A quest that a life has fulfilled is paid, and another has taken its place, also when the program ends right then.
TEST_F(KilledClientTest, AClaimedQuestStaysClaimed)
{
    std::filesystem::create_directories(folder / "player");
    {
        practice::HeadState state(SOURCE_CONTENT "/practice/head.json", folder / "player/practice.json");
        // A quest with known numbers takes the first place, so the second run can check that its
        // 40 is no longer shown.
        state.Account(1)["quests"][0] = {
            {"name", "years_lived"}, {"goalValue", 40}, {"currValue", 0}, {"spRewards", 10}};
        state.Keep();
    }
    {
        auto client = Play("click check\nclick click\nclick menu/play\nclick tabs/owning\nclick tribe_1/play\n"
                           "wait-for 你的成就\nclick panel/ok\nwait 3\nclick gauge\nwait-for 继续\n"
                           "picture {}/seen.png\nwait 600\n",
            {"--wish", "alone;age 59;year 0.5"});
        // Stopping also when the client has ended saves the full wait after a crash; the next line
        // tells the two cases apart.
        ASSERT_TRUE(Until([&] { return seen() || client.ended(); }));
        ASSERT_FALSE(client.ended());
    }
    auto client =
        Play("click click\nwait-for 250\nclick others/quests\nwait-for 0 / 15\nwait-without 40 年\nquit\n", {});
    ASSERT_TRUE(Until([&] { return client.ended(); }));
    EXPECT_TRUE(client.succeeded());
}

TEST_F(KilledClientTest, TheGameCanBeClosedWithAFingerOnTheScreen)
{
    auto client = Play("wait-for 100/\nkey escape\nwait 0.5\npicture {}/seen.png\nhold-at 200 500 600\n",
        {"--life", "--size", "390x844"});
    ASSERT_TRUE(Until([&] { return seen() || client.ended(); }));
    // The picture is saved before the finger goes down, so seeing it isn't enough: the script gets
    // another second to begin the hold.
    std::this_thread::sleep_for(std::chrono::seconds(1));
    client.AskToEnd();
    ASSERT_TRUE(Until([&] { return client.ended(); }));
    // Success means a normal exit with code 0, so the program has to handle the signal, whose
    // default action would end it without an exit code.
    EXPECT_TRUE(client.succeeded());
}
