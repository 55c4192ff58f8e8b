/*
 * Registers the component types of input, radial menu and selection with the engine in one call.
 * It keeps nothing itself.
 */
#include "client/interaction/RegisterInteraction.h"

#include "client/interaction/GameInputEventHandler.h"
#include "client/interaction/JoystickInput.h"
#include "client/interaction/WalkInput.h"
#include "client/interaction/ZoomInput.h"
#include "client/interaction/menu/ActionUIController.h"
#include "client/interaction/menu/CMLayout.h"
#include "client/interaction/menu/ContextMenuUIController.h"
#include "client/interaction/selection/PointerTarget.h"
#include "client/interaction/selection/SeeThroughWalls.h"
#include "client/interaction/selection/SelectionController.h"
#include "client/interaction/selection/TileMark.h"
#include "client/interaction/selection/TileSelectionProxy.h"

void RegisterInteraction()
{
    // A new component of this kind needs its name in this list and its header above. Some, such as
    // ActionButton, have no header of their own here and come in through another one.
    engine::ComponentType::Register<GameInputEventHandler, ActionButton, ActionItemViewController,
        ActionPopupController, ActionUIController, CMLayout, ContextMenuUIController, JoystickInput, PointerTarget,
        SeeThroughWalls, SelectionController, SelfDetailStatsRowController, SelfDetailStatsViewController, TileMark,
        TileSelectionProxy, WalkInput, ZoomInput>();
}
