#pragma once

#include "client/wings/signin/Authenticator.h"

namespace zell::authentication
{

// Signs in on a page of a provider, in the browser. The page leads back by a link with an id token.
class LinkAuthenticator : public engine::Component, public virtual IAuthenticator
{
public:
    ELoginPortal portal() const override { return ELoginPortal::China_specific; }
    engine::RoutineOf<LoginResult> Login() override;
    engine::RoutineOf<bool> Logout(bool) override { co_return true; } // the browser keeps its own login
    void Reset(DelayedLoginCancellationPopup* cancellationSource) override { cancellation = cancellationSource; }

    void Describe(engine::Fields& fields) override { fields(NAMED(link, providerPage)); }

private:
    void OnReceiveDeeplink(const std::string& deeplink);

    engine::Ref<ILinkHelper> link;
    std::string providerPage;
    DelayedLoginCancellationPopup* cancellation = nullptr;

    std::string state; // sent along, so that nobody else's link is taken for the answer; empty: none is waited for
    LoginResult result;
};

} // namespace zell::authentication
