/*
 * Switches one panel between an offer and a text that asks for patience. ShowOption() stores an
 * action for each of the two answers, and Answer() runs the chosen one; the close button runs
 * neither. ShowWaiting() drops both actions and leaves only the title.
 */
#include "client/kit/ads/WatchAdToDoubleSoulPointsPopupController.h"

#include "client/core/text/CultureManager.h"

using Tr = CultureManager::Tr;

void WatchAdToDoubleSoulPointsPopupController::Describe(engine::Fields& fields)
{
    fields(NAMED(title, iconGroup, oldSpAmountText, newSpAmountText, descriptionText, commentText, buttons,
        watchAdButton, watchAdText, cancelButton, cancelText, closeButton));
}

void WatchAdToDoubleSoulPointsPopupController::OnCreate()
{
    Listen(watchAdButton->clicked, [this] { Answer(watch); });
    Listen(cancelButton->clicked, [this] { Answer(cancel); });
    Listen(closeButton->clicked, &WatchAdToDoubleSoulPointsPopupController::Close);
}

void WatchAdToDoubleSoulPointsPopupController::Answer(Action& chosen)
{
    Close();
    // Taken out of the member first, as the action may call ShowOption() or ShowWaiting(), which
    // assign to watch and cancel while it still runs.
    if (auto action = std::exchange(chosen, {}))
        action();
}

bool WatchAdToDoubleSoulPointsPopupController::GoBack()
{
    if (closeButton->object().active())
        Close();
    // True even when nothing was closed: without an active close button the player has to choose
    // an answer.
    return true;
}

void WatchAdToDoubleSoulPointsPopupController::ShowOption(
    int oldAmount, int newAmount, Action watchClicked, Action cancelClicked)
{
    watch = std::move(watchClicked);
    cancel = std::move(cancelClicked);
    oldSpAmountText->text(fmt::format("{} x", oldAmount));
    newSpAmountText->text(fmt::format("{} x", newAmount));
    ShowChoice(true);
}

void WatchAdToDoubleSoulPointsPopupController::ShowWaiting() { ShowWaiting(Tr::ui("Please wait.")); }

void WatchAdToDoubleSoulPointsPopupController::ShowWaiting(int seconds)
{
    const char* wait = "No video is available. Please wait for {0} seconds to get your reward.";
    // Translated with {0} still in it, so that one entry serves every number; 45 then gives "wait
    // for 45 seconds".
    ShowWaiting(CultureManager::Format(Tr::ui(wait), seconds));
}

void WatchAdToDoubleSoulPointsPopupController::ShowWaiting(const std::string& text)
{
    watch = cancel = {};
    title->text(text);
    ShowChoice(false);
}

void WatchAdToDoubleSoulPointsPopupController::ShowChoice(bool show)
{
    object().active(true);
    iconGroup->active(show);
    buttons->active(show);
    // Whether a text is empty is looked up only here, so SetDescription() and SetComment() have to
    // come before ShowOption().
    descriptionText->object().active(show && !descriptionText->text().empty());
    commentText->object().active(show && !commentText->text().empty());
}
