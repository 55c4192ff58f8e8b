/*
 * Passes each setting through to the global settings manager, which holds the values; nothing is
 * cached here. The setters store first and then, if there is a viewer, change the running cameras
 * too.
 */
#include "client/map/view/RenderSettings.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "engine/draw/Cameras.h"

static GlobalSettingsManager& Settings() { return GlobalSettingsManager::Current(); }

bool RenderSettings::enablePostProcessing() const { return Settings().postProcessing(); }

void RenderSettings::enablePostProcessing(bool enable)
{
    Settings().postProcessing(enable);
    if (viewer)
        viewer->postprocessingCamera()->postProcessing = enable;
}

float RenderSettings::renderScale() const { return Settings().renderScale(); }

void RenderSettings::renderScale(float scale)
{
    Settings().renderScale(scale);
    if (viewer)
        engine::Cameras::renderScale(scale);
}

float RenderSettings::cameraFollowSpeed() const { return Settings().cameraFollowSpeed(); }

void RenderSettings::cameraFollowSpeed(float speed)
{
    Settings().cameraFollowSpeed(speed);
    if (viewer)
        viewer->cameraFollowSpeed = speed;
}

int RenderSettings::cameraSizeLevel() const { return std::clamp(Settings().cameraSizeLevel(), -1, 1); }

void RenderSettings::cameraSizeLevel(int level)
{
    constexpr std::array scalers{6.5f, 9.35f, GlobalSettingsManager::cameraAspectToSizeScalerMaxValue};
    Settings().cameraSizeLevel(level);
    // Reads the level back through the clamping getter, so that a stored 5 still picks the last
    // scaler; -1 picks index 0, which is 6.5.
    float scaler = scalers[size_t(cameraSizeLevel() + 1)];
    Settings().cameraAspectToSizeScaler(scaler);
    // ChangeZoom takes a difference: from 9.35 to 6.5 it is -2.85.
    if (viewer)
        viewer->ChangeZoom(scaler - viewer->cameraAspectToSizeScaler());
}

void RenderSettings::ApplyGraphicsSettings()
{
    // Setting each value to itself looks idle, but the setters are what carries stored values to
    // the cameras.
    renderScale(renderScale());
    cameraFollowSpeed(cameraFollowSpeed());
    enablePostProcessing(enablePostProcessing());
}

void RenderSettings::RestoreRenderScale() { engine::Cameras::renderScale(1); }
