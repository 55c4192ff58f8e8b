/*
 * Activates one of several weighted variants whenever the view changes to GROUND. The choice
 * depends on the view's whole coordinates and the offset alone, so nothing has to be stored for
 * it.
 */
#include "client/objects/parts/LocalVariantController.h"

#include "client/objects/InstancedObject.h"
#include "client/objects/parts/RandomUtils.h"

void LocalVariantController::WeightedVariant::Describe(engine::Fields& fields)
{
    fields("look", variant);
    fields(NAMED(weight));
}

void LocalVariantController::Describe(engine::Fields& fields)
{
    fields("variant", variants);
    fields(NAMED(offset));
}

void LocalVariantController::Initialize(InstancedObject& root)
{
    isInitialized = true;
    Listen(root.onVisModeChanged,
        [this](InstancedObject& view, VisualisationMode mode)
        {
            if (mode == VisualisationMode::GROUND)
                Update(view);
        });
}

size_t LocalVariantController::Choose(std::span<const WeightedVariant> variants, float random)
{
    float sum = 0;
    for (const WeightedVariant& variant : variants)
        sum += variant.weight;
    // Weights of 1 and 3 with a random number of 0.5 give a place of 2; less 1 it is still not
    // below 0, so the second is chosen. The last one needs no check, which also catches rounding.
    // The list must not be empty.
    float place = random * sum;
    for (size_t i = 0; i + 1 < variants.size(); i++)
        if ((place -= variants[i].weight) < 0)
            return i;
    return variants.size() - 1;
}

void LocalVariantController::Update(const InstancedObject& view)
{
    if (variants.empty())
        return;
    engine::Vector3 at = view.position();
    size_t chosen = Choose(variants, RandomUtils::uniformRand(int(at.x), int(at.z), offset));
    // A variant without an object can be chosen too: then all the others are hidden and nothing is
    // shown.
    for (size_t i = 0; i < variants.size(); i++)
        if (variants[i].variant)
            variants[i].variant->active(i == chosen);
}
