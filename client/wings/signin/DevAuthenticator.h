#pragma once

#include "client/wings/signin/Authenticator.h"

namespace zell::authentication
{

enum class EAppStore
{
    DebugPC,
    PlayStore,
    AppStore,
};

// Signs in a developer, who is known by a name that this machine has made up and keeps.
class DevAuthenticator : public engine::Component, public virtual IAuthenticator
{
public:
    ELoginPortal portal() const override { return ELoginPortal::Dev; }
    engine::RoutineOf<LoginResult> Login() override;
    engine::RoutineOf<bool> Logout(bool) override { co_return true; }
    void Reset(DelayedLoginCancellationPopup*) override {}

    std::string GetDevPCUserId() const; // empty when there is none and none may be made
    void WipeStoredUserId() const;
    static std::string CreateUserUid(EAppStore store, std::string rawId = ""); // none: at random

    void Describe(engine::Fields& fields) override { fields(NAMED(store, allowCreate)); }

private:
    EAppStore store = EAppStore::DebugPC;
    bool allowCreate = true;
};

} // namespace zell::authentication
