/*
 * Declares the lobby's controller, which serves panels through ILobby and the way back through
 * IWayBack. Panels are looked up by interface below one common parent, so the lobby need not know
 * their classes, and opening one closes the others. The methods share three pieces of state: the
 * shop found at creation, the flag for a forced new start, and a weak pointer that tells whether
 * an action still holds the spinner.
 */
#pragma once

#include "client/contracts/IWayBack.h"
#include "client/head/HeadService.h"
#include "client/kit/dialogs/PickNamePopupController.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/kit/settings/InGameMenuUIController.h"
#include "client/lobby/ILobby.h"

// Named without their headers, since this class merely refers to them; the code that calls them
// includes the full declarations.
class RedeemInvitationCodePopupController;
class ServerSelectionController;
struct IShopPanel;

// The lobby, where the player is between two lives: it opens the panels, does for them what ILobby promises, and keeps
// the account usable and up to date meanwhile. Its screen is content/templates/lobby/Lobby.xml.
class TempLobbyUIController : public engine::Component, public virtual ILobby, public virtual IWayBack
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;
    // Closes whatever panel is open and returns true if there was one.
    bool GoBack() override;

    // --- ILobby, in TempLobbyUIController.cpp
    engine::RoutineHandle Start(engine::Routine action) override { return Component::Start(std::move(action)); }
    // The spinner stays for as long as the caller, or anybody it gives a copy to, keeps the
    // returned pointer.
    std::shared_ptr<void> ShowSpinner() override;
    // Worked out from the weak pointer, so no separate flag has to be reset when an action ends or
    // is abandoned.
    bool hasBlockingAction() const override { return !spinner.expired(); }
    PopUpController& popUpController() override { return *popUp; }
    // Creates the pop-up on the first call, so the reference is valid without any earlier setup.
    PickNamePopupController& pickNamePopup() override;
    void Tell(const std::string& term) override;
    void HidePanels() override;
    void OnStartLife() override;
    void ShowTribe(const Tribe& tribe) override;
    void BrowseMemberTribeCandidates() override;
    void ViewTribesDetailsAndControl(const Tribe& tribe, bool fetchDetails) override;
    void OnMyExperiences() override;
    void OnViewQuests() override;
    void OnOpenStoreMenu(EProductType section) override;
    void OnSettings() override;

    // --- ILobby, in LobbyTribes.cpp
    void Play(const Tribe& tribe, const std::string& guestCode, const std::string& option) override;
    void OnRecvTribesData(const HeadAnswer<PlayerAwareTribesDTO>& data) override;

    // --- Upkeep, in LobbyUpkeep.cpp
    void FetchLiteUserStats() override;

private:
    // Looks among inactive objects too, because a closed panel is an inactive one. Returns null
    // when the scene has no such panel.
    template <typename Panel>
    Panel* Find() const
    {
        return panels->GetInChildren<Panel>(engine::Inactive::Include);
    }
    // Hides all panels, the wanted one included, but does not show it: the caller does so through
    // the panel's own Show. LifeExperiencesController::Show, for one, returns early if it is still
    // active. Callers have to check for null.
    template <typename Panel>
    Panel* Open()
    {
        Panel* panel = Find<Panel>();
        if (panel)
            HidePanels();
        return panel;
    }
    void OpenStore() { OnOpenStoreMenu(EProductType::soul_points); }
    void OnUseInvitationCode();
    void ShowButtons();
    void OfferToTurnTheDevice();

    void ConnectToServer(const std::string& serverID, const std::string& defaultName, const std::string& joinToken,
        const std::string& gameMode, bool continuation);

    void OnServerApiVersionChanged();
    void OnClientTokenErrorRaised();
    void StartOver(const std::string& reason);
    engine::Routine RenewAuthToken();
    void DisplayGlobalBanAndBlock();
    engine::Routine FetchStats();
    engine::Routine UpdateServerList();
    engine::Routine RegularlyPullNotices();
    void TellOfShutdown(int seconds);

    engine::Ref<engine::SceneObject> panels, blockingSpinningCircle;
    engine::Ref<ServerSelectionController> serverSelectionController;
    engine::Ref<RedeemInvitationCodePopupController> invitationPanel;
    engine::Ref<engine::SceneObject> settingsPanel;
    engine::Ref<InGameMenuUIController> settingsController;
    engine::Ref<PopUpController> popUp;
    // The second stays empty until pickNamePopup first copies the template into it.
    engine::Ref<PickNamePopupController> namingPopupTemplate, namingPopup;
    engine::Ref<engine::SceneObject> experiencesButton, questsButton, showStoreMenuButton;
    engine::Ref<engine::SceneObject> memberApplicationIndicator, skillUpgradableNotice;
    engine::Ref<engine::SceneObject> orientationInstruction;

    engine::RoutineHandle statsFetch;
    // Not owned; it points into the scene and is null before OnCreate and wherever the scene has
    // no shop panel.
    IShopPanel* shop = nullptr;
    bool startsOver = false;     // the player is told so, and nothing may hide it
    std::weak_ptr<void> spinner; // there is one as long as somebody has it
};
