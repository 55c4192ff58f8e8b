/*
 * Tells the engine which component classes the lobby and the scenes around the game may use, and
 * hooks the lobby's beginner server search into GameController. It is one straight run of
 * registrations without results or conditions. A scene can name a component once its type is
 * registered, so a new lobby component has to be added to one of these lists as well as included
 * above.
 */
#include "client/lobby/RegisterLobby.h"

#include "client/lobby/LobbyPanel.h"
#include "client/lobby/RejectionUIController.h"
#include "client/lobby/TempLobbyUIController.h"
#include "client/lobby/experiences/LifeExperiencesController.h"
#include "client/lobby/life/BeginnerPartEnd.h"
#include "client/lobby/life/DeathUIController.h"
#include "client/lobby/life/ViewByOrientation.h"
#include "client/lobby/members/MemberTribeDetailsMenuController.h"
#include "client/lobby/members/MemberTribeSelector.h"
#include "client/lobby/members/MemberTribeSettingsController.h"
#include "client/lobby/members/TribeSettingsController.h"
#include "client/lobby/news/ChinaSpecificUIController.h"
#include "client/lobby/quests/DailyQuestsBrowserUIController.h"
#include "client/lobby/rewards/LobbyRewards.h"
#include "client/lobby/shop/AmuletProductUIController.h"
#include "client/lobby/shop/PrivateServerProductUIController.h"
#include "client/lobby/shop/ShopMenuUIController.h"
#include "client/lobby/shop/SoulPointProductUIController.h"
#include "client/lobby/shop/SubscriptionProductUIController.h"
#include "client/lobby/tribes/EnterTribe.h"
#include "client/lobby/tribes/PermanentTribeViewer.h"
#include "client/lobby/tribes/PrivateTribeViewer.h"
#include "client/lobby/tribes/RandomClanViewer.h"
#include "client/lobby/tribes/RedeemInvitationCodePopupController.h"
#include "client/lobby/tribes/ServerSelectionController.h"
#include "client/lobby/tribes/SimpleTribeListViewer.h"

void RegisterLobby()
{
    // GameController reaches the lobby's search through this static function pointer, so the
    // assignment has to come before its first use there.
    GameController::findBeginnerServer = &FindBeginnerServer;
    engine::ComponentType::Register<TempLobbyUIController, LobbyPanel, RejectionUIController>();
    // SkillInfoController and MortalLevelInfoController have no include of their own here; their
    // declarations come in through the headers above. LevelRow, abstract through its pure virtual
    // OnUpgradeClicked, is not in the list.
    engine::ComponentType::Register<LifeExperiencesController, SkillInfoController, MortalLevelInfoController>();
    engine::ComponentType::Register<MemberTribeDetailsMenuController, MemberTribeSettingsController,
        MemberTribeContextualControlMenu, TribeClanHistoryViewController, MemberTribeSelector, PeopleTable,
        TribeSettingsController, PeopleRow>();
    // Stands below the call that registers PeopleTable, since it changes the entry of that type.
    // No other type is given an order here.
    engine::ComponentType::Of<PeopleTable>().order = 1; // after the list has moved
    engine::ComponentType::Register<DailyQuestsBrowserUIController, LobbyRewards, RewardedSigninEventBrowserController,
        RewardedSigninEventButtonController, WatchAdToGetSoulPointsPopupController>();
    engine::ComponentType::Register<ServerSelectionController, BasicTribeInfoController, SimpleTribeListViewer,
        PermanentTribeViewer, PrivateTribeViewer, RandomClanViewer, ClanStatsViewController,
        RedeemInvitationCodePopupController, ServerSlotRowController>();
    engine::ComponentType::Register<ChinaSpecificUIController, NoticeUIControl, NoticeBoard>();
    engine::ComponentType::Register<DeathUIController, DailyQuestUIController, DailyQuestGaugeController,
        SoulFragmentDepotTargetController, InGameSimpleDeathController, ContinueToNextPartPopupController,
        BeginnerPartEnd, ViewByOrientation>();
    // AProductUIController has no include of its own either and comes in with the shop's headers.
    engine::ComponentType::Register<ShopMenuUIController, SoulPointProductUIController, SubscriptionProductUIController,
        AmuletProductUIController, PrivateServerProductUIController, AProductUIController>();
}
