/*
 * Fetches a server's extra info and the game's configuration from a map of pages in place of the
 * network, and checks what is stored, reused or noted. The fixture gives the HTTP client a Web
 * carrier, which queues its answers until the client collects them. Requests therefore finish only
 * in Settle, which a test has to run before it looks at a result.
 */
#include "client/wings/network/ConfigManager.h"
#include "client/wings/network/ServerExtraInfoManager.h"

#include "client/core/settings/VersionManager.h"
#include "engine/content/Resources.h"
#include "engine/net/WebRequest.h"
#include "engine/store/DataFolder.h"
#include "engine/store/File.h"
#include "engine/store/Preferences.h"

#include <gtest/gtest.h>

// Answers each request with what lies at its address.
struct Web : engine::HttpCarrier
{
    // Static, because the client makes its carrier itself and a test has no handle on it. The
    // values outlast a test, so the fixture clears them.
    static inline std::map<std::string, std::string> pages;
    static inline int asked = 0;
    Finished finished;

    void Add(RequestId id, engine::HttpRequest request) override
    {
        asked++;
        engine::HttpAnswer answer{.error = "none is there"};
        if (auto page = pages.find(request.address); page != pages.end())
            answer = {.result = engine::HttpAnswer::Result::Success, .status = 200, .body = page->second};
        finished.emplace_back(id, std::move(answer));
    }
    void Cancel(RequestId) override {}
    Finished TakeFinished() override { return std::exchange(finished, {}); }
};

struct Documents : testing::Test
{
    engine::TemporaryDataFolder folder;
    engine::Runtime runtime;
    std::unique_ptr<engine::HttpClient> http;

    Documents()
    {
        // The factory is replaced only while the client is built and is then put back, so that
        // later clients get the usual carrier.
        auto usual = std::exchange(engine::HttpClient::newCarrier, [] { return std::make_unique<Web>(); });
        http = std::make_unique<engine::HttpClient>();
        engine::HttpClient::newCarrier = usual;
        Web::pages.clear();
        Web::asked = 0;
    }
    void Settle()
    {
        for (int i = 0; i < 3; i++)
        {
            http->Deliver();
            runtime.Frame(0.1);
        }
    }
    std::string Name(const std::string& checkSum)
    {
        std::string name;
        // The callback writes to a local by reference, so the answer has to arrive in Settle
        // before this method returns.
        ServerExtraInfoManager::Current().RetrieveExtraInfo("https://a/info", checkSum,
            [&](auto* info, const std::string& error) { name = info ? info->nameOverride.en : error; });
        Settle();
        return name;
    }
};

TEST_F(Documents, AServersPageIsFetchedAgainOnlyWhenItHasChanged)
{
    auto file = engine::DataFolder() / ServerExtraInfoManager::GetMD5Hash("https://a/info");
    // A failure isn't remembered: the same checksum is asked for again below.
    EXPECT_EQ(Name("1"), "none is there");
    Web::pages["https://a/info"] = R"({"nameOverride": {"en": "Old"}})";
    EXPECT_EQ(Name("1"), "Old");
    EXPECT_EQ(file.filename().string().size(), 32);
    EXPECT_TRUE(engine::ReadFile(file));
    Web::pages["https://a/info"] = R"({"nameOverride": {"en": "New"}})";
    EXPECT_EQ(Name("1"), "Old");
    // The failure and the first success. The third call was answered from what is stored for
    // checksum "1", so the new page goes unseen until the checksum changes.
    EXPECT_EQ(Web::asked, 2);
    EXPECT_EQ(Name("2"), "New");
    Web::pages["https://a/info"] = "<html>";
    // A page that can't be parsed doesn't fall back on the name stored under the older checksum.
    EXPECT_NE(Name("3"), "New");
}

TEST_F(Documents, OnlyAPatchOfThisVersionIsNoted)
{
    ASSERT_TRUE(engine::WriteFile(engine::DataFolder() / "DataVersion", "5"));
    engine::Resources resources;
    resources.AddFolder(engine::DataFolder());
    using Mine = VersionManager;
    struct Case
    {
        int minor, patch, dataVersion;
        bool noted;
    };
    // A version is noted only with the same minor number, a higher patch and the data version 5
    // written above. That case has to come last: the preference stays for the following rounds,
    // which would then no longer find it empty.
    for (const Case& each : {Case{Mine::minor + 1, 0, 5, false}, Case{Mine::minor, Mine::patch, 5, false},
             Case{Mine::minor, Mine::patch + 1, 6, false}, Case{Mine::minor, Mine::patch + 1, 5, true}})
    {
        ConfigManager& manager = runtime.sceneRoot().Add<ConfigManager>();
        std::string version = fmt::format("{}.{}.{}", Mine::major, each.minor, each.patch);
        Web::pages["https://a/config.txt"] =
            fmt::format(R"({{"binaryVersion": "{}", "dataVersion": {}, "filterServerBasedOnLanguage": true}})", version,
                each.dataVersion);
        manager.Download("https://a/config.txt");
        Settle();
        ASSERT_TRUE(manager.ready());
        EXPECT_EQ(manager.langsToFilterServers(), std::vector<std::string>{"ja"});
        manager.DisplayNewVersionOnce();
        EXPECT_EQ(engine::Preferences::Player().GetText("PatchUpdateVersion"), each.noted ? version : "") << version;
    }
}
