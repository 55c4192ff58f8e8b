#include "client/hud/notices/InGameNotificationController.h"

#include "engine/base/Log.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Element.h"

void InGameNotificationController::Describe(engine::Fields& fields)
{
    fields("banner", banner);
    fields("contentText", contentText);
    fields("closeButton", closeButton);
    fields("uprightTop", uprightTop);
}

void InGameNotificationController::OnCreate()
{
    sounds = object().GetInParents<engine::AudioSource>();
    Listen(GameSession::Current().notified, &InGameNotificationController::EnqueueMessage);
    Listen(closeButton->clicked, &InGameNotificationController::CloseClicked);
}

// Hiding the interface has ended the routine; what waits is shown afterwards.
void InGameNotificationController::OnEnable()
{
    banner->active(false);
    if (!queue.empty())
        showing = Start(ShowMessages());
}

void InGameNotificationController::EnqueueMessage(const NotificationEventData& message)
{
    queue.push_back(message);
    if (!showing.running() && activeAndEnabled())
        showing = Start(ShowMessages());
}

void InGameNotificationController::CloseClicked() { playMaxTime = clock().time(); }

engine::Routine InGameNotificationController::ShowMessages()
{
    while (!queue.empty())
    {
        NotificationEventData message = std::move(queue.front());
        queue.pop_front();
        PlaySound(message.Sound);
        if (message.Message.empty())
            continue;

        constexpr float forLong = 600;
        contentText->text(message.Message);
        closeButton->object().active(message.MinShowTime >= forLong);
        playMinTime = clock().time() + message.MinShowTime;
        playMaxTime = clock().time() + message.MaxShowTime;
        co_await Slide(0, 1);
        co_await engine::Until([this] { return CanGo(); });
        co_await Slide(1, 0);
    }
}

void InGameNotificationController::PlaySound(const std::string& name)
{
    if (name.empty() || !sounds)
        return;
    if (engine::SoundClip::Exists(name))
        sounds->PlaySound(name);
    else
        engine::Log::Error("Missing clip for key {}. Check the entries in UI/Sound/NotificationSounds", name);
}

bool InGameNotificationController::CanGo() const
{
    double now = clock().time();
    return (!sounds || !sounds->playing()) && (now >= playMaxTime || (now >= playMinTime && !queue.empty()));
}

// 0: above the screen's edge, 1: to be read.
engine::Routine InGameNotificationController::Slide(float from, float to)
{
    constexpr double seconds = 0.3;
    auto& element = *banner->Get<engine::Element>();
    engine::Vector2 screen = engine::Screen::size();
    float top = screen.x < screen.y ? uprightTop : 0;
    banner->active(true);
    auto id = tweens().Move<float>(*this, from, to, seconds, engine::Ease::QuadOut,
        [&element, top](float part)
        {
            element.pivot({0.5f, part});
            element.offset({0, -top * part});
        });
    co_await engine::Until([id] { return !tweens().running(id); });
    banner->active(to > 0);
}
