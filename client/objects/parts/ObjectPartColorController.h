#pragma once

#include "client/objects/IInitializable.h"
#include "engine/base/Math.h"
#include "engine/pool/Pool.h"
#include "engine/scene/SceneObject.h"

// Colours its sprite by the number of uses of the thing, which for some things stands for a mixture: five codes of six
// bits, the lowest first: 0 ends it, 1 is white, 2 black, and from 3 on come sixty hues.
class ObjectPartColorController : public engine::Component,
                                  public virtual IInitializable,
                                  public virtual engine::IResetable
{
public:
    enum class SpriteType
    {
        MIX_WITH_ORIGINAL_SPRITE, // the layers before the first white dye the sprite
        OVERLAY_SPRITE            // the others lie on it; without any it is hidden
    };
    SpriteType applicationMode = SpriteType::MIX_WITH_ORIGINAL_SPRITE;
    float baseAlpha = 0.1f, alphaPerColorLayer = 0.1f, alphaPerBlackLayer = 0.2f, alphaPerWhiteLayer = 0.2f;

    void Describe(engine::Fields& fields) override;
    bool initialized() const override { return isInitialized; }
    void Initialize(InstancedObject& root) override; // only against a view that counts
    void ResetInstance() override;

    // None: the sprite isn't shown.
    std::optional<engine::Color> ColorOf(uint32_t code, engine::Color original) const;

private:
    void Show(int code);

    engine::Connection countChange;
    engine::Color initColor;
    bool isInitialized = false;
};
