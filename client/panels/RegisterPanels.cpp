/*
 * Tells the engine's ComponentType registry about the component classes of the side panel and its
 * pages. RegisterPanels makes one Register call per panel or group of related panels, and passes
 * the classes as template arguments, so nothing is created here. A name that doesn't exist stops
 * the build, but a class that is left out of the lists does not, so a new component has to be
 * added by hand.
 */
#include "client/panels/RegisterPanels.h"

#include "client/panels/SlideoutViewController.h"
#include "client/panels/blessings/BlessingListViewController.h"
#include "client/panels/book/HoldableUsingController.h"
#include "client/panels/book/MainController.h"
#include "client/panels/book/ProductsOverviewController.h"
#include "client/panels/book/StorageOptionsController.h"
#include "client/panels/carried/CarriedViewController.h"
#include "client/panels/chat/BanPlayerUIController.h"
#include "client/panels/chat/GroupChatListViewController.h"
#include "client/panels/chat/GroupChatMemberViewController.h"
#include "client/panels/chat/GroupChatOverlayController.h"
#include "client/panels/chat/GroupChatTabViewController.h"
#include "client/panels/help/ControlsUIController.h"
#include "client/panels/missions/MissionListViewController.h"
#include "client/panels/report/ReportMenuController.h"
#include "client/panels/technology/GraphViewMainController.h"
#include "client/panels/tools/GameMasterUIController.h"
#include "client/panels/tools/RenderSettingsController.h"

void RegisterPanels()
{
    using engine::ComponentType;
    // The tabs inside it are a plain struct and not a component, so they need no entry.
    ComponentType::Register<SlideoutViewController>();
    ComponentType::Register<HintBook::MainController, HintBook::BreadcrumbsController, HintBook::HeaderController,
        HintBook::SkillAndMedalController, HintBook::TechAgeInfoController, HintBook::HoldableUsingController,
        HintBook::StorageOptionsController, HintBook::ProductsOverviewController, TransitionsViewController,
        FullTransitionView>();
    ComponentType::Register<CarriedViewController, PlayerHeldItemViewController>();
    // BlessingOptionViewController has no include of its own above; it comes with the header of
    // the list.
    ComponentType::Register<BlessingListViewController, BlessingOptionViewController>();
    ComponentType::Register<GraphViewMainController, GraphViewSubgraphController, GraphViewNodeController,
        NodeProgressBarController>();
    ComponentType::Register<ReportMenuController, GameMasterUIController, RenderSettingsController>();
    ComponentType::Register<ControlsUIController, ControlSectionUIController>();
    ComponentType::Register<MissionListViewController, MissionViewController>();
    // PlayerChatContoller is spelled like this where it is declared, so changing it here alone
    // would not build.
    ComponentType::Register<GroupChatTabViewController, GroupChatListViewController, GroupChatMemberViewController,
        GroupChatOverlayController, PlayerChatContoller, AvatarView, BanPlayerUIController>();
}
