#pragma once

#include "client/contracts/IClientCmdHandler.h"
#include "client/contracts/ReactionContext.h"

class HumanoidController;
class InstancedObject;
struct IPopUp;
struct IProgressiveCreationPanel;
namespace Game
{
struct IActionProvider;
}
namespace Protocol::Changes
{
struct HumanoidSimpleStats;
struct HumanoidStatus;
} // namespace Protocol::Changes

// A short notice for the player, translated.
struct NotificationEventData
{
    std::string Message;
    std::string Language = "en";
    float MinShowTime = 0, MaxShowTime = 0; // seconds
    std::string Sound;                      // empty: none
};

// Whatever in the game scene lives with the session: the interface, the terrain view, selection, input, effects. Each
// component that has this interface is told everything below and overrides what it cares for. The services are there
// from SessionStarts on; see ServiceLocator.
struct ISessionPart
{
    struct Session
    {
        IClientCmdHandler& commands;
        bool tutorialMode = false;
        std::string serverName;
        bool continuation = false; // of a life that was left
        std::function<void()> quit;
        std::function<void()> restart; // joins the same server again
    };

    virtual ~ISessionPart() = default;

    // --- The session
    virtual void SessionStarts(const Session& session) {}
    virtual void SetActionProvider(const std::shared_ptr<const Game::IActionProvider>& actions) {}
    virtual void SetAfterJoined() {} // the first commit is applied: there is something to see
    virtual void Clear() {}          // the world is gone; the scene follows

    // --- The world
    virtual void OnObjectCreated(InstancedObject& view) {}
    virtual void OnObjectAboutToRecycle(InstancedObject& view) {}
    virtual void Play(const ReactionContext& reaction) {} // an action has been done or has failed
    virtual void TriggerActionFailed(ActionFailureReason reason, HumanoidController& player) {} // also for NONE

    // --- Characters
    virtual void SetMainPlayerObject(HumanoidController& self) {} // the own character, each time that it gets a view
    virtual void UpdatePlayerStatus(const Protocol::Changes::HumanoidStatus& status, HumanoidController& self) {}
    virtual void UpdatePlayerStatus(const Protocol::Changes::HumanoidSimpleStats& stats, HumanoidController& self) {}
    virtual void SetCompassSize(int count) {}
    virtual void SetCompass(int index, TilePosition position, const std::string& name) {}
    virtual void MakePlayerSayText(HumanoidController& player, const std::string& text) {}
    virtual void IndicatePlayerSuspended(HumanoidController& player, bool suspended) {}

    // --- Parts of the interface that others use; none from those that have none
    virtual IProgressiveCreationPanel* CreateProgressiveContext(const std::string& result) { return nullptr; }
    virtual IPopUp* popUpController() { return nullptr; }

    // --- Notices and offers
    virtual void NotificationReceived(const NotificationEventData& notification) {}
    virtual void TriggerReviveOption(int soulPointCost) {}
    virtual void ShowBeginnerPartComplete(const std::string& part) {}
    // Offers to play on. False from parts that show nothing.
    virtual bool ShowBeginnerPartReward(const std::string& part,
        const std::function<void(const std::string& nextPart)>& startNext, const std::function<void()>& toLobby)
    {
        return false;
    }
};
