/*
 * Copies the player's display settings to the cameras and the program, once on construction and
 * again at each change signalled.
 */
#include "client/app/DisplaySettings.h"

#include "engine/draw/Cameras.h"
#include "engine/play/Program.h"

DisplaySettings::DisplaySettings(engine::Program& program)
    : program(program), changes(GlobalSettingsManager::Current().displayChanged.Add([this] { Apply(); }))
{
    Apply();
}

void DisplaySettings::Apply()
{
    const GlobalSettingsManager& settings = GlobalSettingsManager::Current();
    engine::Cameras::shadows = settings.shadowIsOn();
    engine::Cameras::softShadows =
        settings.shadowResolution() > 1024; // shapes have none, only their edges can be rough
    // Without a chosen rate the program keeps its present one.
    program.frameRate = settings.targetFrameRate().value_or(program.frameRate);
}
