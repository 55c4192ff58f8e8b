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
    currentWidth = std::clamp(width, narrowest, widest);
    lastAspect = Screen::aspect();
    Vector3 offset = CalculateRotatedCameraOffset(currentWidth);
    object().position(object().position() + offset - std::exchange(lastOffset, offset));
}

Vector3 PreviewCamera::CalculateRotatedCameraOffset(float width) const
{
    float aspect = Screen::aspect();
    float halfAngle = std::tan(engine::ToRadians(Get<Camera>()->fieldOfView * 0.5f * aspect));
    float distance = width * std::min(aspect, 1.f) * 0.5f / halfAngle;
    return Vector3(0, 0.70710677f, -0.70710677f) * distance;
}

Vector3 PreviewCamera::ScreenToWorld(Vector2 screenPosition) const
{
    return Get<Camera>()->ScreenToRay(screenPosition).AtHeight();
}

void PreviewCamera::MoveCameraWithScreenDelta(Vector2 pointer, Vector2 delta)
{
    object().position(object().position() + ScreenToWorld(pointer - delta) - ScreenToWorld(pointer));
}

void PreviewCamera::ZoomCameraWithScreenDelta(float delta)
{
    constexpr float unitsForWidth = 100; // at the widest of 100
    RefreshCamera(currentWidth - delta / unitsForWidth * widest / 100);
}
