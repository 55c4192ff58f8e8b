#pragma once

#include "client/contracts/IWayBack.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

// Offers more spirit fragments for watching a film: template "ui/DoubleReward". It decides nothing, and its owner says
// what stands in it before it is shown. Afterwards it shows that the player has to wait.
class WatchAdToDoubleSoulPointsPopupController : public engine::Component, public virtual IWayBack
{
public:
    using Action = std::function<void()>;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    void SetTitle(const std::string& text) { title->text(text); }
    void SetDescription(const std::string& text) { descriptionText->text(text); }
    void SetComment(const std::string& text) { commentText->text(text); }
    void SetWatchAdText(const std::string& text) { watchAdText->text(text); }
    void SetCancelText(const std::string& text) { cancelText->text(text); }
    void SetCloseButtonVisible(bool visible) { closeButton->object().active(visible); }

    // Each click closes it first, so the action can show something else in it.
    void ShowOption(int oldAmount, int newAmount, Action watchClicked, Action cancelClicked);
    void ShowWaiting();
    void ShowWaiting(int seconds);
    void Close() { object().active(false); }
    bool isShowing() const { return object().active(); }
    bool GoBack() override;

private:
    void ShowWaiting(const std::string& text);
    void ShowChoice(bool show);
    void Answer(Action& chosen);

    engine::Ref<engine::Text> title, oldSpAmountText, newSpAmountText, descriptionText, commentText, watchAdText,
        cancelText;
    engine::Ref<engine::SceneObject> iconGroup, buttons;
    engine::Ref<engine::Button> watchAdButton, cancelButton, closeButton;
    Action watch, cancel;
};
