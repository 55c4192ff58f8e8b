#pragma once

#include "engine/draw/Box.h"
#include "engine/draw/ShaderValues.h"
#include "engine/draw/Sorted.h"

namespace engine
{

class DrawPass;

enum class MaskInteraction
{
    None,
    VisibleInside,
    VisibleOutside
};
enum class ShadowMode
{
    Off,
    On // upright things throw a shadow on the ground, see Camera::shadows
};

// The base of everything that cameras draw at its place in the drawing order: sprites, meshes, particles, a canvas
// that stands in the world. It joins the order while it is active and enabled.
//
// To write one of your own:
//     class Sparks : public Renderer
//     {
//         Box Place() override;               // after a move or Changed(): prepares, answers the world box
//         void Draw(DrawPass& pass) override; // for each camera that sees the box and the object's render layer
//     };
// Place is called once for all cameras, Draw as often as there are cameras. In Draw, give sprites to the pass
// (`pass.Add`): neighbours in the order with the same material share a draw call. Whoever draws in another way
// calls `pass.Flush()` first, so that all that lies behind is there, and uses `pass.toClip`.
// What moves on its own each frame calls Changed() in OnAfterFrame.
class Renderer : public Sorted
{
public:
    Renderer() : Sorted(Kind::Renderer) {}
    void Describe(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    MaskInteraction maskInteraction() const { return mask; }
    void maskInteraction(MaskInteraction value) { Set(mask, value); }
    ShadowMode shadowMode() const { return shadow; }
    void shadowMode(ShadowMode value) { Set(shadow, value); }

    // Values for the shader that hold for this renderer alone. Copy, change and write them back as a whole.
    const ShaderValues& values() const { return shaderValues; }
    void values(ShaderValues value)
    {
        shaderValues = std::move(value);
        Changed();
    }
    // The number that a camera with a target of ids writes wherever this is seen. 0: can't be picked.
    uint32_t pickingId() const { return ownPickingId; }
    void pickingId(uint32_t value) { ownPickingId = value; }

    const Box& bounds() const;                  // in the world, up to date
    bool visible() const { return wasVisible; } // to any camera, when they last drew
    Event<bool> visibleChanged;

    virtual Box Place() = 0;
    virtual void Draw(DrawPass& pass) = 0;

private:
    friend class DrawingOrder;
    friend class Camera;

    MaskInteraction mask = MaskInteraction::None;
    ShadowMode shadow = ShadowMode::Off;
    ShaderValues shaderValues;
    uint32_t ownPickingId = 0;
    Box box;
    uint64_t lastDrawn = 0; // number of the frame
    bool wasVisible = false;
};

} // namespace engine
