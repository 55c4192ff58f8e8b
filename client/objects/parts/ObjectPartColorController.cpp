/*
 * Colours a sprite by the source count of its view, read as a row of dye layers. Initialize keeps
 * the sprite's own colour and listens to the count; Show then has ColorOf mix the new colour from
 * the code and that kept colour, so that one mixture never builds on the last. ResetInstance stops
 * listening and gives the colour back.
 */
#include "client/objects/parts/ObjectPartColorController.h"

#include "client/contracts/ICountable.h"
#include "client/objects/InstancedObject.h"
#include "client/objects/parts/ColorCoatUtils.h"
#include "engine/draw/SpriteRenderer.h"

using engine::Color;
using engine::SpriteRenderer;

void ObjectPartColorController::Describe(engine::Fields& fields)
{
    fields("mode", applicationMode);
    fields(NAMED(baseAlpha, alphaPerColorLayer, alphaPerBlackLayer, alphaPerWhiteLayer));
}

void ObjectPartColorController::Initialize(InstancedObject& root)
{
    auto* counted = root.As<ICountable>();
    auto* sprite = Get<SpriteRenderer>();
    if (!counted || !sprite)
        return;
    // Has to be read before the first Show, which may replace it.
    initColor = sprite->color();
    countChange = counted->partSourceVisibilityEvent.Add(this, &ObjectPartColorController::Show);
    isInitialized = true;
    Show(counted->GetCurrSourceCount());
}

void ObjectPartColorController::Show(int code)
{
    auto* sprite = Get<SpriteRenderer>();
    std::optional<Color> color = ColorOf(uint32_t(code), initColor);
    sprite->enabled(color.has_value());
    if (color)
        sprite->color(*color);
}

namespace
{

struct Mixture
{
    int hues = 0, black = 0, white = 0;
    float hue = 0;

    void Add(uint32_t code)
    {
        // Hues start at 3: code 23 gives 20 / 60, a third of the circle, which is green. BlendHues
        // gets the count from before this layer, and hues++ raises it.
        if (code == 1)
            white++;
        else if (code == 2)
            black++;
        else
            hue = ColorCoatUtils::BlendHues(float(code - 3) / 60, hue, hues++);
    }
    int count() const { return hues + black + white; }
};

} // namespace

std::optional<Color> ObjectPartColorController::ColorOf(uint32_t code, Color original) const
{
    constexpr int layers = 5;
    auto codeAt = [&](int i) { return code >> 6 * i & 63; };
    auto left = [](float share, int count) { return std::pow(1 - share, float(count)); };
    Mixture base, top;
    int i = 0;
    // Stops at the first white or at the end. 3 + (1 << 6) + (23 << 12) gives a base of hue 0 and,
    // for an overlay, a top of white and green.
    for (; i < layers && codeAt(i) > 1; i++)
        base.Add(codeAt(i));

    if (applicationMode == SpriteType::MIX_WITH_ORIGINAL_SPRITE)
    {
        if (base.count() == 0)
            return original;
        Color dye = HsvColor{base.hue, 1, float(base.hues) / float(base.count())}.ToColor();
        // The share of the original that stays: with the default shares one hue leaves 0.9 * 0.9 =
        // 0.81.
        float through = std::clamp(
            (1 - baseAlpha) * left(alphaPerColorLayer, base.hues) * left(alphaPerBlackLayer, base.black), 0.f, 1.f);
        auto mix = [&](float from, float to) { return from + through * (to - from); };
        return Color{mix(dye.r, original.r), mix(dye.g, original.g), mix(dye.b, original.b), original.a};
    }

    for (; i < layers && codeAt(i) != 0; i++)
        top.Add(codeAt(i));
    if (top.count() == 0)
        return std::nullopt;
    // The first white, with which the top begins, isn't counted. This may be 0, but the saturation
    // is divided by it only from a second white on: one hue and three whites give 1/3.
    auto lighter = float(top.hues + top.white - 1);
    HsvColor mixed{top.hue, top.hues == 0 ? 0 : top.white >= 2 ? float(top.hues) / lighter : 1, 1};
    if (top.black > 0)
        mixed.value = std::max(0.f, lighter / (lighter + float(top.black)));
    mixed.saturation = std::min(mixed.saturation, 1.f);
    float through = (1 - baseAlpha) * left(alphaPerColorLayer, top.hues) * left(alphaPerBlackLayer, top.black) *
                    left(alphaPerWhiteLayer, top.white - 1);
    return mixed.ToColor().WithAlpha(std::clamp(1 - through, 0.f, 1.f));
}

void ObjectPartColorController::ResetInstance()
{
    countChange.Disconnect();
    // Only after Initialize does initColor hold the sprite's colour. An overlay may have been
    // hidden, so the sprite is enabled again.
    if (auto* sprite = isInitialized ? Get<SpriteRenderer>() : nullptr)
    {
        sprite->color(initColor);
        sprite->enabled(true);
    }
    isInitialized = false;
}
