/*
 * Switches two lists of parts against each other: one is on when the mode equals the place given
 * to the constructor, the other in every other mode. Empty references are passed over.
 */
#include "client/objects/parts/PlaceVisController.h"

#include "client/objects/InstancedObject.h"

void PlaceVisController::Initialize(InstancedObject& root)
{
    isInitialized = true;
    Listen(root.onVisModeChanged, [this](InstancedObject&, VisualisationMode mode) { Show(mode); });
    // Until a mode is told, the thing counts as lying on the ground.
    Show(VisualisationMode::GROUND);
}

void PlaceVisController::Show(VisualisationMode mode)
{
    for (auto& part : there)
        if (part)
            part->active(mode == place);
    for (auto& part : elsewhere)
        if (part)
            part->active(mode != place);
}
