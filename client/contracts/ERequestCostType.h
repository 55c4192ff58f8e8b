#pragma once

// With what the player pays for a favour.
enum class ERequestCostType
{
    SoulPoint,
    AdWatched,
    TimeWaited
};
