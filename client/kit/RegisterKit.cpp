#include "client/kit/RegisterKit.h"

#include "client/kit/dialogs/PickNamePopupController.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/kit/theme/SkinnableButton.h"
#include "client/kit/theme/SkinnableMessageBox.h"
#include "client/kit/theme/SkinnablePanel.h"
#include "client/kit/theme/SkinnableSeparator.h"
#include "client/kit/theme/SkinnableStatusBar.h"
#include "client/kit/theme/SkinnableToggleButton.h"
#include "client/kit/thumbnails/HintBookPreview.h"
#include "client/kit/thumbnails/HintBookPreviewButton.h"

void RegisterKit()
{
    engine::ComponentType::Register<SkinnablePanel, SkinnableMessageBox, SkinnableButton, SkinnableToggleButton,
        SkinnableSeparator, SkinnableStatusBar>();
    engine::ComponentType::Register<PopUp, PopUpController, PickNamePopupController>();
    engine::ComponentType::Register<HintBookPreviewButton, HintBookPreview>();
}
