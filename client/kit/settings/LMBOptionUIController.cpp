/*
 * Ties a two-entry dropdown to the stored left-click option, whose numbers run the other way
 * round: place 0, taking up, is stored as 1, and place 1, moving, as 0. Swapped serves both
 * directions.
 */
#include "client/kit/settings/LMBOptionUIController.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/core/text/CultureManager.h"

using Tr = CultureManager::Tr;

// Stored are 1 for taking up and 0 for moving.
static int Swapped(int value) { return value == 0 ? 1 : 0; }

void LMBOptionUIController::OnCreate()
{
    options->options({{Tr::ui("Pick_ up_Item")}, {Tr::ui("move")}});
    // Set without notice and before Listen, so that showing the stored choice doesn't count as a
    // new one.
    options->value(Swapped(GlobalSettingsManager::Current().LMBOption()), engine::Notify::No);
    Listen(options->changed, &LMBOptionUIController::OnChosen);
}

void LMBOptionUIController::OnChosen(int place) { GlobalSettingsManager::Current().LMBOption(Swapped(place)); }
