#pragma once

#include "client/china/IShopManager.h"
#include "client/kit/theme/SkinnableButton.h"
#include "client/wings/settings/LanguageSettingsController.h"
#include "client/wings/settings/SettingsRows.h"
#include "engine/ui/Button.h"

// Settings that count once the player has said OK, and not at all after "cancel".
class SettingsUIController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;

    void OnOKClicked();
    void OnCancelClicked() { OnEnable(); }
    void OnRestoreButtonClicked();

private:
    IShopManager& store() const;

    SettingsRows rows;
    engine::Ref<LanguageSettingsController> language;
    engine::Ref<SkinnableButton> okButton, cancelButton;
    engine::Ref<engine::Button> restoreButton;
    engine::Ref<engine::Text> versions;
    bool standInStore = false; // no store that the game sells through can restore anything
    SettingsValues pending{};
};
