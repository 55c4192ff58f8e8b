/*
 * Readies one sprite so that others can hide, shift or reorder it. OnCreate records the order and
 * place of the template, from which the offsets are counted. OnStart may then pass the drawing on
 * to a renderer of the view, and ResetInstance undoes hiding and both offsets.
 */
#include "client/puppet/ObjectPartController.h"

#include "client/puppet/DeprecatedObjectController.h"
#include "engine/draw/SpriteShader.h"

void ObjectPartController::Describe(engine::Fields& fields)
{
    fields("behindPlayer", spriteBehindPlayer);
    fields(NAMED(stationary));
    fields("additive", spriteAdditiveBlend);
}

static const std::shared_ptr<const engine::Material>& Light()
{
    // Made at the first call and shared by the additive parts from then on.
    static const std::shared_ptr<const engine::Material> light = []
    {
        auto made = std::make_shared<engine::Material>();
        made->name = "Light";
        made->shader = std::make_shared<engine::SpriteShader>(
            "light", "vec4 Paint(vec2 uv, vec4 color) { return Texel(uv) * color; }");
        made->state.blend = engine::Blend::Add;
        return made;
    }();
    return light;
}

void ObjectPartController::OnCreate()
{
    picture = Get<engine::SpriteRenderer>();
    if (!picture)
        throw std::logic_error(object().name + " is a part without a picture");
    // Order and place have to be read before anybody sets an offset, or they would contain it.
    ownOrder = picture->sortingOrder();
    ownPlace = engine::Vector2(object().position());
    if (spriteAdditiveBlend)
        picture->material(Light());
}

void ObjectPartController::OnStart()
{
    auto* view = spriteBehindPlayer ? object().GetInParents<DeprecatedObjectController>() : nullptr;
    if (!view)
        return;
    // The proxy copies the look as it is now, including the Light material that OnCreate may have
    // set.
    engine::SpriteRenderer& proxy = view->GetBehindPlayerRenderer(*this);
    proxy.sprite(picture->sprite());
    proxy.color(picture->color());
    proxy.material(picture->material());
    proxy.sortingOrder(picture->sortingOrder());
    proxy.maskInteraction(picture->maskInteraction());
    picture->enabled(false);
    // From here on the sorting offset acts on the proxy, while the part's own renderer stays off,
    // so it doesn't draw the sprite a second time.
    picture = &proxy;
}

void ObjectPartController::ResetInstance()
{
    hide(false);
    sortingOrderOffset(0);
    localPosOffset({0, 0});
}
