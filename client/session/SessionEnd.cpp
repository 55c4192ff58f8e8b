/*
 * Brings a session to its end by moving its stage forward. Statistics of the life and a closed
 * connection both lead to EndLife, which waits for the end of the frame and then chooses what
 * follows; a refusal, a deadline, a logout or a restart goes straight to End. End is the one way
 * out: it marks the session as over, clears the world and loads the next scene. The records for
 * death and rejection have to be filled before that, since the next scene is where they are read.
 */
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
// "entry" after signing out, "tempLobby" otherwise.

using engine::Log;
using engine::Runtime;

static constexpr const char* lobby = "tempLobby";

// --- Nothing of the session is left

void GameController::TearDown()
{
    if (!gameServices) // it has not begun
        return;
    // The reports go first, while the services still stand.
    reports.reset();
    gameServices->TearDown();
    MessageBroker::Current().Dispose();
}

void GameController::End(const std::string& nextScene)
{
    // The first caller decides the next scene. The stage is set before anything is cleared, so a
    // call that the clearing sets off returns here.
    if (stage == Stage::Over)
        return;
    Reach(Stage::Over);
    decoding.reset(); // what still arrives has no world any more
    // Map, viewer and objects may each be missing, as a session can end before it has joined.
    if (ownMap)
        ownMap->Clear();
    if (viewer)
        viewer->Clear();
    if (auto* objects = ObjectManager::CurrentOrNone())
        engine::Destroy(&objects->object());
    engine::PoolManager::Current().Purge();
    Runtime::Current().LoadScene(nextScene);
}

void GameController::OnDeadline()
{
    // The same deadline serves several stages: a join that takes too long counts as a refusal,
    // while a slow goodbye just leads to the lobby.
    if (stage == Stage::Joining)
    {
        Log::Warning("self spawn has timed out. reset the connection.");
        return Refuse(Reason::SocketException);
    }
    Log::Information("player initiated quit process has timed out. force quit to lobby now.");
    End(lobby);
}

// --- Refused

void GameController::Refuse(Reason reason)
{
    PlayerRejectionInfoManager& info = PlayerRejectionInfoManager::Current();
    info.rejectionReason = reason;
    info.observerMode = GameServerManager::Current().isObserverMode;
    End("rejected");
}

void GameController::OnJoinRejected(const MessagePayload<Protocol::Changes::JoinRejected>& message)
{
    Refuse(message.What.reason);
}

// --- The player leaves

void GameController::QuitSession()
{
    // The comparison relies on the order in which the stages are declared. Asking again sends the
    // command again but keeps the first deadline of 2 seconds, so repeated clicks can't put off
    // the end.
    if (!connection || stage >= Stage::Ending)
        return;
    cmdHandler->PlayerQuit();
    if (stage < Stage::Leaving)
        Reach(Stage::Leaving, 2);
}

// The account goes, and its life with it: the server's answer is not awaited.
void GameController::OnAccountLogout()
{
    QuitSession();
    End("entry");
}

void GameController::RestartThisGame()
{
    auto& server = GameServerManager::Current().selected;
    if (!server)
    {
        Log::Error("this is not expected: there is no server to go back to");
        return End(lobby);
    }
    // Loading the scene of the same name starts over with the server still selected, now marked as
    // a continuation. StartNextBeginnerPart passes false instead, for a new start.
    server->continuation = true;
    End(Runtime::Current().sceneName());
}

// --- The life ends, or the connection

void GameController::OnSelfDeath(float age, DeathReason reason)
{
    // Death is only noted here; the end comes with the statistics or the closed connection. A
    // player who is leaving gets up to 7 seconds more for that, in place of what was left of the
    // 2.
    PlayerDeathInfoManager::Current().deathAge = age;
    PlayerDeathInfoManager::Current().deathReason = reason;
    if (stage == Stage::Leaving)
        Reach(Stage::Dying, 7);
}

void GameController::OnLifeStatistics(const MessagePayload<Protocol::Changes::LifeStatisticsUpdate>& message)
{
    PlayerDeathInfoManager::Current().HandleLifeStatisticsUpdate(message.What);
    Start(EndLife());
}

void GameController::OnConnClosed(const std::optional<ConnectionFailure>& failure)
{
    // After this the command handler has no handle, and QuitSession does nothing because
    // connection is null.
    TearDown();
    cmdHandler->SetIOHandle(nullptr);
    decoding.reset();
    connection = nullptr;
    Log::Information("Connection closed.");
    if (failure)
        Log::Warning("Exception caught for the close is: {} {}", failure->code, failure->text);
    if (object().activeInTree()) // else the scene is already on its way out
        Start(EndLife());
}

engine::Routine GameController::EndLife()
{
    // Statistics and closing can both start this routine; the later one stops here.
    if (stage >= Stage::Ending)
        co_return;
    Reach(Stage::Ending);
    // What else arrives in this frame, such as a completed part or the reason of death, still
    // counts, as it is read only after the wait. Meanwhile End may have been called, hence the
    // second look at the stage.
    co_await engine::EndOfFrame();
    if (stage != Stage::Ending)
        co_return;
    RecordDeath();
    // A completed part comes before death: who finishes a part and dies is still offered the next
    // one.
    if (!completedBeginnerPart.empty())
        OfferNextBeginnerPart();
    else if (PlayerDeathInfoManager::Current().deathReason != DeathReason::None)
        End("death");
    else
        End(lobby);
}

void GameController::RecordDeath()
{
    PlayerDeathInfoManager& info = PlayerDeathInfoManager::Current();
    info.soulPoints = Game::PlayerManager::Current().profile().soulPoints;
    // Real seconds since the start: from 12 to 100 makes 88.
    info.sessionTime = float(clock().unscaledTime() - startTime);
    info.tutorialMode = session->tutorialMode;
    info.observerMode = GameServerManager::Current().isObserverMode;
}

// --- After a part of the tutorial the player can go on with the next one

void GameController::OnReceiveBeginnerPartComplete(
    const MessagePayload<Protocol::Changes::BeginnerPartCompleteUpdate>& message)
{
    // Only remembered for now; EndLife looks at it when the session ends, and an empty name means
    // that no part was completed.
    completedBeginnerPart = message.What.part;
    Log::Information("beginner part '{}' is completed", completedBeginnerPart);
    session->beginnerPartCompleted(completedBeginnerPart);
}

void GameController::OfferNextBeginnerPart()
{
    // With no listener nobody could answer, and the stage of choosing has no deadline, so the
    // session would stay there.
    if (session->beginnerRewardOffered.count() == 0)
        return End(lobby);
    Reach(Stage::Choosing);
    session->beginnerRewardOffered(
        completedBeginnerPart, [this](const std::string& next) { StartNextBeginnerPart(next); },
        [this]
        {
            // Declining counts only while the choice is open, so closing the offer after a pick
            // doesn't break off the search.
            if (stage == Stage::Choosing)
                End(lobby);
        });
}

void GameController::StartNextBeginnerPart(const std::string& part)
{
    // A second pick during the search is ignored, since the stage is then Continuing.
    if (!findBeginnerServer || stage != Stage::Choosing)
        return;
    Reach(Stage::Continuing);
    findBeginnerServer(part,
        [self = engine::Ref<GameController>(this), part](std::optional<GameServerInfo> server)
        {
            if (!self || self->stage != Stage::Continuing)
                return;
            if (server && GameServerManager::Current().SelectServer(server->uidToken, server->addr, part, server->name,
                              server->gameMode, /*continuation*/ false))
                self->End(Runtime::Current().sceneName());
            else
                self->Reach(Stage::Choosing);
        });
}
