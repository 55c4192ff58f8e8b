#pragma once

#include "client/app/PracticeServers.h"
#include "client/china/SDKManager.h"
#include "client/china/StandInSdk.h"
#include "client/head/TribeSlotManager.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/lobby/ILobby.h"
#include "client/session/servers/GameServerManager.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"
#include "tests/play/Client.h"

#include <gmock/gmock.h>

using Mood = StandInSdk::Mood;

// A player who signs in, and the practice servers. Buttons are pressed by the ends of their paths.
struct FrontTest : testing::Test
{
    Client client;
    PracticeServers servers{""};

    void Begin(const std::string& login = "practice", Mood mood = Mood::good)
    {
        SDKManager::sdk = std::make_unique<StandInSdk>(login, mood);
        client.program.runtime.LoadScene("entry");
    }

    // What is in the scene under the end of a path.
    engine::SceneObject* Find(std::string_view path)
    {
        size_t slash = path.find('/');
        engine::SceneObject* found = client.program.runtime.sceneRoot().FindDeep(path.substr(0, slash));
        return found && slash != path.npos ? found->child(path.substr(slash + 1)) : found;
    }
    void Press(std::string_view path)
    {
        ASSERT_TRUE(client.Until([&] { return Find(path) && Find(path)->activeInTree(); })) << path;
        if (auto* button = Find(path)->Get<engine::Button>())
            button->Click();
        else if (auto* toggle = Find(path)->Get<engine::Toggle>())
            toggle->isOn(true);
        else
            Find(path)->Get<SkinnableButton>()->Click();
    }
    void SignIn()
    {
        Press("check");
        Press("click");
    }
    bool UntilIn(const std::string& scene)
    {
        return client.Until([&] { return client.scene() == scene; });
    }
    std::string UntilTold()
    {
        client.Until([&] { return popUp() && popUp()->isShowing(); });
        return popUp()->window()->Content().text();
    }
    PopUpController* popUp() // the settings have one of their own
    {
        auto& scene = client.program.runtime.sceneRoot();
        auto* lobby = scene.GetInChildren<ILobby>();
        return lobby ? &lobby->popUpController() : scene.GetInChildren<PopUpController>();
    }
    ILobby& lobby() { return *client.program.runtime.sceneRoot().GetInChildren<ILobby>(); }
    bool Shows(std::string_view words)
    {
        auto texts = client.program.runtime.sceneRoot().GetAllInChildren<engine::Text>();
        return std::any_of(texts.begin(), texts.end(),
            [&](engine::Text* text) { return text->text().find(words) != std::string::npos; });
    }
};
