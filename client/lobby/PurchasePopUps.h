#pragma once

#include "client/lobby/ILobby.h"

// What the player is told about a purchase.
struct PurchasePopUps
{
    static void ShowSoulPointsAcquired(ILobby& lobby, int amount, std::function<void()> afterCb = {});
    static void ShowAmuletsAcquired(ILobby& lobby, int survivalDelta, int prosperityDelta, int cultureDelta);
    // With the tribe: in its list when it is new, else its own page.
    static void ShowServerAcquired(ILobby& lobby, const ILobby::Tribe& tribe, bool created);
    static void ShowFailedPurchase(ILobby& lobby, PurchaseProductResultDTO::Error error);
};
