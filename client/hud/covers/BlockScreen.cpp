/*
 * Shares one cover and one label among several competing reasons, with flags that tell which of
 * them holds the cover. A final text beats the others, a pause replaces the disconnect notice, and
 * the notice returns after a pause if the network is still down. Whoever takes the cover first
 * clears the running countdown, which would otherwise write over the new text.
 */
#include "client/hud/covers/BlockScreen.h"

#include "client/core/text/CultureManager.h"
#include "client/hud/NetworkConditionIndicator.h"
#include "client/hud/PCUIController.h"
#include "client/interaction/GameUi.h"
#include "client/kit/ads/AdManager.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/objects/registry/PlayerManager.h"
#include "client/services/GameSession.h"
#include "engine/base/Log.h"

using Tr = CultureManager::Tr;

void BlockScreen::Describe(engine::Fields& fields) { fields(NAMED(cover, label)); }

void BlockScreen::OnCreate()
{
    Listen(Game::PlayerManager::Current().onSelfStatusChanged, &BlockScreen::OnStatus);
    Listen(GameSession::Current().beginnerPartCompleted, &BlockScreen::ShowBeginnerPartComplete);
    if (auto* network = GameUi<NetworkConditionIndicator>())
        Listen(network->onDisconnectedChanged, &BlockScreen::ShowNetworkDisconnected);
}

void BlockScreen::OnStatus(const Protocol::Changes::HumanoidStatus& status) { ShowPausing(status.suspended); }

void BlockScreen::Cover(const std::string& text)
{
    cover->active(true);
    label->text(text);
}

// --- Final

void BlockScreen::ShowFinal(const std::string& text)
{
    // Comes before Cover, because turning off the notice also hides the cover.
    TurnOffDisconnectedInfo();
    CleanCurrentCountingdown();
    Cover(text);
    // A countdown passes the test for quitted while isPausing is set, so this flag has to be
    // cleared too.
    isPausing = false;
    quitted = true;
}

void BlockScreen::ShowQuitting() { ShowFinal(Tr::ui("leaving_world")); }

void BlockScreen::ShowBeginnerPartComplete(const std::string& part)
{
    std::string name = Tr::ui(part);
    ShowFinal(CultureManager::Format(Tr::ui("You have completed the tutorial{0:line break}{1:tutorial name}"), "\n",
        fmt::format("\"{}\"", name.empty() ? part : name)));
}

// --- Pauses

void BlockScreen::ShowPausing(bool enable)
{
    // A repeated request to pause is ignored, so a suspended status that arrives during a
    // countdown doesn't replace its text.
    if (quitted || (enable && isPausing))
        return;
    isPausing = enable;
    if (enable)
    {
        TurnOffDisconnectedInfo();
        CleanCurrentCountingdown();
        Cover(Tr::ui("Paused"));
    }
    else if (!isShowingDisconnect)
    {
        Uncover();
        CleanCurrentCountingdown();
        if (disconnected)
            ShowDisconnectedInfo();
    }
}

void BlockScreen::ShowCountingdownForPausing(const std::string& text, int seconds)
{
    // Comes first, so that the notice no longer holds the cover when it is tested below.
    TurnOffDisconnectedInfo();
    CleanCurrentCountingdown();
    if (!isPausing && (quitted || cover->active()))
        return;
    isPausing = true;
    Cover(CultureManager::Format(text, seconds));
    // Each second calls this again with one less: 2 shows 2, 1 and 0, and the 0 stays until
    // something else ends the pause.
    if (seconds > 0)
        countdown = tweens().After(*this, 1, [this, text, seconds] { ShowCountingdownForPausing(text, seconds - 1); });
}

void BlockScreen::CleanCurrentCountingdown() { tweens().Cancel(std::exchange(countdown, 0)); }

void BlockScreen::RequestWaiting(float seconds, const std::string& text, std::function<bool()> completed)
{
    int whole = int(std::nearbyint(seconds));
    ShowCountingdownForPausing(text, whole);
    // Kept apart from countdown: clearing that stops the numbers, but completed is still asked
    // once the time is up.
    tweens().After(*this, whole,
        [this, completed = std::move(completed)]
        {
            if (completed())
                ShowPausing(false);
        });
}

engine::Routine BlockScreen::WatchOrWait(const char* waitText, std::function<void(ERequestCostType)> earned)
{
    IClientCmdHandler& commands = *GameSession::Current().commands;
    const VideoAd film = VideoAd::Play();
    if (film.state() == VideoAd::State::Refused)
        co_return;
    // Comes after the test for a refusal, since that way out doesn't lift the suspension.
    commands.PlayerSuspend(true);
    if (film.state() == VideoAd::State::None)
        co_return RequestWaiting(VideoAd::secondsToWait, Tr::ui(waitText),
            [earned]
            {
                earned(ERequestCostType::TimeWaited);
                return false; // the server ends the pause
            });
    co_await film;
    if (film.state() == VideoAd::State::Watched)
        earned(ERequestCostType::AdWatched);
    else
        commands.PlayerSuspend(false);
}

// --- The network

void BlockScreen::ShowNetworkDisconnected(bool now)
{
    // Noted even when nothing can be shown now, because ShowPausing reads it when a pause ends.
    disconnected = now;
    if (!now)
        TurnOffDisconnectedInfo();
    else if (isShowingDisconnect)
        engine::Log::Error("this is not expected");
    else if (!cover->active())
        ShowDisconnectedInfo();
}

void BlockScreen::ShowDisconnectedInfo()
{
    CleanCurrentCountingdown();
    Cover(Tr::ui("Your network connectivity is too poor to play the game normally."));
    isShowingDisconnect = true;
    AskWhetherToReconnect();
}

void BlockScreen::TurnOffDisconnectedInfo()
{
    // Without the notice this does nothing, so a cover held by a pause stays up.
    if (!std::exchange(isShowingDisconnect, false))
        return;
    Uncover();
    CleanCurrentCountingdown();
    // A dialog that kept the question waiting is left open, as isAsking is still false then.
    if (std::exchange(isAsking, false))
        PCUIController::Current().popUp().Close();
}

// Another question may be open; then this one follows it. It also comes back when it was closed without an answer.
void BlockScreen::OnFrame()
{
    if (isShowingDisconnect && !isAsking)
        AskWhetherToReconnect();
}

void BlockScreen::AskWhetherToReconnect()
{
    PopUpController& popUp = PCUIController::Current().popUp();
    if (popUp.isShowing())
        return;
    isAsking = true;
    popUp.Show(Tr::ui("Do you want to re-establish your connection or quit this game?"), Tr::ui("Reconnect"),
        Tr::ui("Quit"),
        [this](IPopUp::Result result, const std::string&)
        {
            // Accepting keeps isAsking set, so OnFrame doesn't ask again during the restart. Any
            // other result clears it, and the question returns as long as the notice is up.
            isAsking = result == IPopUp::Accepted;
            if (isAsking)
                GameSession::Current().restart();
        });
    quitPressed = popUp.window()->RejectButton().onClick.Add([] { PCUIController::Current().PlayerStartToQuit(); });
}
