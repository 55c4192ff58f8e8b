#pragma once

#include "client/china/ZQSDK.h"
#include "client/head/records/AccountRecords.h"
#include "engine/scene/Singleton.h"

// The one who speaks with the publisher's SDK: it starts it, hands its logins to AuthenticationManager, signs out, ends
// the program, and reports to the publisher what the player does.
class SDKManager : public engine::Singleton<SDKManager>
{
public:
    static inline std::unique_ptr<ZQSDK> sdk;               // the program can set it at its start
    static inline std::function<void()> endProgram = [] {}; // this too

    void Initialize(); // whenever the entry scene starts; does nothing once it has worked
    bool inited() const { return isInited; }
    bool requireClickToLogin() const { return needsClick; }
    bool supportLogout() const { return sdk->isSupport("switchUser") || sdk->isSupport("logout"); }
    void StartInAppLogout();
    void QuitApp(std::function<void()> cancelCb); // without a callback at once, else the player is asked

    // Opens what only the SDK knows how to open.
    void PerformLink(const std::string& link);

    // --- Payments. The publisher hears of one when the head server has claimed it.
    ZQParam pendingProduct; // what the SDK's "pay" was last given; empty: nothing
    // `zqProductId`: how the SDK calls what was claimed; empty when the store doesn't know it.
    void OnPurchaseClaimed(const std::string& storeId, const std::string& zqProductId, bool ok);

    // --- The player, as the publisher knows him
    const std::string& channel() const { return channelName; }
    const std::string& zqUid() const { return account.uid; } // empty until the head server has confirmed it
    const std::string& zqPid() const { return platform; }
    std::string zqRoleId() const;
    std::string zqRoleLevel() const { return std::to_string(currMortalLevel); }
    static std::string GetAccountName();
    static std::string GetCurrRegionName();
    static std::string GetCurrRegionId();

private:
    engine::Routine StartUp();
    void OnInitState(int code);
    void OnUpdateChecked(int code);
    void FinishInitStage();
    void StartLogin();
    engine::Routine LoginOnceWanted();
    void OnLoginState(int code, const std::string& msg, const std::string& data);
    void HandOver(const std::string& data);
    void OnRemoteAuthenticated(const std::string& rawResponse);
    void KeepAuthenticationPortalAndLogout(bool requireClickToLogin);
    void DoQuitApp();

    void OnMortalLevelChanged(int level);
    void ReportFirstLevel();
    void ReportPlayerLoggedIn(const Statistics& stats);

    struct Account // that the publisher's server has confirmed
    {
        std::string uid, name;
    };
    bool isInited = false, needsClick = false;
    bool waitsToLogin = false; // the SDK's login opens when somebody wants to sign in
    bool listens = false;
    bool hasReportedLogin = false;
    std::string platform, channelName;
    Account account;
    int currMortalLevel = -1;
};
