#pragma once

#include "client/china/SDKManager.h"
#include "client/china/StandInSdk.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/lobby/ILobby.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Button.h"
#include "engine/ui/Toggle.h"

#include <gmock/gmock.h>

using Mood = StandInSdk::Mood;

// A player on the screens around the game, in whatever client a test has. Things are found by the ends of their paths.
struct Visitor
{
    virtual ~Visitor() = default;
    virtual bool Until(const std::function<bool()>& test) = 0; // false when it takes so long as only a fault does

    engine::SceneObject& screen() { return engine::Runtime::Current().sceneRoot(); }
    engine::SceneObject* Find(std::string_view path)
    {
        size_t slash = path.find('/');
        engine::SceneObject* found = screen().FindDeep(path.substr(0, slash));
        return found && slash != path.npos ? found->child(path.substr(slash + 1)) : found;
    }
    void Press(std::string_view path)
    {
        ASSERT_TRUE(Until([&] { return Find(path) && Find(path)->activeInTree(); })) << path;
        if (auto* button = Find(path)->Get<engine::Button>())
            button->Click();
        else if (auto* toggle = Find(path)->Get<engine::Toggle>())
            toggle->isOn(true);
        else
            Find(path)->Get<SkinnableButton>()->Click();
    }
    bool Shows(std::string_view words)
    {
        auto texts = screen().GetAllInChildren<engine::Text>();
        return std::any_of(texts.begin(), texts.end(),
            [&](engine::Text* text) { return text->text().find(words) != std::string::npos; });
    }
    // All that can be read at the path, nothing while it isn't shown.
    std::string Read(std::string_view path)
    {
        std::string all;
        if (auto* object = Find(path); object && object->activeInTree())
            object->ForEach<engine::Text>(engine::Inactive::Leave,
                [&](engine::Text& text) { all += (all.empty() || text.text().empty() ? "" : "|") + text.text(); });
        return all;
    }

    // --- The way in
    void Begin(const std::string& login = "practice", Mood mood = Mood::good)
    {
        SDKManager::sdk = std::make_unique<StandInSdk>(login, mood);
        engine::Runtime::Current().LoadScene("entry");
    }
    void SignIn()
    {
        Press("check");
        Press("click");
    }
    bool UntilIn(const std::string& scene)
    {
        return Until([&] { return engine::Runtime::Current().sceneName() == scene; });
    }
    ILobby& lobby() { return *screen().GetInChildren<ILobby>(); }

    // --- What the player is told
    PopUpController* popUp() // the settings have one of their own
    {
        auto* lobby = screen().GetInChildren<ILobby>();
        return lobby ? &lobby->popUpController() : screen().GetInChildren<PopUpController>();
    }
    std::string UntilTold()
    {
        Until([&] { return popUp() && popUp()->isShowing(); });
        return popUp()->window()->Content().text();
    }
};
