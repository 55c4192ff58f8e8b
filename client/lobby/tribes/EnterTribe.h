#pragma once

#include "client/lobby/ILobby.h"
#include "client/session/GameController.h"

// The ways from a card into a life.

// Wakes the tribe when it sleeps, waits until it is there, and plays as what the player is in it. The wait ends when
// the card has gone.
void EnterTribe(ILobby& lobby, const ILobby::Tribe& tribe, const std::string& guestCode,
    const engine::Ref<engine::Component>& card);

// Finds a place where this part of the tutorial is played.
void PlayBeginnerPart(ILobby& lobby, const std::string& part);

// The same for somebody who has just completed another part, without going back to the lobby.
void FindBeginnerServer(const std::string& part, GameController::Answer answer);

// Plays in the clan that the head server finds, or tells why there is none.
void PlayFoundClan(ILobby& lobby, Asking<RandomClanResultDTO> find, const std::string& joinToken = {});

std::string RoleIn(const TribeInfo& tribe);         // the join token: "guest" for whoever is no member
std::string DateText(const engine::DateTime& time); // "2030-01-05"
