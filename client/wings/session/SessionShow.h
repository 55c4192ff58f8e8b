/*
 * Offers the events of a session as operations that take at most one text. The short ones fire or
 * call directly, the others first turn their text into numbers or keep it. None returns a result:
 * what happened is seen in the log, the speeches and the notices.
 */
#pragma once

#include "client/hud/notices/InGameNotificationController.h"
#include "client/kit/widgets/ToggleSettingUIController.h"
#include "client/wings/session/GameEventManager.h"
#include "client/wings/session/ServerNews.h"
#include "client/wings/speech/PlaceSpeechesController.h"
#include "engine/ui/Text.h"

// Plays a session in the gallery: its server has news, and a life begins and ends.
class SessionShow : public engine::Component
{
public:
    void Describe(engine::Fields& fields) override;
    void OnCreate() override;

    // The place is fixed, so each new speech is told for the same spot of the map.
    void Say(const std::string& text) { ServerNews::Current().locationSpeechUpdated(2, -3, text); }
    void ShutDown(const std::string& seconds);
    void LosePower(const std::string& seconds);
    // With the mode off the seconds are not read, so the 0 has no effect.
    void RegainPower() { ServerNews::Current().ServerPowerlessModeUpdated(false, 0); }
    // Goes past ServerNews, so the text is sent as it stands, untranslated and with show times of
    // its own.
    void Notify(const std::string& text) // with a sound
    {
        GameSession::Current().notified(
            {.Message = text, .MinShowTime = 1, .MaxShowTime = 3, .Sound = "new_missions_clip"});
    }
    void Begin() { GameEventManager::StartInstance(EGameType::OnlineGame); }
    void Die(const std::string& killer);

private:
    void Write(const std::string& text);

    engine::Ref<engine::Text> log;
    engine::Ref<PlaceSpeechesController> speeches;
    engine::Ref<InGameNotificationController> notices;
    engine::Ref<ToggleSettingUIController> sounds;
    engine::Ref<engine::SceneObject> eye;
    // Kept here because selfDeathEvent carries only an age and a reason.
    std::string killerRawDescription; // of the last life
};
