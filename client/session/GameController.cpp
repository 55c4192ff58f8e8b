/*
 * Runs one session of the game, from choosing a server to the end of its scene. OnCreate builds
 * the commands, session and services, OnStart prepares the view and starts the routine that
 * connects, and OnConnected hooks up the receivers before it asks to join. The stage and its
 * deadline tie the callbacks together: joining is timed until the own character spawns, and
 * OnFrame watches the clock. Failures to connect leave their code in PlayerRejectionInfoManager
 * and end in Refuse.
 */
#include "client/session/GameController.h"

#include "client/contracts/FrameCounter.h"
#include "client/core/text/StringManager.h"
#include "client/head/AuthenticationManager.h"
#include "client/map/view/RenderSettings.h"
#include "client/objects/people/HumanoidController.h"
#include "client/objects/registry/ObjectManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/protocol/serialization/FlatBuffersSerializer.h"
#include "client/session/SessionNews.h"
#include "client/session/WorldNews.h"
#include "client/session/outcome/PlayerDeathInfoManager.h"
#include "client/session/outcome/PlayerRejectionInfoManager.h"
#include "client/session/report/ReportSystem.h"
#include "client/session/services/GameServices.h"
#include "engine/base/Log.h"
#include "engine/content/Templates.h"
#include "engine/scene/Fields.h"

using engine::Log;
using Game::PlayerManager;

std::function<void(const std::string& part, GameController::Answer)> GameController::findBeginnerServer;

// Can be replaced to connect in another way. By default the connection becomes a component of the
// given object, here the controller's own.
GameController::Connect GameController::connect =
    [](engine::SceneObject& carrier, const std::string& address, WSIOController::AcceptCB accepted)
{ carrier.Add<WSIOController>().InitClient(std::move(accepted), address); };

// What turns the bytes of one connection into records. It is Data::IObjectDataDependencies for the definitions.
struct GameController::Decoding : Data::IObjectDataDependencies
{
    explicit Decoding(const Game::Services::ITechnologyService& technology) : technology(technology) {}

    const Data::TechNodeDefBank* techNodeDefBank() const override { return technology.techNodeDefBank(); }

    const Game::Services::ITechnologyService& technology;
    // Must stay declared before serializer, which is built from it. Recycling does nothing once
    // the ObjectManager is gone.
    MessageQueue queue{MessageBroker::Current(), [](uint64_t id)
        {
            if (auto* objects = ObjectManager::CurrentOrNone())
                objects->RecycleObject(id);
        }};
    Protocol::Serialization::FlatBuffersSerializer serializer{queue};
};

// Defined here, where the types owned by its smart pointers are complete, as unique_ptr needs to
// destroy them.
GameController::GameController() = default;
GameController::~GameController() = default;

void GameController::Describe(engine::Fields& fields) { fields(NAMED(uiRoot, reportMenu)); }

bool GameController::Enter(const std::string& address, const std::string& token, const std::string& joinToken)
{
    // The server has to be selected before the scene loads, because OnCreate and OnStart read the
    // selection. If that fails, the present scene stays.
    if (!GameServerManager::Current().SelectServer(token, address, joinToken, "", "", /*continuation*/ false))
        return false;
    engine::Runtime::Current().LoadScene("game");
    return true;
}

// What stands after it in the scene finds the session and its services in its own OnCreate.
void GameController::OnCreate()
{
    startTime = clock().unscaledTime();
    PlayerDeathInfoManager::Current() = {}; // nobody sees the results of the life before
    PlayerRejectionInfoManager::Current().rejectionReason = Reason::None;
    FrameCounter::Reset();

    cmdHandler = &object().Add<Protocol::Command::CommandHandler>();
    session = &object().Add<GameSession>();
    session->commands = cmdHandler.get();
    session->quit = [this] { QuitSession(); };
    session->restart = [this] { RestartThisGame(); };
    if (const auto& server = GameServerManager::Current().selected)
    {
        session->tutorialMode = server->gameMode == "beginner";
        session->continuation = server->continuation;
        session->serverName = server->name;
    }
    // GameServices is built from the session, so the session is filled in first.
    gameServices = std::make_unique<Game::Services::GameServices>(MessageBroker::Current(), *session);

    Listen(HumanoidController::selfDeathEvent, &GameController::OnSelfDeath);
    Listen(PlayerManager::Current().onPlayerSpawned, &GameController::OnPlayerSpawned);
    if (auto* authentication = AuthenticationManager::CurrentOrNone()) // none when the lobby was skipped
        Listen(authentication->onAccountLogout, &GameController::OnAccountLogout);
}

void GameController::OnStart()
{
    ownMap = engine::Runtime::Current().Find<WorldMap>();
    if (viewer = engine::Runtime::Current().Find<WorldViewer>(); viewer)
        PrepareViewer();
    if (uiRoot)
        PrepareInterface();

    const auto& server = GameServerManager::Current().selected;
    if (!server || server->addr.empty())
    {
        PlayerRejectionInfoManager::Current().exceptionCode = PlayerRejectionInfoManager::noServer;
        return Refuse(Reason::UnknownException);
    }
    Start(ConnectToServer(server->addr));
}

void GameController::PrepareViewer()
{
    auto& templates = engine::Templates::Current();
    viewer->SetWorldMap(*ownMap);
    viewer->SetTileCreator(std::make_unique<GroundTileCreator>(
        templates.Get("GroundTilePrefab"), templates.Get("WaterTilePrefab"), templates.Get("SimpleGroundTilePrefab")));
    RenderSettings(viewer.get()).ApplyGraphicsSettings();
}

// Reports need somebody who shows the form and the answer.
void GameController::PrepareInterface()
{
    // Inactive children count, since a pop-up may be hidden at first. Without a pop-up or a report
    // menu the copied interface stays and just reports are missing.
    auto* popUp = engine::Copy(*uiRoot).GetInChildren<IPopUp>(engine::Inactive::Include);
    if (!popUp || !reportMenu)
        return;
    auto& menu = engine::Copy(*reportMenu);
    reports = std::make_unique<Game::Report::ReportSystem>(*cmdHandler, gameServices->player,
        *menu.GetInChildren<Game::Report::IReportMenu>(engine::Inactive::Include), *popUp);
}

// The address is taken by value because the coroutine goes on after its caller has returned; a
// reference could outlive the string.
engine::Routine GameController::ConnectToServer(std::string address)
{
    ObjectManager::PreloadObjectTemplates(); // unless an earlier scene has
    co_await engine::Until([] { return ObjectManager::preloadTemplatesComplete(); });
    connect(object(), address,
        [this](bool accepted, const auto& failure, IRemoteIOHandle& handle)
        { OnConnected(accepted, failure, handle); });
}

void GameController::OnConnected(
    bool accepted, const std::optional<ConnectionFailure>& failure, IRemoteIOHandle& handle)
{
    if (stage == Stage::Over) // the player has signed out meanwhile
        return;
    if (!accepted)
    {
        // A failure with code 7 is kept as 7 and refused as a SocketException; no failure, or code
        // 0, becomes noNetworkError with UnknownException.
        const int code = failure ? failure->code : 0;
        PlayerRejectionInfoManager::Current().exceptionCode = code ? code : PlayerRejectionInfoManager::noNetworkError;
        return Refuse(code ? Reason::SocketException : Reason::UnknownException);
    }

    // The receivers subscribe before the join is sent, so that the first answers find them.
    MessageBroker& broker = MessageBroker::Current();
    worldNews = std::make_unique<WorldNews>(broker, *ownMap);
    news = std::make_unique<SessionNews>(broker, *ownMap, *session, *gameServices);
    ownMap->SubscribeToChanges(broker);
    subscriptions = broker.Subscribe(this, &GameController::OnJoinRejected, &GameController::OnLifeStatistics,
        &GameController::OnReceiveBeginnerPartComplete);

    decoding = std::make_shared<Decoding>(gameServices->technology);
    handle.SetRecvServerMsgCB(
        [this](IRemoteIOHandle&, const std::shared_ptr<const zell::ServerMsg>& message)
        {
            // The copy keeps the decoder alive until Deserialize returns, even if the message
            // resets decoding; later messages are then ignored.
            if (auto kept = decoding) // a message can end the session
                kept->serializer.Deserialize(*message, kept.get());
        });
    handle.SetCloseCB([this](IRemoteIOHandle&, const auto& failure) { OnConnClosed(failure); });
    connection = &handle;

    const GameServerInfo& server = *GameServerManager::Current().selected;
    Data::StringManager::Purge(); // the server begins with its own table of names
    // Without a handle Send drops its message, so this must come before PlayerJoin.
    cmdHandler->SetIOHandle(&handle);
    cmdHandler->PlayerJoin(server.uidToken, server.joinToken);
    Reach(Stage::Joining, 5);
}

void GameController::OnPlayerSpawned(HumanoidController* self)
{
    if (!self)
        return;
    if (connection)
        connection->StartKeepAlive();
    // If a spawn comes again while playing, the stage stays as it is and only the viewer turns to
    // the new character.
    if (stage == Stage::Joining)
        Reach(Stage::Playing);
    if (viewer)
        viewer->SetTrackTarget(self->As<ITrackTarget>());
}

void GameController::Reach(Stage next, std::optional<double> patience)
{
    stage = next;
    // Reaching Joining with a patience of 5 at real time 100 sets the deadline to 105, and OnFrame
    // acts on the first frame after it. Without patience an earlier deadline is cleared.
    deadline = patience ? std::optional(clock().realTime() + *patience) : std::nullopt;
}

void GameController::OnFrame()
{
    if (deadline && clock().realTime() > *deadline)
        OnDeadline();
}

void GameController::OnDestroy()
{
    TearDown();
    // The render scale and the names are static state that would outlast this scene, so they are
    // put back here.
    RenderSettings::RestoreRenderScale();
    Data::StringManager::Purge();
}
