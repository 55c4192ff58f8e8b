/*
 * Shows the stored see-through option in a dropdown, and stores and announces what the player
 * picks. Places and stored values are the same numbers, so the order of the entries must stay.
 */
#include "client/kit/settings/SeeBehindOptionController.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/core/text/CultureManager.h"

using Tr = CultureManager::Tr;

void SeeBehindOptionController::OnCreate()
{
    options->options({{Tr::ui("Auto")}, {Tr::ui("On")}, {Tr::ui("Off")}});
    // A value with no entry, such as 3, is put back to 0, Auto, in the settings as well.
    auto& stored = GlobalSettingsManager::Current().SeeBehindWallOption;
    if (stored() < 0 || stored() > 2)
        stored(0);
    options->value(stored(), engine::Notify::No);
    Listen(options->changed, &SeeBehindOptionController::OnChosen);
}

void SeeBehindOptionController::OnChosen(int option)
{
    // Stored before the event, so that a listener who reads the settings finds the new option.
    GlobalSettingsManager::Current().SeeBehindWallOption(option);
    seeBehindChangedEvent(option);
}
