#pragma once

#include "client/china/IShopManager.h"
#include "client/head/HeadService.h"
#include "client/lobby/ILobby.h"
#include "client/lobby/LobbyPanels.h"
#include "client/lobby/shop/AProductUIController.h"
#include "client/lobby/shop/PurchaseClaim.h"
#include "client/lobby/shop/PurchaseResultProcessUtils.h"
#include "engine/ui/ScrollView.h"

class PopUp;

// The shop. What the player has paid with money goes into the PersistProductQueue first; from there it is claimed at
// the head server, one purchase at a time. What costs spirit fragments is bought there at once, and asked for only
// once.
class ShopMenuUIController : public engine::Component,
                             public virtual IShopPanel,
                             public virtual IPurchaseResultUIHandler
{
public:
    void Describe(engine::Fields& fields) override;

    // --- What there is, in ShopMenuUIController.cpp
    void Initialize() override;
    void Show(EProductType section) override;
    const std::vector<TribeExtensionIAP>& GetTribeExtensionIAPs() const override { return tribeExtensions; }
    void SetupContents(const FetchProductsResultDTO& dto) override;

    // --- Paying, in ShopPurchases.cpp
    void PurchaseTribeExtension(const TribeExtensionIAP& iap, int tribeId) override;

    // --- Delivery of what was paid, in ShopClaims.cpp
    void ProcessQueue() override;

    // --- What it has brought, in ShopResults.cpp
    void ShowPopupAsResponseForSoulPointsAcquired(int delta, Callback afterCb) override;
    void ShowPopupAsResponseForAmuletsAcquired(int survivalDelta, int prosperityDelta, int cultureDelta) override;
    void ShowOwnedTribeAndPopupAsResponseForServerAcquired(const ILobby::Tribe& tribe, bool created) override;
    void ShowPopupAsResponseForSuccessfulPurchase(bool show, Callback afterCb) override;
    void ShowPopupAsResponseForFailedPurchase(PurchaseProductResultDTO::Error error) override;
    void FetchLiteUserStats() override { lobby->FetchLiteUserStats(); }

    // --- Codes for products, and purchases that never arrived, in ShopCodes.cpp
    bool takesRedeemCodes() const override;
    void OnRedeemCodeInSettingsClicked() override;
    void TryRestorePurchases() override;

private:
    enum class Phase
    {
        not_initiated,
        fetching,
        initialized,
        failed,
        try_again, // when it is opened again
    };
    void phase(Phase value);
    engine::Routine FetchProducts();
    void GiveUp(Phase next, const std::string& reason);
    void LayOut(const std::vector<ProductDef>& products);
    AProductUIController* TemplateFor(const ProductDef& def) const;
    void ShowSoulPoints();

    void Purchase(const ProductDef& def, const std::string& extraData);
    void Pay(const ProductDef& def, const std::string& extraData);
    engine::Routine WaitForStore(CompletedPurchase purchase);
    engine::Routine ProcessPurchaseFromShop(CompletedPurchase purchase);
    void OnPurchaseFailed(StoreFailureReason reason);

    void LookForInterrupted();
    void BackOff();
    engine::Routine ClaimAfterAWhile();
    engine::Routine TakeDelivery(std::shared_ptr<const PurchaseClaim> claim);
    void KeepForLater();
    engine::Routine BuyOnce(CompletedPurchase purchase);
    void Deliver(const PurchaseClaim& claim);
    void TellOfUnconfirmed();
    void CloseNotice();

    void OnEnterRedeemCode(const std::string& code);
    engine::Routine Redeem(std::string code, std::string successMsg);
    void TellOfLostAnswer(const std::string& reason);
    engine::Routine Restore();
    void TellAndDeliver(const std::string& text, const PurchaseProductResultDTO& delivered);

    engine::Ref<engine::SceneObject> infoPanel, contentPanel, productRoot;
    engine::Ref<engine::Text> infoText, soulPointText;
    engine::Ref<engine::ScrollView> list;
    engine::Ref<AProductUIController> soulPointTemplate, subscriptionTemplate, amuletTemplate, privateServerTemplate;

    ILobby* lobby = nullptr; // above this; none before Initialize
    Phase currentPhase = Phase::not_initiated;
    std::vector<engine::Ref<AProductUIController>> products;
    std::vector<TribeExtensionIAP> tribeExtensions;
    bool isPurchasing = false;     // in the store; one at a time
    bool pauseProcessQueue = true; // until the shop is opened, when something was left from before
    bool knowsAccount = false;     // and so whose purchases are to be claimed
    engine::Ref<PopUp> notice;     // of an interrupted purchase
};
