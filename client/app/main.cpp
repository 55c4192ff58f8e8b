#include "client/app/Rooms.h"
#include "client/session/GameController.h"
#include "client/session/LifePrinter.h"
#include "engine/draw/Sprite.h"
#include "engine/net/Authorities.h"
#include "engine/play/Program.h"
#include "engine/store/DataFolder.h"
#include "practice/PracticeServer.h"

using namespace engine;

// Where the game is played: on the server given by --server, --token, --join and --ca, or else on a practice island in
// this process, which lives as long as the answer.
static std::unique_ptr<practice::PracticeServer> EnterGame(const Options& options)
{
    extraAuthorities = options.Text("ca");
    if (options.Has("server"))
    {
        if (!GameController::Enter(options.Text("server"), options.Text("token"), options.Text("join")))
            Log::Error("--server needs the --token of an account as well");
        return nullptr;
    }
    auto server = std::make_unique<practice::PracticeServer>(
        practice::PracticeServer::Settings{.content = BUILT_CONTENT "/content"});
    extraAuthorities = server->authority();
    GameController::Enter(server->address(), "practice", "");
    return server;
}

int main(int count, char** words)
{
    Program program(Options(count, words));
    RegisterRooms();
    program.resources.AddFolder(SOURCE_CONTENT);
    program.resources.AddFolder(BUILT_CONTENT "/content");
    Sprite::OpenAtlas(BUILT_CONTENT "/content/art");

    if (program.options.Has("check-content"))
        return program.templates.CheckAll() == 0 ? 0 : 1;
    std::optional<TemporaryDataFolder> trial; // without a display nobody's own settings are touched
    if (program.options.Has("offscreen"))
        trial.emplace();
    if (!program.OpenWindow())
        return 1;
    program.input.LoadActions(program.resources.Read("input/actions.xml").value_or(""));

    if (program.options.Has("print-life"))
        LifePrinter::Install();
    std::unique_ptr<practice::PracticeServer> practice;
    if (program.options.Has("scene"))
        program.runtime.LoadScene(program.options.Text("scene"));
    else
        practice = EnterGame(program.options);
    return program.Run();
}
