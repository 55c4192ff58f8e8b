#include "client/wings/settings/SettingsUIController.h"

#include "client/core/settings/VersionManager.h"
#include "client/core/text/CultureManager.h"

using Tr = CultureManager::Tr;

void SettingsUIController::Describe(engine::Fields& fields) { fields(NAMED(rows, okButton, cancelButton, versions)); }

void SettingsUIController::OnCreate()
{
    Listen(okButton->onClick, &SettingsUIController::OnOKClicked);
    Listen(cancelButton->onClick, &SettingsUIController::OnCancelClicked);
    versions->text(CultureManager::Format(Tr::ui("Binary Version: {0}"), VersionManager::binaryVersion()) + "\n" +
                   CultureManager::Format(Tr::ui("Data Version: {0}"), VersionManager::Current().dataVersion()));
}

void SettingsUIController::OnEnable()
{
    pending = SettingsValues::Stored();
    rows.Show(pending, [] {});
}

void SettingsUIController::OnOKClicked() { pending.Store(); }
