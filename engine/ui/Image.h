#pragma once

#include "engine/draw/Sprite.h"
#include "engine/ui/Graphic.h"

namespace engine
{

enum class FillDirection
{
    Right, // from the left edge, as bars grow
    Left,
    Up,
    Down,
    Clockwise, // from the top, as a clock's hand sweeps
    Counterclockwise
};

// A picture, or a plain coloured rectangle without one. A sprite with a border is stretched between its corners,
// unless `slice` is off.
//     <Image sprite="ui/bar_fill" fill="0.6"/>
class Image : public Graphic
{
public:
    void Describe(Fields& fields) override;

    const Sprite& sprite() const { return ownSprite; }
    void sprite(const Sprite& value);
    // Shown in place of the sprite while a control is pressed or switched off; none: the sprite itself.
    Sprite stateSprite;
    float fill() const { return amount; } // the part that is shown, 0 to 1
    void fill(float value) { amount = std::clamp(value, 0.0f, 1.0f); }
    FillDirection fillDirection = FillDirection::Right;
    bool slice = true;
    bool tile = false;       // repeats the picture, or the middle of a sliced one
    bool keepAspect = false; // shows the whole picture in its proportions, as large as fits
    float borderScale = 1;   // below 1 the borders are drawn thinner

    void Paint(Painter& painter) override;
    LayoutWish Measure(Axis axis) override;

private:
    const Sprite& Shown() const { return stateSprite ? stateSprite : ownSprite; }
    Rectangle Area() const;
    void PaintSliced(Painter& painter, const Rectangle& area);
    void PaintTiles(Painter& painter, const Rectangle& area, const Rectangle& uv, Vector2 tileSize);
    void PaintPart(Painter& painter, const Rectangle& area, const Rectangle& uv);
    void PaintSector(Painter& painter, const Rectangle& area, const Rectangle& uv);

    Sprite ownSprite;
    float amount = 1;
};

} // namespace engine
