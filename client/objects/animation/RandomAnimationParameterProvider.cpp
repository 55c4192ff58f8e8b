/*
 * Draws a separate random value between the two limits of each listed parameter and hands it to
 * the animator; Describe offers this as an operation that can be called by name.
 */
#include "client/objects/animation/RandomAnimationParameterProvider.h"

#include "client/objects/animation/RandomBetween.h"

void RandomAnimationParameterProvider::Describe(engine::Fields& fields)
{
    fields("value", values);
    fields.Operation("ApplyRandomParameters", &RandomAnimationParameterProvider::ApplyRandomParameters);
}

void RandomAnimationParameterProvider::ApplyRandomParameters()
{
    if (auto* animator = Get<engine::Animator>())
        for (const Parameter& value : values)
            animator->SetFloat(value.name, RandomBetween(value.rangeLow, value.rangeHigh));
}
