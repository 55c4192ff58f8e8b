#pragma once

#include "client/contracts/IWayBack.h"
#include "client/head/records/AccountRecords.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

// Offers spirit fragments for some patience, and shows how long that still has to last and what it has brought.
class WatchAdToGetSoulPointsPopupController : public engine::Component, public virtual IWayBack
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    void ShowOption(const AdAllowance& allowance, std::function<void()> watchClicked);
    void ShowUsedUp(const AdAllowance& allowance);
    void ShowWaiting(int seconds); // without a way out: whoever shows it closes it
    void ShowResult(int amount);
    void Close() { object().active(false); }
    bool isShowing() const { return object().active(); }
    bool GoBack() override { return Close(), true; }

private:
    struct Page // what is empty is not seen
    {
        std::string title, received, description, comment, price, cancel;
    };
    void Show(const Page& page);
    void Watch();

    engine::Ref<engine::Text> title, centerSpAmountText, buttonSpAmountText, descriptionText, commentText, cancelText;
    engine::Ref<engine::SceneObject> iconGroup, buttons;
    engine::Ref<engine::Button> watchAdButton, cancelButton;
    std::function<void()> watched;
};
