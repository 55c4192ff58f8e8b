#pragma once

#include "client/contracts/IWayBack.h"
#include "client/lobby/ILobby.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

// Who may come into a tribe that the player owns: codes for new members, whether it is open to all, and the code of its
// guests. Always shows what the head server knows, also after a refusal. Template "lobby/TribeAccess".
class TribeSettingsController : public engine::Component, public virtual IWayBack
{
public:
    void Show(const ILobby::Tribe& tribe);
    bool GoBack() override { return BackToTribe(), true; }

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

private:
    void BackToTribe();
    void RefreshGuestCodeInfo();
    void OnPublicAccessToggled(bool enable);
    void OnGuestAccessToggled(bool enable);
    void OnRegenerateGuestCodeClicked();
    engine::Routine Change(Asking<PlayerAwareTribesDTO> request);
    void CopyGuestCode();
    void OnCreateFriendCodeClicked();
    engine::Routine CreateFriendCode();
    void ShowFriendCode(const std::string& code);

    ILobby& lobby() const { return *object().GetInParents<ILobby>(); }
    ILobby::Tribe tribe() const; // as the last list has it; none once it is no longer the player's

    engine::Ref<engine::Text> titleText, friendCodeDescription, publicAccessDescription, enableGuestCodeDescription;
    engine::Ref<engine::Text> guestCodeValue;
    engine::Ref<engine::Toggle> publicAccessToggle, enableGuestCodeToggle;
    engine::Ref<engine::SceneObject> guestCodeDetailRoot;
    int tribeId = 0;
};
