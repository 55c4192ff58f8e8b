#pragma once

#include "client/frontend/DelayedLoginCancellationPopup.h"
#include "client/head/AuthenticationManager.h"

// Ways to sign in beside that of the publisher, one component each.
namespace zell::authentication
{

struct LoginResult
{
    EFailure failure{};
    LoginToken token; // unless it has failed
};

struct IAuthenticator
{
    virtual ~IAuthenticator() = default;
    virtual ELoginPortal portal() const = 0;
    virtual engine::RoutineOf<LoginResult> Login() = 0;
    virtual engine::RoutineOf<bool> Logout(bool force) = 0;
    virtual void Reset(DelayedLoginCancellationPopup* cancellationSource) = 0; // before each login
};

// The way to a page of a provider and back: the page ends by opening a link that leads to this program.
struct ILinkHelper
{
    virtual ~ILinkHelper() = default;
    virtual void OpenUrl(const std::string& url) = 0;
    engine::Event<const std::string&> deeplinkReceived;
};

} // namespace zell::authentication
