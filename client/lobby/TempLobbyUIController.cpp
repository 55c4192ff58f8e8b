/*
 * Runs the lobby screen: it opens one panel at a time, shows the pop-ups and the spinner, and
 * sends the player back to "entry" when the sign-in no longer holds. OnCreate prepares the widgets
 * and finds the shop, OnStart checks the token and then begins the background work, and OnFrame
 * drives the shop's queue. Panels are switched by hiding them all and then showing the wanted one.
 * The shop is optional, so its uses are guarded by a check for null.
 */
#include "client/lobby/TempLobbyUIController.h"

#include "client/china/IShopManager.h"
#include "client/core/settings/GlobalSettingsManager.h"
#include "client/core/text/CultureManager.h"
#include "client/core/tools/AppUtils.h"
#include "client/frontend/scenery/AnimatedSceneManager.h"
#include "client/head/AuthenticationManager.h"
#include "client/head/UserAccountManager.h"
#include "client/lobby/LobbyPanels.h"
#include "client/lobby/tribes/RedeemInvitationCodePopupController.h"
#include "client/lobby/tribes/ServerSelectionController.h"
#include "engine/base/Guarded.h"
#include "engine/scene/Runtime.h"
#include "engine/ui/Ui.h"

using Tr = CultureManager::Tr;

void TempLobbyUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(panels, blockingSpinningCircle, serverSelectionController, invitationPanel, settingsPanel,
        settingsController, popUp, namingPopupTemplate, experiencesButton, questsButton, showStoreMenuButton,
        memberApplicationIndicator, skillUpgradableNotice, orientationInstruction));
    fields.Operation("OnStartLife", &TempLobbyUIController::OnStartLife);
    fields.Operation("OnMyExperiences", &TempLobbyUIController::OnMyExperiences);
    fields.Operation("OnViewQuests", &TempLobbyUIController::OnViewQuests);
    // Bound to OpenStore, as OnOpenStoreMenu needs a section and the operation passes none; the
    // store then opens at the soul points.
    fields.Operation("OnOpenStoreMenu", &TempLobbyUIController::OpenStore);
    fields.Operation("OnUseInvitationCode", &TempLobbyUIController::OnUseInvitationCode);
    fields.Operation("OnSettings", &TempLobbyUIController::OnSettings);
}

void TempLobbyUIController::OnCreate()
{
    AnimatedSceneManager::Show();
    HidePanels();
    settingsController->Initialize();
    // Has to come before ShowButtons, which reads shop to decide on the store button.
    shop = Find<IShopPanel>();
    ShowButtons();

    auto& tribes = TribeSlotManager::Current();
    memberApplicationIndicator->active(tribes.hasAnyUnviewedMemberApplication());
    // The current state was set by hand just above; the listener takes care of later changes.
    Listen(tribes.anyUnviewedMemberApplicationChanged, [this](bool any) { memberApplicationIndicator->active(any); });

    auto& account = UserAccountManager::Current();
    skillUpgradableNotice->active(account.anyUpgradable());
    Listen(account.onAnyUpgradableChanged, [this](bool any) { skillUpgradableNotice->active(any); });
    OfferToTurnTheDevice();
}

// Once, to whoever holds the screen in his hands.
void TempLobbyUIController::OfferToTurnTheDevice()
{
    auto& told = GlobalSettingsManager::Current().hasEverShownOrientationInstruction;
    // Without a touchscreen the setting stays false, so the instruction can still appear when the
    // same settings are later used on a touch device.
    if (told() || !engine::Ui::Current().input.touchscreenPresent)
        return;
    orientationInstruction->active(true);
    told(true);
}

void TempLobbyUIController::ShowButtons()
{
    // A button is shown if its panel exists in the scene. The panels are already hidden by now,
    // which is why Find has to include inactive objects.
    experiencesButton->active(Find<IExperiencesPanel>() != nullptr);
    questsButton->active(Find<IQuestsPanel>() != nullptr);
    showStoreMenuButton->active(shop && ShopUtils::GetManager().isSystemOn());
}

void TempLobbyUIController::OnEnable() { blockingSpinningCircle->active(false); }

void TempLobbyUIController::OnDestroy() { AnimatedSceneManager::Hide(); }

void TempLobbyUIController::OnStart()
{
    // Leaves before any request, routine or listener below is started, as they belong to a
    // signed-in player.
    if (!HeadService::hasToken()) // somebody came here without signing in
        return engine::Runtime::Current().LoadScene("entry");
    // A banned player's token is not renewed, but the fetches below run in either case.
    if (HeadService::globalBan())
        DisplayGlobalBanAndBlock();
    else
        Start(RenewAuthToken());
    FetchLiteUserStats();
    Start(UpdateServerList());
    Start(RegularlyPullNotices());
    if (shop)
        shop->Initialize();
    Listen(HeadService::Current().onApiVersionChanged, &TempLobbyUIController::OnServerApiVersionChanged);
    Listen(HeadService::Current().onTokenErrorRaised, &TempLobbyUIController::OnClientTokenErrorRaised);
}

// --- Actions that the player waits for

std::shared_ptr<void> TempLobbyUIController::ShowSpinner()
{
    blockingSpinningCircle->active(true);
    // The pointer serves as a token: its deleter does not delete the lobby but turns the circle
    // off when the last copy is gone. The circle is captured by itself and checked, because a copy
    // may outlive this component.
    std::shared_ptr<void> held(this,
        [circle = blockingSpinningCircle](void*)
        {
            if (circle)
                circle->active(false);
        });
    // Kept weakly, or the lobby itself would hold the spinner on for good.
    spinner = held;
    return held;
}

void TempLobbyUIController::OnFrame()
{
    if (shop)
        shop->ProcessQueue();
}

// --- Words with the player

PickNamePopupController& TempLobbyUIController::pickNamePopup()
{
    // Copied from the template on first use; later calls get the same copy.
    if (!namingPopup)
        namingPopup = &engine::Copy(*namingPopupTemplate, &object());
    return *namingPopup;
}

void TempLobbyUIController::Tell(const std::string& term)
{
    // While the player is being told to start over, other messages are dropped rather than allowed
    // to replace that one.
    if (term.empty() || startsOver)
        return;
    popUp->Close();
    popUp->Show(Tr::ui(term), Tr::ui("OK"), "", {});
}

void TempLobbyUIController::OnServerApiVersionChanged()
{
    engine::Log::Information("server api version is changed");
    StartOver("The server has been upgraded.");
}

void TempLobbyUIController::OnClientTokenErrorRaised()
{
    engine::Log::Information("client token error is raised");
    StartOver("Your sign-in has expired. Please sign in again.");
}

void TempLobbyUIController::StartOver(const std::string& reason)
{
    // Asked before Show, which may change the answer. If a pop-up is already open the flag keeps
    // its value, so a second reason arriving during the first leaves it true.
    startsOver |= !popUp->isShowing();
    popUp->Show(
        Tr::ui(reason), Tr::ui("OK"), "",
        [this](auto result, auto&)
        {
            // Cleared on any answer, so that Tell works again; the scene changes on Accepted
            // alone.
            startsOver = false;
            if (result == PopUpController::Accepted)
                engine::Runtime::Current().LoadScene("entry");
        },
        true);
}

// --- Panels

void TempLobbyUIController::HidePanels()
{
    for (auto& panel : panels->children())
        panel->active(false);
}

bool TempLobbyUIController::GoBack()
{
    auto open = [](auto& panel) { return panel->active(); };
    // Has to be asked before HidePanels, after which no panel would be active. The result tells
    // the caller whether there was anything to close.
    const bool any = std::ranges::any_of(panels->children(), open);
    HidePanels();
    return any;
}

void TempLobbyUIController::OnStartLife()
{
    HidePanels();
    serverSelectionController->Show(true);
}

void TempLobbyUIController::ShowTribe(const Tribe& tribe)
{
    HidePanels();
    serverSelectionController->ShowTribe(*tribe);
}

void TempLobbyUIController::BrowseMemberTribeCandidates()
{
    // When the scene lacks the panel, Open returns null and leaves the current panels as they are.
    if (auto* panel = Open<IMemberTribeSelector>())
        panel->Show();
}

void TempLobbyUIController::ViewTribesDetailsAndControl(const Tribe& tribe, bool fetchDetails)
{
    // The details page needs the player's own membership; without it the error is logged and the
    // open panel stays.
    if (!tribe->ownMembership)
        return engine::Log::Error("Tribe {} does not have own membership assigned", tribe->tribeId);
    if (auto* panel = Open<IMemberTribeDetails>())
        panel->Show(tribe, fetchDetails);
}

void TempLobbyUIController::OnMyExperiences()
{
    if (auto* panel = Open<IExperiencesPanel>())
        panel->Show();
}

void TempLobbyUIController::OnViewQuests()
{
    if (auto* panel = Open<IQuestsPanel>())
        panel->Show();
}

void TempLobbyUIController::OnOpenStoreMenu(EProductType section)
{
    if (auto* panel = Open<IShopPanel>())
        panel->Show(section);
}

void TempLobbyUIController::OnUseInvitationCode()
{
    HidePanels();
    invitationPanel->Show(*this);
}

void TempLobbyUIController::OnSettings()
{
    HidePanels();
    settingsPanel->active(true);
    // Actions that do not apply here are left unset in the options: logout depends on the sign-in
    // method, redeeming codes and restoring purchases on the shop.
    InGameMenuUIController::Options options{.closed = [this] { HidePanels(); }};
    if (AuthenticationManager::Current().supportLogout)
        options.logout = [] { AuthenticationManager::Current().Logout(); };
    if (shop && shop->takesRedeemCodes())
        options.redeemCode = [this] { shop->OnRedeemCodeInSettingsClicked(); };
    if (shop)
        options.restorePurchases = [this] { shop->TryRestorePurchases(); };
    settingsController->Show(std::move(options));
}
