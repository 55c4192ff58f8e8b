/*
 * Colours the marked skin and eye sprites of a body. SetColors keeps the normal colours and
 * SetBodyHeat keeps the heat; both send the skin through SkinAt, so a change of one doesn't lose
 * the other.
 */
#include "client/objects/people/PlayerRigSpecializer.h"

#include "client/objects/parts/ColorCoatUtils.h"
#include "engine/draw/SpriteRenderer.h"

using engine::Color;
using engine::SpriteRenderer;

void PlayerRigSpecializer::Describe(engine::Fields& fields)
{
    fields("skin", color);
    fields("eyes", eyeColor);
}

template <typename Marker>
static void Tint(const engine::SceneObject& rig, Color value)
{
    // Sprites that are switched off are tinted too, so they have the right colour once they are
    // shown.
    rig.ForEach<Marker>(engine::Inactive::Include,
        [&](Marker& marker)
        {
            if (auto* sprite = marker.template Get<SpriteRenderer>())
                sprite->color(value);
        });
}

void PlayerRigSpecializer::OnCreate() { SetColors(color, eyeColor); }

void PlayerRigSpecializer::SetColors(Color skin, Color eyes)
{
    color = skin;
    eyeColor = eyes;
    ColorSkin(SkinAt(shownHeat, color));
    Tint<PlayerEyeController>(object(), eyeColor);
}

void PlayerRigSpecializer::ColorSkin(Color value) { Tint<PlayerSkinController>(object(), value); }

void PlayerRigSpecializer::SetBodyHeat(int heat)
{
    if (std::exchange(shownHeat, heat) != heat)
        ColorSkin(SkinAt(heat, color));
}

Color PlayerRigSpecializer::SkinAt(int heat, Color normal)
{
    constexpr int bearable = 20;
    constexpr float range = 80, cold = 0.5861111f, hot = 0;
    // Up to 20 either way the skin stays normal, and from 100 on it has the extreme colour. A heat
    // of -60 gives (60 - 20) / 80 = 0.5, half way to the cold one.
    float share = std::clamp(float(std::abs(heat) - bearable) / range, 0.f, 1.f);
    HsvColor tint = HsvColor::Of(normal);
    tint.hue = heat < 0 ? cold : hot;
    Color extreme = tint.ToColor();
    auto mix = [&](float from, float to) { return from + share * (to - from); };
    return {mix(normal.r, extreme.r), mix(normal.g, extreme.g), mix(normal.b, extreme.b), mix(normal.a, extreme.a)};
}
