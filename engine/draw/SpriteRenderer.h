#pragma once

#include "engine/draw/DrawPass.h"
#include "engine/draw/Sprite.h"

namespace engine
{

enum class SpriteFill
{
    Natural, // at the sprite's own size
    Sliced,  // over `size`, its border unstretched
    Tiled    // over `size`, repeated
};

// Shows a sprite upright in its object's x-y plane, the sprite's pivot at the object's place.
class SpriteRenderer final : public Renderer
{
public:
    void Describe(Fields& fields) override;
    Box Place() override;
    void Draw(DrawPass& pass) override;

    const Sprite& sprite() const { return shown; }
    void sprite(const Sprite& value) { Set(shown, value); }
    Color color() const { return tint; }
    void color(Color value) { Set(tint, value); }
    bool flipX() const { return mirroredX; }
    void flipX(bool value) { Set(mirroredX, value); }
    bool flipY() const { return mirroredY; }
    void flipY(bool value) { Set(mirroredY, value); }
    SpriteFill fill() const { return fillMode; }
    void fill(SpriteFill value) { Set(fillMode, value); }
    Vector2 size() const { return fillMode == SpriteFill::Natural && shown ? shown.size() : filledSize; }
    void size(Vector2 value) { Set(filledSize, value); }
    const std::shared_ptr<const Material>& material() const { return look; } // none: plain
    void material(std::shared_ptr<const Material> value) { Set(look, value); }

private:
    Sprite shown;
    Color tint;
    bool mirroredX = false, mirroredY = false;
    SpriteFill fillMode = SpriteFill::Natural;
    Vector2 filledSize{1, 1};
    std::shared_ptr<const Material> look;

    SpriteQuad quad;                // the usual one, kept at hand
    std::vector<SpriteQuad> pieces; // of a sprite that fills a size
};

// Cuts a sprite that fills a rectangle into quads: `add(place, uv)`, the place in units with the pivot at 0, 0.
void FillWithSprite(const Sprite& sprite, SpriteFill fill, Vector2 size,
    const std::function<void(const Rectangle& place, const Rectangle& uv)>& add);

} // namespace engine
