/*
 * Puts the lobby's questions and notices into its one pop-up and its name dialog, and goes on in
 * callbacks. A name goes round in a loop: AskForName opens the dialog, Check tests the length and
 * then the words, and a refusal leads back to AskForName with a complaint, until `named` gets the
 * name or the player cancels. The wait and the word check hold an engine::Ref to the pop-up, which
 * tells them when the lobby has gone.
 */
#include "client/lobby/AskPlayer.h"

#include "client/core/text/CultureManager.h"
#include "client/core/tools/Utilities.h"
#include "client/kit/dialogs/PickNamePopupController.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/kit/filter/BadWordManager.h"
#include "client/kit/widgets/TextIcons.h"
#include "engine/text/Utf16.h"

using Tr = CultureManager::Tr;

void AskPlayer(ILobby& lobby, const std::string& text, const char* acceptTerm, ILobby::Callback agreed)
{
    lobby.popUpController().Show(text, Tr::ui(acceptTerm), Tr::ui("Cancel"),
        [agreed = std::move(agreed)](PopUpController::Result result, auto&)
        {
            if (result == PopUpController::Accepted)
                agreed();
        });
}

void TellInTurn(ILobby& lobby, const std::string& text, ILobby::Callback closed)
{
    PopUpController& popUp = lobby.popUpController();
    if (!popUp.isShowing())
        return popUp.Show(
            text, Tr::ui("OK"), "",
            [closed = std::move(closed)](auto, auto&)
            {
                if (closed)
                    closed();
            },
            true);
    // Ends as well when the pop-up is destroyed, or it would wait for ever.
    Utilities::Wait::Until([alive = engine::Ref(&popUp)] { return !alive || !alive->isShowing(); },
        [&lobby, alive = engine::Ref(&popUp), text, closed = std::move(closed)]
        {
            // Tries again from the start instead of showing at once, since another waiting notice
            // may have taken the pop-up first.
            if (alive) // and with it the lobby
                TellInTurn(lobby, text, closed);
        });
}

void TellSoulPointsAcquired(ILobby& lobby, int amount, ILobby::Callback closed)
{
    // With nothing to tell, `closed` is called right away, so that whatever should follow still
    // does.
    if (amount > 0)
        TellInTurn(lobby,
            CultureManager::Format(
                Tr::ui("You acquired {0:amount} x {1:sf_icon}"), amount, TextIcons::PrintSoulPointSprite(12)),
            std::move(closed));
    else if (closed)
        closed();
}

static void Check(ILobby& lobby, const NameQuestion& question, const std::string& name)
{
    // Counted in UTF-16 units, not in bytes: a lone "é" takes two bytes in UTF-8 but counts as 1,
    // and is refused.
    if (engine::Utf16Length(name) < 2)
        return AskForName(lobby, question, "The name is too short");
    PopUpController& popUp = lobby.popUpController();
    if (popUp.isShowing())
        return;
    // Has no buttons; it stays until the answer closes it.
    popUp.Show("...", "", "", {});
    BadWordManager::Current().ContainsAsync(name,
        [&lobby, alive = engine::Ref(&popUp), question, name](bool bad)
        {
            if (!alive)
                return; // the lobby has gone
            // Closed before going on, so that `named` finds the pop-up free for its own words.
            alive->Close();
            if (bad)
                AskForName(lobby, question, "Contains sensitive language, please change");
            else
                question.named(name);
        });
}

void AskForName(ILobby& lobby, const NameQuestion& question, const char* complaint)
{
    if (complaint)
    {
        lobby.popUpController().Close();
        // Asks again without the complaint, which therefore is told once and then gives way to the
        // dialog.
        return lobby.popUpController().Show(
            Tr::ui(complaint), Tr::ui("OK"), "", [&lobby, question](auto, auto&) { AskForName(lobby, question); });
    }
    lobby.pickNamePopup().Show(2, 20, Tr::ui(question.title), Tr::ui(question.placeholder),
        [&lobby, question](bool ok, const std::string& name)
        {
            if (ok)
                Check(lobby, question, name);
        });
}
