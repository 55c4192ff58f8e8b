#include "client/hud/RegisterHud.h"

#include "client/hud/NetworkConditionIndicator.h"
#include "client/hud/PCUIController.h"
#include "client/hud/covers/BlockScreen.h"
#include "client/hud/covers/TeleportCover.h"
#include "client/hud/covers/WaitingPanel.h"
#include "client/hud/notices/Announcements.h"
#include "client/hud/notices/InGameNotificationController.h"

void RegisterHud()
{
    engine::ComponentType::Register<Announcements, BlockScreen, InGameNotificationController, NetworkConditionIndicator,
        PCUIController, TeleportCover, WaitingPanel>();
}
