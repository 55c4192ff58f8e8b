/*
 * Turns a colour sequence into an opaque base coat and a top coat with its own alpha.
 * CalculateColorCoats sorts the codes into two Layers, which keep a running mean of the colours
 * and count black and white apart. BaseCoat and TopCoat make brightness and cover from these
 * counts, with the shares and the palette of one ColorCodeMap.
 */
#include "client/objects/parts/ColorCoatUtils.h"

#include "engine/content/Resources.h"
#include "engine/content/Templates.h"

using engine::Color;

void ColorCodeMap::Describe(engine::Fields& fields)
{
    fields("color", colors);
    fields(NAMED(alphaBase, alphaPerColorLayer, alphaPerBlackLayer, alphaPerWhiteLayer));
}

const ColorCodeMap& ColorCoatUtils::map()
{
    // Read at the first call and kept, so the resources must be there by then. Without the record
    // the default shares hold and the palette is empty: every code from 3 on is then clear.
    static const ColorCodeMap map = []
    {
        ColorCodeMap map;
        if (engine::Resources::Current().Find("ColorCodeMap"))
            engine::Templates::Current().ReadRecord("ColorCodeMap", map);
        return map;
    }();
    return map;
}

Color ColorCoatUtils::GetColorFromCode(EColorCode code)
{
    if (code == EColorCode::white)
        return Color::white;
    if (code == EColorCode::black)
        return Color::black;
    // Code 3 has index 0. For none the subtraction wraps round to a huge number, which the next
    // line rules out.
    size_t index = size_t(code) - size_t(EColorCode::color_1);
    return code != EColorCode::none && index < map().colors.size() ? map().colors[index] : Color::clear;
}

float ColorCoatUtils::BlendHues(float newHue, float oldHue, int hueCount)
{
    if (hueCount == 0)
        return newHue;
    // Hues lie on a circle, so the new one is moved by a whole turn if that brings it nearer. With
    // an old hue of 0.9, a new one of 0.2 and a count of 1, 0.2 becomes 1.2, the mean 1.05 and the
    // result 0.05.
    if (newHue - oldHue > 0.5f)
        newHue -= 1;
    else if (oldHue - newHue > 0.5f)
        newHue += 1;
    float mean = (float(hueCount) * oldHue + newHue) / float(hueCount + 1);
    return mean > 1 ? mean - 1 : mean < 0 ? mean + 1 : mean;
}

namespace
{

struct Layers
{
    int colors = 0, black = 0, white = 0;
    // The value of 1 matters only while no colour is added: whites alone then give a white top
    // coat.
    HsvColor mean{0, 0, 1};

    void Add(EColorCode code)
    {
        if (code == EColorCode::white)
            white++;
        else if (code == EColorCode::black)
            black++;
        else
        {
            HsvColor added = HsvColor::Of(ColorCoatUtils::GetColorFromCode(code));
            auto blend = [&](float old, float value) { return (old * float(colors) + value) / float(colors + 1); };
            mean.hue = ColorCoatUtils::BlendHues(added.hue, mean.hue, colors);
            mean.saturation = blend(mean.saturation, added.saturation);
            mean.value = blend(mean.value, added.value);
            // Raised last, because the means above weigh the old colour by the count without this
            // layer.
            colors++;
        }
    }
    int count() const { return colors + black + white; }
};

// The share that still shows through: two layers that cover 0.2 each leave 0.8 * 0.8 = 0.64.
float Left(float share, int layers) { return std::pow(1 - share, float(layers)); }

Color BaseCoat(const Layers& layers, const ColorCodeMap& map)
{
    if (layers.count() == 0)
        return Color::white;
    HsvColor mixed = layers.mean;
    mixed.value *= float(layers.colors) / float(layers.count());
    Color color = mixed.ToColor();
    float light = std::clamp(
        (1 - map.alphaBase) * Left(map.alphaPerColorLayer, layers.colors) * Left(map.alphaPerBlackLayer, layers.black),
        0.f, 1.f);
    // Thin cover lifts each channel towards white. With the default shares one colour layer leaves
    // a light of 0.9 * 0.9 = 0.81, so a channel of 0 becomes 0.81.
    auto lighten = [&](float part) { return part + (1 - part) * light; };
    return {lighten(color.r), lighten(color.g), lighten(color.b), 1};
}

Color TopCoat(const Layers& layers, const ColorCodeMap& map)
{
    if (layers.count() == 0)
        return Color::clear;
    auto all = float(layers.count());
    HsvColor mixed = layers.mean;
    // The 1 stands for the first white, which doesn't pale the colour. One colour and three whites
    // keep 2/4 of the saturation.
    mixed.saturation *= float(layers.colors + layers.black + 1) / all;
    mixed.saturation = std::min(mixed.saturation, 1.f);
    mixed.value *= float(layers.colors + layers.white) / all;
    // A top coat with layers begins with a white, so the last exponent is never negative.
    float through = (1 - map.alphaBase / 2) * Left(map.alphaPerColorLayer / 2, layers.colors) *
                    Left(map.alphaPerBlackLayer, layers.black) * Left(map.alphaPerWhiteLayer, layers.white - 1);
    return mixed.ToColor().WithAlpha(std::clamp(1 - through, 0.f, 1.f));
}

} // namespace

ColorCoatUtils::Coats ColorCoatUtils::CalculateColorCoats(uint32_t colorSequence)
{
    if (colorSequence == 0)
        return {Color::white, Color::clear};
    auto codeAt = [&](int i) { return EColorCode(colorSequence >> 4 * i & 15); };
    Layers base, top;
    int i = 0;
    for (; i < 8 && codeAt(i) > EColorCode::white; i++)
        base.Add(codeAt(i));
    // Goes on at the white that ended the base; an empty code ends both. 0x413 holds 3, 1, 4: the
    // base gets 3, the top the white and 4.
    for (; i < 8 && codeAt(i) != EColorCode::none; i++)
        top.Add(codeAt(i));
    return {BaseCoat(base, map()), TopCoat(top, map())};
}

HsvColor HsvColor::Of(Color color)
{
    float largest = std::max({color.r, color.g, color.b}), range = largest - std::min({color.r, color.g, color.b});
    HsvColor result{0, largest > 0 ? range / largest : 0, largest};
    if (range <= 0)
        return result;
    if (largest == color.r)
        result.hue = (color.g - color.b) / range / 6;
    else if (largest == color.g)
        result.hue = ((color.b - color.r) / range + 2) / 6;
    else
        result.hue = ((color.r - color.g) / range + 4) / 6;
    // Only the case of red can fall below 0: (1, 0, 0.5) gives -1/12, which becomes 11/12.
    if (result.hue < 0)
        result.hue += 1;
    return result;
}

Color HsvColor::ToColor() const
{
    auto part = [&](float shift)
    {
        float k = std::fmod(shift + hue * 6, 6.f);
        return value * (1 - saturation * std::clamp(std::min(k, 4 - k), 0.f, 1.f));
    };
    return {part(5), part(3), part(1), 1};
}
