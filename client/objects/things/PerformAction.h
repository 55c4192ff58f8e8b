#pragma once

#include "client/contracts/ENeighbourGrid.h"
#include "client/contracts/TilePosition.h"

struct IClientCmdHandler;
namespace Data::Actions
{
struct IAction;
}

// Brings the own character within so many tiles. Who is there already stops there: work waits until one stands still.
void ComeClose(TilePosition tile, int distance, ENeighbourGrid neighbour, IClientCmdHandler& commands);

// Lets the own character do something from the catalogue of actions with a thing or a tile: first the way there, where
// one is needed, then the work.
void PerformAction(
    const Data::Actions::IAction& action, uint64_t targetId, TilePosition tile, IClientCmdHandler& commands);
