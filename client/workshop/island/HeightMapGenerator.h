#pragma once

#include "client/workshop/island/HeightMapSettings.h"

struct FalloffGenerator
{
    using Type = HeightMapSettings::FalloffType;

    // How much is taken from each place: nothing in the middle, all at the sides.
    static HeightMap GenerateFalloffMap(int size, Type type, const engine::Curve& falloffCurve);
    static float Evaluate(float value); // rises from 0 to 1, late and steeply
};

struct HeightMapGenerator
{
    static HeightMap GenerateHeightMap(
        int width, int height, const HeightMapSettings& settings, engine::Vector2 sampleCentre);
};
