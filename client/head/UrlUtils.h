#pragma once

#include "client/head/HeadServerManager.h"

// Where each operation of the head server is found, in the region that the player has chosen. Addresses are asked for
// when a request leaves, as the region or its proxy may have changed by then.
struct UrlUtils
{
    static HeadServerManager::HeadServerInfo* getCurrentHeadServer(); // none when there are no regions
    static std::string getHeadServerUrl();
    static bool moveUrlToNextProxy();  // false when it is back at the first address
    static bool SelectPreviewRegion(); // for this run; false when there is none, or when it is chosen already

    // --- Signing in
    static std::string getDevAuthenticationUrl() { return Of("/authenticate/developer"); }
    static std::string getZQAuthenticationUrl() { return Of("/authenticate/cnzq"); }
    static std::string getRenewTokenUrl() { return Of("/user/renewtoken"); }

    // --- Tribes
    static std::string getServerListUrl() { return Of("/gameserver/list"); }
    static std::string getServerWakeupUrl() { return Of("/gameserver/wakeup"); }
    static std::string getServerSaveUrl() { return Of("/gameserver/save"); }
    static std::string getServerFriendControlUrl() { return Of("/gameserver/member"); }
    static std::string getServerGuestControlUrl() { return Of("/gameserver/guest"); }
    static std::string getServerRedeemUrl() { return Of("/gameserver/redeem"); }
    static std::string getServerNoticesUrl() { return Of("/gameserver/notices"); }
    static std::string getServerRandomClanUrl() { return Of("/gameserver/randomclan"); }
    static std::string getTribeCandidatesUrl() { return Of("/gameserver/tribecandidates"); }
    static std::string getTribeDetailsUrl() { return Of("/gameserver/tribedetails"); }
    static std::string getClanChunkUrl() { return Of("/gameserver/clanchunk"); }
    static std::string getApplyMembershipUrl() { return Of("/gameserver/applymembership"); }
    static std::string getQuitMembershipUrl() { return Of("/gameserver/quitmembership"); }
    static std::string getManageMembershipUrl() { return Of("/gameserver/managemembership"); }
    static std::string getServerChangeSettingsUrl() { return Of("/gameserver/changesettings"); }

    // --- The account
    static std::string getUserStatsUrl() { return Of("/user/stats"); }
    static std::string getUpgradeSkillUrl() { return Of("/user/upgradeskill"); }
    static std::string getUpgradeMortalLevelUrl() { return Of("/user/upgrademortallevel"); }
    static std::string getSetAccountNameUrl() { return Of("/user/name"); }
    static std::string getDeleteAccountUrl() { return Of("/user/deleteaccount"); }
    static std::string getUserDailyQuestsUrl() { return Of("/user/quests"); }
    static std::string getReplaceCompletedDailyQuestUrl() { return Of("/user/newquest"); }
    static std::string getAcquireSoulPointsUrl() { return Of("/user/acquiresp"); }
    static std::string getRewardedSigninEventUrl() { return Of("/user/signinevent"); }
    static std::string getAdAllowanceUrl() { return Of("/user/adallowance"); }

    // --- The shop
    static std::string getFetchProductsUrl() { return Of("/user/fetchproducts"); }
    static std::string getPurchaseProductUrl() { return Of("/user/purchase"); }
    static std::string getRestorePurchaseUrl() { return Of("/user/restorepurchase"); }
    static std::string getRedeemProductUrl() { return Of("/user/redeemproduct"); }

private:
    static std::string Of(const char* path) { return getHeadServerUrl() + path; }
};
