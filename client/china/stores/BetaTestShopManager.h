#pragma once

#include "client/china/stores/ChinaStore.h"
#include "client/core/text/CultureManager.h"
#include "client/kit/dialogs/NativeDialogs.h"

// For a trial of the game: it shows what there will be to buy, and takes codes instead of money.
class BetaTestShopManager : public ChinaStore<BetaTestShopManager>
{
public:
    std::string id() const override { return "beta"; }
    bool isSystemOn() const override { return false; }
    void OnPurchaseClicked(const std::string&, Success, Failure failed) override
    {
        failed(StoreFailureReason::PaymentDeclined);
        NativeDialogs::Ask("测试期间暂未开放内购功能，请使用设置菜单中的兑换码功能兑换物品。",
            CultureManager::Tr::ui("OK"), "", [](bool) {});
    }

private:
    LocalShopProductInfo ForMoney(const ProductDef& def) const override
    {
        return {
            .localizedTitle = PlainTitle(def), .localizedPriceString = "暂未开放", .localizedDescription = "test_desc"};
    }
};
