#pragma once

#include "client/head/HeadService.h"

// What becomes of the answer to a login.
class HeadService::AuthResponseHandler
{
public:
    virtual ~AuthResponseHandler() = default;

    EHeadError Process(const engine::HttpAnswer& answer); // keeps the token, or says what is wrong
    // No token when the answer has none or can't be read.
    virtual std::pair<std::string, std::optional<GlobalBanRecord>> ExtractTokenFromResponse(const std::string& body);
};

// Logs in a developer, without a publisher.
struct DevAuth
{
    EAccountIntent intent{};
    Asking<> Authenticate() const;
};

// Logs in with what the publisher's SDK has handed over.
struct ChinaSpecificZQAuth
{
    EAccountIntent intent{};
    Asking<> Authenticate() const;
};

// The publisher's server has its say in the answer, which goes back to the SDK.
class ZQAuthResponseHandler : public HeadService::AuthResponseHandler
{
public:
    std::pair<std::string, std::optional<GlobalBanRecord>> ExtractTokenFromResponse(const std::string& body) override;
};
