#pragma once

#include "client/lobby/ILobby.h"

// Does it when the player agrees; the question can be cancelled.
//     AskPlayer(*lobby, Tr::ui("Do you wish to quit this tribe?"), "OK", [this] { Quit(); });
void AskPlayer(ILobby& lobby, const std::string& text, const char* acceptTerm, ILobby::Callback agreed);

// Tells it once the player has answered whatever he is asked now.
void TellInTurn(ILobby& lobby, const std::string& text, ILobby::Callback closed = {});
void TellSoulPointsAcquired(ILobby& lobby, int amount, ILobby::Callback closed = {}); // nothing to tell of none

// A name that everybody will read and that can't be changed: asks until it is long enough and nothing offends, then
// hands it on. With `complaint`, the key of a text, this is told first.
struct NameQuestion
{
    const char *title, *placeholder; // keys of texts
    std::function<void(const std::string&)> named;
};
void AskForName(ILobby& lobby, const NameQuestion& question, const char* complaint = nullptr);
