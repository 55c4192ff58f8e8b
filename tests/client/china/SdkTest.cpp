/*
 * Plays the part of the platform's SDK and checks how start, login and the reports about a player
 * respond to it. The scripted SDK sits in the static SDKManager::sdk, so the managers reach it by
 * themselves, and it shares two containers with the fixture: the names it was asked and the
 * callbacks it was given. Tests that log in first answer "checkUpdate", then report statistics and
 * compare the names asked since.
 */
#include "client/china/SDKManager.h"
#include "client/head/AuthenticationManager.h"
#include "client/head/UserAccountManager.h"
#include "engine/base/Log.h"
#include "engine/content/Resources.h"
#include "engine/content/Templates.h"
#include "engine/net/HttpClient.h"
#include "engine/store/DataFolder.h"

#include <gmock/gmock.h>

using namespace testing;

namespace
{

// Notes what it is asked, and answers when the test wants it.
struct ScriptedSdk : ZQSDK
{
    std::vector<std::string>& asked;
    std::map<std::string, Back>& backs;
    ScriptedSdk(std::vector<std::string>& asked, std::map<std::string, Back>& backs) : asked(asked), backs(backs) {}

    std::string invoke(const std::string& apiName, const ZQParam&, Back callback) override
    {
        asked.push_back(apiName);
        // A callback is kept under the name of its call, so a later call of the same name replaces
        // it, and a test can answer one call several times.
        backs[apiName] = std::move(callback);
        return apiName == "getPlatformInfo" ? R"({"zqpid": 7, "channelZQ": "here"})" : "";
    }
    bool isSupport(const std::string& apiName) const override { return apiName == "logout"; }
};

struct SdkTest : Test
{
    engine::TemporaryDataFolder folder;
    engine::LogCapture log;
    engine::Runtime runtime;
    engine::HttpClient http;
    engine::Resources resources;
    engine::Templates templates;
    std::vector<std::string> asked;
    std::map<std::string, ZQSDK::Back> backs;

    // Initialize is given two frames before the SDK reports its state with code 1; the tests
    // answer "checkUpdate" only after that.
    SdkTest()
    {
        resources.AddFolder("content");
        SDKManager::sdk = std::make_unique<ScriptedSdk>(asked, backs);
        SDKManager::Current().Initialize();
        runtime.Frame(0.1);
        runtime.Frame(0.1);
        backs["setCallbackInitState"](1, "", "");
    }
    // The static pointer would outlive the test, while the SDK holds references to asked and
    // backs.
    ~SdkTest() override { SDKManager::sdk.reset(); }

    void LogIn()
    {
        AuthenticationManager::Current().Login();
        runtime.Frame(0.1);
        backs["setCallbackLoginState"](1, "", R"({"uid": "u1", "name": "Lan", "ext": "the secret"})");
        AuthenticationManager::Current().InvokeLoginCb(R"({"code": 1, "content": {"uid": "u1", "name": "Lan"}})");
    }
    void Report(int lives, int level)
    {
        Statistics statistics{.id = 17, .name = "Lan", .lives = lives};
        statistics.mortalLevel.currLevel = level;
        // Forgets the calls made during login, so that only what this report causes is compared.
        asked.clear();
        UserAccountManager::Current().UpdateFrom(statistics);
    }
};

} // namespace

TEST_F(SdkTest, StartsWhenNoUpdateIsInTheWay)
{
    auto ended = std::make_shared<bool>(false);
    // endProgram is static and is not put back, so it shares ownership of the flag instead of
    // referring to a local.
    SDKManager::endProgram = [ended] { *ended = true; };
    backs["checkUpdate"](3, "", "");
    EXPECT_FALSE(SDKManager::Current().inited());
    backs["checkUpdate"](8, "", "");
    backs["release"](-1, "", "");
    EXPECT_TRUE(*ended);
    backs["checkUpdate"](7, "", "");
    EXPECT_TRUE(SDKManager::Current().inited() && SDKManager::Current().requireClickToLogin());
}

TEST_F(SdkTest, APlayerIsNewOnlyOnce)
{
    backs["checkUpdate"](1, "", "");
    LogIn();
    Report(0, 0);
    EXPECT_THAT(asked, ElementsAre("logSelectServer", "logCreateRole", "logEnterGame"));
    Report(0, 0);
    EXPECT_THAT(asked, IsEmpty());
    Report(1, 1);
    EXPECT_THAT(asked, ElementsAre("logRoleLevel"));

    AuthenticationManager::Current().Logout();
    UserAccountManager::Current().Reset();
    LogIn();
    Report(0, 1);
    EXPECT_THAT(asked, ElementsAre("logSelectServer", "logEnterGame"));
    EXPECT_FALSE(log.Has("the secret"));
}

TEST_F(SdkTest, AccountsMayBeToldInNumbers)
{
    backs["checkUpdate"](1, "", "");
    AuthenticationManager::Current().Login();
    runtime.Frame(0.1);
    // The uid does not fit into 32 bits, yet its digits must survive as text; the zqpid 7 comes
    // from the answer to getPlatformInfo.
    backs["setCallbackLoginState"](1, "", R"({"uid": 10000000001, "name": 77, "ext": "x"})");
    EXPECT_EQ(AuthenticationManager::Current().loginTokenValue(),
        R"({"uid":"10000000001","name":"77","ext":"x","zqpid":"7"})");
    AuthenticationManager::Current().InvokeLoginCb(R"({"code": 1, "content": {"uid": 10000000001, "name": 77}})");
    EXPECT_EQ(SDKManager::Current().zqUid(), "10000000001");
}

TEST_F(SdkTest, ADamagedAnswerForgetsTheAccount)
{
    backs["checkUpdate"](1, "", "");
    AuthenticationManager::Current().Login();
    runtime.Frame(0.1);
    backs["setCallbackLoginState"](1, "", "not json");
    AuthenticationManager::Current().InvokeLoginCb(R"({"code": 1})");
    EXPECT_EQ(SDKManager::Current().zqUid(), "");
    Report(0, 0);
    EXPECT_THAT(asked, IsEmpty());
}
