#pragma once

#include "client/frontend/DelayedLoginCancellationPopup.h"
#include "client/head/HeadService.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

// The first screen, where the program begins and where it returns to after signing out: it starts what lives as long as
// the program, signs the player in, and opens the lobby.
class Main : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

private:
    engine::Routine WaitingScreen();
    engine::Routine FadeAwayBlackCover();

    // --- Signing in, in Login.cpp. Each step starts the next one.
    engine::Routine KickOffLogin();
    engine::Routine AskForClick();
    engine::Routine LoginPlayer();
    engine::Routine RetrieveInitialTokenFromHeadServer(double delaySecs);
    engine::Routine RefreshLogin();
    void OnAuthenticated(EHeadError error);
    void AdvanceToLobby();

    void Retry() { Start(RetrieveInitialTokenFromHeadServer(1)); }
    void DisplayServerVersionLow();
    void DisplayServerVersionHigh();
    void DisplayNetworkErrors();
    void DisplaySignInFailed();
    void DisplayRawErrorMessage(const std::string& msg);
    void QuitOr(void (Main::*askAgain)()); // when the player stays after all

    engine::Ref<engine::Text> waitingText;
    engine::Ref<engine::Image> blackCover;
    engine::Ref<PopUpController> popUp;
    engine::Ref<DelayedLoginCancellationPopup> cancellation;
    engine::Ref<engine::Button> clickRecvButton;
    engine::Ref<engine::SceneObject> policyTemplate;
};
