/*
 * Attaches views to a row's parent object, lets them go again and spaces them between the row's
 * two ends. Positions aren't kept up by Add, so updateContainedPositions has to run once the row
 * is filled.
 */
#include "client/objects/containers/ContainerRowController.h"

#include "client/objects/InstancedObject.h"
#include "client/objects/Placing.h"

void ContainerRowController::Describe(engine::Fields& fields)
{
    fields(NAMED(weight, start, end, contained, itemVisMode, onlyForWearable));
    fields("sortingOrder", sortingOrderOverride);
}

void ContainerRowController::Add(InstancedObject& item)
{
    if (!contained || item.object().parent() == contained.get())
        return;
    AttachTo(item.object(), *contained);
    item.visualisationMode(itemVisMode);
}

void ContainerRowController::Clear()
{
    if (!contained)
        return;
    // The look is reset while the views are still children, because after detaching this loop
    // wouldn't find them.
    for (auto& child : contained->children())
        if (auto* item = child->Get<InstancedObject>())
            item->visualisationMode(VisualisationMode::GROUND);
    DetachChildren(*contained);
}

void ContainerRowController::updateContainedPositions()
{
    if (!contained || !start || !end || contained->children().empty())
        return;
    engine::Vector3 from = start->worldPosition();
    engine::Vector3 step = (end->worldPosition() - from) / float(contained->children().size());
    // Half a step in centres each thing in its share: two things between 0 and 4 stand at 1 and 3.
    float place = 0.5f;
    for (auto& child : contained->children())
        child->worldPosition(from + step * place++);
}
