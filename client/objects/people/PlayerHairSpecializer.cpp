#include "client/objects/people/PlayerHairSpecializer.h"

#include "engine/draw/SpriteRenderer.h"

void PlayerHairSpecializer::Variant::Describe(engine::Fields& fields)
{
    fields("hair", hair);
    fields("back", back);
}

void PlayerHairSpecializer::Describe(engine::Fields& fields)
{
    fields("variant", variants);
    fields("hair", hair);
    fields("back", back);
}

static void Show(const engine::Ref<engine::SceneObject>& bone, const std::string& name)
{
    if (auto* sprite = bone ? bone->Get<engine::SpriteRenderer>() : nullptr)
        sprite->sprite(name.empty() ? engine::Sprite() : engine::Sprite::Find(name));
}

void PlayerHairSpecializer::SetHair(int code)
{
    if (code < 0 || code >= int(variants.size()))
        return;
    Show(hair, variants[size_t(code)].hair);
    Show(back, variants[size_t(code)].back);
}
