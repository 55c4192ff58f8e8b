#pragma once

#include "client/core/settings/GlobalSettingsManager.h"
#include "engine/scene/Component.h"

// Silences the world for a while, whatever the player has chosen.
class GameSounds : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override
    {
        fields.Operation("Mute", &GameSounds::Mute);
        fields.Operation("Recover", &GameSounds::Recover);
    }
    void OnDisable() override { Recover(); }
    void Mute() { GlobalSettingsManager::Current().muteGameSoundsVolume(); }
    void Recover() { GlobalSettingsManager::Current().recoverGameSoundsVolume(); }
};
