#include "client/wings/settings/SettingsUIController.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/core/settings/VersionManager.h"
#include "client/core/text/CultureManager.h"
#include "client/kit/dialogs/NativeDialogs.h"
#include "client/wings/settings/RestoringStore.h"

using Tr = CultureManager::Tr;

void SettingsUIController::Describe(engine::Fields& fields)
{
    fields(NAMED(rows, language, okButton, cancelButton, restoreButton, standInStore, versions));
}

void SettingsUIController::OnCreate()
{
    Listen(okButton->onClick, &SettingsUIController::OnOKClicked);
    Listen(cancelButton->onClick, &SettingsUIController::OnCancelClicked);
    Listen(restoreButton->clicked, &SettingsUIController::OnRestoreButtonClicked);
    versions->text(CultureManager::Format(Tr::ui("Binary Version: {0}"), VersionManager::binaryVersion()) + "\n" +
                   CultureManager::Format(Tr::ui("Data Version: {0}"), VersionManager::Current().dataVersion()));
}

void SettingsUIController::OnEnable()
{
    pending = SettingsValues::Stored();
    rows.Show(pending, [] {});
    language->Show(true, GlobalSettingsManager::Current().firstLanguage(), [](bool, const std::string&) {});
    restoreButton->interactable(store().IsStoreReady());
}

// This edition speaks one language, and goes back to it whatever is chosen.
void SettingsUIController::OnOKClicked()
{
    pending.Store();
    OnEnable();
}

IShopManager& SettingsUIController::store() const
{
    return standInStore ? RestoringStore::Current() : ShopUtils::GetManager();
}

void SettingsUIController::OnRestoreButtonClicked()
{
    auto tell = [](bool restored)
    { NativeDialogs::Toast(Tr::ui(restored ? "Purchases restored" : "Failed to restore purchases")); };
    if (!store().RestoreTransactions(tell))
        tell(false);
}
