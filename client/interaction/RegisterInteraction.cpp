#include "client/interaction/RegisterInteraction.h"

#include "client/interaction/GameInputEventHandler.h"
#include "client/interaction/WalkInput.h"
#include "client/interaction/ZoomInput.h"
#include "client/interaction/menu/ActionUIController.h"
#include "client/interaction/menu/CMLayout.h"
#include "client/interaction/menu/ContextMenuUIController.h"

void RegisterInteraction()
{
    engine::ComponentType::Register<GameInputEventHandler, ActionButton, ActionItemViewController,
        ActionPopupController, ActionUIController, CMLayout, ContextMenuUIController, SelfDetailStatsRowController,
        SelfDetailStatsViewController, WalkInput, ZoomInput>();
}
