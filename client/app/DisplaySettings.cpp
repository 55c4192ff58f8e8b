#include "client/app/DisplaySettings.h"

#include "engine/draw/Cameras.h"
#include "engine/play/Program.h"

DisplaySettings::DisplaySettings(engine::Program& program)
    : program(program), changes(GlobalSettingsManager::Current().displayChanged.Add([this] { Apply(); }))
{
    Apply();
}

// Shadows are shapes, not a picture, so their resolution makes no difference.
void DisplaySettings::Apply()
{
    const GlobalSettingsManager& settings = GlobalSettingsManager::Current();
    engine::Cameras::shadows = settings.shadowIsOn();
    program.frameRate = settings.targetFrameRate().value_or(program.frameRate);
}
