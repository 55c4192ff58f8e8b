/*
 * Hands the component classes of the kit to the engine's ComponentType in one call, grouped by
 * theme, dialogs, previews, widgets, layout and settings. Plain helpers such as NativeDialogs,
 * Outside and VideoAd are no components and so don't stand here.
 */
#include "client/kit/RegisterKit.h"

#include "client/kit/ads/WatchAdToDoubleSoulPointsPopupController.h"
#include "client/kit/dialogs/PickNamePopupController.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/kit/layout/FittingText.h"
#include "client/kit/layout/GridCellResizer.h"
#include "client/kit/layout/GridScalar.h"
#include "client/kit/layout/LobbySubmenuResizer.h"
#include "client/kit/layout/LowScreenRow.h"
#include "client/kit/layout/MobileOrientationInstructionController.h"
#include "client/kit/layout/RoomForKeyboard.h"
#include "client/kit/layout/TurningPlace.h"
#include "client/kit/settings/AboutInformationUIController.h"
#include "client/kit/settings/InGameMenuUIController.h"
#include "client/kit/settings/LMBOptionUIController.h"
#include "client/kit/settings/SeeBehindOptionController.h"
#include "client/kit/settings/SupportButtonController.h"
#include "client/kit/theme/SkinnableButton.h"
#include "client/kit/theme/SkinnableMessageBox.h"
#include "client/kit/theme/SkinnablePanel.h"
#include "client/kit/theme/SkinnableSeparator.h"
#include "client/kit/theme/SkinnableToggleButton.h"
#include "client/kit/thumbnails/HintBookPreview.h"
#include "client/kit/thumbnails/HintBookPreviewButton.h"
#include "client/kit/widgets/ButtonWithSoulPointCost.h"
#include "client/kit/widgets/DropdownSeparator.h"
#include "client/kit/widgets/PassOnDragInScrollController.h"
#include "client/kit/widgets/PointerEventDetector.h"

using engine::ComponentType;

// Some of the classes named below, such as PopUp, SliderUIController and
// GraphicsSettingsViewController, have no include of their own above and come in through other
// headers. An include whose name isn't used here may therefore still be needed.
void RegisterKit()
{
    ComponentType::Register<SkinnablePanel, SkinnableMessageBox, SkinnableButton, SkinnableToggleButton,
        SkinnableSeparator>();
    // PopUp is the window and PopUpController the one that copies and fills it, so a dialog needs
    // both. They also refer to SkinnableButton from the group above.
    ComponentType::Register<PopUp, PopUpController, PickNamePopupController,
        WatchAdToDoubleSoulPointsPopupController>();
    ComponentType::Register<HintBookPreviewButton, HintBookPreview>();
    ComponentType::Register<SliderUIController, ToggleSettingUIController, ChoiceUIController,
        SoulPointCostUIController, ButtonWithSoulPointCost, DropdownSeparator, PassOnDragInScrollController,
        PointerEventDetector>();
    ComponentType::Register<FittingText, GridCellResizer, GridScalar, LobbySubmenuResizer, LowScreenRow, TurningPlace,
        MobileOrientationInstructionController, RoomForKeyboard>();
    ComponentType::Register<InGameMenuUIController, GraphicsSettingsViewController, SeeBehindOptionController,
        LMBOptionUIController, AboutInformationUIController, SupportButtonController>();
}
