/*
 * Signs the player in through a chain of routines that share nothing but the screen's components
 * and the managers' state. AuthenticationManager has to finish a login before HeadService can
 * exchange it for a token, and OnAuthenticated then decides between the lobby, another try and a
 * dialog. Retry repeats the token request alone, whereas a login that is itself no good goes back
 * through Logout.
 */
#include "client/china/CheckMaintenanceExtension.h"
#include "client/china/ChinaSpecificPolicyAgreementController.h"
#include "client/china/SDKManager.h"
#include "client/core/text/CultureManager.h"
#include "client/core/tools/AppUtils.h"
#include "client/frontend/Main.h"
#include "client/head/AuthenticationManager.h"
#include "client/head/TribeSlotManager.h"
#include "client/kit/ads/AdManager.h"
#include "engine/scene/Runtime.h"

// The way from the first screen into the lobby: a click, the publisher's login, the head server's token.

using Tr = CultureManager::Tr;
using Failure = AuthenticationManager::EFailure;
using Result = PopUpController::Result;

engine::Routine Main::KickOffLogin()
{
    auto& sdk = SDKManager::Current();
    // Whether a click is needed is asked only after the SDK has been set up.
    co_await engine::Until([&sdk] { return sdk.inited(); });
    if (sdk.requireClickToLogin())
        co_await AskForClick();
    waitingText->text(Tr::ui("Logging in..."));
    Start(LoginPlayer());
}

// Behind the policy agreement, and not while the servers are under maintenance.
engine::Routine Main::AskForClick()
{
    engine::SceneObject& panel = engine::Copy(*policyTemplate, object().parent());
    panel.siblingIndex(object().siblingIndex() + 1); // below the dialogs
    auto& policy = *panel.Get<ChinaSpecificPolicyAgreementController>();
    // When CheckMaintenance answers false the round starts again, with the text and the policy
    // shown anew, so one more click is needed.
    do
    {
        waitingText->text(Tr::ui("Click to sign in"));
        policy.ShowPolicyAndRequireCheck(*waitingText);
        bool clicked = false;
        // A click that the policy doesn't take leaves clicked false, and the wait goes on.
        auto click = clickRecvButton->clicked.Add([&] { clicked = policy.TakesClick(); });
        co_await engine::Until([&clicked] { return clicked; });
    } while (!co_await CheckMaintenanceExtension::CheckMaintenance(waitingText, popUp));
}

engine::Routine Main::LoginPlayer()
{
    auto& authentication = AuthenticationManager::Current();
    co_await engine::Until([&authentication] { return authentication.readyToLogin(); });
    authentication.Login();
    // Cancelling sets a failure, so the check after the wait treats it like a login that failed by
    // itself.
    cancellation->ShowCancelOption([&authentication] { authentication.failure(Failure::UserCancelled); });
    co_await engine::Until([&authentication] { return !authentication.processing(); });
    // Comes before the look at the result, so that the offer to cancel neither stays nor turns up
    // later, whichever way it goes on.
    cancellation->Close();
    if (authentication.failure() != Failure::None)
        co_return DisplaySignInFailed();
    AdUtils::GetManager().Initialize();
    Start(RetrieveInitialTokenFromHeadServer(0));
}

engine::Routine Main::RetrieveInitialTokenFromHeadServer(double delaySecs)
{
    // The first try passes 0 and goes out at once; Retry passes 1, which keeps repeated tries at
    // least a second apart.
    if (delaySecs > 0)
        co_await engine::Seconds(delaySecs);
    waitingText->text(Tr::ui("Connecting to server..."));
    // Because the intent is create, OnAuthenticated can take not_found and conflict for errors in
    // the logic.
    OnAuthenticated((co_await HeadService::Authenticate(EAccountIntent::create)).error());
}

void Main::OnAuthenticated(EHeadError error)
{
    switch (error)
    {
        case EHeadError::none: return AdvanceToLobby();
        case EHeadError::server_version_high: return DisplayServerVersionHigh();
        case EHeadError::server_version_low:
            // If a preview region can be selected, the token is requested again with the same
            // login; only otherwise does the player hear about the upgrade.
            if (!UrlUtils::SelectPreviewRegion())
                return DisplayServerVersionLow();
            waitingText->text(Tr::ui("Switching to preview region..."));
            return Retry();
        // Its place among the labels has no effect: only errors without a case of their own arrive
        // here.
        default: return DisplayNetworkErrors();
        case EHeadError::unauthorized: Start(RefreshLogin()); return;
        case EHeadError::not_found:
            return DisplayRawErrorMessage("the create intent should not result in the error 'not found'");
        case EHeadError::conflict:
            return DisplayRawErrorMessage("non-bind intent should not result in the error 'conflict'");
    }
}

// The publisher's login is no longer good. Signing out opens this screen anew, and a new login with it.
engine::Routine Main::RefreshLogin()
{
    engine::Log::Information("need to refresh external login tokens");
    waitingText->text(Tr::ui("Refreshing sign-in information..."));
    co_await engine::Seconds(1);
    // Where the SDK can't log out, the player gets the dialog instead and decides there whether to
    // go back or quit.
    if (SDKManager::Current().supportLogout())
        AuthenticationManager::Current().Logout();
    else
        DisplaySignInFailed();
}

void Main::AdvanceToLobby()
{
    TribeSlotManager::Current().Reset();
    engine::Runtime::Current().LoadScene("tempLobby");
}

// --- What can be in the way

void Main::QuitOr(void (Main::*askAgain)())
{
    // The function passed on opens the same dialog again, as the answer to it has been used up.
    // The reference is checked because this screen may be gone by the time it is called.
    AppUtils::Quit(
        [self = engine::Ref(this), askAgain]
        {
            if (self)
                ((*self).*askAgain)();
        });
}

void Main::DisplayServerVersionHigh()
{
    popUp->Show(
        Tr::ui("Update game!"), Tr::ui("Quit"), "", [this](auto, auto&) { QuitOr(&Main::DisplayServerVersionHigh); });
}

void Main::DisplayServerVersionLow()
{
    // Anything but Accepted counts as the wish to quit.
    popUp->Show(Tr::ui("The servers are being upgraded."), Tr::ui("Retry"), Tr::ui("Quit"),
        [this](Result result, auto&)
        { result == Result::Accepted ? Retry() : QuitOr(&Main::DisplayServerVersionLow); });
}

void Main::DisplayNetworkErrors()
{
    popUp->Show(Tr::ui("Failed to connect to server. Please check your network and try again."), Tr::ui("Retry"),
        Tr::ui("Logout"),
        [this](Result result, auto&) { result == Result::Accepted ? Retry() : QuitOr(&Main::DisplayNetworkErrors); });
}

void Main::DisplaySignInFailed()
{
    popUp->Show(Tr::ui("Sign-in failed. Please try again."), Tr::ui("Go Back"), Tr::ui("Quit"),
        [](Result result, auto&)
        {
            // Only Rejected quits; every other result leads back to the entry scene.
            if (result == Result::Rejected)
                return AppUtils::Quit();
            AuthenticationManager::Current().Logout();
            engine::Runtime::Current().LoadScene("entry"); // also when there was nobody to sign out
        });
}

void Main::DisplayRawErrorMessage(const std::string& msg)
{
    engine::Log::Error("this shouldn't happen: {}", msg);
    // Offers no retry, unlike the dialogs for network trouble: the only way on is to quit.
    popUp->Show("Logic error:\n" + msg, Tr::ui("Quit"), "", [](auto, auto&) { AppUtils::Quit(); });
}
