/*
 * Keeps a camera looking at a point on the ground from a distance that suits the wanted width. The
 * camera's position is that point plus lastOffset, and each change of width or window shape swaps
 * the old offset for a new one, so the point stays put. Zooming and ShowWhole both end in
 * RefreshCamera, while dragging moves the position alone.
 */
#include "client/workshop/ground/PreviewCamera.h"

#include "engine/draw/Screen.h"

using engine::Camera;
using engine::Screen;
using engine::Vector2;
using engine::Vector3;

void PreviewCamera::Describe(engine::Fields& fields)
{
    fields(NAMED(narrowest, widest));
    fields("width", currentWidth);
}

void PreviewCamera::OnStart()
{
    object().angles({45, 0, 0});
    RefreshCamera(currentWidth);
}

void PreviewCamera::OnFrame()
{
    if (lastAspect != Screen::aspect()) // the window has another shape
        RefreshCamera(currentWidth);
}

void PreviewCamera::RefreshCamera(float width)
{
    // Narrowest and widest hold here for every caller, so ShowWhole has to raise widest first.
    currentWidth = std::clamp(width, narrowest, widest);
    lastAspect = Screen::aspect();
    Vector3 offset = CalculateRotatedCameraOffset(currentWidth);
    object().position(object().position() + offset - std::exchange(lastOffset, offset));
}

void PreviewCamera::ShowWhole(const engine::Rectangle& land)
{
    constexpr float rim = 1.25f;         // what is near looks larger
    constexpr float slant = 0.70710677f; // and what lies on the ground lower
    // Land of 100 by 100 at an aspect of 1.6 needs max(100, 113.1) * 1.25, about 141.
    float aspect = Screen::aspect(), visible = std::max(land.width(), land.height() * slant * aspect) * rim;
    // Undoes the factor for upright windows in CalculateRotatedCameraOffset.
    float width = visible / std::min(aspect, 1.f);
    widest = std::max(widest, width);
    // Uses the old offset, because RefreshCamera takes just that one away again.
    object().position(Vector3(land.center().x, 0, land.center().y) + lastOffset);
    RefreshCamera(width);
    auto& eye = *Get<Camera>();
    eye.farPlane = std::max(eye.farPlane, 2 * glm::length(lastOffset));
}

Vector3 PreviewCamera::CalculateRotatedCameraOffset(float width) const
{
    float aspect = Screen::aspect();
    // Holds the tangent, not the angle.
    float halfAngle = std::tan(engine::ToRadians(Get<Camera>()->fieldOfView * 0.5f * aspect));
    float distance = width * std::min(aspect, 1.f) * 0.5f / halfAngle;
    // As far up as south, which fits the 45 degrees that OnStart sets; the two must change
    // together.
    return Vector3(0, 0.70710677f, -0.70710677f) * distance;
}

Vector3 PreviewCamera::ScreenToWorld(Vector2 screenPosition) const
{
    return Get<Camera>()->ScreenToRay(screenPosition).AtHeight();
}

void PreviewCamera::MoveCameraWithScreenDelta(Vector2 pointer, Vector2 delta)
{
    // The difference between the ground under the old pointer and under the new one, so the
    // grabbed point stays below the pointer.
    object().position(object().position() + ScreenToWorld(pointer - delta) - ScreenToWorld(pointer));
}

void PreviewCamera::ZoomCameraWithScreenDelta(float delta)
{
    constexpr float unitsForWidth = 100; // at the widest of 100
    // A notch of 120 narrows the view by 1.2 at a widest of 100, and by 2.4 at 200.
    RefreshCamera(currentWidth - delta / unitsForWidth * widest / 100);
}
