#include "tests/client/lobby/LobbyFixture.h"

#include "client/china/RegisterChina.h"
#include "client/core/RegisterCore.h"
#include "client/core/text/CultureManager.h"
#include "client/frontend/RegisterFrontend.h"
#include "client/head/AuthenticationManager.h"
#include "client/head/UserAccountManager.h"
#include "client/hud/RegisterHud.h"
#include "client/interaction/RegisterInteraction.h"
#include "client/lobby/RegisterLobby.h"
#include "client/map/RegisterMap.h"
#include "client/objects/RegisterObjects.h"
#include "client/session/RegisterSession.h"
#include "engine/net/WebAddress.h"
#include "engine/sound/RegisterSound.h"

using engine::HttpAnswer;
using engine::HttpRequest;

static practice::WebQuestion ToQuestion(const HttpRequest& request)
{
    static constexpr std::array methods{"GET", "POST", "DELETE"};
    const std::string target = engine::WebAddress::Parse(request.address).value().path;
    const size_t end = std::min(target.find('?'), target.size());
    practice::WebQuestion question{methods.at(size_t(request.method)), target.substr(0, end),
        target.substr(std::min(end + 1, target.size())), {}, request.body};
    for (auto [name, value] : request.headers)
    {
        std::ranges::transform(name, name.begin(), [](unsigned char c) { return std::tolower(c); });
        question.headers[name] = value;
    }
    return question;
}

static HttpAnswer ToAnswer(const HttpRequest& request, practice::WebReply reply)
{
    if (reply.hangUp || reply.late >= request.timeout)
        return {.error = HttpAnswer::timeoutText, .address = request.address};
    using enum HttpAnswer::Result;
    return {reply.status < 400 ? Success : ErrorStatus, reply.status, "", std::move(reply.body), request.address};
}

// Asks the server inside the call, and hands its answer over when the clock says so.
class WithinTheProcess : public engine::HttpCarrier
{
public:
    explicit WithinTheProcess(practice::HeadServer& head) : head(head) {}

    void Add(RequestId id, HttpRequest request) override
    {
        practice::WebReply reply = head.Answer(ToQuestion(request));
        auto wait = reply.hangUp ? request.timeout : std::min(reply.late, request.timeout);
        double due = clock.realTime() + std::chrono::duration<double>(wait).count();
        coming.emplace(due, std::pair(id, ToAnswer(request, std::move(reply))));
    }
    void Cancel(RequestId id) override
    {
        std::erase_if(coming, [&](auto& entry) { return entry.second.first == id; });
    }
    Finished TakeFinished() override
    {
        Finished finished;
        while (!coming.empty() && coming.begin()->first <= clock.realTime())
            finished.push_back(std::move(coming.extract(coming.begin()).mapped()));
        return finished;
    }

private:
    practice::HeadServer& head;
    const engine::Clock& clock = engine::Timeline::Current().clock;
    std::multimap<double, Finished::value_type> coming; // by the time when they are due
};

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
    for (; seconds > 0; seconds -= frame)
        Frame(frame);
}

void LobbyTest::EnterLobby(const std::string& login)
{
    if (runtime->sceneName() == "tempLobby") // somebody else was here
    {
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

int LobbyTest::Asked(std::string_view path) const
{
    auto asked = head.questions();
    return int(std::ranges::count(asked, "/api/v1" + std::string(path), &practice::WebQuestion::path));
}
