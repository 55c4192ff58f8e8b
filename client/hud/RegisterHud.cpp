#include "client/hud/RegisterHud.h"

#include "client/hud/PCUIController.h"
#include "client/hud/covers/WaitingPanel.h"

void RegisterHud() { engine::ComponentType::Register<PCUIController, WaitingPanel>(); }
