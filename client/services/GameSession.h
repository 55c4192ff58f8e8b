#pragma once

#include "client/contracts/ReactionContext.h"
#include "client/services/IClientCmdHandler.h"
#include "engine/scene/OneInScene.h"

struct IProgressiveCreationPanel;
namespace Game
{
struct IActionProvider;
}

// A short notice for the player, translated.
struct NotificationEventData
{
    std::string Message;
    std::string Language = "en";
    float MinShowTime = 0, MaxShowTime = 0; // seconds
    std::string Sound;                      // empty: none
};

// The running game session: what holds for it, and the news that concern it as a whole. Its scene has it from the
// start, so whatever is made there, early or late, reads what it needs and listens to the rest in OnCreate:
//     Listen(GameSession::Current().notified, &NoticeBoard::Show);
// What happens to people is told by Game::PlayerManager, to things by ObjectManager and Game::InstanceManager, to the
// ground by WorldMap, and everything else by the services; see Game::ServiceLocator.
class GameSession : public engine::OneInScene<GameSession>
{
public:
    // --- From the start
    engine::Ref<IClientCmdHandler> commands;
    bool tutorialMode = false;
    bool continuation = false; // of a life that was left
    std::string serverName;    // may be empty
    std::function<void()> quit;
    std::function<void()> restart; // joins the same server again

    // --- Once the server has sent its catalogue; none before
    std::shared_ptr<const Game::IActionProvider> actions;

    // --- Once the first commit is applied: there is something to see
    bool hasJoined = false;
    engine::Event<> joined;

    // --- News
    engine::Event<const ReactionContext&> reacted; // an action has been done or has failed; its results follow
    engine::Event<const NotificationEventData&> notified;
    engine::Event<int> reviveOffered; // for so many soul points
    engine::Event<const std::string&> beginnerPartCompleted;
    // After the end of a part of the tutorial: its name, and what leads on to the next part or to the lobby. Whoever
    // listens sees to it that the player chooses one of them.
    engine::Event<const std::string&, const std::function<void(const std::string& nextPart)>&,
        const std::function<void()>&>
        beginnerRewardOffered;

    // --- Set by the interface; none without one
    std::function<IProgressiveCreationPanel*(const std::string& result)> createProgressivePanel;
};
