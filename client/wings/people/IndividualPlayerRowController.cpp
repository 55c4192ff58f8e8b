/*
 * Shows one person in the browser's list and passes clicks on to the browser, together with the id
 * and whether that person is watched now.
 */
#include "client/wings/people/IndividualPlayerRowController.h"

#include "client/core/text/CultureManager.h"
#include "client/wings/people/PlayerBrowserUIController.h"

void IndividualPlayerRowController::Describe(engine::Fields& fields)
{
    fields(NAMED(playerNameText, selectButton, indicatorImage, watchIcon, ignoreIcon));
}

void IndividualPlayerRowController::OnCreate()
{
    // The handler reads the fields at the time of the click, so it may be attached before Display
    // has set them. Display must still have run before the first click, as it sets the browser.
    Listen(selectButton->onClick, [this] { browser->SelectPlayer(ownPlayerId, isWatched); });
}

void IndividualPlayerRowController::Display(
    PlayerBrowserUIController& owner, uint64_t playerId, const std::string& playerName, int playerAge, bool watched)
{
    browser = &owner;
    ownPlayerId = playerId;
    std::string age = CultureManager::Format(CultureManager::Tr::ui("{0} years old"), playerAge);
    playerNameText->text(playerAge < 0 ? playerName : fmt::format("{} ({})", playerName, age));
    ShowWatched(watched);
}

void IndividualPlayerRowController::ShowWatched(bool watched)
{
    isWatched = watched;
    indicatorImage->sprite(watched ? watchIcon : ignoreIcon);
    indicatorImage->color(watched ? engine::Color{0, 1, 0, 1} : engine::Color::white);
}
