/*
 * Switches on the mask that fits the current contents and switches the others off.
 */
#include "client/objects/containers/VolumeVisualMaskController.h"

void VolumeVisualMaskController::Describe(engine::Fields& fields)
{
    fields(NAMED(maskMode));
    fields("fullLiquid", fullLiquidMask);
    fields("halfLiquid", halfLiquidMask);
    fields("grain", grainSpaceMask);
}

void VolumeVisualMaskController::OnStart() { object().position(object().position() + engine::Vector3(0, 0, -0.02f)); }

void VolumeVisualMaskController::ActivateLiquidType(bool full) { Show((full ? fullLiquidMask : halfLiquidMask).get()); }
void VolumeVisualMaskController::ActivateGrainType() { Show(grainSpaceMask.get()); }
void VolumeVisualMaskController::ActivateItemType() { Show(nullptr); }

void VolumeVisualMaskController::Show(const engine::SceneObject* shown)
{
    // Masks that aren't set are skipped. A null argument matches none of those that are set, so
    // Show(nullptr) hides them all, as things need no mask.
    for (auto& mask : {fullLiquidMask, halfLiquidMask, grainSpaceMask})
        if (mask)
            mask->active(mask == shown);
}
