/*
 * Brings up the publisher's SDK, turns its callbacks into calls on the game's managers, and
 * reports the game's events back to it. The start is a chain: StartUp waits for
 * AuthenticationManager, OnInitState reads the platform and asks for updates, and a settled update
 * check sets isInited. Separately, a login waits until the player wants one; OnLoginState then
 * hands the SDK's data over, and the head server's answer reaches OnRemoteAuthenticated, which
 * fills the account. The level reports depend on that account. Signing out goes through
 * KeepAuthenticationPortalAndLogout, which resets what belongs to one session.
 */
#include "client/china/SDKManager.h"

#include "client/china/ChinaSpecificAnnouncementManager.h"
#include "client/china/StandInSdk.h"
#include "client/core/text/CultureManager.h"
#include "client/core/tools/AppUtils.h"
#include "client/head/AuthenticationManager.h"
#include "client/head/UrlUtils.h"
#include "client/head/UserAccountManager.h"
#include "client/kit/dialogs/NativeDialogs.h"
#include "engine/store/Preferences.h"

#include <nlohmann/json.hpp>

using engine::Log;
using nlohmann::json;
using Portal = AuthenticationManager::ELoginPortal;

static constexpr int succeeded = 1, failed = -1, cancelled = -2;

// A text of the publisher's, who also sends numbers.
static std::string TextIn(const json& record, const char* key)
{
    // The number 42 gives "42"; a missing key, another type or a record that isn't an object gives
    // an empty text, so callers need no checks of their own.
    const json value = record.is_object() ? record.value(key, json()) : json();
    return value.is_string() ? value.get<std::string>() : value.is_number() ? value.dump() : "";
}

// --- Starting

void SDKManager::Initialize()
{
    if (!isInited && !listens)
        Start(StartUp());
}

engine::Routine SDKManager::StartUp()
{
    // Set before the first wait, so that an Initialize from a restarted entry scene doesn't start
    // a second routine and listen twice.
    listens = true;
    // An SDK set by the program is kept. There must be one from here on, since supportLogout()
    // below already asks it.
    if (!sdk)
        sdk = std::make_unique<StandInSdk>("practice", StandInSdk::Mood::good);
    co_await engine::Until([] { return AuthenticationManager::Current().readyToLogin(); });
    auto& authentication = AuthenticationManager::Current();
    authentication.supportLogout = supportLogout();
    Listen(authentication.onLogoutCalled, &SDKManager::StartInAppLogout);
    Listen(UserAccountManager::Current().onMortalLevelChanged, &SDKManager::OnMortalLevelChanged);
    Listen(UserAccountManager::Current().onStatisticsTaken,
        [this](const Statistics& stats) { ReportPlayerLoggedIn(stats); });
    AppUtils::quit = [](std::function<void()> cancelCb) { Current().QuitApp(std::move(cancelCb)); };
    // Only this portal sets the chain going. With another one OnInitState is never called and
    // isInited stays false.
    if (authentication.currPortal() == Portal::China_specific)
        sdk->invoke("setCallbackInitState", {}, [this](int code, auto&, auto&) { OnInitState(code); });
}

// Runs when the SDK has started. After a failure there is neither an update check nor a login, and
// isInited stays false.
void SDKManager::OnInitState(int code)
{
    if (!ZQSDK::isSucc(code))
        return NativeDialogs::Toast("initialization fails");
    // Parsing is told not to throw: an unreadable answer leaves platform and channelName empty.
    json info = json::parse(sdk->invoke("getPlatformInfo", {}, {}), nullptr, false);
    platform = TextIn(info, "zqpid");
    channelName = TextIn(info, "channelZQ");
    Log::Information("ZQSDK OnInitState called on platform {}.", platform);
    Log::Information("checking update");
    sdk->invoke("checkUpdate", {}, [this](int update, auto&, auto&) { OnUpdateChecked(update); });
    // The login's result comes through this callback and not through the one of "login", so it has
    // to be set before StartLogin.
    sdk->invoke("setCallbackLoginState", {},
        [this](int state, const std::string& msg, const std::string& data) { OnLoginState(state, msg, data); });
    StartLogin();
}

// Looks up what an update code means for the start. For example, 3 (an update is found) only
// waits, and a following 7 (the player declined it) goes on to FinishInitStage, while 8, declining
// a compulsory one, ends the program. A check that failed (-1) doesn't keep the player out.
// Unknown codes are ignored.
void SDKManager::OnUpdateChecked(int code)
{
    enum class Then
    {
        Wait, // the SDK shows what it does
        GoOn,
        Quit
    };
    struct Answer
    {
        const char* text;
        Then then = Then::Wait;
    };
    static const std::map<int, Answer> answers = {
        {1, {"no update found", Then::GoOn}},
        {3, {"regular update found"}},
        {4, {"compulsory update found"}},
        {5, {"user started a regular update"}},
        {6, {"user started a compulsory update"}},
        {7, {"user cancelled a regular update", Then::GoOn}},
        {8, {"user cancelled a compulsory update", Then::Quit}},
        {9, {"download retry"}},
        {10, {"download is successful"}},
        {-6, {"download failed"}},
        {-7, {"fail to validate the downloaded file"}},
        {-1, {"fail to check for update", Then::GoOn}},
    };
    auto answer = answers.find(code);
    if (answer == answers.end())
        return;
    Log::Information("{}", answer->second.text);
    if (answer->second.then == Then::GoOn)
        FinishInitStage();
    else if (answer->second.then == Then::Quit)
        DoQuitApp();
}

void SDKManager::FinishInitStage()
{
    // A second answer to go on changes nothing; otherwise it would demand a click again after a
    // logout had set needsClick to false.
    if (!isInited)
        isInited = needsClick = true;
}

// --- Signing in and out

void SDKManager::StartLogin()
{
    // The flag lets one routine wait at a time, however often a login is asked for; two would open
    // the SDK's login twice.
    if (!std::exchange(waitsToLogin, true))
        Start(LoginOnceWanted());
}

engine::Routine SDKManager::LoginOnceWanted()
{
    co_await engine::Until([] { return AuthenticationManager::Current().processing(); });
    // Cleared before the login opens, so that its failure can queue the next one through
    // StartLogin.
    waitsToLogin = false;
    sdk->invoke("login", {}, {});
}

// Sorts the SDK's login states. A switched account first ends the old session and then counts as a
// success. A failed or cancelled login ends the waiting sign-in and is then treated like a logout:
// the session is reset and a new login waits for the player.
void SDKManager::OnLoginState(int code, const std::string& msg, const std::string& data)
{
    constexpr int switchedAccount = 3, loggedOut = 5, logoutFailed = 6;
    switch (code)
    {
        case switchedAccount: KeepAuthenticationPortalAndLogout(false); [[fallthrough]];
        case succeeded: HandOver(data); break;
        case failed:
        case cancelled:
            Log::Information("front-end login {} with msg: {}", code == failed ? "failed" : "cancelled", msg);
            if (code == failed)
                NativeDialogs::Toast(CultureManager::Tr::ui("Sign-in failed. Please try again."));
            // Has to come before StartLogin below, whose routine opens the SDK's login as soon as
            // processing() is true.
            AuthenticationManager::Current().SetUserLogin("", {}); // ends the one that waits
            [[fallthrough]];
        case loggedOut:
            KeepAuthenticationPortalAndLogout(true);
            StartLogin();
            break;
        case logoutFailed: Log::Information("front-end logout failed with msg: {}", msg); break;
        default: break;
    }
}

// What the head server will ask the publisher's server about. Only the account's number may be logged.
void SDKManager::HandOver(const std::string& data)
{
    const json given = json::parse(data, nullptr, false);
    const std::string uid = TextIn(given, "uid");
    Log::Information("front-end login succeeds with uid {}", uid);
    // Unreadable data still gives a record with these four keys, the first three with empty texts.
    // The callback receives the publisher's answer by way of the head server.
    nlohmann::ordered_json login = {
        {"uid", uid}, {"name", TextIn(given, "name")}, {"ext", TextIn(given, "ext")}, {"zqpid", platform}};
    AuthenticationManager::Current().SetUserLogin(
        login.dump(), [this](const std::string& rawResponse) { OnRemoteAuthenticated(rawResponse); });
}

// The account is filled only from an answer with code 1. A missing or mistyped "code", or a
// missing "content", throws and ends in the handler below, which empties the account.
void SDKManager::OnRemoteAuthenticated(const std::string& rawResponse)
{
    // The SDK gets the answer untouched and before it is parsed, so also when its code is not a
    // success.
    sdk->invoke("setOauthData", {{"oauthData", rawResponse}}, {});
    try
    {
        json answer = json::parse(rawResponse);
        if (int code = answer.at("code"); code != succeeded)
            return Log::Warning("zq remote responded with code: {}", code);
        const json& content = answer.at("content");
        account = {TextIn(content, "uid"), TextIn(content, "name")};
        sdk->invoke("logLoginFinish", {{"uid", account.uid}, {"userName", account.name}}, {});
        Log::Information("invoked logLoginFinish");
    }
    catch (const json::exception& fault)
    {
        Log::Error("The publisher's answer can't be read: error {}", fault.id); // its text would quote the answer
        account = {};
    }
}

// Resets the session, also when nobody was signed in; the head server's part is skipped without a
// login token.
void SDKManager::KeepAuthenticationPortalAndLogout(bool requireClickToLogin)
{
    auto& authentication = AuthenticationManager::Current();
    if (authentication.loginToken())
    {
        authentication.LogoutAndRestart();
        // Chosen after the logout, so that this portal stands whatever LogoutAndRestart does to
        // the choice.
        authentication.SelectPortal(Portal::China_specific);
    }
    account = {};
    needsClick = requireClickToLogin;
    // -1 makes the next level count as the first of a session, for which OnMortalLevelChanged
    // sends the full set of reports.
    currMortalLevel = -1;
    hasReportedLogin = false;
}

void SDKManager::StartInAppLogout()
{
    if (!isInited)
        return Log::Error("cannot logout before initialization is done");
    // A real logout is preferred, and the player must then click to sign in. With "switchUser"
    // alone no click is required, because the SDK itself goes on to the next account.
    const bool logout = sdk->isSupport("logout");
    if (!logout && !sdk->isSupport("switchUser"))
        return;
    KeepAuthenticationPortalAndLogout(logout);
    sdk->invoke(logout ? "logout" : "switchUser", {}, {});
}

// --- The end of the program

void SDKManager::QuitApp(std::function<void()> cancelCb)
{
    if (!cancelCb)
        return DoQuitApp();
    // The SDK may show its own dialog and answer 1 or -2. With 2 it leaves the question to the
    // game, as StandInSdk does.
    sdk->invoke("showExitDialog", {},
        [this, cancelCb](int code, auto&, auto&)
        {
            constexpr int exit = 1, askYourself = 2;
            if (code == exit)
                DoQuitApp();
            else if (code == cancelled)
                cancelCb();
            else if (code == askYourself)
                NativeDialogs::Ask("您要退出游戏吗？", CultureManager::Tr::ui("OK"), CultureManager::Tr::ui("Cancel"),
                    [this, cancelCb](bool quits) { quits ? DoQuitApp() : cancelCb(); });
        });
}

void SDKManager::DoQuitApp()
{
    // The program ends only once the SDK has answered the release, whatever the code.
    sdk->invoke("release", {}, [](int, auto&, auto&) { endProgram(); });
}

void SDKManager::PerformLink(const std::string& link)
{
    constexpr const char* perform = "7215hz_perform";
    if (!sdk->isSupport(perform))
        return Log::Information("SDK does not support the feature '{}'", perform);
    sdk->invoke(perform, {{"key", link}},
        [](int code, const std::string& msg, auto&)
        {
            if (ZQSDK::isSucc(code))
                Log::Information("{}", msg);
            else
                Log::Information("7215hz_perform has failed or cancelled");
        });
}

// --- Payments

void SDKManager::OnPurchaseClaimed(const std::string& storeId, const std::string& zqProductId, bool ok)
{
    // A claim counts only for the product last given to "pay". One for another product or store
    // leaves pendingProduct as it is, so the payment under way can still be reported.
    auto id = std::find_if(
        pendingProduct.begin(), pendingProduct.end(), [](const auto& entry) { return entry.first == "productId"; });
    if (storeId != "zqstore" || id == pendingProduct.end() || id->second != zqProductId)
        return;
    if (ok)
    {
        // The pairs travel as one JSON text inside a single parameter: productId "a" becomes
        // {"productId":"a"}.
        json product = json::object();
        for (auto& [name, value] : pendingProduct)
            product[name] = value;
        sdk->invoke("func_logPayFinish", {{"param_pay_productinfo", product.dump()}}, {});
        Log::Information("report zq pay success");
    }
    // Also emptied when the claim failed, which is not reported.
    pendingProduct.clear();
}

// --- Reports

std::string SDKManager::zqRoleId() const { return std::to_string(UserAccountManager::Current().accountId()); }

std::string SDKManager::GetAccountName()
{
    const auto& account = UserAccountManager::Current();
    const std::string& name = account.accountName();
    return name.empty() ? CultureManager::GetAccountName(name, account.accountId()) : name; // sent as it is
}

static int RegionNumber() // 0: not of this edition; 1: its own; 2: its preview
{
    const auto* region = UrlUtils::getCurrentHeadServer();
    // Without a current head server the name is empty and the number is 0.
    std::string name = region ? region->name : "";
    if (name.find("China") == name.npos)
        return 0;
    return name.find("preview") == name.npos ? 1 : 2;
}
std::string SDKManager::GetCurrRegionId() { return std::to_string(RegionNumber()); }
std::string SDKManager::GetCurrRegionName()
{
    // Indexed by RegionNumber, so the order matters: a name with "China" and "preview" gives 2 and
    // thus "mirt-preview".
    static constexpr std::array names{"dev", "mirt", "mirt-preview"};
    return names[size_t(RegionNumber())];
}

void SDKManager::OnMortalLevelChanged(int level)
{
    if (level == currMortalLevel)
        return;
    // The new level is stored before any report, since zqRoleLevel() reads it. After a reset,
    // level 4 goes from -1 to 4 and calls ReportFirstLevel; 5 then sends "logRoleLevel" with "5";
    // another 5 has already returned above.
    const int before = std::exchange(currMortalLevel, level);
    if (account.uid.empty())
        return;
    if (before == -1)
        ReportFirstLevel();
    else if (level >= 0)
        sdk->invoke("logRoleLevel", {{"roleLevel", zqRoleLevel()}, {"serverId", GetCurrRegionId()}}, {});
}

void SDKManager::ReportFirstLevel()
{
    const std::string region = GetCurrRegionId(), role = zqRoleId();
    sdk->invoke("logSelectServer",
        {{"userName", account.name}, {"roleId", role}, {"roleLevel", zqRoleLevel()}, {"serverId", region}}, {});

    auto& preferences = engine::Preferences::Player();
    // Remembers on this device which role has been seen in which region: role 42 in region 1 is
    // "zqRole_42_1".
    if (std::string known = fmt::format("zqRole_{}_{}", role, region); preferences.GetInt(known) == 0)
    {
        // A role new to this device counts as created only if it has no lives yet; someone who has
        // played elsewhere is just marked as known.
        if (UserAccountManager::Current().numOfLives() == 0)
            sdk->invoke("logCreateRole",
                {{"roleId", role}, {"roleName", GetAccountName()}, {"serverId", region},
                    {"serverName", GetCurrRegionName()}},
                {});
        preferences.SetInt(known, 1);
        preferences.Save();
    }
    sdk->invoke("logEnterGame",
        {{"roleId", role}, {"roleName", GetAccountName()}, {"roleLevel", zqRoleLevel()}, {"serverId", region},
            {"serverName", GetCurrRegionName()}},
        {});
}

void SDKManager::ReportPlayerLoggedIn(const Statistics& stats)
{
    // Statistics may be taken repeatedly, but one login is posted per session; the reset at logout
    // allows the next.
    if (std::exchange(hasReportedLogin, true))
        return;
    // Platform "desktop" and uid "7" make "desktop_7".
    ChinaSpecificAnnouncementManager::Current().PostPlayerLogin(platform + "_" + account.uid, stats.lives, stats.name);
}
