#include "client/head/Authentication.h"

#include "client/core/settings/VersionManager.h"
#include "client/head/AuthenticationManager.h"
#include "client/head/HeadRequests.h"

using namespace engine;
using Handler = HeadService::AuthResponseHandler;
using TokenAndBan = std::pair<std::string, std::optional<GlobalBanRecord>>;

// --- The request

static void SendLogin(std::string url, EAccountIntent intent, std::shared_ptr<Handler> handler)
{
    DevAuthDTO body{AuthenticationManager::Current().loginTokenValue(), VersionManager::api_version, intent};
    HeadService::Current().Start(HttpUtils::PostJson(
        std::move(url), body, {{"API_KEY", HeadServerManager::Current().apiKey()}},
        [handler](bool ok, const HttpAnswer& exchange) { handler->Process(ok, exchange); },
        HeadRequests::usualTimeout));
}

void DevAuth::Authenticate(Handler::Completion completionCallback) const
{
    auto again = [self = *this](auto completion) { self.Authenticate(completion); };
    SendLogin(UrlUtils::getDevAuthenticationUrl(), intent, std::make_shared<Handler>(completionCallback, again));
}

void ChinaSpecificZQAuth::Authenticate(Handler::Completion completionCallback) const
{
    auto again = [self = *this](auto completion) { self.Authenticate(completion); };
    SendLogin(
        UrlUtils::getZQAuthenticationUrl(), intent, std::make_shared<ZQAuthResponseHandler>(completionCallback, again));
}

// --- The answer

void Handler::Process(bool ok, const HttpAnswer& exchange)
{
    int versionNeeded = VersionManager::api_version;
    HeadService& service = HeadService::Current();
    if (ok)
        std::tie(service.bearerToken, service.ban) = ExtractTokenFromResponse(exchange.body);
    else if (exchange.status == 464)
    {
        VersionDTO needed = HeadRequests::Read<VersionDTO>(exchange).value_or(VersionDTO{"unknown", versionNeeded});
        versionNeeded = needed.version;
        Log::Information("Version error response: {}:{}", needed.reason, needed.version);
    }
    else if (exchange.status == 401)
        Log::Information("fails to authorize via the login string");
    else if (exchange.status == 404)
        Log::Information("no account found that matches the login in this region");
    else if (UrlUtils::moveUrlToNextProxy())
        return retryCallback(completionCallback);
    completionCallback(exchange.status, versionNeeded);
}

TokenAndBan Handler::ExtractTokenFromResponse(const std::string& body)
{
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
    AuthenticationManager::Current().InvokeLoginCb(answer->rawResponse);
    if (answer->success)
        return {answer->token, answer->ban};
    Log::Error("fail to authenticate: {}", answer->errorMsg);
    return {};
}

// --- HeadService

void HeadService::Authenticate(EAccountIntent intent, std::function<void(EHeadError)> finishCb)
{
    bearerToken.clear();
    ban.reset();
    version = VersionManager::api_version;
    auto done = [this, finishCb](long code, int needed) { OnAuthenticationDone(code, needed, finishCb); };

    auto portal = AuthenticationManager::Current().currPortal();
    if (!portal)
        Log::Error("no portal is selected");
    else if (*portal == AuthenticationManager::ELoginPortal::Dev)
        DevAuth{intent}.Authenticate(done);
    else if (intent == EAccountIntent::create)
        ChinaSpecificZQAuth{intent}.Authenticate(done);
    else
        throw std::logic_error("the intent should always be 'create'");
}

void HeadService::OnAuthenticationDone(
    long statusCode, int versionNeeded, const std::function<void(EHeadError)>& finishCb)
{
    auto error = [&]
    {
        if (hasToken())
            return EHeadError::none;
        switch (statusCode)
        {
            case 401: return EHeadError::unauthorized;
            case 404: return EHeadError::not_found;
            case 409: return EHeadError::conflict;
            case 464:
                version = versionNeeded;
                return versionNeeded < VersionManager::api_version ? EHeadError::server_version_low
                                                                   : EHeadError::server_version_high;
            default: return EHeadError::network_error;
        }
    };
    finishCb(error());
}

Routine HeadService::RenewToken(std::function<void()> retryCallback)
{
    return HeadRequests::Post(&UrlUtils::getRenewTokenUrl, "",
        [retryCallback](bool ok, const HttpAnswer* exchange)
        {
            int status = exchange ? exchange->status : 0;
            if (!ok)
            {
                Log::Warning("renew token request fails with code: {}", status);
                if (status != 401 && status != 464)
                    retryCallback();
                return;
            }
            HeadService& service = Current();
            auto answer = HeadRequests::Read<TokenDTO>(*exchange);
            if (answer)
                service.ban = answer->ban;
            if (!answer || answer->token.empty())
                return retryCallback();
            service.bearerToken = answer->token;
            Log::Information("successfully renewed auth token from the head server");
        });
}
