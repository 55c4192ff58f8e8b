/*
 * Chooses which child visual stands for a given set of joined neighbours. Each UpdateVisual
 * derives its choice from the flags and its described fields alone, then hands it to ShowOnly
 * together with all the candidates. The same flags therefore give the same picture, however often
 * they come.
 */
#include "client/puppet/ExpansionSwitches.h"

using enum ENeighbourGrid;

void ExpansionSwitch::ShowOnly(
    const engine::Ref<engine::SceneObject>& shown, std::initializer_list<const engine::Ref<engine::SceneObject>*> all)
{
    // Empty references are skipped, and if the shown one is empty, the others all go off.
    for (auto* visual : all)
        if (*visual)
            (*visual)->active(*visual == shown);
}

void ObjectSwitchSideController::Describe(engine::Fields& fields)
{
    fields(NAMED(side));
    fields.Optional("small", smallVisual);
    fields.Optional("extended", extendedVisual);
}

void ObjectSwitchSideController::UpdateVisual(ENeighbourGrid neighbours)
{
    ShowOnly(Has(neighbours, side) ? extendedVisual : smallVisual, {&smallVisual, &extendedVisual});
}

void ObjectSwitchCornerController::Describe(engine::Fields& fields)
{
    fields("north", isNorth);
    fields("east", isEast);
    fields("small", smallVisual);
    fields("side", extendedSideVisual);
    fields("pole", extendedPoleVisual);
    fields("inner", cornerVisual);
    fields("extended", extendedVisual);
}

void ObjectSwitchCornerController::UpdateVisual(ENeighbourGrid neighbours)
{
    ENeighbourGrid corner = isNorth ? (isEast ? NorthEast : NorthWest) : (isEast ? SouthEast : SouthWest);
    bool pole = Has(neighbours, isNorth ? North : South), side = Has(neighbours, isEast ? East : West);
    // The diagonal counts only when both sides are joined. For the north-east corner, North and
    // East give cornerVisual, NorthEast added to them gives extendedVisual, and NorthEast alone
    // leaves smallVisual.
    const auto& shown = pole && side ? (Has(neighbours, corner) ? extendedVisual : cornerVisual)
                        : pole       ? extendedPoleVisual
                        : side       ? extendedSideVisual
                                     : smallVisual;
    ShowOnly(shown, {&smallVisual, &extendedSideVisual, &extendedPoleVisual, &cornerVisual, &extendedVisual});
}
