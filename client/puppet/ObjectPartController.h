#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/pool/Pool.h"
#include "engine/scene/SceneObject.h"

// One sprite of a body or thing. Who poses the body can shift it and draw it earlier or later than its template says.
//     <ObjectPartController behindPlayer="true"/>   the far half of something that people stand in
//     <ObjectPartController stationary="true"/>     stays on the tile while the rest still slides there
//     <ObjectPartController additive="true"/>       light: it brightens what is behind it
class ObjectPartController : public engine::Component, public virtual engine::IResetable
{
public:
    bool spriteBehindPlayer = false, stationary = false, spriteAdditiveBlend = false;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnStart() override;

    bool hide() const { return !object().active(); }
    void hide(bool value) { object().active(!value); }
    engine::SpriteRenderer* renderer() const { return picture.get(); }

    int originalSortingOrder() const { return ownOrder; }
    int sortingOrderOffset() const { return picture->sortingOrder() - ownOrder; }
    void sortingOrderOffset(int value) { picture->sortingOrder(int16_t(ownOrder + value)); }

    engine::Vector2 localPosOffset() const { return engine::Vector2(object().position()) - ownPlace; }
    engine::Vector2 originalPosition() const { return ownPlace; }
    void localPosOffset(engine::Vector2 value) { object().position(engine::Vector3(ownPlace + value, 0)); }

    void ResetInstance() override;

private:
    engine::Ref<engine::SpriteRenderer> picture;
    int ownOrder = 0;
    engine::Vector2 ownPlace{0, 0};
};
