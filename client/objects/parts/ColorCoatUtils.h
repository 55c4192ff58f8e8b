#pragma once

#include "engine/base/Math.h"

namespace engine
{
class Fields;
}

// The colours that players dye things with, and how thickly each layer covers: content/ColorCodeMap.xml.
struct ColorCodeMap
{
    std::vector<engine::Color> colors; // of the codes from 3 on
    float alphaBase = 0.1f;
    float alphaPerColorLayer = 0.1f;
    float alphaPerBlackLayer = 0.2f;
    float alphaPerWhiteLayer = 0.2f;

    void Describe(engine::Fields& fields);
};

enum class EColorCode : uint8_t
{
    none,
    white,
    black,
    color_1,
};

// Mixes the layers of colour on an object. A colour sequence holds eight codes of four bits, the first lowest. What
// comes before the first white dyes the thing itself, the rest lies on it.
struct ColorCoatUtils
{
    struct Coats
    {
        engine::Color baseCoat, topCoat;
    };
    static Coats CalculateColorCoats(uint32_t colorSequence);

    static engine::Color GetColorFromCode(EColorCode code);
    // The mean of so many hues and a new one, the short way round. Hues go from 0 to 1.
    static float BlendHues(float newHue, float oldHue, int hueCount);
    static const ColorCodeMap& map();
};

struct HsvColor
{
    float hue = 0, saturation = 0, value = 0;

    static HsvColor Of(engine::Color color);
    engine::Color ToColor() const;
};
