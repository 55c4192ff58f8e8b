#pragma once

#include "client/objects/IInitializable.h"
#include "engine/scene/SceneObject.h"

// Shows one of several looks, always the same one on the same tile.
class LocalVariantController : public engine::Component, public virtual IInitializable
{
public:
    struct WeightedVariant
    {
        engine::Ref<engine::SceneObject> variant;
        float weight = 1;
        void Describe(engine::Fields& fields);
    };
    std::vector<WeightedVariant> variants;
    float offset = 0; // another one chooses otherwise

    void Describe(engine::Fields& fields) override;
    bool initialized() const override { return isInitialized; }
    void Initialize(InstancedObject& root) override;

    static size_t Choose(std::span<const WeightedVariant> variants, float random); // random: from 0 up to 1

private:
    void Update(const InstancedObject& view);

    bool isInitialized = false;
};
