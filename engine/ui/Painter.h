#pragma once

#include "engine/draw/Quads.h"
#include "engine/ui/Graphic.h"

namespace engine
{

class Canvas;

// Draws a canvas. First it walks through all visible elements and notes what is to be drawn; then the graphics paint
// themselves one after the other, in the coordinates of their elements.
class Painter
{
public:
    // `toPixels` leads from the world to pixels of the screen, `toClip` from there to where the card wants it.
    void Draw(const Canvas& canvas, const Matrix4& toPixels, const Matrix4& toClip);

    // --- For Graphic::Paint
    void Add(const Rectangle& area, Color color) { Add(area, Texture::White(), {{0, 0}, {1, 1}}, color); }
    void Add(const Rectangle& area, const Texture& texture, const Rectangle& uv, Color color);
    // Any four corners, each with its place in the texture. Two may be the same.
    using Corners = std::array<Vector2, 4>;
    void Add(const Corners& corners, const Texture& texture, const Corners& uvs, Color color);
    float pixelsPerUnit() const { return step->pixelsPerUnit; }
    // Edges fall on whole pixels, except on what is turned or just changes its size.
    bool snaps = true;

private:
    enum class Work
    {
        Paint,
        BeginMask, // the graphic's shape is where the following ones show
        EndMask,
    };
    struct Step
    {
        Work work;
        Graphic* graphic; // none: the element's rectangle, for a mask that is turned
        const Element* element;
        Matrix4 toPixels;
        float pixelsPerUnit, alpha;
        bool upright;
        int masks;
        std::optional<Rectangle> clip; // in pixels
    };
    struct Surroundings // what an element takes over from those that it is in
    {
        float alpha = 1;
        int masks = 0;
        std::optional<Rectangle> clip;
        const SceneObject* scrolled = nullptr; // what the nearest scroll view moves
        Vector2 shift{0, 0};                   // that brings it to whole pixels
    };
    void Gather(const SceneObject& object, Surroundings around);
    bool Enter(const SceneObject& object, Surroundings& around);
    void ShiftToPixels(const SceneObject& object, Surroundings& around) const;
    Step StepFor(Work work, Graphic* graphic, const Element& element, const Surroundings& around) const;
    void Paint(const Step& next);
    Vector3 ToPixel(Vector2 point) const;

    Quads quads;
    Matrix4 worldToPixels{1};
    std::vector<Step> steps;
    const Step* step = nullptr;
};

} // namespace engine
