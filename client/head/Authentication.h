#pragma once

#include "client/head/HeadService.h"

// What becomes of the answer to a login: the token is kept, or the next proxy is tried, or the failure is told.
class HeadService::AuthResponseHandler
{
public:
    using Completion = std::function<void(long statusCode, int versionNeeded)>;
    using Retry = std::function<void(Completion)>;

    AuthResponseHandler(Completion completionCallback, Retry retryCallback)
        : completionCallback(std::move(completionCallback)), retryCallback(std::move(retryCallback))
    {
    }
    virtual ~AuthResponseHandler() = default;

    virtual void Process(bool ok, const engine::HttpAnswer& exchange);
    // No token when the answer has none or can't be read.
    virtual std::pair<std::string, std::optional<GlobalBanRecord>> ExtractTokenFromResponse(const std::string& body);

private:
    const Completion completionCallback;
    const Retry retryCallback;
};

// Logs in a developer, without a publisher.
struct DevAuth
{
    EAccountIntent intent{};
    void Authenticate(HeadService::AuthResponseHandler::Completion completionCallback) const;
};

// Logs in with what the publisher's SDK has handed over.
struct ChinaSpecificZQAuth
{
    EAccountIntent intent{};
    void Authenticate(HeadService::AuthResponseHandler::Completion completionCallback) const;
};

// The publisher's server has its say in the answer, which goes back to the SDK.
class ZQAuthResponseHandler : public HeadService::AuthResponseHandler
{
public:
    using AuthResponseHandler::AuthResponseHandler;
    std::pair<std::string, std::optional<GlobalBanRecord>> ExtractTokenFromResponse(const std::string& body) override;
};
