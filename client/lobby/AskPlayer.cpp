#include "client/lobby/AskPlayer.h"

#include "client/core/text/CultureManager.h"
#include "client/kit/dialogs/PickNamePopupController.h"
#include "client/kit/dialogs/PopUpController.h"
#include "client/kit/filter/BadWordManager.h"
#include "engine/base/Text.h"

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

static void Check(ILobby& lobby, const NameQuestion& question, const std::string& name)
{
    if (engine::ToCodePoints(name).size() < 2)
        return AskForName(lobby, question, "The name is too short");
    PopUpController& popUp = lobby.popUpController();
    if (popUp.isShowing())
        return;
    popUp.Show("...", "", "", {});
    BadWordManager::Current().ContainsAsync(name,
        [&lobby, alive = engine::Ref(&popUp), question, name](bool bad)
        {
            if (!alive)
                return; // the lobby has gone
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
