/*
 * Carries settings between GlobalSettingsManager, a plain set of values and the rows of a panel.
 * Stored reads them, Show puts them on the rows, and a change there writes one value and then
 * calls changed, where the owner can call Store. The rows' callbacks refer to the caller's values,
 * which therefore have to live as long as the rows can be used.
 */
#include "client/wings/settings/SettingsRows.h"

#include "client/core/settings/GlobalSettingsManager.h"

SettingsValues SettingsValues::Stored()
{
    auto& settings = GlobalSettingsManager::Current();
    // Filled by position, so the order has to be that of the members; two swapped numbers or
    // switches would still compile.
    return {settings.targetFPSLevel(), settings.cameraSizeLevel(), settings.orientationMode(), settings.muteSound(),
        settings.useBWFForSpeeches(), settings.tutorialMode()};
}

// Writes all six, even if one changed, so values read long ago also overwrite what was set
// elsewhere since.
void SettingsValues::Store() const
{
    auto& settings = GlobalSettingsManager::Current();
    settings.targetFPSLevel(targetFPSLevel);
    settings.cameraSizeLevel(cameraSizeLevel);
    settings.orientationMode(orientationMode);
    settings.tutorialMode(tutorialMode);
    settings.useBWFForSpeeches(useBWFForSpeeches);
    settings.muteSound(muteSound);
}

void SettingsRows::Describe(engine::Fields& fields)
{
    fields(NAMED(lowFps, muteSound, badWordFilter, tutorial, cameraSize, orientation));
}

void SettingsRows::Show(SettingsValues& values, std::function<void()> changed)
{
    // Makes the callback for one value. The value is written before changed is called, so a Store
    // in there already saves the new one.
    auto writes = [changed](auto& value)
    {
        return [changed, &value](auto chosen)
        {
            value = chosen;
            changed();
        };
    };
    // The switch asks for the low rate, so on writes level 0 and off writes 1. A level of 2 shows
    // as off and stays 2 until the switch is used.
    lowFps->Show(values.targetFPSLevel == 0, [=, &values](bool low) { writes(values.targetFPSLevel)(low ? 0 : 1); });
    // Levels -1 to 1 lie at places 0 to 2: level -1 shows place 0, and choosing place 2 writes 1.
    // The clamp changes only what is shown, not the value.
    cameraSize->Show(std::clamp(values.cameraSizeLevel, -1, 1) + 1,
        [=, &values](int place) { writes(values.cameraSizeLevel)(place - 1); });
    orientation->Show(std::clamp(values.orientationMode, 0, 2), writes(values.orientationMode));
    muteSound->Show(values.muteSound, writes(values.muteSound));
    badWordFilter->Show(values.useBWFForSpeeches, writes(values.useBWFForSpeeches));
    tutorial->Show(values.tutorialMode, writes(values.tutorialMode));
}
