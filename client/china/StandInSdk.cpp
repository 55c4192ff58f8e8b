/*
 * Plays the publisher's SDK by answering operations through a timer, with results that depend on
 * the mood. Login and logout results go to the callback kept by "setCallbackLoginState", not to
 * the one passed with the operation.
 */
#include "client/china/StandInSdk.h"

#include "client/core/tools/Utilities.h"

#include <nlohmann/json.hpp>

static void Later(double seconds, const ZQSDK::Back& callback, int code, const std::string& data = "{}")
{
    // Even a delay of 0 goes through the timer, to keep ZQSDK's rule that no answer comes inside
    // the call. Without a callback the answer is dropped.
    if (callback)
        Utilities::Timer::In(seconds, [=] { callback(code, "", data); });
}

std::string StandInSdk::invoke(const std::string& apiName, const ZQParam&, Back callback)
{
    enum
    {
        switchedAccount = 3,
        loggedOut = 5,
        showYourOwnDialog = 2
    };
    // The one operation answered by the return value.
    if (apiName == "getPlatformInfo")
        return R"({"zqpid": "desktop", "channelZQ": "desktop"})";
    if (apiName == "setCallbackLoginState")
        loginState = std::move(callback);
    else if (apiName == "checkUpdate")
        CheckUpdate(callback);
    else if (apiName == "login")
        Login(1);
    else if (apiName == "switchUser")
        Login(switchedAccount);
    else if (apiName == "logout")
        Later(0, loginState, loggedOut);
    else if (apiName == "showExitDialog")
        Later(0, callback, showYourOwnDialog);
    else if (apiName != "pay" || mood != Mood::unpaid)
        Later(0, callback, 1);
    return {};
}

void StandInSdk::CheckUpdate(const Back& callback)
{
    constexpr int nothingNew = 1, found = 3, declined = 7;
    if (mood != Mood::update)
        return Later(0, callback, nothingNew);
    // First 3, then 7 two seconds later, on which SDKManager finishes its start.
    Later(0, callback, found);
    Later(2, callback, declined);
}

void StandInSdk::Login(int successCode)
{
    constexpr int failed = -1, cancelled = -2;
    if (mood == Mood::refuse || mood == Mood::cancel)
        return Later(0.5, loginState, mood == Mood::refuse ? failed : cancelled);
    // A silent mood gives no answer, so the login stays open.
    if (mood != Mood::silent)
        Later(0, loginState, successCode, nlohmann::json{{"uid", login}, {"name", login}, {"ext", ""}}.dump());
}
