#pragma once

#include "client/core/settings/GlobalSettingsManager.h"

namespace engine
{
class Program;
}

// Puts what the player has chosen for the screen into force, now and whenever it changes.
class DisplaySettings
{
public:
    explicit DisplaySettings(engine::Program& program);

private:
    void Apply();

    engine::Program& program;
    engine::Connection changes;
};
