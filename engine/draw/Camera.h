#pragma once

#include "engine/draw/Box.h"
#include "engine/draw/LayerMask.h"
#include "engine/draw/RenderTarget.h"
#include "engine/scene/Component.h"

namespace engine
{

enum class Projection
{
    Perspective,
    Orthographic
};
enum class Resolution
{
    World, // follows Cameras::renderScale
    Screen
};
enum class ClearBefore
{
    All,
    Depth,
    Nothing
};

// Looks along its object's z axis at the world: x east, y up, z north. Turned by 45 degrees about x it sees the
// ground as the player does. It draws each frame while it is enabled, or at once by Draw.
//
// Points of the screen are in pixels and those of the viewport go from 0 to 1, both from the lower left corner.
class Camera final : public Component
{
public:
    void Describe(Fields& fields) override;
    void OnEnable() override;
    void OnDisable() override;

    int order = 0; // the lower ones draw first
    LayerMask layers;
    Projection projectionKind = Projection::Perspective;
    float fieldOfView = 60;     // from bottom to top, in degrees
    float orthographicSize = 5; // half of the height, in units
    float nearPlane = 0.3f, farPlane = 1000;
    Rectangle viewport{{0, 0}, {1, 1}}; // its part of the target
    std::optional<float> fixedAspect;   // width to height; else that of the viewport
    ClearBefore clearBefore = ClearBefore::All;
    Color background = Color::black;
    Resolution resolution = Resolution::World;
    bool shadows = false;                       // on the ground, of renderers that throw one
    bool postProcessing = false;                // of the whole world's picture, when any of its cameras has it
    bool lateCopies = false;                    // see Cameras
    std::shared_ptr<const RenderTarget> target; // none: the screen. One of ids receives the pickingId of what is seen
    Rectangle section{{0, 0}, {1, 1}};          // the part of its view that is drawn over the whole viewport

    float aspect() const;
    glm::ivec2 pixels() const; // of the viewport; on the screen at full resolution
    Matrix4 view() const;      // from the world to the camera, which looks along -z there
    Matrix4 projection() const;
    Matrix4 toClip() const; // of the section

    Ray ViewportToRay(Vector2 point) const;
    Ray ScreenToRay(Vector2 point) const { return ViewportToRay(point / Vector2(pixels())); }
    // The third part is the distance from the camera along its view; behind it, it is negative.
    Vector3 WorldToViewport(Vector3 point) const;
    Vector3 WorldToScreen(Vector3 point) const { return WorldToViewport(point) * Vector3(pixels(), 1); }
    Vector3 ViewportToWorld(Vector3 point) const;

    // Into its target, within the call, enabled or not. Read the target afterwards with DrawInto.
    void Draw();

    // Around each camera's drawing. What the first one moves or changes is drawn so.
    static Event<Camera&>& drawing();
    static Event<Camera&>& drawn();

private:
    friend class Cameras;
    void DrawContents();
};

} // namespace engine
