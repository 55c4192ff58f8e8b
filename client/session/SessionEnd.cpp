#include "client/core/player/LifeStatisticsUpdate.h"
#include "client/map/view/WorldViewer.h"
#include "client/objects/registry/ObjectManager.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/session/GameController.h"
#include "client/session/SessionNews.h"
#include "client/session/WorldNews.h"
#include "client/session/outcome/PlayerDeathInfoManager.h"
#include "client/session/outcome/PlayerRejectionInfoManager.h"
#include "client/session/report/ReportSystem.h"
#include "client/session/services/GameServices.h"
#include "engine/base/Log.h"
#include "engine/pool/PoolManager.h"

// How a game session ends, and which scene follows: "rejected" for whoever was not let in, "death" after a life,
// "tempLobby" otherwise.

using engine::Log;
using engine::Runtime;

// --- Nothing of the session is left

void GameController::TearDown()
{
    if (!gameServices) // it has not begun
        return;
    reports.reset();
    gameServices->TearDown();
    MessageBroker::Current().Dispose();
}

void GameController::CleanUpScene()
{
    decoding.reset(); // what still arrives has no world any more
    if (ownMap)
        ownMap->Clear();
    if (viewer)
        viewer->Clear();
    if (auto* objects = ObjectManager::CurrentOrNone())
        engine::Destroy(&objects->object());
    engine::PoolManager::Current().Purge();
}

void GameController::QuitToLobby() { Runtime::Current().LoadScene("tempLobby"); }

// --- Refused

void GameController::Refuse(Reason reason)
{
    PlayerRejectionInfoManager& info = PlayerRejectionInfoManager::Current();
    info.rejectionReason = reason;
    info.observerMode = GameServerManager::Current().isObserverMode;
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
    if (!connection)
        return;
    cmdHandler->PlayerQuit();
    constexpr double patience = 2;
    if (!quitProcessTimeoutToNextStage)
        quitProcessTimeoutToNextStage = clock().realTime() + patience;
}

void GameController::RestartThisGame()
{
    auto& server = GameServerManager::Current().selected;
    if (!server)
    {
        Log::Error("this is not expected: there is no server to go back to");
        CleanUpScene();
        return QuitToLobby();
    }
    terminating = true;
    if (connection)
        connection->CloseConnection();
    server->continuation = true;
    Runtime::Current().LoadScene(Runtime::Current().sceneName());
}

// --- The life ends, or the connection

void GameController::OnSelfDeath(float age, DeathReason reason)
{
    PlayerDeathInfoManager::Current().deathAge = age;
    PlayerDeathInfoManager::Current().deathReason = reason;
    constexpr double patience = 7;
    if (quitProcessTimeoutToNextStage && !std::exchange(diedWhileLeaving, true)) // once: the player wants to go
        quitProcessTimeoutToNextStage = clock().realTime() + patience;
}

void GameController::OnLifeStatistics(const MessagePayload<Protocol::Changes::LifeStatisticsUpdate>& message)
{
    PlayerDeathInfoManager::Current().HandleLifeStatisticsUpdate(message.What);
    Start(TerminateSessionAndSwitchScene());
}

void GameController::OnConnClosed(const std::optional<ConnectionFailure>& failure)
{
    TearDown();
    cmdHandler->SetIOHandle(nullptr);
    decoding.reset();
    connection = nullptr;
    Log::Information("Connection closed.");
    if (failure)
        Log::Warning("Exception caught for the close is: {} {}", failure->code, failure->text);
    if (object().activeInTree()) // else the scene is already on its way out
        Start(TerminateSessionAndSwitchScene());
}

engine::Routine GameController::TerminateSessionAndSwitchScene()
{
    if (std::exchange(terminating, true))
        co_return;
    if (quitProcessTimeoutToNextStage)
        quitProcessTimeoutToNextStage = never;
    co_await engine::EndOfFrame();
    RecordDeath();

    if (!completedBeginnerPart.empty())
        co_return OfferNextBeginnerPart();
    CleanUpScene();
    if (PlayerRejectionInfoManager::Current().rejectionReason != Reason::None)
        co_return; // the refusal has chosen the scene
    if (PlayerDeathInfoManager::Current().deathReason != DeathReason::None)
        Runtime::Current().LoadScene("death");
    else
        QuitToLobby();
}

void GameController::RecordDeath()
{
    PlayerDeathInfoManager& info = PlayerDeathInfoManager::Current();
    info.soulPoints = Game::PlayerManager::Current().profile().soulPoints;
    info.sessionTime = float(clock().unscaledTime() - startTime);
    info.tutorialMode = session->tutorialMode;
    info.observerMode = GameServerManager::Current().isObserverMode;
}

// --- After a part of the tutorial the player can go on with the next one

void GameController::OnReceiveBeginnerPartComplete(
    const MessagePayload<Protocol::Changes::BeginnerPartCompleteUpdate>& message)
{
    completedBeginnerPart = message.What.part;
    Log::Information("beginner part '{}' is completed", completedBeginnerPart);
    session->beginnerPartCompleted(completedBeginnerPart);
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
    if (session->beginnerRewardOffered.count() == 0)
        return toLobby();
    session->beginnerRewardOffered(
        completedBeginnerPart, [this](const std::string& next) { StartNextBeginnerPart(next); }, toLobby);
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
            self->starting = server && GameServerManager::Current().SelectServer(server->uidToken, server->addr, part,
                                           server->name, server->gameMode, /*continuation*/ false);
            if (self->starting)
                Runtime::Current().LoadScene(Runtime::Current().sceneName());
        });
}
