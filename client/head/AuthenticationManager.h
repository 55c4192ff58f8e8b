#pragma once

#include "engine/scene/Singleton.h"
#include "engine/store/DateTime.h"

namespace zell::authentication
{

enum class ELoginPortal
{
    Dev,
    China_specific,
};

enum class EFailure
{
    None,
    NoStoreAccount,
    UserCancelled,
    Unknown,
};

// A credential: never log it.
struct LoginToken
{
    std::string token;
    engine::DateTime expireTime;
    std::string idHint;
};

} // namespace zell::authentication

// The player's login with the publisher. Whoever wants one calls Login and waits until it is no longer processing;
// the publisher's side then hands it over with SetUserLogin. HeadService turns it into the head server's token.
class AuthenticationManager : public engine::Singleton<AuthenticationManager>
{
public:
    using ELoginPortal = zell::authentication::ELoginPortal;
    using EFailure = zell::authentication::EFailure;
    using LoginToken = zell::authentication::LoginToken;

    void OnCreate() override;

    engine::Event<> onLogoutCalled;  // somebody wants to sign out: the publisher's side sees to it
    engine::Event<> onAccountLogout; // the account leaves, and "entry" opens

    static std::vector<ELoginPortal> supportedPortals() { return {ELoginPortal::China_specific}; }
    bool supportLogout = false; // the publisher's side sets it

    // --- Signing in
    void Login();
    bool readyToLogin() const { return true; } // no provider is signing out
    bool processing() const { return inProgress; }
    EFailure failure() const { return lastFailure; }
    void failure(EFailure value);
    void SetUserLogin(std::string login, std::function<void(std::string)> loginCb);
    void InvokeLoginCb(const std::string& loginResponse); // at most once a login

    const std::optional<LoginToken>& loginToken() const { return currentToken; }
    std::string loginTokenValue() const { return currentToken ? currentToken->token : ""; }
    const std::string& loginIdHint() const { return idHint; }
    void loginIdHint(std::string hint);

    // --- The portal: that of the login, and that of the next one
    std::optional<ELoginPortal> currPortal() const { return committedPortal; }
    void SelectPortal(ELoginPortal portal);

    // --- Signing out
    void Logout() { onLogoutCalled(); }
    void LogoutAndRestart();

private:
    void Commit(std::optional<ELoginPortal> portal);

    std::optional<ELoginPortal> committedPortal;
    ELoginPortal selectedPortal{};
    std::optional<LoginToken> currentToken;
    std::string idHint;
    bool inProgress = false;
    EFailure lastFailure{};
    std::function<void(std::string)> loginCallback;
};
