#pragma once

#include "client/map/WorldMap.h"
#include "client/protocol/broker/MessageBroker.h"
#include "client/protocol/changes/CommitUpdates.h"
#include "client/protocol/changes/HumanoidStatus.h"
#include "client/protocol/changes/PlayerUpdates.h"
#include "client/protocol/connection/WSIOController.h"
#include "client/services/GameSession.h"
#include "client/session/CommandHandler.h"
#include "client/session/servers/GameServerManager.h"

class HumanoidController;
class SessionNews;
class WorldNews;
class WorldViewer;
namespace Game::Report
{
class ReportSystem;
}
namespace Game::Services
{
class GameServices;
}
namespace Protocol::Changes
{
struct LifeStatisticsUpdate;
}

// Runs one game session, from the start of the scene "game" to the scene that follows, and makes its GameSession:
// connects to the selected server, joins, and sees to the end, whatever ends it. What the server tells of the world is
// taken in by WorldNews, the rest by SessionNews and the services.
class GameController : public engine::Component
{
public:
    // Joins a server: selects it and loads the scene "game". False without a token.
    static bool Enter(const std::string& address, const std::string& token, const std::string& joinToken);

    // Templates of the interface; a session also runs without them.
    engine::Ref<engine::SceneObject> uiRoot;
    engine::Ref<engine::SceneObject> reportMenu;

    GameController();
    ~GameController() override;
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

    void QuitSession();     // the player leaves the life for good
    void RestartThisGame(); // or joins again and goes on with it

    // Where the beginner part can be played next; none when there is no place. The head server knows.
    using Answer = std::function<void(std::optional<GameServerInfo>)>;
    static std::function<void(const std::string& part, Answer)> findBeginnerServer;

    // How connections are opened. Recordings put themselves in its place.
    using Connect = std::function<void(engine::SceneObject&, const std::string& address, WSIOController::AcceptCB)>;
    static Connect connect;

private:
    struct Decoding;
    using DeathReason = Protocol::Changes::HumanoidStatus::DeathReason;
    using Reason = Protocol::Changes::ERejectionReason;

    // What the session has come to; it only goes on, except that a next part may not be found.
    enum class Stage
    {
        Joining,
        Playing,
        Leaving, // the player has asked the server to end the life
        Dying,   // and it has
        Ending,  // when this frame is over
        Choosing,
        Continuing, // with the next beginner part
        Over        // the next scene is chosen, whatever still happens in this one
    };
    void Reach(Stage next, std::optional<double> patience = {}); // in seconds; none: it can last

    // --- The beginning, in GameController.cpp
    void PrepareViewer();
    void PrepareInterface();
    engine::Routine ConnectToServer(std::string address);
    void OnConnected(bool accepted, const std::optional<ConnectionFailure>& failure, IRemoteIOHandle& handle);
    void OnPlayerSpawned(HumanoidController* self);

    // --- The end, in SessionEnd.cpp
    void Refuse(Reason reason);
    void OnJoinRejected(const MessagePayload<Protocol::Changes::JoinRejected>& message);
    void OnLifeStatistics(const MessagePayload<Protocol::Changes::LifeStatisticsUpdate>& message);
    void OnReceiveBeginnerPartComplete(const MessagePayload<Protocol::Changes::BeginnerPartCompleteUpdate>& message);
    void OnSelfDeath(float age, DeathReason reason);
    void OnConnClosed(const std::optional<ConnectionFailure>& failure);
    void OnAccountLogout();
    void OnDeadline();
    engine::Routine EndLife();
    void RecordDeath();
    void TearDown();
    void End(const std::string& nextScene);
    void OfferNextBeginnerPart();
    void StartNextBeginnerPart(const std::string& part);

    engine::Ref<GameSession> session;
    engine::Ref<WorldMap> ownMap;
    engine::Ref<WorldViewer> viewer; // may be none
    engine::Ref<Protocol::Command::CommandHandler> cmdHandler;
    engine::Ref<IRemoteIOHandle> connection;
    std::unique_ptr<Game::Services::GameServices> gameServices;
    std::unique_ptr<Game::Report::ReportSystem> reports; // none without a screen
    std::shared_ptr<Decoding> decoding;                  // none once nothing of the server counts any more
    std::unique_ptr<WorldNews> worldNews;
    std::unique_ptr<SessionNews> news;

    double startTime = 0;
    Stage stage = Stage::Joining;
    std::optional<double> deadline; // of the stage, in real time
    std::string completedBeginnerPart;
    std::vector<engine::Connection> subscriptions;
};
