#pragma once

#include "client/services/GameSession.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

// The banner with the news of the game: whatever GameSession::notified tells, one after the other. While others wait, a
// notice stays for its shortest time, else for its longest.
class InGameNotificationController : public engine::Component
{
public:
    bool soundEnabled = true;

    void Describe(engine::Fields& fields) override;
    void OnCreate() override;
    void OnEnable() override;
    void OnAfterFrame() override;

    void EnqueueMessage(const NotificationEventData& message);
    void CloseClicked();

private:
    engine::Routine ShowMessages();
    void PlaySound(const std::string& name);
    bool CanGo() const;
    engine::Routine Slide(float from, float to);

    engine::Ref<engine::SceneObject> banner;
    engine::Ref<engine::Text> contentText;
    engine::Ref<engine::Button> closeButton;
    engine::Ref<engine::SceneObject> compass; // inactive while it points nowhere
    engine::Vector2 status{0, 0};             // the size of what stands in the upper left corner
    float tabs = 0, dial = 0;                 // what the buttons down the right side take, alone and with the compass
    engine::Ref<engine::AudioSource> sounds;  // of the whole interface: a notice stays until they are over

    std::deque<NotificationEventData> queue;
    engine::RoutineHandle showing;
    float shown = 0; // 0: above the screen's edge, 1: to be read
    double playMinTime = 0, playMaxTime = 0;
};
