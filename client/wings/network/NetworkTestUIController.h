#pragma once

#include "client/kit/theme/SkinnableButton.h"
#include "engine/net/Ping.h"
#include "engine/ui/Text.h"

// Finds out, step by step, why the game may not reach its servers, and writes down what it sees.
class NetworkTestUIController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    void OnStartClicked();
    void OnCancelClicked() { engine::Destroy(&object()); }

private:
    struct TestResponse
    {
        bool success = false;
        void Describe(engine::Fields& fields) { fields(NAMED(success)); }
    };

    engine::Routine StartTestFlow();
    engine::Routine PingServers();
    bool CheckConnection();
    bool CheckAddress(const engine::NameLookup::Addresses& found);
    bool TellPing(engine::Ping::Answer answer);

    void AddInfo(const std::string& text);
    void AddWarning(const std::string& text) { AddInfo("<color=yellow>" + text + "</color>"); }
    void AddError(const std::string& text) { AddInfo("<color=red>" + text + "</color>"); }
    void ShowDoing(const std::string& text);
    void SetDone();

    engine::Ref<SkinnableButton> startButton, cancelButton;
    engine::Ref<engine::Text> statusText;
    // What is asked; the deployment's. A file without a host is one of the head server's.
    std::string hostName, expectedAddress, testFile, publicHost;

    std::string log;
    bool done = true;
};
