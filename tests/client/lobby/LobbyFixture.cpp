/*
 * Sets up the client's screens around a practice head server that answers inside the test process,
 * and gives the lobby tests their common steps. Requests go from http through a WithinTheProcess
 * carrier to head, and a routine added to runtime->input calls Deliver to hand the answers back as
 * frames pass. Until and Frames move the test's time on; EnterLobby is built on Until, while
 * Elsewhere and Asked go to head directly, past the client under test.
 */
#include "tests/client/lobby/LobbyFixture.h"

#include "client/china/RegisterChina.h"
#include "client/core/RegisterCore.h"
#include "client/core/text/CultureManager.h"
#include "client/frontend/RegisterFrontend.h"
#include "client/head/AuthenticationManager.h"
#include "client/head/HeadServerManager.h"
#include "client/head/UserAccountManager.h"
#include "client/hud/RegisterHud.h"
#include "client/interaction/RegisterInteraction.h"
#include "client/lobby/RegisterLobby.h"
#include "client/map/RegisterMap.h"
#include "client/objects/RegisterObjects.h"
#include "client/session/RegisterSession.h"
#include "engine/sound/RegisterSound.h"
#include "tests/client/lobby/WithinTheProcess.h"

#include <nlohmann/json.hpp>

LobbyTest::LobbyTest() : KitTest({1280, 720})
{
    engine::RegisterSound();
    RegisterCore();
    RegisterMap();
    RegisterObjects();
    RegisterSession();
    RegisterInteraction();
    RegisterHud();
    RegisterChina();
    RegisterFrontend();
    RegisterLobby();
    // The folder is found from the executable, not from the working directory, and has to be added
    // before the input actions are read from it.
    resources.AddFolder(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "../../content");
    input.LoadActions(*resources.Read("input/actions.xml"));
    engine::Text::translate = [](const std::string& term) { return CultureManager::Tr::ui(term); };
    runtime->draw.RemoveAll(); // nobody looks
    engine::HttpClient::newCarrier = [this] { return std::make_unique<WithinTheProcess>(head); };
    http.emplace();
    delivery = runtime->input.Add([this] { http->Deliver(); });
    runtime->buildScene = [this](const std::string& name, engine::SceneObject& root)
    {
        scenes.push_back(name);
        templates.BuildScene(name, root);
    };
}

LobbyTest::~LobbyTest()
{
    ui.reset();
    runtime.reset(); // before what its routines wait for
    SDKManager::sdk.reset();
}

bool LobbyTest::Until(const std::function<bool()>& test)
{
    constexpr double longest = 120, step = 0.05;
    // At 0.05 seconds a step this gives up after about 2400 frames. The test is asked after a
    // frame, so at least one passes even when the condition already holds.
    for (double passed = 0; passed < longest; passed += step)
    {
        Frame(step);
        if (test())
            return true;
    }
    return false;
}

void LobbyTest::Frames(double seconds)
{
    constexpr double frame = 1.0 / 60;
    // A part of a frame counts as a whole one: 0.04 seconds are 2.4 frames and run 3. Zero or less
    // runs none.
    for (; seconds > 0; seconds -= frame)
        Frame(frame);
}

void LobbyTest::EnterLobby(const std::string& login)
{
    if (runtime->sceneName() == "tempLobby") // somebody else was here
    {
        // The new login has to be in place before the sign-in below asks for it.
        static_cast<StandInSdk&>(*SDKManager::sdk).login = login;
        AuthenticationManager::Current().Logout();
        ASSERT_TRUE(UntilIn("entry"));
    }
    else
        Begin(login);
    SignIn();
    ASSERT_TRUE(
        Until([&] { return runtime->sceneName() == "tempLobby" && UserAccountManager::Current().soulPoints() >= 0; }));
}

int LobbyTest::Elsewhere(const std::string& login, const std::string& path, const std::string& body)
{
    // Empty for the sign-in itself; ask holds it by reference, so the second request carries the
    // token from the first answer.
    std::string token;
    auto ask = [&](const std::string& to, const std::string& what)
    {
        return head.Answer({"POST", "/api/v1" + to, "",
            {{"content-type", "application/json"}, {"api_key", HeadServerManager::Current().apiKey()},
                {"authorization", "Bearer " + token}},
            what});
    };
    const auto signedIn =
        ask("/authenticate/developer", fmt::format(R"({{"identifier":"{}","apiVersion":48,"intent":0}})", login));
    token = nlohmann::json::parse(signedIn.body).at("token");
    return ask(path, body).status;
}

int LobbyTest::Asked(std::string_view path) const
{
    // The prefix is added here, and the whole path has to match.
    auto asked = head.questions();
    return int(std::ranges::count(asked, "/api/v1" + std::string(path), &practice::WebQuestion::path));
}
