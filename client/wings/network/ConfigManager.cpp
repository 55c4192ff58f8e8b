/*
 * Fetches one JSON document from the web and answers questions from the copy it keeps. Download
 * only starts the work: downloading() tells when it has ended, ready() whether a document came of
 * it. Until then the language list is empty and no version is noted.
 */
#include "client/wings/network/ConfigManager.h"

#include "client/china/LegalPages.h"
#include "client/core/settings/VersionManager.h"
#include "engine/content/Templates.h"
#include "engine/input/SdlInput.h"
#include "engine/net/WebAddress.h"
#include "engine/net/WebRequest.h"
#include "engine/store/Json.h"
#include "engine/store/Preferences.h"

void ConfigManager::Config::Describe(engine::Fields& fields)
{
    fields(NAMED(binaryVersion, dataVersion, filterServerBasedOnLanguage, tierDescriptions, langsToFilterServers,
        playCooldownProgression));
}

void ConfigManager::Download(const std::string& address) { fetching = Start(Fetch(address)); }

engine::Routine ConfigManager::Fetch(std::string address)
{
    engine::HttpAnswer answer = co_await engine::WebRequest::Send({.address = address});
    // The former document stays readable until this line; an answer that can't be parsed then
    // leaves none.
    config = engine::FromJson<Config>(answer.body);
    if (!config)
        engine::Log::Error("Download config file failed.");
}

std::vector<std::string> ConfigManager::langsToFilterServers() const
{
    if (!config)
        return {};
    // Filtering without a list means Japanese: true with no languages gives "ja", true with "de"
    // gives "de".
    bool unsaid = config->filterServerBasedOnLanguage && config->langsToFilterServers.empty();
    return unsaid ? std::vector<std::string>{"ja"} : config->langsToFilterServers;
}

void ConfigManager::DisplayNewVersionOnce()
{
    // The order matters: without a document the flag isn't touched, so a call that comes too early
    // doesn't use up the single chance.
    if (!config || !std::exchange(newVersionOnce, false))
        return;
    int major = 0, minor = 0, patch = 0;
    using Mine = VersionManager;
    // Only a higher patch of the same major and minor goes on. For a running 1.4.2 that is 1.4.3,
    // but neither 1.4.2 nor 1.5.0.
    if (Mine::Current().dataVersion() < config->dataVersion ||
        !Mine::TryParse(config->binaryVersion, major, minor, patch) || major != Mine::major || minor != Mine::minor ||
        patch <= Mine::patch)
        return;
    engine::Preferences::Player().SetText("PatchUpdateVersion", config->binaryVersion);
    engine::Preferences::Player().Save();
}

bool ConfigManager::OpenStorePage()
{
    struct
    {
        std::string details, application;
        void Describe(engine::Fields& fields) { fields(NAMED(details, application)); }
    } page;
    return engine::Templates::Current().ReadRecord("StorePage", page) &&
           engine::SdlInput::OpenPage(LegalPages::Whole(page.details) + "?id=" + engine::UrlEncode(page.application));
}
