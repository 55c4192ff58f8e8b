/*
 * Sends the steps of a purchase to the head server: asking for prices, beginning an order, and
 * finishing it with the player's decision. The order number that InitDesktopPurchase brings back
 * is what FinishDesktopPurchase needs.
 */
#include "client/wings/store/StoreRequests.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/head/HeadRequests.h"

using Requests = HeadRequests;

static std::string PricingUrl() { return UrlUtils::getHeadServerUrl() + "/steam/pricing"; }
static std::string InitUrl() { return UrlUtils::getHeadServerUrl() + "/steam/initpurchase"; }
static std::string FinishUrl() { return UrlUtils::getHeadServerUrl() + "/steam/finishpurchase"; }

Asking<DesktopProductsPricingInfoDTO> StoreRequests::GetDesktopProductsPricing(std::string storeUserId)
{
    return Requests::Question<DesktopProductsPricingInfoDTO>(&PricingUrl, {{"steamid", std::move(storeUserId)}});
}

Asking<InitDesktopPurchaseResultDTO> StoreRequests::InitDesktopPurchase(
    std::string productId, std::string storeUserId, std::string description, int timeoutSeconds)
{
    const std::string language = GlobalSettingsManager::Current().firstLanguage();
    // Only the first two characters of the language are sent, so a name such as en-US would go out
    // as en.
    InitDesktopPurchaseParamDTO params{std::move(storeUserId), language.substr(0, 2), std::move(productId), {}};
    for (char byte : description)
        params.desc.push_back(uint8_t(byte));
    return Requests::Command<InitDesktopPurchaseResultDTO>(&InitUrl, engine::ToJson(params), timeoutSeconds);
}

Asking<> StoreRequests::FinishDesktopPurchase(int64_t orderId, bool approved, int timeoutSeconds)
{
    const engine::HttpAnswer answer = co_await Requests::Post(
        &FinishUrl, engine::ToJson(FinishDesktopPurchaseParamDTO{orderId, approved}), timeoutSeconds);
    // The caller gets just success or an error; the body of a successful answer isn't read.
    if (answer.succeeded())
        co_return Success();
    co_return Requests::ErrorOf(answer);
}
