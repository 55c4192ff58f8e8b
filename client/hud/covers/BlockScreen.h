#pragma once

#include "client/contracts/ERequestCostType.h"
#include "client/contracts/IPopUp.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Text.h"

namespace Protocol::Changes
{
struct HumanoidStatus;
}

// One line of text over the world while it can't be played: the character is kept safe, the network is too poor, the
// player leaves. Leaving and the end of a tutorial are final; nothing else is shown after them.
class BlockScreen : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnFrame() override;

    void ShowQuitting();
    void ShowPausing(bool enable);
    void ShowCountingdownForPausing(const std::string& text, int seconds); // the seconds stand for {0}
    void ShowBeginnerPartComplete(const std::string& part);
    void ShowFinal(const std::string& text);
    void ShowNetworkDisconnected(bool disconnected);

    // Counts down; then the pause ends if the test says that all is well.
    void RequestWaiting(float seconds, const std::string& text, std::function<bool()> completed);

    // The server gives something for watching a film, or for waiting where there is none. Meanwhile the character is
    // safe. `waitText`: the key of a text with the seconds.
    void EarnByVideo(const char* waitText, std::function<void(ERequestCostType)> earned)
    {
        Start(WatchOrWait(waitText, std::move(earned)));
    }

private:
    engine::Routine WatchOrWait(const char* waitText, std::function<void(ERequestCostType)> earned);
    void OnStatus(const Protocol::Changes::HumanoidStatus& status);
    void Cover(const std::string& text);
    void Uncover() { cover->active(false); }
    void ShowDisconnectedInfo();
    void TurnOffDisconnectedInfo();
    void AskWhetherToReconnect();
    void CleanCurrentCountingdown();

    engine::Ref<engine::SceneObject> cover;
    engine::Ref<engine::Text> label;

    bool quitted = false; // or the part of the tutorial is done
    bool isPausing = false;
    bool disconnected = false;        // as last told
    bool isShowingDisconnect = false; // with the question what to do
    bool isAsking = false;            // the question is up: it waits while another one is
    engine::Connection quitPressed;   // there
    engine::Tweens::Id countdown = 0;
};
