#pragma once

#include "engine/base/Standard.h"

namespace Data::Actions
{

// The kinds of actions.
enum class UserAction : uint8_t
{
    None,
    Tool,
    Merge,
    Collect,
    Harvest,
    PartialCollect,
    PartialHarvest,
    HeatUp,
    DepositHeldHeatSource,
    BiomeFetch,
    BiomeUse,
    BiomeUseAsPour,
    Holder, // never performed: the hint book shows by it what a holder holds
    HintOnlyTime,
    HintOnlyVolume,
    Hunting,
    PutInOrganizer,
    HintOnlyCollect,
    Convert,
    AnimalHint,
    Feed,
    ForceSplit,
    ColorObject,
};

std::string_view ToText(UserAction action);

// Whether the menu offers the kind for what the hands hold and a target.
bool IsCreateAction(UserAction action);

} // namespace Data::Actions
