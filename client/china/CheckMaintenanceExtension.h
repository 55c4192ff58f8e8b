#pragma once

#include "client/kit/dialogs/PopUpController.h"
#include "engine/ui/Text.h"

// Asks whether the servers are under maintenance, and tells the player. Whoever awaits it has the dialog.
struct CheckMaintenanceExtension
{
    // Before signing in; true when nothing is in the way.
    static engine::RoutineOf<bool> CheckMaintenance(
        engine::Ref<engine::Text> infoText, engine::Ref<PopUpController> popUp);
    // In the lobby, where maintenance signs the player out.
    static engine::Routine CheckMaintenance(engine::Ref<PopUpController> popUp);
};
