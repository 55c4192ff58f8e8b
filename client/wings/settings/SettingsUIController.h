#pragma once

#include "client/kit/theme/SkinnableButton.h"
#include "client/wings/settings/SettingsRows.h"
#include "engine/ui/Text.h"

// Settings that count once the player has said OK, and not at all after "cancel".
class SettingsUIController : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;

    void OnOKClicked();
    void OnCancelClicked() { OnEnable(); }

private:
    SettingsRows rows;
    engine::Ref<SkinnableButton> okButton, cancelButton;
    engine::Ref<engine::Text> versions;
    SettingsValues pending{};
};
