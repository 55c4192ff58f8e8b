// Asks the head server whatever the client can ask, and prints the answers.

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/head/AuthenticationManager.h"
#include "engine/base/Log.h"
#include "engine/content/Resources.h"
#include "engine/content/Templates.h"
#include "engine/play/Options.h"
#include "engine/store/DataFolder.h"
#include "practice/head/HeadServer.h"
#include "tools/head/Operations.h"

#include <thread>

using namespace engine;

static constexpr const char* about =
    R"(Signs in as a developer, asks everything or the one thing, and prints the answers. Without an address it asks a practice
head server of its own; there it ends with deleting the account, elsewhere it does that only when told to.)";

static const std::vector<Option> known{
    {"server", "ADDRESS", "of another head server"},
    {"ca", "FILE", "its authority"},
    {"login", "NAME", "who signs in"},
    {"only", "OPERATION", "ask nothing else"},
};

struct Client
{
    Runtime runtime;
    HttpClient http;

    // Frames pass until the answer is there.
    std::string WaitFor(RoutineOf<std::string> printed)
    {
        // Optional, so that an empty answer still ends the loop.
        std::optional<std::string> answer;
        // The callback writes to a local variable by reference; that works because this function
        // does not return before the answer has come.
        HeadService::Current().Start(Print(std::move(printed), [&](std::string text) { answer = text; }));
        while (!answer)
        {
            http.Deliver();
            runtime.Frame(0.01);
            // The pause matches the 0.01 seconds given to the frame, so the runtime's clock
            // roughly keeps pace with real time.
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        return *answer;
    }

    // The portal and the login are set before Authenticate is started, as the request depends on
    // them.
    std::string SignIn(const std::string& login)
    {
        auto& account = AuthenticationManager::Current();
        account.SelectPortal(AuthenticationManager::ELoginPortal::Dev);
        account.Login();
        account.SetUserLogin(login, {});
        return WaitFor(Printed(HeadService::Authenticate(EAccountIntent::create)));
    }
};

int main(int count, char** words)
try
{
    Options options(count, words, about, {known});
    TemporaryDataFolder nobodys;
    Resources resources;
    resources.AddFolder(SOURCE_CONTENT);
    Templates templates;
    Client asking;

    // Declared out here so that the practice server lives until main ends. Whether it exists also
    // decides below if the account may be deleted unasked.
    std::optional<practice::HeadServer> practice;
    std::string address = options.Text("server");
    extraAuthorities = options.Text("ca");
    if (address.empty())
    {
        practice.emplace(practice::HeadServer::Settings{.state = SOURCE_CONTENT "/practice/head.json"});
        address = practice->address();
        extraAuthorities = practice->authority();
    }
    // Has to happen before SignIn, which sends the first request.
    UrlUtils::getCurrentHeadServer()->domain = address;

    std::string only = options.Text("only"), signedIn = asking.SignIn(options.Text("login", "practice"));
    fmt::print("Authenticate: {}\n", signedIn);
    for (const Operation& operation : operations)
    {
        // Without "only", everything runs except DeleteAccount on another server; with it, just
        // the operation of that name, DeleteAccount included. A name that matches none runs
        // nothing. The token is checked before each operation, so a failed sign-in skips them all.
        bool dangerous = operation.name == std::string_view("DeleteAccount") && !practice;
        if (HeadService::hasToken() && (only.empty() ? !dangerous : only == operation.name))
            fmt::print("{}: {}\n", operation.name, asking.WaitFor(operation.run()));
    }
    // Success means that a token is held at the end; the answers themselves are printed but not
    // judged.
    return HeadService::hasToken() ? 0 : 1;
}
catch (const std::exception& failure)
{
    fmt::print(stderr, "{}\n", failure.what());
    return 1;
}
