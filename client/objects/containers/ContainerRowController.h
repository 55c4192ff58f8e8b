#pragma once

#include "client/contracts/VisualisationMode.h"
#include "client/core/definitions/WearMode.h"
#include "engine/scene/Component.h"

class InstancedObject;

// Marks a row of places in the template of a container. What lies in it is spread evenly between its two ends.
class ContainerRowController : public engine::Component
{
public:
    float weight = 1; // its share of the things that go by weight
    engine::Ref<engine::SceneObject> start, end;
    engine::Ref<engine::SceneObject> contained; // the parent of what lies in the row
    VisualisationMode itemVisMode = VisualisationMode::CONTAINER;
    Data::WearMode onlyForWearable = Data::WearMode::NONE; // any other: kept for clothes of that kind
    int sortingOrderOverride = 0;
    int targetChildCount = 0; // while things are dealt out

    void Describe(engine::Fields& fields) override;

    void Add(InstancedObject& item);
    void Clear();
    void updateContainedPositions();
};
