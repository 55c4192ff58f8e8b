#pragma once

#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Component.h"

// The drawn ground of one tile of the world.
class GroundTile : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    engine::Ref<engine::MeshRenderer> biomeRenderer; // of the ground; the first one below when the template names none
    virtual engine::MeshRenderer* waterRenderer() const { return nullptr; }

    static constexpr int mixedBiomes = std::numeric_limits<int>::max();
    int frameId = 0; // the viewer's pass that last wanted this tile
    int biomeId = 0;
    bool hasUnknown = false; // some of the ground wasn't known when it was built
    int kind = 0;            // which of the creator's templates it was copied from
};
