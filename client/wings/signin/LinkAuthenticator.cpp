#include "client/wings/signin/LinkAuthenticator.h"

#include "client/wings/signin/DevAuthenticator.h"
#include "client/wings/signin/OpenIdTokenUtils.h"

using namespace zell::authentication;

engine::RoutineOf<LoginResult> LinkAuthenticator::Login()
{
    result = {};
    state = DevAuthenticator::CreateUserUid(EAppStore::DebugPC);
    const engine::Connection answer = link->deeplinkReceived.Add(this, &LinkAuthenticator::OnReceiveDeeplink);
    link->OpenUrl(providerPage + "?state=" + state);
    if (cancellation)
        cancellation->ShowCancelOption(
            [this]
            {
                result.failure = EFailure::UserCancelled;
                state.clear();
            });
    co_await engine::Until([this] { return state.empty(); });
    co_return result;
}

// Of an address that ends with "?a=1&b=2".
static std::string ValueOf(std::string_view address, std::string_view name)
{
    for (std::string_view pair : engine::Split(address.substr(std::min(address.size(), address.find('?') + 1)), '&'))
        if (pair.starts_with(name) && pair.substr(name.size()).starts_with('='))
            return std::string(pair.substr(name.size() + 1));
    return "";
}

void LinkAuthenticator::OnReceiveDeeplink(const std::string& deeplink)
{
    if (state.empty() || ValueOf(deeplink, "state") != state)
        return;
    state.clear();
    const std::string token = ValueOf(deeplink, "id_token");
    if (const auto content = OpenIdTokenUtils::parse(token))
        result = {EFailure::None, {token, content->exp, content->sub}};
    else
        result.failure =
            deeplink.find("error=access_denied") == deeplink.npos ? EFailure::Unknown : EFailure::UserCancelled;
}
