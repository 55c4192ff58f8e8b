/*
 * Turns a camera's settings into matrices, converts points between viewport and world, and draws
 * what the camera sees. Draw makes its target or the screen current, and DrawContents clears the
 * camera's part of that, brings the drawing order up to date and sends the renderers that overlap
 * the view through one or more passes. The two events enclose this, so what a handler of the first
 * one moves is still sorted and culled correctly.
 */
#include "engine/draw/Camera.h"

#include "engine/draw/Cameras.h"
#include "engine/draw/DrawPass.h"
#include "engine/draw/DrawingOrder.h"
#include "engine/draw/Screen.h"

#include <glm/gtc/matrix_transform.hpp>

namespace engine
{

void Camera::Describe(Fields& fields)
{
    fields(NAMED(order, layers));
    fields("projection", projectionKind);
    fields(NAMED(fieldOfView));
    fields("size", orthographicSize);
    fields("near", nearPlane);
    fields("far", farPlane);
    fields("clear", clearBefore);
    fields(NAMED(background, resolution, shadows, lateCopies, postProcessing));
}

void Camera::OnEnable() { Cameras::Add(*this); }
void Camera::OnDisable() { Cameras::Remove(*this); }

Event<Camera&>& Camera::drawing()
{
    static Event<Camera&> event;
    return event;
}

Event<Camera&>& Camera::drawn()
{
    static Event<Camera&> event;
    return event;
}

glm::ivec2 Camera::pixels() const
{
    Vector2 size = target ? Vector2(target->width(), target->height()) : Vector2(Screen::size());
    // At least one pixel each way, so that aspect never divides by zero.
    return glm::max(glm::ivec2(glm::round(size * viewport.size())), 1);
}

float Camera::aspect() const
{
    glm::ivec2 size = pixels();
    return fixedAspect.value_or(float(size.x) / float(size.y));
}

Matrix4 Camera::view() const
{
    // Only rotation and position count; a scaled object doesn't stretch the picture. The flip of z
    // below turns the object's forward axis into the -z that glm's projections expect.
    Matrix4 placed = glm::mat4_cast(object().worldRotation());
    placed[3] = Vector4(object().worldPosition(), 1);
    return glm::scale(Matrix4(1), Vector3(1, 1, -1)) * glm::inverse(placed);
}

Matrix4 Camera::projection() const
{
    if (projectionKind == Projection::Perspective)
        return glm::perspective(ToRadians(fieldOfView), aspect(), nearPlane, farPlane);
    float height = orthographicSize, width = height * aspect();
    return glm::ortho(-width, width, -height, height, nearPlane, farPlane);
}

Matrix4 Camera::toClip() const
{
    // A section from (0.5, 0) to (1, 1) gives scale (2, 1) and middle (0.5, 0): x becomes 2x - 1,
    // so that 0 lands on the left edge and 1 stays on the right one.
    Vector2 scale = 1.0f / section.size(), middle = section.min + section.max - 1.0f;
    Matrix4 stretched = glm::scale(Matrix4(1), Vector3(scale, 1));
    stretched[3] = {-middle * scale, 0, 1};
    return stretched * projection() * view();
}

Vector3 Camera::ViewportToWorld(Vector3 point) const
{
    // Half of what is seen at that distance: it grows with the distance in perspective and stays
    // the same without.
    Vector2 half = projectionKind == Projection::Perspective ? Vector2(point.z * std::tan(ToRadians(fieldOfView) / 2))
                                                             : Vector2(orthographicSize);
    half.x *= aspect();
    Vector3 seen((Vector2(point) * 2.0f - 1.0f) * half, point.z);
    return object().worldPosition() + object().worldRotation() * seen;
}

Ray Camera::ViewportToRay(Vector2 point) const
{
    Vector3 origin = ViewportToWorld({point, nearPlane});
    // The second point lies one unit deeper. Without perspective the two differ in depth alone, so
    // all rays are parallel.
    return {origin, glm::normalize(ViewportToWorld({point, nearPlane + 1}) - origin)};
}

Vector3 Camera::WorldToViewport(Vector3 point) const
{
    Vector4 seen = view() * Vector4(point, 1), clip = projection() * seen;
    return {Vector2(clip) / clip.w * 0.5f + 0.5f, -seen.z};
}

void Camera::Draw()
{
    drawing()(*this);
    if (target)
    {
        DrawInto into(*target);
        DrawContents();
    }
    else
    {
        DrawInto into(Screen::size().x, Screen::size().y);
        DrawContents();
    }
    drawn()(*this);
}

// Into what is current.
void Camera::DrawContents()
{
    DrawInto& into = *DrawInto::current();
    Vector2 size(into.width(), into.height());
    // Both corners are rounded, not the size, so viewports that share an edge leave neither a gap
    // nor an overlap.
    glm::ivec2 low(glm::round(viewport.min * size)), high(glm::round(viewport.max * size));
    bool ids = target && target->colorTexture()->format() == TextureFormat::Id;
    into.viewport({low.x, low.y, high.x - low.x, high.y - low.y});
    if (clearBefore == ClearBefore::Depth)
        into.ClearDepth();
    else if (clearBefore == ClearBefore::All)
        ids ? into.ClearIds() : into.Clear(background);

    DrawingOrder& order = DrawingOrder::Current();
    order.Update();
    Frustum frustum(toClip());
    auto draw = [&](DrawPass::Kind kind, size_t from, size_t to)
    {
        DrawPass pass(*this, kind);
        // The size is read anew each time because removing a renderer empties the list, which ends
        // the loop.
        for (size_t i = from; i < std::min(to, order.renderers().size()); i++)
        {
            Renderer& renderer = *order.renderers()[i];
            Box box = renderer.box;
            // The shadow may be in view when its renderer isn't. A top at height 2 throws it 0.9
            // to the east and 2.9 to the south.
            if (kind == DrawPass::Kind::Shadows)
                box.Include(DrawPass::ShadowOf(box.max));
            if (layers.Has(renderer.object().layer) && frustum.Overlaps(box))
                pass.Draw(renderer);
        }
        pass.End();
    };
    if (ids)
        return draw(DrawPass::Kind::Ids, 0, SIZE_MAX);
    // Shadows go over the flat renderers and under the upright ones. Without shadows, upright is
    // 0: the first pass stays empty and the last one draws everything.
    size_t upright = shadows && Cameras::shadows ? order.firstUpright() : 0;
    draw(DrawPass::Kind::Colors, 0, upright);
    if (shadows && Cameras::shadows)
        draw(DrawPass::Kind::Shadows, upright, SIZE_MAX);
    draw(DrawPass::Kind::Colors, upright, SIZE_MAX);
    if (lateCopies)
        draw(DrawPass::Kind::Depth, 0, SIZE_MAX);
}

} // namespace engine
