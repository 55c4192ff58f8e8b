/*
 * Fills the calendar with one copied button for each reward and hands the claim to whoever opened
 * it. Each Show replaces the buttons and the callback, so it can be called again with newer
 * progress. A click runs the callback at most once and closes the window; the request and its
 * outcome are the caller's business.
 */
#include "client/lobby/rewards/RewardedSigninEventBrowserController.h"

#include "client/core/text/CultureManager.h"
#include "client/core/text/LanguageVariedText.h"
#include "engine/scene/Runtime.h"

using Tr = CultureManager::Tr;

void RewardedSigninEventBrowserController::Describe(engine::Fields& fields)
{
    fields(NAMED(title, contents, buttonTemplate));
    fields.Operation("Close", &RewardedSigninEventBrowserController::Close);
}

// The server sends it in several languages, or as it is.
static std::string TitleOf(const RewardedSigninEvent& signin)
{
    auto inLanguages = LanguageVariedText::FromJson(signin.titleText);
    return inLanguages ? inLanguages->text() : signin.titleText;
}

void RewardedSigninEventBrowserController::Show(const RewardedSigninEvent& signin, std::function<void()> claimCallback)
{
    object().active(true);
    claimed = std::move(claimCallback);
    title->text(TitleOf(signin));
    engine::DestroyChildren(*contents);
    for (int day = 0; day < int(signin.rewards.size()); day++)
        AddDay(signin, day);
}

void RewardedSigninEventBrowserController::AddDay(const RewardedSigninEvent& signin, int index)
{
    // daysSigned is the index of the next day: with 2 signed, days 1 and 2 are past and day 3 can
    // be claimed. If today is signed already, day 3 is locked like those after it.
    const bool past = index < signin.daysSigned;
    const bool claimable = index == signin.daysSigned && !signin.signedToday;
    auto& day = engine::Copy(*buttonTemplate, contents.get());
    day.dayNumText->text(CultureManager::Format(Tr::ui("Day {0:day number}"), index + 1));
    day.spRewardText->text(fmt::format("{} x", signin.rewards[size_t(index)]));
    day.descriptionText->text(past ? Tr::ui("already claimed") : claimable ? Tr::ui("click to claim") : "");
    day.padlockImage->active(!past && !claimable);
    day.button->interactable(claimable);
    Listen(day.button->clicked, &RewardedSigninEventBrowserController::Claim);
}

void RewardedSigninEventBrowserController::Claim()
{
    if (auto claim = std::exchange(claimed, {})) // once
        claim();
    Close();
}
