#pragma once

#include "client/lobby/ILobby.h"
#include "client/lobby/LobbyPanels.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

class MemberTribeDetailsMenuController;

// What is known of a tribe, the player's place in it, and what he may change: the settings tab.
class MemberTribeSettingsController : public engine::Component
{
public:
    void Show();

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    std::string DescribeTribe() const;
    void ShowExtensions();
    void OnClickTribeExtensionButton(const IShopPanel::TribeExtensionIAP& offer);
    void OnNameTribeClicked() { AskForTribeName(nullptr); }
    void AskForTribeName(const char* complaint);
    void OnTribeRequiresInvitationChanged(bool requireInvitation);
    void OpenAccess(); // to the codes that let others in
    engine::Routine ChangeSetting(int tribeId, Asking<TribeChangeSettingsResultDTO> request);
    void OnChangeSettingsFailed(TribeChangeSettingsResultDTO::Error error);
    void OnBottomButton(); // gives the tribe away, or leaves it
    engine::Routine QuitMemberTribe(ILobby::Tribe tribe);

    MemberTribeDetailsMenuController& menu() const;

    engine::Ref<engine::Text> tribeInfo, roleHeader, roleText, bottomText;
    engine::Ref<engine::SceneObject> nameRow, guestRow, accessRow, extensions, extensionTemplate;
    engine::Ref<engine::Toggle> allowGuests;
    std::vector<engine::Ref<engine::SceneObject>> rows; // of the extensions
};
