/*
 * Names the settings' fields for whatever reads or writes them through engine::Fields.
 */
#include "client/workshop/island/HeightMapSettings.h"

void HeightMapSettings::Describe(engine::Fields& fields)
{
    fields(NAMED(size, space, noiseSettings, useFalloff, falloffType, falloffCurve, heightMultiplier, heightCurve));
}
