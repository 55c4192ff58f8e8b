/*
 * Numbers the kinds of deeds by which an offered action is told apart; the radial menu picks a
 * slot's icon by them and treats some kinds specially. Each value is written out, so a new entry
 * in the middle doesn't shift the others.
 */
#pragma once

#include "engine/base/Standard.h"

namespace Game
{

// The kinds of actions that a player is offered.
enum class PlayerAction
{
    None = 0,
    Pick = 1,
    Drop = 2,
    Swap = 3,
    ContainerGet = 4,
    ContainerGetAndDrop = 5,
    ContainerPut = 6,
    ContainerSwap = 7,
    Use = 8, // a tool on the target, or the ground
    Merge = 9,
    ResourceGet = 10,
    ResourcePut = 11,
    UseAsPick = 12,
    SwapAsResourceGet = 13,
    PickupBaby = 14,
    UseAsDrop = 15,
    UseAsPour = 16,
    Eat = 17,
    Wear = 18,
    RemoveClothing = 19,
    Move = 20,
    // The menu makes this one itself when its header is clicked.
    ShowHints = 21,
    Biome = 22,
    HolderPick = 23,
    HolderGet = 24,
    HolderDrop = 25,
    HolderPut = 26,
    WaterGet = 27,
    WaterPut = 28,
    WaterHarvest = 29,
    Hunting = 30,
    DropOffhand = 31,
    HolderPutOffhand = 32,
    ContainerPutOffhand = 33,
    WaterPutOffhand = 34,
    NameSelf = 35,
    NameCairn = 36,
    NameFamily = 37,
    EatOffhand = 38,
    Convert = 39, // by hand
    HealWound = 40,
    HealWoundOffhand = 41,
    Mount = 42,
    Dismount = 43,
    SwapClothings = 44,
    // Alone in its slot, it still opens a list, filled from the action's subActions.
    ChoosePortal = 45,
    UsePortal = 46,
    SetSpawnMarker = 47,
    RmvSpawnMarker = 48,
    Coloring = 49,
};

} // namespace Game
