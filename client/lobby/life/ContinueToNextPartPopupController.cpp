/*
 * Fills the dialog after a tutorial part: with a next part it offers to start it and names the
 * reward if that part isn't complete yet, and without one it congratulates and leaves just the way
 * to the lobby.
 */
#include "client/lobby/life/ContinueToNextPartPopupController.h"

#include "client/core/text/CultureManager.h"

using Tr = CultureManager::Tr;

void ContinueToNextPartPopupController::Describe(engine::Fields& fields)
{
    fields(NAMED(mainText, rewardText, rewardSection, okButton, cancelButton));
}

void ContinueToNextPartPopupController::Show(const std::optional<BeginnerPart>& next,
    std::function<void(const std::string&)> start, std::function<void()> toLobby)
{
    object().active(true);
    Listen(cancelButton->clicked, std::move(toLobby));
    okButton->object().active(next.has_value());
    rewardSection->active(next && !next->complete);
    if (!next)
        return mainText->text(Tr::ui("Congratulations, you have completed all tutorials!"));
    // Holds its own copy of the name, since next is a reference that may be gone by the time of
    // the click.
    Listen(okButton->clicked, [start = std::move(start), part = next->part] { start(part); });
    std::string name = Tr::ui(next->part);
    // Without a translation the part's own name is shown.
    mainText->text(
        CultureManager::Format(Tr::ui("Do you want to continue to the tutorial{0:line break}{1:tutorial name}?"), "\n",
            fmt::format("\"{}\"", name.empty() ? next->part : name)));
    rewardText->text(CultureManager::Format(Tr::ui("Completion reward: {0:amount}"), next->reward));
}
