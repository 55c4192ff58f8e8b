/*
 * Gives a body one of its variants: SetHair changes the sprites of the hair bones, tints them, and
 * hands the colours of skin and eyes to the PlayerRigSpecializer of the same object.
 */
#include "client/objects/people/PlayerHairSpecializer.h"

#include "engine/draw/SpriteRenderer.h"

void PlayerHairSpecializer::Variant::Describe(engine::Fields& fields)
{
    fields(NAMED(hair, underHat, back, color, skin, eyes));
}

void PlayerHairSpecializer::Describe(engine::Fields& fields) { fields("variant", variants); }

void PlayerHairSpecializer::SetHair(int code, bool withHat)
{
    if (code < 0 || code >= int(variants.size()))
        return;
    const Variant& variant = variants[size_t(code)];
    auto bone = [this](std::string_view name)
    {
        engine::SceneObject* found = object().FindDeep(name);
        return found ? found->Get<engine::SpriteRenderer>() : nullptr;
    };
    if (auto* hair = bone("hair"))
        hair->sprite(withHat && variant.underHat ? variant.underHat : variant.hair);
    // Set even when the variant has no back, so that the one of an earlier variant disappears.
    if (auto* back = bone("hair_back"))
        back->sprite(variant.back);
    // Brows and beard keep their sprites and only take the colour.
    for (std::string_view tinted : {"hair", "hair_back", "brows", "beard"})
        if (auto* sprite = bone(tinted))
            sprite->color(variant.color);
    if (auto* body = Get<PlayerRigSpecializer>())
        body->SetColors(variant.skin, variant.eyes);
}
