#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/ui/Element.h"

namespace engine
{

enum class CanvasMode
{
    Screen, // over everything that cameras draw
    Camera  // in front of a camera, in the drawing order: sprites and particles can lie before it
};

// The root of a tree of UI elements, as large as the screen. A canvas inside another one is no root: it only has a
// place of its own in the drawing order, so that sprites can lie between the elements around it and its own.
//
// Lengths count in units: the screen's shorter side has `shortSide` of them, upright or lying. On a small screen it has
// fewer, because a unit is never smaller than `smallestUnit` logical pixels: what is 64 units high can always be
// tapped.
class Canvas final : public Renderer
{
public:
    void Describe(Fields& fields) override;

    CanvasMode mode() const; // without a camera it stays over the screen
    void mode(CanvasMode value);
    Camera* camera() const; // that it stands in front of; none over the screen
    void camera(Camera* value) { root().ownCamera = value; }
    float shortSide = 720;
    static constexpr float smallestUnit = 0.7f;
    float distance = 10; // from the camera

    Canvas& root() const;        // the outermost canvas around this one
    float pixelsPerUnit() const; // of the screen
    // From the world to pixels of the screen, for whatever lies in the plane of the canvas.
    Matrix4 worldToPixels() const;

    // Between pixels of the screen and an element's own coordinates, however it is turned.
    static Vector2 ScreenToLocal(const Element& element, Vector2 pixels);
    static Vector2 LocalToScreen(const Element& element, Vector2 point);
    // Puts the element's pivot at a point of the screen, at once: labels over things of the world follow them so.
    //     Canvas::MoveTo(label, camera.WorldToScreen(head));
    static void MoveTo(Element& element, Vector2 pixels);
    // Moves an element as little as needed for a part of it, in its own coordinates, to lie on the screen.
    static void KeepOnScreen(Element& element, const Rectangle& part);

    // Fits it to the screen. The frame does that before the layout.
    void Fit();

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFieldsChanged() override;
    Box Place() override;
    void Draw(DrawPass& pass) override;
    static const std::vector<Canvas*>& All();      // the active ones
    static const std::vector<Canvas*>& FromBack(); // as they cover each other

private:
    CanvasMode currentMode = CanvasMode::Screen;
    bool ordered = false; // stands in the drawing order of the cameras
    Ref<Camera> ownCamera;
};

} // namespace engine
