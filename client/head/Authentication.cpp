/*
 * Exchanges the player's login for the head server's bearer token, which HeadService keeps
 * together with the ban and the server's version. HeadService::Authenticate first clears these,
 * then chooses the request by portal; SendLogin posts it and lets a handler store the token or
 * name the error. RenewToken replaces the token later without a new login.
 */
#include "client/head/Authentication.h"

#include "client/core/settings/VersionManager.h"
#include "client/head/AuthenticationManager.h"
#include "client/head/HeadRequests.h"
#include "client/head/UserAccountManager.h"

using namespace engine;
using Handler = HeadService::AuthResponseHandler;
using TokenAndBan = std::pair<std::string, std::optional<GlobalBanRecord>>;

// --- The request

// Another address may get through where this one failed.
static bool IsAnswer(const HttpAnswer& answer)
{
    // With one of these statuses the search for an address ends: a 401 is final, while a 503 moves
    // on to the next one.
    return answer.succeeded() || answer.status == 464 || answer.status == 401 || answer.status == 404;
}

// The routine owns the handler, which therefore still exists when the answer arrives.
static Asking<> SendLogin(HeadRequests::Address url, EAccountIntent intent, std::unique_ptr<Handler> handler)
{
    HttpAnswer answer;
    do
        answer = co_await HttpUtils::PostJson(url(),
            DevAuthDTO{AuthenticationManager::Current().loginTokenValue(), VersionManager::api_version, intent},
            {{"API_KEY", HeadServerManager::Current().apiKey()}}, HeadRequests::usualTimeout);
    while (!IsAnswer(answer) && UrlUtils::moveUrlToNextProxy());

    const EHeadError error = handler->Process(answer);
    if (error != EHeadError::none)
        co_return HeadAnswer<>(error, answer.status);
    co_return Success();
}

Asking<> DevAuth::Authenticate() const
{
    return SendLogin(&UrlUtils::getDevAuthenticationUrl, intent, std::make_unique<Handler>());
}

Asking<> ChinaSpecificZQAuth::Authenticate() const
{
    return SendLogin(&UrlUtils::getZQAuthenticationUrl, intent, std::make_unique<ZQAuthResponseHandler>());
}

// --- The answer

EHeadError Handler::Process(const HttpAnswer& answer)
{
    HeadService& service = HeadService::Current();
    if (answer.succeeded())
        std::tie(service.bearerToken, service.ban) = ExtractTokenFromResponse(answer.body);
    // The token decides, not the status: a 200 without one goes on to the switch and ends as
    // network_error. This relies on Authenticate having cleared the old token.
    if (hasToken())
        return EHeadError::none;
    switch (answer.status)
    {
        case 401: Log::Information("fails to authorize via the login string"); return EHeadError::unauthorized;
        case 404:
            Log::Information("no account found that matches the login in this region");
            return EHeadError::not_found;
        case 409: return EHeadError::conflict;
        // Goes on below the switch, where the versions are compared.
        case 464: break;
        default: return EHeadError::network_error;
    }
    // An unreadable body counts as our own version. With 12 as ours, 11 gives server_version_low,
    // while 13, 12 and an unreadable body give server_version_high.
    VersionDTO needed =
        HeadRequests::Read<VersionDTO>(answer).value_or(VersionDTO{"unknown", VersionManager::api_version});
    Log::Information("Version error response: {}:{}", needed.reason, needed.version);
    service.version = needed.version;
    return needed.version < VersionManager::api_version ? EHeadError::server_version_low
                                                        : EHeadError::server_version_high;
}

TokenAndBan Handler::ExtractTokenFromResponse(const std::string& body)
{
    // An unreadable body yields an empty token, which Process then treats as no token.
    TokenDTO answer = FromJson<TokenDTO>(body).value_or(TokenDTO{});
    return {answer.token, answer.ban};
}

TokenAndBan ZQAuthResponseHandler::ExtractTokenFromResponse(const std::string& body)
{
    std::string fault;
    auto answer = FromJson<ZQAuthResultDTO>(body, &fault);
    if (!answer)
    {
        Log::Error("The answer to the login {}", fault);
        return {};
    }
    // Runs for every answer that could be read, also when success is false.
    AuthenticationManager::Current().InvokeLoginCb(answer->rawResponse);
    if (answer->success)
        return {answer->token, answer->ban};
    Log::Error("fail to authenticate: {}", answer->errorMsg);
    return {};
}

// --- HeadService

Asking<> HeadService::Authenticate(EAccountIntent intent)
{
    HeadService& service = Current();
    // Cleared before the request goes out, so a login that fails leaves no token or ban of the
    // account before.
    service.bearerToken.clear();
    service.ban.reset();
    service.version = VersionManager::api_version;
    UserAccountManager::Current().Reset(); // nobody takes the next token for that of the last account

    const auto portal = AuthenticationManager::Current().currPortal();
    if (portal == AuthenticationManager::ELoginPortal::Dev)
        co_return co_await DevAuth{intent}.Authenticate();
    // Only the Dev portal, handled above, may use another intent. Having no portal passes this
    // check and ends as network_error below.
    if (portal && intent != EAccountIntent::create)
        throw std::logic_error("the intent should always be 'create'");
    if (portal)
        co_return co_await ChinaSpecificZQAuth{intent}.Authenticate();
    Log::Error("no portal is selected");
    co_return EHeadError::network_error;
}

RoutineOf<bool> HeadService::RenewToken()
{
    const HttpAnswer answer = co_await HeadRequests::Post(&UrlUtils::getRenewTokenUrl, "");
    if (!answer.succeeded())
    {
        Log::Warning("renew token request fails with code: {}", answer.status);
        // True doesn't prove that there is a new token: a refusal with 401 or 464 answers true as
        // well.
        co_return answer.status == 401 || answer.status == 464;
    }
    HeadService& service = Current();
    auto renewed = HeadRequests::Read<TokenDTO>(answer);
    if (renewed)
        service.ban = renewed->ban;
    // The ban has been updated by now, but without a new token the old one stays in place.
    if (!renewed || renewed->token.empty())
        co_return false;
    service.bearerToken = renewed->token;
    Log::Information("successfully renewed auth token from the head server");
    co_return true;
}
