#pragma once

#include "client/interaction/selection/SelectionController.h"

// Lies on the tile that is selected, where it is bare.
class TileMark : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override { fields(NAMED(device)); }
    void OnCreate() override;

private:
    void OnSelectionChanged(ISelectableObject* selected);

    engine::Ref<SelectionController> device;
};
