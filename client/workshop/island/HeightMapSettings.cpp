#include "client/workshop/island/HeightMapSettings.h"

void HeightMapSettings::Describe(engine::Fields& fields)
{
    fields("size", size);
    fields("space", space);
    fields("noiseSettings", noiseSettings);
    fields("useFalloff", useFalloff);
    fields("falloffType", falloffType);
    fields("falloffCurve", falloffCurve);
    fields("heightMultiplier", heightMultiplier);
    fields("heightCurve", heightCurve);
}
