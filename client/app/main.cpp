#include "client/app/DisplaySettings.h"
#include "client/app/FindThing.h"
#include "client/app/GameContent.h"
#include "client/lobby/NextLife.h"
#include "client/map/view/GroundMaterials.h"
#include "client/session/GameController.h"
#include "client/session/LifePrinter.h"
#include "engine/net/Authorities.h"
#include "engine/play/Program.h"
#include "engine/store/DataFolder.h"
#include "practice/PracticeServer.h"

using namespace engine;

// Joins the server given by --server, --token, --join and --ca, or else a practice island in this process, which is
// made for the first life. False when there is no way in.
static bool EnterGame(const Options& options, std::unique_ptr<practice::PracticeServer>& practice)
{
    GroundMaterials::Prepare();
    if (options.Has("server"))
    {
        extraAuthorities = options.Text("ca");
        if (GameController::Enter(options.Text("server"), options.Text("token"), options.Text("join")))
            return true;
        Log::Error("--server needs the --token of an account as well");
        return false;
    }
    if (!practice)
        practice = std::make_unique<practice::PracticeServer>(
            practice::PracticeServer::Settings{.content = BUILT_CONTENT "/content", .wishes = options.Text("wish")});
    extraAuthorities = practice->authority();
    return GameController::Enter(practice->address(), "practice", "");
}

int main(int count, char** words)
{
    Program program(Options(count, words));
    GameContent content(program);
    if (program.options.Has("check-content"))
        return program.templates.CheckAll() == 0 ? 0 : 1;
    std::optional<TemporaryDataFolder> trial; // without a display nobody's own settings are touched
    if (program.options.Has("data"))
        UseDataFolder(program.options.Text("data"));
    else if (program.options.Has("offscreen"))
        trial.emplace();
    if (!program.OpenWindow())
        return 1;
    DisplaySettings display(program);
    program.input.LoadActions(program.resources.Read("input/actions.xml").value_or(""));

    Script::findInWorld = FindThing;
    if (program.options.Has("print-life"))
        LifePrinter::Install();
    std::unique_ptr<practice::PracticeServer> practice;
    NextLife::enterGame = [&] { EnterGame(program.options, practice); };
    if (program.options.Has("scene"))
        program.runtime.LoadScene(program.options.Text("scene"));
    else if (!EnterGame(program.options, practice))
        return 1;
    return program.Run();
}
