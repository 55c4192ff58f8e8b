/*
 * Draws the tab for clans without an owner and starts play from it. Show reads the public game
 * options to decide which age buttons are offered, then looks for the player's last clan in the
 * list it gets. The age buttons are connected once in OnCreate, while the button for the last clan
 * is connected anew with each draw, because its handler carries the tribe.
 */
#include "client/lobby/tribes/RandomClanViewer.h"

#include "client/core/text/CultureManager.h"
#include "client/lobby/tribes/EnterTribe.h"

using Tr = CultureManager::Tr;

void RandomClanViewer::Describe(engine::Fields& fields)
{
    fields(NAMED(menuDescriptionHeaderText, playerTechProgressText, lastPlayDescriptionText,
        playSpecificTechAgeDescText, lastClanViewer, lastClanDetailExpandToggle, playLastClanButton,
        playProgressingButton, playStoneAgeButton, playBronzeAgeButton, playIronAgeButton));
}

void RandomClanViewer::OnCreate()
{
    Listen(playProgressingButton->onClick(), &RandomClanViewer::OnClickPlayProgressing);
    Listen(playStoneAgeButton->onClick(), &RandomClanViewer::OnClickPlayStoneAge);
    Listen(playBronzeAgeButton->onClick(), &RandomClanViewer::OnClickPlayBronzeAge);
    Listen(playIronAgeButton->onClick(), &RandomClanViewer::OnClickPlayIronAge);
}

static void ShowOption(ButtonWithSoulPointCost& button, const char* term, bool open)
{
    button.buttonText().text(Tr::ui(term));
    button.interactable(open);
}

void RandomClanViewer::Show(Tribes systemTribes)
{
    const PublicGameOptions& options = TribeSlotManager::Current().publicGameOptions;
    menuDescriptionHeaderText->text(Tr::ui(
        "Play in random clans with random people. These clans die permanently when there are no participating players "
        "left alive, so help each other to make the clans survive as long as possible!"));
    // The progress is a fraction: 0.25 is shown as 25.0.
    playerTechProgressText->text(CultureManager::Format(
        Tr::ui("Your personal technology progress is {0}% in {1}. When you help clans progress beyond this value, your "
               "own progress will also increase."),
        fmt::format("{:.1f}", options.techProgress.ageProgress * 100),
        CultureManager::Localize(options.techProgress.techAge)));
    // The ownerless test is needed although the list is filtered already, since the filter lets an
    // open session of another kind through. The first match wins, so the order of the list
    // matters.
    auto last = std::ranges::find_if(systemTribes,
        [](const Tribe& tribe) { return tribe->latestClan && TribeSlotManager::Current().IsOwnerlessTribe(*tribe); });
    ShowLastClan(last == systemTribes.end() ? nullptr : *last); // a life that is left open is listed here, too

    playProgressingButton->object().active(options.randomClanProgressing);
    ShowOption(*playProgressingButton, "Play to increase my progress", true);
    playSpecificTechAgeDescText->text(Tr::ui("Progress to the various ages to unlock these options"));
    // A closed Stone Age option disappears, whereas the Bronze and Iron Age buttons below stay in
    // sight and are merely disabled, as goals to reach.
    playStoneAgeButton->object().active(options.randomClanStoneAge);
    ShowOption(*playStoneAgeButton, "Play in any Stone Age clan", true);
    ShowOption(*playBronzeAgeButton, "Play in any Bronze Age clan", options.randomClanBronzeAge);
    ShowOption(*playIronAgeButton, "Play in any Iron Age clan", options.randomClanIronAge);
}

// --- The last clan

void RandomClanViewer::ShowLastClan(const Tribe& tribe)
{
    // Emptied ahead of the early returns, so that the connection of an earlier draw is not kept
    // when the clan is unknown, dead or full.
    playLast = {};
    const bool known = tribe != nullptr;
    lastClanDetailExpandToggle->object().active(known);
    // Follows the toggle as it stands now, so a redraw does not unfold statistics that the player
    // has folded.
    lastClanViewer->object().active(known && lastClanDetailExpandToggle->isOn());
    const char* again = "Play in my most recent clan again";
    if (!known)
        return ShowLastClanButton(Tr::ui("You have not played in any random clans yet"), again, false);

    lastClanViewer->Show(*tribe->latestClan);
    if (tribe->latestClan->ended)
        return ShowLastClanButton(Tr::ui("Your most recent clan has died out"), again, false);

    // With 10 of 10 players the clan counts as full, with 9 of 10 it does not. An open session
    // passes even at 10 of 10.
    const bool hasRoom = tribe->status == "open_session" || tribe->players < tribe->maxPlayers; // or a place already
    ShowLastClanButton(
        CultureManager::Format(Tr::ui("Your most recent clan is still alive, with {0} players online"), tribe->players),
        hasRoom ? again : "The clan is full at the moment", hasRoom);
    // The handler holds its own copies of the lobby reference and the tribe, as it runs long after
    // this call. The clan's number goes along as the join token: clan 7 gives "7".
    if (hasRoom)
        playLast = playLastClanButton->onClick().Add(
            [lobby = lobby, tribe] { lobby->Play(tribe, "", std::to_string(tribe->latestClan->id)); });
}

void RandomClanViewer::ShowLastClanButton(const std::string& description, const std::string& label, bool interactable)
{
    lastPlayDescriptionText->text(description);
    playLastClanButton->buttonText().text(Tr::ui(label));
    playLastClanButton->interactable(interactable);
}
