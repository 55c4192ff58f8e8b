#include "client/wings/signin/PortalRequests.h"

#include "client/core/settings/VersionManager.h"
#include "client/head/HeadRequests.h"

using namespace engine;

static Asking<TokenDTO> SignIn(std::string path, std::string body)
{
    const HttpAnswer answer = co_await HttpUtils::Post(UrlUtils::getHeadServerUrl() + path, std::move(body),
        {{"API_KEY", HeadServerManager::Current().apiKey()}}, HeadRequests::usualTimeout);
    if (answer.status == 409)
        co_return HeadAnswer<TokenDTO>(EHeadError::conflict, answer.status);
    auto token = HeadRequests::Understand<TokenDTO>(answer);
    if (token && token->token.empty())
        co_return EHeadError::network_error;
    co_return token;
}

Asking<TokenDTO> PortalRequests::SignInAsDeveloper(std::string login, EAccountIntent intent)
{
    return SignIn("/authenticate/developer", ToJson(DevAuthDTO{std::move(login), VersionManager::api_version, intent}));
}

Asking<TokenDTO> PortalRequests::SignInWithPhone(std::string idToken, EAccountIntent intent, AccountBinding binding)
{
    return SignIn("/authenticate/google",
        ToJson(OpenIDAuthDTO{std::move(idToken), VersionManager::api_version, intent, std::move(binding)}));
}

Asking<TokenDTO> PortalRequests::SignInWithTablet(std::string idToken, EAccountIntent intent, AccountBinding binding)
{
    return SignIn("/authenticate/apple",
        ToJson(OpenIDAuthDTO{std::move(idToken), VersionManager::api_version, intent, std::move(binding)}));
}

Asking<> PortalRequests::DeleteAccount(std::string bearerToken)
{
    const HttpAnswer answer =
        co_await HttpUtils::Delete(UrlUtils::getDeleteAccountUrl(), {{"Authorization", "Bearer " + bearerToken}}, 60);
    if (answer.succeeded())
        co_return Success();
    co_return HeadRequests::ErrorOf(answer);
}

Asking<TokenDTO> PortalRequests::SignInWithDesktop(DesktopTicketDTO ticket)
{
    ticket.apiVersion = VersionManager::api_version;
    return SignIn("/authenticate/steam", ToJson(ticket));
}
