#include "client/core/PlayerManager.h"
#include "client/core/changes/LifeStatisticsUpdate.h"
#include "client/map/view/WorldViewer.h"
#include "client/objects/ObjectManager.h"
#include "client/objects/pool/PoolManager.h"
#include "client/session/GameController.h"
#include "client/session/SessionNews.h"
#include "client/session/WorldNews.h"
#include "client/session/outcome/PlayerDeathInfoManager.h"
#include "client/session/outcome/PlayerRejectionInfoManager.h"
#include "client/session/report/ReportSystem.h"
#include "client/session/services/GameServices.h"
#include "engine/base/Log.h"

// How a game session ends, and which scene follows: "rejected" for whoever was not let in, "death" after a life,
// "tempLobby" otherwise.

using engine::Log;
using engine::Runtime;

// --- Nothing of the session is left

void GameController::TearDown()
{
    if (!_gameServices) // it has not begun
        return;
    reports.reset();
    _gameServices->TearDown();
    MessageBroker::Instance().Dispose();
}

void GameController::CleanUpScene()
{
    decoding.reset(); // what still arrives has no world any more
    if (m_map)
        m_map->Clear();
    if (m_viewer)
        m_viewer->Clear();
    parts.ForEach([](ISessionPart& part) { part.Clear(); });
    if (auto* objects = ObjectManager::singleton())
        engine::Destroy(&objects->object());
    PoolManager::instance().Purge();
}

void GameController::QuitToLobby() { Runtime::Current().LoadScene("tempLobby"); }

// --- Refused

void GameController::Refuse(Reason reason)
{
    PlayerRejectionInfoManager& info = PlayerRejectionInfoManager::instance();
    info.rejectionReason = reason;
    info.observerMode = GameServerManager::singleton().isObserverMode;
    CleanUpScene();
    TearDown();
    Runtime::Current().LoadScene("rejected");
}

void GameController::OnJoinRejected(const MessagePayload<Protocol::Changes::JoinRejected>& message)
{
    Refuse(message.What.reason);
}

// --- The player leaves

void GameController::QuitSession()
{
    if (!m_connection)
        return;
    m_cmdHandler->PlayerQuit();
    constexpr double patience = 2;
    if (!m_quitProcessTimeoutToNextStage)
        m_quitProcessTimeoutToNextStage = clock().realTime() + patience;
}

void GameController::RestartThisGame()
{
    auto& server = GameServerManager::singleton().selected;
    if (!server)
    {
        Log::Error("this is not expected: there is no server to go back to");
        CleanUpScene();
        return QuitToLobby();
    }
    m_terminating = true;
    if (m_connection)
        m_connection->CloseConnection();
    server->continuation = true;
    Runtime::Current().LoadScene(Runtime::Current().sceneName());
}

// --- The life ends, or the connection

void GameController::OnSelfDeath(float age, DeathReason reason)
{
    PlayerDeathInfoManager::instance().deathAge = age;
    PlayerDeathInfoManager::instance().deathReason = reason;
    constexpr double patience = 7;
    if (m_quitProcessTimeoutToNextStage)
        m_quitProcessTimeoutToNextStage = clock().realTime() + patience;
}

void GameController::OnLifeStatistics(const MessagePayload<Protocol::Changes::LifeStatisticsUpdate>& message)
{
    PlayerDeathInfoManager::instance().HandleLifeStatisticsUpdate(message.What);
    Start(TerminateSessionAndSwitchScene());
}

void GameController::OnConnClosed(const std::optional<ConnectionFailure>& failure)
{
    TearDown();
    m_cmdHandler->SetIOHandle(nullptr);
    decoding.reset();
    m_connection = nullptr;
    Log::Information("Connection closed.");
    if (failure)
        Log::Warning("Exception caught for the close is: {} {}", failure->code, failure->text);
    if (object().activeInTree()) // else the scene is already on its way out
        Start(TerminateSessionAndSwitchScene());
}

engine::Routine GameController::TerminateSessionAndSwitchScene()
{
    if (std::exchange(m_terminating, true))
        co_return;
    if (m_quitProcessTimeoutToNextStage)
        m_quitProcessTimeoutToNextStage = never;
    co_await engine::EndOfFrame();
    RecordDeath();

    if (!m_completedBeginnerPart.empty())
        co_return OfferNextBeginnerPart();
    CleanUpScene();
    if (PlayerRejectionInfoManager::instance().rejectionReason != Reason::None)
        co_return; // the refusal has chosen the scene
    if (PlayerDeathInfoManager::instance().deathReason != DeathReason::None)
        Runtime::Current().LoadScene("death");
    else
        QuitToLobby();
}

void GameController::RecordDeath()
{
    PlayerDeathInfoManager& info = PlayerDeathInfoManager::instance();
    info.soulPoints = Game::PlayerManager::instance()->profile().soulPoints;
    info.sessionTime = float(clock().unscaledTime() - m_startTime);
    info.tutorialMode = m_tutorialMode;
    info.observerMode = GameServerManager::singleton().isObserverMode;
}

// --- After a part of the tutorial the player can go on with the next one

void GameController::OnReceiveBeginnerPartComplete(
    const MessagePayload<Protocol::Changes::BeginnerPartCompleteUpdate>& message)
{
    m_completedBeginnerPart = message.What.part;
    Log::Information("beginner part '{}' is completed", m_completedBeginnerPart);
    parts.ForEach([&](ISessionPart& part) { part.ShowBeginnerPartComplete(m_completedBeginnerPart); });
}

void GameController::OfferNextBeginnerPart()
{
    auto toLobby = [this]
    {
        if (starting)
            return;
        CleanUpScene();
        QuitToLobby();
    };
    bool offered = false;
    parts.ForEach(
        [&](ISessionPart& part)
        {
            offered |= part.ShowBeginnerPartReward(
                m_completedBeginnerPart, [this](const std::string& next) { StartNextBeginnerPart(next); }, toLobby);
        });
    if (!offered)
        toLobby();
}

void GameController::StartNextBeginnerPart(const std::string& part)
{
    if (!findBeginnerServer || std::exchange(starting, true))
        return;
    findBeginnerServer(part,
        [self = engine::Ref<GameController>(this), part](std::optional<GameServerInfo> server)
        {
            if (!self)
                return;
            self->starting = server && GameServerManager::singleton().SelectServer(server->uidToken, server->addr, part,
                                           server->name, server->gameMode, /*continuation*/ false);
            if (self->starting)
                Runtime::Current().LoadScene(Runtime::Current().sceneName());
        });
}
