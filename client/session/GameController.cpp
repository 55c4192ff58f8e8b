#include "client/session/GameController.h"

#include "client/contracts/FrameCounter.h"
#include "client/core/PlayerManager.h"
#include "client/core/StringManager.h"
#include "client/map/view/RenderSettings.h"
#include "client/objects/ObjectManager.h"
#include "client/objects/people/HumanoidController.h"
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

GameController::Connect GameController::connect =
    [](engine::SceneObject& carrier, const std::string& address, WSIOController::AcceptCB accepted)
{ carrier.Add<WSIOController>().InitClient(std::move(accepted), address); };

// What turns the bytes of one connection into records. It is Data::IObjectDataDependencies for the definitions.
struct GameController::Decoding : Data::IObjectDataDependencies
{
    explicit Decoding(const Game::Services::ITechnologyService& technology) : technology(technology) {}

    const Data::TechNodeDefBank* techNodeDefBank() const override { return technology.techNodeDefBank(); }

    const Game::Services::ITechnologyService& technology;
    MessageQueue queue{MessageBroker::Instance(), [](uint64_t id)
        {
            if (auto* objects = ObjectManager::singleton())
                objects->RecycleObject(id);
        }};
    Protocol::Serialization::FlatBuffersSerializer serializer{queue};
};

GameController::GameController() = default;
GameController::~GameController() = default;

void GameController::Describe(engine::Fields& fields)
{
    fields("uiRoot", uiRoot);
    fields("reportMenu", reportMenu);
}

bool GameController::Enter(const std::string& address, const std::string& token, const std::string& joinToken)
{
    if (!GameServerManager::singleton().SelectServer(token, address, joinToken, "", "", /*continuation*/ false))
        return false;
    engine::Runtime::Current().LoadScene("game");
    return true;
}

void GameController::OnStart()
{
    PrepareScene();

    const auto& server = GameServerManager::singleton().selected;
    if (!server || server->addr.empty())
    {
        PlayerRejectionInfoManager::instance().exceptionCode = PlayerRejectionInfoManager::noServer;
        return Refuse(Reason::UnknownException);
    }
    m_tutorialMode = server->gameMode == "beginner";
    parts.ForEach(
        [&](ISessionPart& part)
        {
            part.SessionStarts({.commands = *m_cmdHandler,
                .tutorialMode = m_tutorialMode,
                .serverName = server->name,
                .continuation = server->continuation,
                .quit = [this] { QuitSession(); },
                .restart = [this] { RestartThisGame(); }});
        });
    Start(ConnectToServer(server->addr));
}

void GameController::PrepareScene()
{
    m_startTime = clock().unscaledTime();
    PlayerDeathInfoManager::instance().deathReason = DeathReason::None;
    PlayerRejectionInfoManager::instance().rejectionReason = Reason::None;
    FrameCounter::Reset();

    m_map = engine::Runtime::Current().Find<WorldMap>();
    m_cmdHandler = &object().Add<Protocol::Command::CommandHandler>();
    _gameServices = std::make_unique<Game::Services::GameServices>(MessageBroker::Instance(), *m_cmdHandler, parts);
    if (m_viewer = engine::Runtime::Current().Find<WorldViewer>(); m_viewer)
        PrepareViewer();
    if (uiRoot)
        engine::Copy(*uiRoot);
    parts.Collect();
    PrepareReports();

    Listen(HumanoidController::selfDeathEvent, &GameController::OnSelfDeath);
    Listen(PlayerManager::instance()->onPlayerSpawned, &GameController::OnPlayerSpawned);
}

void GameController::PrepareViewer()
{
    auto& templates = engine::Templates::Current();
    m_viewer->SetWorldMap(*m_map);
    m_viewer->SetTileCreator(std::make_unique<GroundTileCreator>(
        templates.Get("GroundTilePrefab"), templates.Get("WaterTilePrefab"), templates.Get("SimpleGroundTilePrefab")));
    RenderSettings(m_viewer.get()).ApplyGraphicsSettings();
}

// Reports need somebody who shows the form and the answer.
void GameController::PrepareReports()
{
    IPopUp* popUp = nullptr;
    parts.ForEach([&](ISessionPart& part) { popUp = popUp ? popUp : part.popUpController(); });
    if (!popUp || !reportMenu)
        return;
    auto& menu = engine::Copy(*reportMenu);
    reports = std::make_unique<Game::Report::ReportSystem>(*m_cmdHandler, _gameServices->player,
        *menu.GetInChildren<Game::Report::IReportMenu>(engine::Inactive::Include), *popUp);
}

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
    if (!accepted)
    {
        PlayerRejectionInfoManager::instance().exceptionCode =
            failure ? failure->code : PlayerRejectionInfoManager::noNetworkError;
        return Refuse(failure ? Reason::SocketException : Reason::UnknownException);
    }

    MessageBroker& broker = MessageBroker::Instance();
    worldNews = std::make_unique<WorldNews>(broker, *m_map, parts);
    news = std::make_unique<SessionNews>(broker, *m_map, *m_cmdHandler, *_gameServices, parts);
    m_map->SubscribeToChanges(broker);
    broker.Subscribe(this, &GameController::OnJoinRejected);
    broker.Subscribe(this, &GameController::OnLifeStatistics);
    broker.Subscribe(this, &GameController::OnReceiveBeginnerPartComplete);

    decoding = std::make_shared<Decoding>(_gameServices->technology);
    handle.SetRecvServerMsgCB(
        [this](IRemoteIOHandle&, const std::shared_ptr<const zell::ServerMsg>& message)
        {
            if (auto kept = decoding) // a message can end the session
                kept->serializer.Deserialize(*message, kept.get());
        });
    handle.SetCloseCB([this](IRemoteIOHandle&, const auto& failure) { OnConnClosed(failure); });
    m_connection = &handle;

    const GameServerInfo& server = *GameServerManager::singleton().selected;
    Data::StringManager::Purge(); // the server begins with its own table of names
    m_cmdHandler->SetIOHandle(&handle);
    m_cmdHandler->PlayerJoin(server.uidToken, server.joinToken);
    constexpr double patience = 5;
    m_selfSpawnTimeout = clock().realTime() + patience;
}

void GameController::OnPlayerSpawned(HumanoidController* self)
{
    if (!self)
        return;
    if (m_connection)
        m_connection->StartKeepAlive();
    m_selfSpawnTimeout.reset();
    if (m_viewer)
        m_viewer->SetTrackTarget(self->As<ITrackTarget>());
    parts.ForEach([&](ISessionPart& part) { part.SetMainPlayerObject(*self); });
}

void GameController::OnFrame()
{
    double now = clock().realTime();
    if (m_quitProcessTimeoutToNextStage && now > *m_quitProcessTimeoutToNextStage)
    {
        Log::Information("player initiated quit process has timed out. force quit to lobby now.");
        m_terminating = true;
        m_quitProcessTimeoutToNextStage = never;
        CleanUpScene();
        QuitToLobby();
    }
    else if (m_selfSpawnTimeout && now > *m_selfSpawnTimeout)
    {
        Log::Warning("self spawn has timed out. reset the connection.");
        m_selfSpawnTimeout.reset();
        m_terminating = true;
        if (m_connection)
            m_connection->CloseConnection();
        Refuse(Reason::SocketException);
    }
}

void GameController::OnDestroy()
{
    TearDown();
    RenderSettings::RestoreRenderScale();
    Data::StringManager::Purge();
}
