/*
 * Starts the client from its command line and runs it until it ends. The options are read into
 * Program; the data folder, window, hooks, publisher and practice servers follow, and then Begin
 * picks the first scene or life. Much of this goes through static members of other classes, such
 * as GameController::connect and ShopUtils::store, which have to be set before the scene that uses
 * them is loaded. A step that fails on the way ends main with 1; otherwise the result is that of
 * Program::Run.
 */
#include "client/app/DisplaySettings.h"
#include "client/app/FindThing.h"
#include "client/app/GameContent.h"
#include "client/app/PracticeServers.h"
#include "client/china/IShopManager.h"
#include "client/china/SDKManager.h"
#include "client/china/StandInSdk.h"
#include "client/contracts/FrameCounter.h"
#include "client/core/tools/AppUtils.h"
#include "client/customanim/editor/CustomAnimSceneController.h"
#include "client/kit/ads/AdManager.h"
#include "client/lobby/GoBack.h"
#include "client/map/view/GroundMaterials.h"
#include "client/panels/SlideoutViewController.h"
#include "client/session/GameController.h"
#include "client/session/LifePrinter.h"
#include "client/session/recording/RecordedConnections.h"
#include "client/session/recording/ReplayManager.h"
#include "engine/base/Guarded.h"
#include "engine/net/Authorities.h"
#include "engine/play/Overlay.h"
#include "engine/play/Program.h"
#include "engine/store/DataFolder.h"
#include "practice/Catalogue.h"

#include <malloc.h>

using namespace engine;

static const std::vector<Option> gameOptions{
    {"life", "", "go straight into a life"},
    {"scene", "NAME", "begin there, such as in the gallery"},
    {"time-line", "", "with the time line of the editor of animations"},
    {"as", "LOGIN", "who signs in: somebody of content/practice/head.json, or somebody new"},
    {"sdk", "MOOD", "make the publisher difficult: refuse, cancel, update, silent or unpaid"},
    {"adverts", "", "offer rewards for watching films; they are only pretended"},
    {"store", "NAME", "buy elsewhere: dev, beta, platform or none; see content/Shop.xml"},
    {"wish", "WISHES", "lay things before you on the practice island; see practice/README.md"},
    {"head", "ADDRESS", "sign in at another head server"},
    {"server", "ADDRESS", "go straight into a life on another game server"},
    {"token", "TOKEN", "what one shows there"},
    {"join", "TOKEN", "and the second one"},
    {"ca", "FILE", "the authority of other servers; there are no practice servers then"},
    {"record", "FILE", "write down the life that is played, the last one of several"},
    {"replay", "FILE", "see a recorded life again, without a server"},
    {"master", "", "show the panel of the game masters; the settings of a life hide it"},
    {"developer", "", "let the settings of a life show what can be switched of the picture"},
    {"data", "FOLDER", "keep the player's data there"},
    {"print-life", "", "tell the life as text"},
    {"check-content", "", "check all templates, scenes and actions, and end"},
};

// The publisher's SDK of this platform: it signs in whoever is named by --as, or makes the trouble named by --sdk.
static void StartPublisher(Program& program)
{
    // A word that is no mood is only logged, and the start goes on as if "good" had been given,
    // which is also the value without --sdk.
    auto mood = EnumNames<StandInSdk::Mood>::Find(program.options.Text("sdk", "good"));
    if (!mood)
        Log::Error("--sdk takes good, refuse, cancel, update, silent or unpaid");
    SDKManager::sdk =
        std::make_unique<StandInSdk>(program.options.Text("as", "practice"), mood.value_or(StandInSdk::Mood::good));
    SDKManager::endProgram = [&program] { program.Quit(); };
    AppUtils::fail = [&program] { program.Quit(1); };
    // Only a request without a cancel callback ends the program here.
    AppUtils::quit = [&program](const std::function<void()>& cancelCb) // until the SDK has started, which also asks
    {
        if (!cancelCb)
            program.Quit();
    };
}

// Such a recording holds only what the server said; the others the whole life.
static bool IsOfMessages(const std::filesystem::path& file) { return file.extension() == ".messages"; }

// False when there is nothing to see.
static bool Replay(const std::filesystem::path& file)
{
    // A .messages file is played back from the resources, under its bare file name as the key. One
    // that doesn't exist skips this branch and ends in the error message further down.
    if (IsOfMessages(file) && std::filesystem::exists(file))
    {
        const std::string key = file.filename().string();
        Resources::Current().AddFile(key, file);
        ReplayManager& replay = ReplayManager::Current();
        if (!Guarded(key, [&] { replay.PlaybackMsg(key); }))
            return false;
        // The playback has to bring one's own character before the life is entered, for without it
        // there would be nobody to follow. A file that breaks off earlier is turned down here.
        if (replay.HasOwnCharacter())
            return GameController::Enter("replay", "replay", "");
        Log::Error("{} is empty, or ends before one's own character came", file.string());
        return false;
    }
    auto recording = SessionRecording::Load(file);
    // A recording needs at least one frame in which something was received. One of 500 frames that
    // are all silent is refused just like one that can't be loaded.
    auto isHeard = [](const SessionRecording::Frame& frame) { return !frame.received.empty(); };
    if (!recording || std::ranges::none_of(recording->frames, isHeard))
    {
        Log::Error("{} holds no recorded life, or its end is missing", file.string());
        return false;
    }
    // The frames were checked above because the move empties the local recording. The replaying
    // connection takes the place of whatever connect held, and it has to be there before Enter
    // asks for a way to the server.
    GameController::connect = Recorded<ReplayConnection>(std::make_shared<SessionRecording>(std::move(*recording)));
    return GameController::Enter("replay", "replay", "");
}

// Loads the first scene: the whole game, or what the options lead to. False when there is no way in.
static bool Begin(const Options& options, PracticeServers* practice)
{
    GroundMaterials::Prepare();
    // Has to be set before the first ShopUtils::GetManager, which keeps its choice. Without the
    // option the shop settings decide.
    ShopUtils::store = options.Text("store");
    if (options.Has("adverts"))
        AdUtils::instance = std::make_unique<TestAdManager>();
    SlideoutViewController::forGameMasters = options.Has("master");
    SlideoutViewController::forDevelopers = options.Has("developer");
    CustomAnimSceneController::withTimeLine = options.Has("time-line");
    // The first option that fits wins, in the order scene, replay, server, life. With both
    // --server and --life the player goes to the named server; --life without practice servers
    // falls through to the scene "entry", like a start without options.
    if (options.Has("scene"))
    {
        // The login has the same default as in StartPublisher, so the life that is made ready
        // belongs to the one who signs in. The scene is loaded whether or not there was a life to
        // enter.
        if (options.Has("life") && practice) // it lies ready for a scene that leads there
            practice->EnterLife(options.Text("as", "practice"));
        Runtime::Current().LoadScene(options.Text("scene"));
    }
    else if (options.Has("replay"))
        return Replay(options.Text("replay"));
    else if (options.Has("server"))
        return GameController::Enter(options.Text("server"), options.Text("token"), options.Text("join"));
    else if (options.Has("life") && practice)
        return practice->EnterLife(options.Text("as", "practice"));
    else
        Runtime::Current().LoadScene("entry");
    return true;
}

// Names all faults in the log.
static bool CheckContent(Program& program)
{
    // Both checks run to their end and their faults are added up, so one run names the faults of
    // the templates and those of the actions. Two in the templates and one in the actions make 3,
    // and the program ends with 1.
    int faults = program.templates.CheckAll();
    for (const std::string& fault : practice::Catalogue(BUILT_CONTENT "/content").FaultsOfActions())
    {
        Log::Error("content/definitions/actions: {}", fault);
        faults++;
    }
    return faults == 0;
}

// In a life the key that leads back has other things to do.
static void OnKey(const Program& program, const KeyEvent& key)
{
    // A key held down counts once, or it would lead back through several screens. While text is
    // being typed the key is left to the text field.
    if (key.key.path() == "keyboard/escape" && !key.repeated && program.runtime.sceneName() != "game" &&
        !program.input.textWanted())
        GoBack();
}

// The threshold set first is 262144 bytes. Blocks of that size or more get a mapping of their own,
// which goes back to the system when freed, and setting it by hand stops glibc from raising it by
// itself. The order of the locals matters too: they are destroyed from last to first, so Program
// outlives the servers, the key handler and the display settings that refer to it.
int main(int count, char** words)
{
    // Else the C library, having freed one large picture, keeps the room of all later ones.
    mallopt(M_MMAP_THRESHOLD, 256 * 1024);
    Program program(Options(count, words, "The client of the game.", {Program::ownOptions, gameOptions}));
    GameContent content(program);
    // Comes before OpenWindow, so the content can be checked on a machine without a display.
    if (program.options.Has("check-content"))
        return CheckContent(program) ? 0 : 1;
    // Lives until main returns, since the temporary folder is needed for the whole run. --data
    // comes first, so an offscreen run can still be given a lasting folder. The folder is settled
    // before the display settings are made.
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
    Overlay::lines["commits"] = [] { return std::to_string(FrameCounter::ticks()); };
    if (program.options.Has("print-life"))
        LifePrinter::Install();
    // Shared between the connection, which fills it during the life, and main, which writes it out
    // after Run. The connection has to be installed before Begin, because Begin may enter a life
    // at once.
    auto recording = std::make_shared<SessionRecording>();
    if (program.options.Has("record"))
        GameController::connect = Recorded<RecordingConnection>(recording);
    StartPublisher(program);
    auto keys = program.input.keyPressed.Add([&](const KeyEvent& key) { OnKey(program, key); });

    extraAuthorities = program.options.Text("ca");
    // With --ca this stays empty and Begin gets a null pointer, so its branches for a local life
    // are passed over. --head is looked at only together with --ca; without --ca the servers of
    // this process are started, even when --server leads elsewhere.
    std::optional<PracticeServers> practice; // unless there are others to play on
    if (!program.options.Has("ca"))
    {
        if (!Guarded("the practice servers", [&] { practice.emplace(program.options.Text("wish")); }))
            return 1;
    }
    else if (program.options.Has("head"))
        PracticeServers::UseHead(program.options.Text("head"));
    if (!Begin(program.options, practice ? &*practice : nullptr))
        return 1;
    int result = program.Run();
    if (program.options.Has("record"))
    {
        const std::filesystem::path file = program.options.Text("record");
        // The ending of the name picks the format, by the same test that Replay uses, so a file
        // can be read back the way it was written. A failed write is logged and leaves the exit
        // code as it is.
        if (!(IsOfMessages(file) ? recording->SaveMessages(file) : recording->Save(file)))
            Log::Error("The recording can't be written");
    }
    return result;
}
