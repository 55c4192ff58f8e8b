/*
 * Keeps the state of one login at a time, shared by all the methods here. Login raises inProgress
 * and failure(value) lowers it again, for a good outcome as for a bad one. SetUserLogin stores the
 * token and the callback, then reports success by way of failure; InvokeLoginCb later passes the
 * server's answer to that callback. A selected portal becomes the current one only through Commit,
 * which also saves it.
 */
#include "client/head/AuthenticationManager.h"

#include "engine/store/Preferences.h"

using namespace engine;

static constexpr std::string_view kCurrPortalLabel = "auth.curr_portal", kCurrIdHintLabel = "auth.curr_id_hint";

static void Store(std::string_view key, std::string value)
{
    Preferences::Player().SetText(key, std::move(value));
    Preferences::Player().Save();
}

void AuthenticationManager::OnCreate()
{
    selectedPortal = supportedPortals().front();
    committedPortal = selectedPortal;
    idHint = Preferences::Player().GetText(kCurrIdHintLabel);
}

// --- Signing in

void AuthenticationManager::Login()
{
    if (inProgress)
        return Log::Error("login is in progress");
    lastFailure = EFailure::None;
    inProgress = true;
    // With a token from before, the login is over at once. For Dev, or without a token, it stays
    // in progress until failure(value) or SetUserLogin ends it.
    if (selectedPortal != ELoginPortal::Dev && currentToken)
        failure(EFailure::None);
}

void AuthenticationManager::failure(EFailure value)
{
    lastFailure = value;
    // Has to be tested before inProgress is cleared: success reported outside a login must not
    // commit a portal.
    if (value == EFailure::None && inProgress)
        Commit(selectedPortal);
    inProgress = false;
}

void AuthenticationManager::SetUserLogin(std::string login, std::function<void(std::string)> loginCb)
{
    constexpr std::chrono::days validity(3650);
    // The login serves as token and as hint; the expiry is simply 3650 days from now.
    currentToken = LoginToken{login, {std::chrono::system_clock::now() + validity}, login};
    loginCallback = std::move(loginCb);
    // Comes last, as whoever waits for processing() to end reads the token next.
    failure(EFailure::None);
    Log::Information("a user login was set");
}

void AuthenticationManager::InvokeLoginCb(const std::string& loginResponse)
{
    // The member is emptied before the call, so a second answer finds nothing to call, and a
    // callback set during the call survives.
    if (auto call = std::exchange(loginCallback, nullptr))
        call(loginResponse);
}

void AuthenticationManager::loginIdHint(std::string hint)
{
    idHint = std::move(hint);
    Store(kCurrIdHintLabel, idHint);
}

// --- The portal

void AuthenticationManager::SelectPortal(ELoginPortal portal)
{
    selectedPortal = portal;
    // Until the next commit currPortal() is empty.
    committedPortal.reset();
}

void AuthenticationManager::Commit(std::optional<ELoginPortal> portal)
{
    committedPortal = portal;
    Store(kCurrPortalLabel, portal ? std::string(EnumNames<ELoginPortal>::Of(*portal)) : "");
}

// --- Signing out

void AuthenticationManager::LogoutAndRestart()
{
    if (inProgress)
        return Log::Error("login is in progress");
    // Raised first, so that listeners still find the token and the portal.
    onAccountLogout();
    currentToken.reset();
    lastFailure = EFailure::None;
    Commit(std::nullopt);
    loginIdHint("");
    selectedPortal = supportedPortals().front(); // the next login needs one that there is
    Runtime::Current().LoadScene("entry");
}
