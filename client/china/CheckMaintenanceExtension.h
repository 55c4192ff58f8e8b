#pragma once

#include "client/kit/dialogs/PopUpController.h"
#include "engine/ui/Text.h"

// Asks whether the servers are under maintenance, and tells the player. No answer comes once the scene with the dialog
// has gone.
struct CheckMaintenanceExtension
{
    // Before signing in; true when nothing is in the way.
    static void CheckMaintenance(engine::Text& infoText, PopUpController& popUp, std::function<void(bool ok)> callback);
    // In the lobby, where maintenance signs the player out.
    static void CheckMaintenance(PopUpController& popUp, std::function<void()> done);
};
