#pragma once

#include "client/kit/widgets/ChoiceUIController.h"
#include "client/kit/widgets/ToggleSettingUIController.h"

// The settings that both further panels let one change.
struct SettingsValues
{
    int targetFPSLevel, cameraSizeLevel, orientationMode;
    bool muteSound, useBWFForSpeeches, tutorialMode;

    static SettingsValues Stored();
    void Store() const;
};

// Their rows. Whatever the player does there goes into the values, and is told.
struct SettingsRows
{
    engine::Ref<ToggleSettingUIController> lowFps, muteSound, badWordFilter, tutorial;
    engine::Ref<ChoiceUIController> cameraSize, orientation;

    void Describe(engine::Fields& fields);
    void Show(SettingsValues& values, std::function<void()> changed);
};
