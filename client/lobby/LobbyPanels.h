#pragma once

#include "client/head/TribeSlotManager.h"
#include "client/head/records/ShopRecords.h"
#include "engine/event/Event.h"

// How the lobby opens its panels. Each panel stands below "panels" in content/templates/lobby/Lobby.xml, switched off,
// and one of its components is one of these; its Show switches its object on and fills it. The lobby does without any
// of them: then the button that leads there is not seen.

struct IExperiencesPanel
{
    virtual ~IExperiencesPanel() = default;
    virtual void Show() = 0;
};

struct IQuestsPanel
{
    virtual ~IQuestsPanel() = default;
    virtual void Show() = 0;
};

struct IShopPanel
{
    virtual ~IShopPanel() = default;
    virtual void Initialize() = 0; // learns what there is to buy, unless it knows that already
    virtual void Show(EProductType section) = 0;
    virtual void ProcessQueue() = 0; // every frame, also while it is closed: has delivered what was paid

    // More days for a tribe aren't sold here but where the tribe is led.
    struct TribeExtensionIAP
    {
        ProductDef def;
        std::string localPriceText; // empty when it is paid with spirit fragments
    };
    virtual const std::vector<TribeExtensionIAP>& GetTribeExtensionIAPs() const = 0;
    engine::Event<> tribeExtensionsChanged;
    virtual void PurchaseTribeExtension(const TribeExtensionIAP& iap, int tribeId) = 0;

    // For the settings.
    virtual bool takesRedeemCodes() const = 0;
    virtual void OnRedeemCodeInSettingsClicked() = 0;
    virtual void TryRestorePurchases() = 0;
};

struct IMemberTribeSelector
{
    virtual ~IMemberTribeSelector() = default;
    virtual void Show() = 0;
};

struct IMemberTribeDetails
{
    virtual ~IMemberTribeDetails() = default;
    virtual void Show(const TribeSlotManager::Tribe& tribe, bool fetchDetails) = 0;
};
