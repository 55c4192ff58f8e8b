/*
 * Lays user interface straight on the screen or on a plane before a camera. The outermost enabled
 * canvas decides mode, camera and scale for those within it, and Fit gives it its size in units
 * and its place in the world. Fit runs when a canvas is enabled, its fields change or a mode is
 * set. The conversions between pixels and an element's coordinates rest on the transform that it
 * leaves.
 */
#include "engine/ui/Canvas.h"

#include "engine/draw/Camera.h"
#include "engine/draw/DrawPass.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Painter.h"

#include <glm/gtc/matrix_transform.hpp>

namespace engine
{

static std::vector<Canvas*>& Active()
{
    static std::vector<Canvas*> canvases;
    return canvases;
}
const std::vector<Canvas*>& Canvas::All() { return Active(); }

const std::vector<Canvas*>& Canvas::FromBack()
{
    static std::vector<Canvas*> canvases; // kept for its memory
    canvases = All();
    // False sorts before true, so canvases with a camera come first; then layer and order decide.
    // Equal ones keep the order in which they were enabled, as only a smaller one moves forward.
    auto place = [](Canvas* canvas)
    { return std::tuple(canvas->mode() == CanvasMode::Screen, canvas->sortingLayer(), canvas->sortingOrder()); };
    for (size_t i = 1; i < canvases.size(); i++) // there are few, nearly always in order
        for (size_t j = i; j > 0 && place(canvases[j]) < place(canvases[j - 1]); j--)
            std::swap(canvases[j], canvases[j - 1]);
    return canvases;
}

void Canvas::Describe(Fields& fields)
{
    Renderer::Describe(fields);
    fields("mode", currentMode);
    fields.Optional("camera", ownCamera);
    fields(NAMED(shortSide, distance));
}

void Canvas::OnCreate() { Element::Of(*this); }

void Canvas::OnEnable()
{
    Active().push_back(this);
    Fit();
}

void Canvas::OnDisable()
{
    std::erase(Active(), this);
    // The base class was enabled only if Fit did so, and ordered remembers that.
    if (std::exchange(ordered, false))
        Renderer::OnDisable();
}

void Canvas::OnFieldsChanged()
{
    Renderer::OnFieldsChanged();
    Fit();
}

Canvas& Canvas::root() const
{
    const Canvas* outermost = this;
    for (SceneObject* above = object().parent(); above; above = above->parent())
        if (auto* canvas = above->Get<Canvas>(); canvas && canvas->enabled())
            outermost = canvas;
    return const_cast<Canvas&>(*outermost);
}

CanvasMode Canvas::mode() const
{
    return root().currentMode == CanvasMode::Camera && camera() ? CanvasMode::Camera : CanvasMode::Screen;
}

void Canvas::mode(CanvasMode value)
{
    root().currentMode = value;
    // Nested canvases take their mode from the root, so they have to follow its change.
    for (Canvas* canvas : All())
        canvas->Fit();
}

Camera* Canvas::camera() const { return root().ownCamera.get(); }

float Canvas::pixelsPerUnit() const
{
    glm::ivec2 screen = Screen::size();
    float shorter = float(std::max(1, std::min(screen.x, screen.y)));
    // A screen of 1920 by 1080 with a short side of 540 gives 2 pixels per unit, unless the
    // smallest unit at this density is larger.
    return std::max(shorter / std::max(1.0f, root().shortSide), smallestUnit * Screen::density());
}

Matrix4 Canvas::worldToPixels() const
{
    if (mode() == CanvasMode::Screen)
        return Matrix4(1);
    Matrix4 toPixels = glm::translate(Matrix4(1), Vector3(Vector2(Screen::size()) * 0.5f, 0));
    // Read from right to left: world to the root's units, units to pixels, then the origin from
    // the centre to the corner of the screen.
    return glm::scale(toPixels, Vector3(pixelsPerUnit())) * glm::inverse(root().object().worldMatrix());
}

// How the element's plane lies on the screen.
static glm::mat3 ToScreen(const Element& element)
{
    auto* canvas = element.object().GetInParents<Canvas>();
    Matrix4 m = (canvas ? canvas->worldToPixels() : Matrix4(1)) * element.object().worldMatrix();
    // Points of the element have z = 0 and their depth isn't needed, so the z column and row drop
    // out. What remains can be inverted as a map between planes; w stays for perspective, hence
    // the callers' division by z.
    return {{m[0][0], m[0][1], m[0][3]}, {m[1][0], m[1][1], m[1][3]}, {m[3][0], m[3][1], m[3][3]}};
}

Vector2 Canvas::ScreenToLocal(const Element& element, Vector2 pixels)
{
    Vector3 point = glm::inverse(ToScreen(element)) * Vector3(pixels, 1);
    return Vector2(point) / point.z;
}

Vector2 Canvas::LocalToScreen(const Element& element, Vector2 point)
{
    Vector3 pixels = ToScreen(element) * Vector3(point, 1);
    return Vector2(pixels) / pixels.z;
}

void Canvas::MoveTo(Element& element, Vector2 pixels)
{
    if (Element* outer = element.outer())
        element.object().position(Vector3(ScreenToLocal(*outer, pixels), element.object().position().z));
}

void Canvas::KeepOnScreen(Element& element, const Rectangle& part)
{
    const Vector2 low = LocalToScreen(element, part.min), high = LocalToScreen(element, part.max);
    // A low edge at -30 asks for a way of 30, a high edge 20 beyond the screen for -20. If the
    // part is larger than the screen, its high edge wins.
    const Vector2 way = glm::min(glm::max(Vector2(0), -low), Vector2(Screen::size()) - high);
    if (way != Vector2(0))
        MoveTo(element, LocalToScreen(element, {0, 0}) + way);
}

void Canvas::Fit()
{
    if (!activeAndEnabled())
        return;
    bool inOrder = mode() == CanvasMode::Camera;
    if (ordered != inOrder)
    {
        ordered = inOrder;
        inOrder ? Renderer::OnEnable() : Renderer::OnDisable();
    }
    // A nested canvas gets only its drawing order settled here; size and transform are for the
    // root.
    if (&root() != this)
        return;

    Vector2 screen = Screen::size();
    Vector2 size = screen / pixelsPerUnit();
    Element::Of(*this).PlaceAsRoot(size);
    if (inOrder)
    {
        const Camera& camera = *this->camera();
        float height =
            glm::distance(camera.ViewportToWorld({0.5f, 0, distance}), camera.ViewportToWorld({0.5f, 1, distance}));
        object().worldPosition(camera.ViewportToWorld({0.5f, 0.5f, distance}));
        object().worldRotation(camera.object().worldRotation());
        // The root's height in units then spans just what the camera sees at that distance: a view
        // 10 high and 500 units give a scale of 0.02.
        object().scale(Vector3(height / size.y));
    }
    else
    {
        // Here a world unit is a pixel, which is why worldToPixels has nothing to convert in this
        // mode.
        object().worldPosition(Vector3(screen * 0.5f, 0));
        object().worldRotation({1, 0, 0, 0});
        object().scale(Vector3(pixelsPerUnit()));
    }
}

Box Canvas::Place()
{
    Box box;
    Rectangle area = Element::Of(*this).rectangle();
    // Under a rotation two opposite corners don't bound the rectangle, so all four count.
    for (Vector2 corner : {area.min, area.max, Vector2(area.min.x, area.max.y), Vector2(area.max.x, area.min.y)})
        box.Include(Vector3(object().worldMatrix() * Vector4(corner, 0, 1)));
    return box;
}

void Canvas::Draw(DrawPass& pass)
{
    if (pass.kind != DrawPass::Kind::Colors)
        return;
    pass.Flush();
    // The pass maps from the world to clip space, so pixels go back to the world first.
    OnePerWindow<Painter>().Draw(*this, worldToPixels(), pass.toClip * glm::inverse(worldToPixels()));
}

} // namespace engine
