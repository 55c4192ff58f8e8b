#pragma once

#include "client/map/view/GroundTile.h"

// A tile with water over its ground.
class WaterTile final : public GroundTile
{
public:
    void Describe(engine::Fields& fields) override;
    void OnEnable() override;

    engine::MeshRenderer* waterRenderer() const override { return water.get(); }

    engine::Ref<engine::MeshRenderer> water;
    static inline std::shared_ptr<const engine::Mesh> defaultMesh; // of the surface, in the chosen quality
};
