/*
 * Shows one window in four states, each described by a Page of texts that the private Show writes.
 * As an empty text hides its holder, each state also clears away what the one before had shown.
 * ShowOption alone stores a callback; Watch takes it out, closes the window and runs it, after
 * which the caller drives the countdown and the result.
 */
#include "client/lobby/rewards/WatchAdToGetSoulPointsPopupController.h"

#include "client/core/text/CultureManager.h"

using Tr = CultureManager::Tr;

void WatchAdToGetSoulPointsPopupController::Describe(engine::Fields& fields)
{
    fields(NAMED(title, iconGroup, centerSpAmountText, buttonSpAmountText, descriptionText, commentText, buttons,
        watchAdButton, cancelButton, cancelText));
}

void WatchAdToGetSoulPointsPopupController::OnCreate()
{
    Listen(watchAdButton->clicked, &WatchAdToGetSoulPointsPopupController::Watch);
    Listen(cancelButton->clicked, &WatchAdToGetSoulPointsPopupController::Close);
}

void WatchAdToGetSoulPointsPopupController::Watch()
{
    // Taken out and closed before it runs, since the callback may show the waiting page at once,
    // and closing afterwards would hide that page.
    auto watch = std::exchange(watched, {});
    Close();
    if (watch)
        watch();
}

void WatchAdToGetSoulPointsPopupController::ShowOption(const AdAllowance& allowance, std::function<void()> watchClicked)
{
    // Close doesn't clear it, but the button that runs it is seen only on a page with a price,
    // which is this one.
    watched = std::move(watchClicked);
    const char* rule =
        "You can watch up to {0} videos in one hour. The amount of the reward grows if you watch several "
        "videos during the same hour.";
    // With a maxCount of 5 and a currCount of 2 the text says that 3 are left; the 64 bits keep
    // the subtraction from overflowing.
    Show({.title = Tr::ui("Get free spirit fragments"),
        .description = CultureManager::Format(Tr::ui(rule), allowance.maxCount) + "\n" +
                       CultureManager::Format(Tr::ui("You have {0} videos left this hour."),
                           int64_t(allowance.maxCount) - allowance.currCount),
        .comment = CultureManager::Format(Tr::ui("get_free_sp_desc"), "\n"),
        .price = fmt::format("{} x", allowance.currSpReward),
        .cancel = Tr::ui("Cancel")});
}

void WatchAdToGetSoulPointsPopupController::ShowUsedUp(const AdAllowance& allowance)
{
    const char* later = "You have watched all {0} videos. New videos will be available next hour.";
    Show({.title = Tr::ui("Get free spirit fragments"),
        .description = CultureManager::Format(Tr::ui(later), allowance.maxCount),
        .comment = CultureManager::Format(Tr::ui("get_free_sp_desc"), "\n"),
        .cancel = Tr::ui("OK")});
}

void WatchAdToGetSoulPointsPopupController::ShowWaiting(int seconds)
{
    const char* wait = "No video is available. Please wait for {0} seconds to get your reward.";
    Show({.description = CultureManager::Format(Tr::ui(wait), seconds)});
}

void WatchAdToGetSoulPointsPopupController::ShowResult(int amount)
{
    Show({.title = Tr::ui("You have received a reward!"),
        .received = fmt::format("{} x", amount),
        .cancel = Tr::ui("OK")});
}

void WatchAdToGetSoulPointsPopupController::Show(const Page& page)
{
    object().active(true);
    auto show = [](engine::Text& text, const std::string& words, engine::SceneObject& holder)
    {
        text.text(words);
        holder.active(!words.empty());
    };
    show(*title, page.title, title->object());
    show(*centerSpAmountText, page.received, *iconGroup);
    show(*descriptionText, page.description, descriptionText->object());
    show(*commentText, page.comment, commentText->object());
    show(*buttonSpAmountText, page.price, watchAdButton->object());
    show(*cancelText, page.cancel, cancelButton->object());
    // The group goes when both of its buttons go: ShowWaiting sets neither text, while ShowUsedUp
    // and ShowResult set the one for cancelling.
    buttons->active(!page.price.empty() || !page.cancel.empty());
}
