#pragma once

#include "engine/draw/Renderer.h"

// Shows how full a container is: masks cut the picture of its liquid or grain.
class VolumeVisualMaskController : public engine::Component
{
public:
    engine::MaskInteraction maskMode = engine::MaskInteraction::VisibleInside; // of what is in the container
    engine::Ref<engine::SceneObject> fullLiquidMask, halfLiquidMask, grainSpaceMask;

    void Describe(engine::Fields& fields) override;
    void OnStart() override;

    void ActivateLiquidType(bool full);
    void ActivateGrainType();
    void ActivateItemType();

private:
    void Show(const engine::SceneObject* mask);
};
