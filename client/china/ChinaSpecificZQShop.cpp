/*
 * Takes one payment at a time through the publisher's SDK. OnPurchaseClicked builds the order and
 * parks it in waiting; then either the returning focus or the SDK's answer calls Finish, which
 * hands the product to SDKManager and reports to the buyer's callback. Whichever comes second
 * finds waiting empty and does nothing.
 */
#include "client/china/ChinaSpecificZQShop.h"

#include "client/china/SDKManager.h"
#include "client/core/text/CultureManager.h"
#include "client/kit/dialogs/NativeDialogs.h"
#include "engine/ui/Ui.h"

using engine::Log;

void ChinaSpecificZQShop::OnCreate()
{
    Listen(engine::Ui::Current().input.focusChanged,
        [this](bool hasFocus)
        {
            if (hasFocus && waiting && waiting->endsWithFocus)
                Finish();
        });
}

// --- What there is

static std::string ToLocalizeString(std::string_view text)
{
    // "ui/gift" is looked up as "gift" among the translations; a text without the prefix is shown
    // as it stands.
    constexpr std::string_view term = "ui/";
    return text.starts_with(term) ? CultureManager::Tr::ui(text.substr(term.size())) : std::string(text);
}

LocalShopProductInfo ChinaSpecificZQShop::ForMoney(const ProductDef& def) const
{
    return {.localizedTitle = ToLocalizeString(def.zq_product_name),
        .localizedPriceString = fmt::format("¥ {:.2f}", def.zq_price_yuan),
        .localizedDescription = ToLocalizeString(def.zq_product_desc)};
}

// --- Paying

static ZQParam OrderFor(const LocalShopProductInfo& info)
{
    const ProductDef& def = info.def;
    const int64_t now = engine::Timeline::Current().clock.utcMilliseconds() / 1000;
    const auto& sdk = SDKManager::Current();
    // Only soul points are counted singly. 60 of them for 6 yuan give a productCount of 60 and a
    // rate of 10; any other product counts as 1, whatever its quantity.
    const int count = def.type == EProductType::soul_points ? def.quantity : 1;
    return {
        {"price", fmt::format("{:.7g}", def.zq_price_yuan)},
        {"productId", def.zq_product_id},
        {"productName", info.localizedTitle},
        {"productDesc", info.localizedDescription.empty() ? info.localizedTitle : info.localizedDescription},
        {"productCount", std::to_string(count)},
        {"rate", fmt::format("{:.7g}", float(count) / def.zq_price_yuan)},
        {"callbackInfo", fmt::format("{}_{}", def.zq_product_id, now)},
        {"uid", sdk.zqUid()},
        {"serverId", SDKManager::GetCurrRegionId()},
        {"roleId", sdk.zqRoleId()},
        {"roleName", SDKManager::GetAccountName()},
        {"roleLevel", sdk.zqRoleLevel()},
    };
}

static const std::string& Value(const ZQParam& param, std::string_view key)
{
    // The key has to be in the order, for the entry found is read without a check.
    return std::ranges::find(param, key, &ZQParam::value_type::first)->second;
}

void ChinaSpecificZQShop::OnPurchaseClicked(const std::string& productId, Success success, Failure failure)
{
    if (waiting)
    {
        Log::Error("_purchasingParams is not null");
        NativeDialogs::Toast("无法开始新的支付，错误原因：_purchasingParams is not null");
        return failure(StoreFailureReason::ExistingPurchasePending);
    }
    const LocalShopProductInfo* info = IsProductAvailable(productId);
    if (!info)
        return failure(StoreFailureReason::ProductUnavailable);

    const ZQParam product = OrderFor(*info);
    // Most platforms cover the game while one pays, so that its end is known by the focus. They may answer without ever
    // taking it; and on one the answer alone counts.
    const bool endsWithFocus = SDKManager::Current().zqPid() != "166";
    // Stored before the SDK is called, so that an answer given within the call already finds it.
    waiting = {std::move(success), Value(product, "callbackInfo"), product, endsWithFocus};
    SDKManager::sdk->invoke("pay", product,
        [this, endsWithFocus, payload = waiting->payload](int code, auto&, auto&)
        {
            Log::Information("ZQ Payment has {} locally", ZQSDK::isSucc(code) ? "succeeded" : "failed");
            // The payload tells this payment from another, so a late answer can't end a newer one.
            // Where the focus decides, an answer that comes while the game is covered is left
            // alone, and the return of the focus finishes the payment. The code itself is only
            // logged.
            if (waiting && waiting->payload == payload && (!endsWithFocus || engine::Ui::Current().input.hasFocus()))
                Finish();
        });
}

void ChinaSpecificZQShop::Finish()
{
    // Emptied first, so that the success callback can start the next purchase. The pending product
    // is set before that callback runs.
    Payment payment = *std::exchange(waiting, std::nullopt);
    SDKManager::Current().pendingProduct = std::move(payment.product);
    payment.success(payment.payload);
}
