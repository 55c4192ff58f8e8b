/*
 * Gives each kind of action its text by position in an array, and sorts the kinds into those that
 * count as create actions and those that don't.
 */
#include "client/core/actions/UserAction.h"

namespace Data::Actions
{

std::string_view ToText(UserAction action)
{
    // The value of the enum is the index, from None at 0 to ColorObject at 22, so the order must
    // match the enum's exactly.
    constexpr std::array<std::string_view, 23> names{"None", "Tool", "Merge", "Collect", "Harvest", "PartialCollect",
        "PartialHarvest", "HeatUp", "DepositHeldHeatSource", "BiomeFetch", "BiomeUse", "BiomeUseAsPour", "Holder",
        "HintOnlyTime", "HintOnlyVolume", "Hunting", "PutInOrganizer", "HintOnlyCollect", "Convert", "AnimalHint",
        "Feed", "ForceSplit", "ColorObject"};
    // A value of 23 or more throws std::out_of_range instead of reading past the array.
    return names.at(size_t(action));
}

bool IsCreateAction(UserAction action)
{
    switch (action)
    {
        case UserAction::Tool:
        case UserAction::Merge:
        case UserAction::HeatUp:
        case UserAction::DepositHeldHeatSource:
        case UserAction::BiomeUse:
        case UserAction::BiomeUseAsPour:
        case UserAction::Hunting:
        case UserAction::Convert:
        case UserAction::Feed:
        case UserAction::ForceSplit:
        case UserAction::ColorObject: return true;
        // A new kind counts as no create action until it is listed above.
        default: return false;
    }
}

} // namespace Data::Actions
