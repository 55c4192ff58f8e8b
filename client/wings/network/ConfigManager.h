#pragma once

#include "client/core/text/LanguageVariedText.h"
#include "engine/scene/Singleton.h"

// What the makers of the game can change from afar: one document, fetched once a run.
class ConfigManager : public engine::Singleton<ConfigManager>
{
public:
    struct TierDescription
    {
        int tier = 0;
        LanguageVariedText description;
        void Describe(engine::Fields& fields) { fields(NAMED(tier, description)); }
    };
    struct Config
    {
        std::string binaryVersion; // the newest program
        int dataVersion = 0;
        bool filterServerBasedOnLanguage = false;
        std::vector<TierDescription> tierDescriptions;
        std::vector<std::string> langsToFilterServers;
        std::vector<int> playCooldownProgression;
        void Describe(engine::Fields& fields);
    };

    void Download(const std::string& address);
    bool downloading() const { return fetching.running(); }
    bool ready() const { return config.has_value(); }
    const std::optional<Config>& document() const { return config; }
    std::vector<std::string> langsToFilterServers() const;

    // Notes a patch of this version of the program that is out, the first time it is asked.
    void DisplayNewVersionOnce();

    // The game's page in the store of the platform: content/StorePage.xml. False when it can't be opened.
    static bool OpenStorePage();

private:
    engine::Routine Fetch(std::string address);

    std::optional<Config> config;
    bool newVersionOnce = true;
    engine::RoutineHandle fetching;
};
