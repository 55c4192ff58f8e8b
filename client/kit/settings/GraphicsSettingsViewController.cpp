/*
 * Connects the controls for drawing with the stored settings. Show must come before the player can
 * change anything, since the handlers use renderSettings, which is empty until then. ReadSettings
 * puts the stored values into the controls and hands them the functions that write changes back.
 */
#include "client/kit/settings/GraphicsSettingsViewController.h"

#include "client/core/settings/GlobalSettingsManager.h"
#include "client/map/Nearly.h"

void GraphicsSettingsViewController::Describe(engine::Fields& fields)
{
    fields(NAMED(resolutionDropdown, cameraSizeController, fpsController, damageFlashController));
}

void GraphicsSettingsViewController::OnCreate()
{
    std::vector<engine::DropdownOption> options;
    for (float resolution : resolutions)
        options.push_back({fmt::format("{}%", std::lrint(resolution * 100))}); // halves go to the even number
    resolutionDropdown->options(std::move(options));
    Listen(
        resolutionDropdown->changed, [this](int choice) { renderSettings->renderScale(resolutions[size_t(choice)]); });
}

void GraphicsSettingsViewController::Show(WorldViewer* viewer)
{
    renderSettings.emplace(viewer);
    ReadSettings();
}

void GraphicsSettingsViewController::ReadSettings()
{
    auto& settings = GlobalSettingsManager::Current();
    // Without notice, so that showing the stored value doesn't count as a choice and get written
    // back.
    resolutionDropdown->value(MapResolutionToIndex(settings.renderScale()), engine::Notify::No);

    // Places count from 0 and levels from -1: level 0 is place 1, the middle one.
    cameraSizeController->Show(
        renderSettings->cameraSizeLevel() + 1, [this](int place) { renderSettings->cameraSizeLevel(place - 1); });

    constexpr int low = 0, normal = 1;
    // The switch is on for the low frame rate, not for the normal one.
    fpsController->Show(
        settings.targetFPSLevel() == low, [&settings](bool on) { settings.targetFPSLevel(on ? low : normal); });

    damageFlashController->Show(
        settings.postProcessing(), [this](bool on) { renderSettings->enablePostProcessing(on); });
}

int GraphicsSettingsViewController::MapResolutionToIndex(float resolution)
{
    // Compared with a tolerance because the scales are floats. One that matches none shows as
    // 100%, but the stored setting stays as it is until the player chooses.
    for (int i = 0; i < int(resolutions.size()); i++)
        if (Map::IsNearly(resolutions[size_t(i)], resolution))
            return i;
    return 0;
}
