/*
 * Makes the component types of the game's interface known to the engine, in groups that roughly
 * follow the folders of their headers. A new component needs its header above and its type in one
 * of the lists.
 */
#include "client/hud/RegisterHud.h"

#include "client/hud/NetworkConditionIndicator.h"
#include "client/hud/PCUIController.h"
#include "client/hud/controls/UIInputEventHandler.h"
#include "client/hud/controls/VirtualController.h"
#include "client/hud/covers/BlockScreen.h"
#include "client/hud/covers/TeleportCover.h"
#include "client/hud/covers/WaitingPanel.h"
#include "client/hud/menu/WorldMenu.h"
#include "client/hud/notices/Announcements.h"
#include "client/hud/notices/InGameNotificationController.h"
#include "client/hud/notices/ReviveOptionPopupController.h"
#include "client/hud/overhead/AgeRewardUIController.h"
#include "client/hud/overhead/CairnCompassController.h"
#include "client/hud/overhead/DelayBarController.h"
#include "client/hud/overhead/OverOwnCharacter.h"
#include "client/hud/overhead/ProgressiveCreationContextUIController.h"
#include "client/hud/overhead/StatsBumpVisualizer.h"
#include "client/hud/speech/PlayerSpeechesController.h"
#include "client/hud/speech/SpeechInput.h"
#include "client/hud/status/PlayerStatusController.h"

void RegisterHud()
{
    using engine::ComponentType;
    // PCUIController looks up BlockScreen by its type when the player quits.
    ComponentType::Register<PCUIController, Announcements, BlockScreen, InGameNotificationController,
        NetworkConditionIndicator, TeleportCover, WaitingPanel>();
    // TypedTextController has no header of its own name above; it comes in through one of the
    // others, as do several types below.
    ComponentType::Register<PlayerSpeechesController, ReviveOptionPopupController, SpeechInput, TypedTextController,
        UIInputEventHandler, VirtualController>();
    ComponentType::Register<PlayerStatusController, StatusBarController, StatusIcon, StatusIconStack, BlessingIcons,
        DangerSigns, PlayerHeatViewController>();
    // PCUIController fetches ProgressiveCreationContextUIController by type from each copy of its
    // creation panel.
    ComponentType::Register<OverOwnCharacter, AgeRewardUIController, StatsBumpVisualizer, ValueBumpVFXController,
        DelayBarController, CairnCompassController, ProgressiveCreationContextUIController>();
    ComponentType::Register<WorldMenu, NamingDialogs, PointerBadge, ObjectUIController, HelperLabelController>();
}
