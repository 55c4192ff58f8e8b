#pragma once

#include "client/workshop/island/Noise.h"
#include "engine/motion/Curve.h"

// How an island is to be: content/workshop holds one for each that somebody liked.
struct HeightMapSettings
{
    enum class FalloffType
    {
        Square,
        Circle
    };

    int size = 100; // of the square map's side
    int space = 5;  // what lies at least between two cells' middles
    Noise::Settings noiseSettings;
    bool useFalloff = false; // lowers the land towards the sides of the map
    FalloffType falloffType = FalloffType::Square;
    engine::Curve falloffCurve; // for a circle: by the distance from the middle, 0 to 1
    float heightMultiplier = 0;
    engine::Curve heightCurve; // by the height that the noise gives, 0 to 1
    void Describe(engine::Fields& fields);
};
